using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The rules of matching: which sticker lies on which placeholder. Stickers are known by the index of their item.</summary>
public sealed class StickerBoard
{
    public const int None = -1;

    readonly MatchItem[] items;
    readonly int[] stickerOn;
    readonly bool takesOnlyRightOnes;

    public StickerBoard(TaskMatch task)
    {
        (items, takesOnlyRightOnes) = (task.matchItems, task.view == "puzzle");
        Owners = [.. Enumerable.Range(0, items.Length).Where(i => takesOnlyRightOnes || items[i].part1Text != "")];
        stickerOn = [.. Owners.Select(_ => None)];
    }

    /// <summary>The item of each placeholder. The other items are decoys.</summary>
    public int[] Owners { get; }

    public int Filled => stickerOn.Count(sticker => sticker != None);
    public bool IsFull => Filled == Owners.Length;
    public bool IsSolved => Placeholders.All(HoldsRightSticker);

    IEnumerable<int> Placeholders => Enumerable.Range(0, Owners.Length);

    public int StickerOn(int placeholder) => stickerOn[placeholder];
    public int PlaceOf(int sticker) => Array.IndexOf(stickerOn, sticker);

    /// <summary>Stickers with the same label can stand in for each other.</summary>
    public bool Fits(int sticker, int placeholder) =>
        sticker == Owners[placeholder] || items[sticker].part2Text is not "" and var label && label == items[Owners[placeholder]].part2Text;

    /// <summary>Moves the sticker there and sends the one that lay there home. When it is refused, the sticker itself goes home.</summary>
    public bool Drop(int sticker, int placeholder)
    {
        if (PlaceOf(sticker) is not None and var before) stickerOn[before] = None;
        if (placeholder == None || takesOnlyRightOnes && (stickerOn[placeholder] != None || !Fits(sticker, placeholder))) return false;
        stickerOn[placeholder] = sticker;
        return true;
    }

    /// <summary>The next step of the solution; null when there is none.</summary>
    public (int Sticker, int Placeholder)? NextMove() =>
    (
        from placeholder in Placeholders
        where !HoldsRightSticker(placeholder)
        from sticker in Enumerable.Range(0, items.Length)
        where Fits(sticker, placeholder) && (PlaceOf(sticker) == None || !HoldsRightSticker(PlaceOf(sticker)))
        select ((int, int)?)(sticker, placeholder)
    ).FirstOrDefault();

    public void Save(TaskMatchResult result)
    {
        foreach (int placeholder in Placeholders.Where(i => stickerOn[i] != None))
        {
            MatchItem owner = items[Owners[placeholder]], sticker = items[stickerOn[placeholder]];
            result.AddMatch(owner.id, owner.part2Text, sticker.id, sticker.part2Text);
        }
    }

    public void Load(TaskMatchResult result)
    {
        foreach (var match in result.matches)
        {
            int sticker = Array.FindLastIndex(items, item => item.id == match.part2Id);
            if (sticker != None) Drop(sticker, Array.FindIndex(Owners, owner => items[owner].id == match.part1Id));
        }
    }

    bool HoldsRightSticker(int placeholder) => stickerOn[placeholder] != None && Fits(stickerOn[placeholder], placeholder);
}
