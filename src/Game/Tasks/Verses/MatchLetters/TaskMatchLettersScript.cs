using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Letters stand in the rows of a frame, each beside an empty place; the child drags the pictures below onto those places.</summary>
public sealed partial class TaskMatchLettersScript : TaskScript
{
    const float BoardDepth = -12, StickerDepth = -5, UsualFrame = 620, LargestSticker = 170;

    static readonly Color placeholderColor = ColorUtils.CreamShade;

    TaskMatch task = null!;
    SceneObject board = null!;
    StickerPlaceholderScript[] placeholders = [];
    StickerScript[] stickerScripts = [];

    public override bool HasDemonstration => false;

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskMatch model) return;
        task = model;
        task.autoHandHintOffForLevel = 0;
        if (task.matchItems is []) Quit("Match items for this task not found.");
        else LoadTaskAreas(_ => LoadPictures(task.matchItems.Select(item => item.part2ImagePath), Build));
    }

    void Build(Picture?[] pictures)
    {
        board = new("Board", Object) { LocalPosition = new(0, 0, BoardDepth) };
        float top = _workAreaTopYpos - padding, height = Math.Min(0.45f * (1 + 0.025f * task.matchItems.Length), 0.58f) * ScreenHeight;
        float width = ItemCard.RowWidth(UsualFrame, height / task.matchItems.Length, task.matchItems.Select(item => item.part1Text), FontStyle.Bold);
        var frame = Rect.FromCenter(new(0, top - height / 2), new(Math.Min(0.95f * ScreenWidth, width), height));
        WhiteFrame.Create(board, frame.Size, padding).Object.LocalPosition = frame.Center;
        CreateRows(frame.Inflated(-padding));
        CreateStickers(pictures, frame.Bottom);
        LoadResult();
        SetTask();
    }

    void CreateRows(Rect room)
    {
        float row = room.Height / task.matchItems.Length, side = Math.Min(0.86f * row, room.Width / 3);
        float x = room.Left + 2 * padding + side / 2, textLeft = x + side / 2 + padding, textWidth = room.Right - padding - textLeft;
        placeholders = [.. task.matchItems.Select((item, i) =>
        {
            float y = room.Top - row * (i + 0.5f);
            if (i > 0) AddSeparator(new(0, y + row / 2, -1), room.Width - 2 * padding);
            UTextCreate.CreateFitted(board, "Text", item.part1Text, new(textWidth, side), new(textLeft + textWidth / 2, y, -1), 0.75f * side,
                ColorUtils.Ink, FontStyle.Bold);
            var place = TaskUtils.CreatePanel(board, new(x, y, -1), new(side, side), radiusScale: 0.7f);
            (place.Object.Name, place.Color) = ("Placeholder", placeholderColor);
            var placeholder = place.Object.Add<StickerPlaceholderScript>();
            placeholder.stickerId = item.id;
            return placeholder;
        })];
        ItemCard.EvenOutFonts([board]);
    }

    void AddSeparator(Vec3 place, float width) =>
        TaskUtils.CreateOverlay(board, new(width, 2), placeholderColor, "HorizontalLine").Object.LocalPosition = place;

    void CreateStickers(Picture?[] pictures, float top)
    {
        int count = task.matchItems.Length;
        float margin = Math.Min(0.02f * ScreenHeight, ScreenWidth / count / 8), y = (top + NaviBarTopYPos) / 2;
        float side = Math.Min(Math.Min(LargestSticker, top - NaviBarTopYPos - 2 * margin), (ScreenWidth - (count + 1) * margin) / count);
        stickerScripts = [.. task.matchItemsOrderedByPart2.Select((item, i) =>
        {
            // A sticker's text can name the item whose picture it shows.
            int named = item.part2Text == "" ? -1 : Array.FindIndex(task.matchItems, other => other.part1Text == item.part2Text);
            var picture = pictures[named >= 0 ? named : Array.IndexOf(task.matchItems, item)];
            return CreateSticker(item, picture, new((i - (count - 1) / 2f) * (side + margin), y), side);
        })];
    }

    StickerScript CreateSticker(MatchItem item, Picture? picture, Vec2 home, float side)
    {
        var blank = Templates.Instantiate("Templates/Tasks/Common/MatchBlank", board)!;
        blank.Get<Sprite>()!.Size = new(side, side);
        (blank.Name, blank.LocalPosition, blank.Active) = ("Blank", home, false);
        UTextCreate.CreateFitted(blank, "Text", item.part2Text, new(0.9f * side, side), new(0, 0, -1), side / 2);

        var card = Tiles.Card("Sticker", board, side, picture).Object;
        if (!picture) UTextCreate.CreateFitted(card, "Text", item.part2Text, new(0.9f * side, side), new(0, 0, -0.1f), side / 2);
        var sticker = card.Add<StickerScript>();
        (sticker.stickerId, sticker.blankObj, sticker.origW) = (item.id, blank, side);
        (sticker.origX, sticker.origY, sticker.origZ) = (home.X, home.Y, StickerDepth);
        sticker.ResetPosition();
        return sticker;
    }

    void LoadResult()
    {
        foreach (var match in (result as TaskMatchResult)?.matches ?? [])
            if (Array.Find(stickerScripts, sticker => sticker.stickerId == match.part2Id) is { } sticker
                && Array.Find(placeholders, place => place.stickerId == match.part1Id) is { } place)
            {
                Lift(sticker);
                Stick(sticker, place);
            }
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        var matches = new TaskMatchResult(task.taskId);
        foreach (var place in placeholders)
            if (place.stickerSticked is { } sticker)
                matches.AddMatch(place.stickerId, place.stickerName, sticker.stickerId, sticker.stickerName);
        SaveCurrentResult(matches);
    }
}
