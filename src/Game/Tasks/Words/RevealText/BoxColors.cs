using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>The colours of the boxes over a hidden text.</summary>
public sealed record BoxColors(Color Dark, Color Lit, Color Dot)
{
    const float BackingShade = 0.55f;

    /// <summary>What lies behind the boxes, and behind the text once they have faded.</summary>
    public Color Backing => (Dark * BackingShade).WithAlpha(1);

    public static BoxColors Of(Task.Area area)
    {
        var lit = area.selectedItemsBgColor.Or(Color.Parse("FF4500"));
        return new(area.itemsBgColor.Or(Color.Parse("303030")), lit, area.itemsFontColor.Or(lit));
    }
}
