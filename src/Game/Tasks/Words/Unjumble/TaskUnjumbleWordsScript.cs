/*
 * Runs the screen on which the words of a verse are dragged into their right order. SetAreas
 * builds the card, the verse and one tile for each word; from then on OnFrame drives a drag
 * through Pick, Drag and Drop. The order lives in verse alone: a move changes it there, and Reflow
 * then slides the tiles to match. The field dragged ties the steps together: it is null between
 * drags, and it tells Reflow which word the ghost stands in for.
 */
using Quendrix.Models.Tasks;
using Word = Quendrix.TaskScripts.JumbledVerse.Word;

namespace Quendrix.TaskScripts;

/// <summary>
/// A verse of word tiles in the wrong order.
/// A ghost tile marks where the dragged word will land, and the others flow around it.
/// </summary>
public sealed class TaskUnjumbleWordsScript : UnjumbleScript
{
    const float LargestScale = 1.6f, HeldScale = 1.2f, MoveSeconds = 0.2f, TurnDelay = 0.2f;
    /// <summary>
    /// A block is 64 deep, so at scale 1.6 a resting one reaches from -80 back to -28.8, still in
    /// front of the ghost at -5.
    /// </summary>
    const float GhostDepth = -5, RestDepth = -80, HeldDepth = -220, WidestInHeights = 1.5f;
    const string HandScript = "move1(1.0);down(0.5);cafake(fix);move2(1.0);upreal(0.5);mofake(1.0);upfake(0.5);cafake(unfix);mofake3(0.2)";

    static readonly Color ghostColor = ColorUtils.Ink.WithAlpha(0.2f);

    readonly Dictionary<Word, WordTile> tiles = [];
    JumbledVerse verse = null!;
    Sprite ghost = null!;
    Vec2 room, shiftDrag;
    float currentDefScale = LargestScale;
    bool isCentered;
    int wordCorrectCountLast;
    WordTile? dragged;

    /// <summary>Where the dragged word would lie at each place that it can take.</summary>
    (int Place, Vec2 Position)[] slots = [];

    /// <summary>The words keep their order while the hand shows a child the way.</summary>
    bool fixReinit;

    protected override int UsualDiamonds => diamondsRewardForUnjumbleWords;

    static SceneObject Holder(WordTile tile) => tile.Object.Parent!;

    protected override void SetAreas(Task.Area[] workAreas)
    {
        var area = workAreas[0];
        var size = TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(2.5f, 2) * padding;
        size = size.WithX(Math.Min(size.X, WidestInHeights * size.Y));
        (room, isCentered) = (size - new Vec2(2, 2) * padding, (int)area.itemsAlignment % 3 == 1);
        CreateCard("verseCard", oWorkArea!, size, new(0, 0, -1));
        ghost = UiSprites.CreateRounded("tmpUObj", oWorkArea, "circleR40", Vec2.One * WordTile.Height, ghostColor, padding);
        ghost.Enabled = false;

        verse = new(task.text, Stored?.verse);
        foreach (var (i, word) in verse.Order.Index())
            tiles[word] = WordTile.Create(new SceneObject($"word_{i}", oWorkArea), word, area.typeNum);
        // Taken before the first drop, so that words already right in a stored verse don't count
        // as progress.
        wordCorrectCountLast = verse.RightCount;
        Reflow(seconds: 0);
        if (verse.IsRestored) CheckAllCorrect(isLoad: true);
        SetTask();
    }

    /// <summary>The scale only ever shrinks, so that the tiles don't pulse while a word is dragged.</summary>
    float Arrange(IEnumerable<Word> order, out Vec2[] places) =>
        TileFlow.Fit([.. order.Select(word => tiles[word].Size)], new(0.7f * padding, 1.5f * padding), room, currentDefScale,
            isCentered, out places);

    void Reflow(float seconds)
    {
        // Becomes the upper limit of the next layout: after a fit at 1.2 no later one goes back to
        // 1.6.
        currentDefScale = Arrange(verse.Order, out var places);
        foreach (var (word, place) in verse.Order.Zip(places))
        {
            var tile = tiles[word];
            // Drag sets the held tile's place in every frame, so only the ghost goes to the spot
            // that the word would take.
            if (tile == dragged)
            {
                ghost.Stretch(tile.Size);
                (ghost.Object.LocalPosition, ghost.Object.LocalScale) = (new(place.X, place.Y, GhostDepth), Vec3.One * currentDefScale);
                continue;
            }
            Holder(tile).MoveLocallyTo(new Vec3(place.X, place.Y, RestDepth), seconds);
            Holder(tile).ScaleTo(currentDefScale, seconds);
        }
    }

    /// <summary>
    /// Tiles differ in width, so one move can shift other lines too. The whole verse is laid out
    /// again for the answer, while the current scale stays as it is.
    /// </summary>
    Vec2 PositionAfter(int from, int to)
    {
        Arrange(verse.OrderAfter(from, to), out var places);
        return places[to];
    }

    protected override void OnFrame()
    {
        isCanAnimHelper = dragged is null;
        if (!InitBaseTaskUpdate()) return;
        if (dragged is null && InputS.GetMouseButtonDown(0) && Touched?.Get<WordTile>() is { } tile) Pick(tile);
        if (dragged is null) return;
        InputS.HoldPointer();
        Drag(dragged);
        if (InputS.GetMouseButton(0)) return;
        // Must come before Drop, which clears dragged.
        Play(dragged.Word.IsGiven ? soundControl?.failureClip : soundControl?.buttonClickUp);
        Drop();
    }

    /// <summary>A given word can be pulled at, and springs back.</summary>
    void Pick(WordTile tile)
    {
        if (tile.Word.IsGiven && Features.HasFlag("disableUnjumbleWordImprovingUX_moveYellow")) return;
        (dragged, fixReinit, shiftDrag) = (tile, false, Holder(tile).Position - posDrag);
        int from = verse.PlaceOf(tile.Word);
        // The end is exclusive: a group from 3 to 6 offers the places 3, 4 and 5.
        var (start, end) = verse.GroupAt(from);
        slots = [.. Enumerable.Range(start, end - start).Select(to => (to, PositionAfter(from, to)))];

        // A slide still under way would pull the tile away from the pointer.
        Holder(tile).KillTweens();
        Holder(tile).ScaleTo(HeldScale * currentDefScale, MoveSeconds);
        tile.MoveWordSprite(up: !Features.HasFlag("disableUnjumbleWordImprovingUX_upSelected"));
        ghost.Enabled = true;
        Reflow(MoveSeconds);
        if (!tile.Word.IsGiven) Play(soundControl?.buttonClickDown);
    }

    /// <summary>The word takes the place at which it would lie nearest to where it is held.</summary>
    void Drag(WordTile tile)
    {
        var held = oWorkArea!.ToLocal((Vec2)posDrag + shiftDrag);
        Holder(tile).LocalPosition = held.WithZ(HeldDepth);
        // Compares the slots with the raised block: a lift of 19.2 at scale 1.6 adds 30.72. The
        // tile has been placed already and isn't moved by this.
        if (Features.HasFlag("UnjumbleWordsShiftColliderWithSprite")) held += new Vec3(0, tile.Lift * currentDefScale);
        int from = verse.PlaceOf(tile.Word);
        // At equal distances false sorts before true, so the word stays where it is.
        int to = slots.MinBy(slot => (Vec2.Distance(slot.Position, held), slot.Place != from)).Place;
        if (fixReinit || to == from) return;
        verse.Move(from, to);
        Reflow(MoveSeconds);
    }

    /// <summary>
    /// Also called when the helper is interrupted, and then there may be no held word.
    /// </summary>
    void Drop()
    {
        if (dragged is null) return;
        dragged.MoveWordSprite(up: false);
        (dragged, ghost.Enabled) = (null, false);
        Reflow(MoveSeconds);
        bool isBetter = verse.RightCount > wordCorrectCountLast;
        // The count may also fall: after 3, 2 and 3 right words the last drop counts as better and
        // is saved.
        wordCorrectCountLast = verse.RightCount;
        CheckAllCorrect(isLoad: false);
        if (!isBetter) return;
        StopHintHelper();
        SaveProgress();
    }

    void CheckAllCorrect(bool isLoad) => Report(verse.IsSolved ? 1 : 0, verse.IsSolved, isLoad);

    protected override void DoEffectsOnDoneTask(bool isResultLoading)
    {
        base.DoEffectsOnDoneTask(isResultLoading);
        if (!isResultLoading) Play(soundControl?.successClip);
        After(TurnDelay, () =>
        {
            foreach (var tile in tiles.Values) tile.TurnOver();
        });
    }

    protected override void Fill(TaskUnjumbleResult saved) => saved.verse = verse.ToString();

    protected override void OnInterruptHelper() => Drop();

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        // A verse that can't be mixed only waits for a touch.
        int free = verse.PlaceOf(verse.Order.First(word => !word.IsGiven));
        // Without a next move both places are the same, so the hand points at one free word and
        // doesn't carry it anywhere.
        var (from, to) = verse.NextMove() ?? (free, free);
        Vec3 start = oWorkArea!.ToWorld(PositionAfter(from, from)), end = oWorkArea.ToWorld(PositionAfter(from, to));
        // On "fix" the callback stops Drag from changing the order; any other call allows it
        // again, as does the next Pick.
        HandHelper.Instance.AnimHelper(start, end, start - new Vec3(0, HandHelper.size.Y / 2), HandScript,
            cb: call => fixReinit = call == "fix");
        return true;
    }
}
