using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The colours of a crossword's tiles. They turn over at the end unless the work area gives them a colour.</summary>
public sealed record CrosswordColors(bool IsTurning, Color Letter, Color Tile, Color Selected, Color Locked)
{
    static readonly Color usualLetter = Color.FromBytes(110, 30, 0), usualTile = new(0.9f, 0.7f, 0.9f), usualSelected = new(0.6f, 0.8f, 0.99f);

    public static CrosswordColors Of(Task.Area area)
    {
        bool isTurning = area.itemsBgColor == Color.Clear;
        return new(isTurning, isTurning ? usualLetter : area.itemsFontColor.Or(usualLetter), area.itemsBgColor.Or(usualTile),
            area.selectedItemsBgColor.Or(usualSelected), area.selectedItemsFontColor.Or(Color.White));
    }
}
