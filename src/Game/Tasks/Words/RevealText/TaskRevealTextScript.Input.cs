namespace Quendrix.TaskScripts;

/// <summary>Rubbing and scrolling, by the child and by the hand.</summary>
public sealed partial class TaskRevealTextScript
{
    const string TapScript = "move1(0.3);down(0.3);upreal(0.3);upfake(0.1);";
    const float MapScrollSeconds = 0.3f, HandScrollSeconds = 0.1f, HandStepSeconds = 0.1f;

    /// <summary>A quick stroke is followed in steps of this share of a box, so that it skips none.</summary>
    const float StrokeStep = 0.3f;

    /// <summary>Where the stroke was in the frame before, in the world; null between strokes.</summary>
    Vec3? previousPointer;

    /// <summary>The stroke began on the minimap, and scrolls wherever it goes.</summary>
    bool isScrolling;

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate() || finishedTask) return;
        map.Follow();
        bool isBlocked = !InputS.IsSimulationMode && (IsShownHintsPanel || !InputS.IsMouseInsideOfView());
        bool isHeld = InputS.GetMouseButton(0) || InputS.GetMouseButtonDown(0);
        // A quick finger may have moved on in the frame in which it lifts.
        if (!isBlocked && (isHeld || previousPointer is not null && InputS.GetMouseButtonUp(0))) Stroke();
        if (previousPointer is not null && !isHeld) EndStroke();
    }

    void Stroke()
    {
        var hit = Touched;
        if (previousPointer is null) isScrolling = hit == map.Object;
        if (isScrolling) board.ScrollTo(board.PlaceToShow(map.BoardPointAt(posDrag)), MapScrollSeconds);
        else Rub(previousPointer ?? posDrag, posDrag);
        previousPointer = posDrag;
    }

    void Rub(Vec3 from, Vec3 to)
    {
        int steps = 1 + (int)(Vec2.Distance(from, to) / (StrokeStep * HiddenBoxBoard.CellSide * board.Object.LocalScale.X));
        bool isAnyLit = false;
        foreach (var point in Enumerable.Range(1, steps).Select(step => Vec3.Lerp(from, to, (float)step / steps)))
        {
            int box = board.BoxAt(point);
            if (box < 0 || InputS.ObjectAt(mainCamera.ToScreen(point)) != board.Object || !text.Light(box)) continue;
            isAnyLit = board.Boxes[box].On = true;
            if (text.IsLetter(box)) SetCorrectnessTimer();
        }
        if (!isAnyLit) return;
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
        CheckAllCorrect(loading: false);
    }

    /// <summary>The wrong boxes go dark, which solves a text that they alone had spoiled.</summary>
    void EndStroke()
    {
        bool hasRubbed = previousPointer is not null && !isScrolling;
        previousPointer = null;
        int[] mistakes = text.ClearMistakes();
        foreach (int box in mistakes) board.Boxes[box].On = false;
        if (mistakes is not []) CheckAllCorrect(loading: false);
        if (hasRubbed) SaveProgress();
    }

    protected override void OnInterruptHelper() => EndStroke();

    public override void StartTaskHintsEffect(float delay)
    {
        if (finishedTask) return;
        foreach (var box in board.Boxes) box.ResetTime();
        int[] dark = [.. text.DarkLetterBoxes];
        if (dark is not [] && !dark.Any(box => board.Visible.Contains(board.PlaceOf(box))))
            board.ScrollTo(board.PlaceToBeginAt(dark[0]), MapScrollSeconds);
    }

    /// <summary>Scrolls the first dark letter to the middle: it may have been at the edge of each part that the child looked at.</summary>
    public override void ShowWhatIsMissing()
    {
        if (finishedTask || text.DarkLetterBoxes.FirstOrDefault(-1) < 0) return;
        foreach (int box in text.DarkLetterBoxes) board.Boxes[box].ResetTime();
        var first = text.DarkLetterBoxes.Select(board.PlaceOf).MinBy(place => board.IsVertical ? -place.Y : place.X);
        board.ScrollTo(board.PlaceToShow(first), MapScrollSeconds);
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        if (finishedTask)
        {
            HandHelper.AnimHelperStop();
            return false;
        }
        if (text.Mistakes.FirstOrDefault(-1) is >= 0 and var wrong)
        {
            HandHelper.Instance.AnimHelper(board.WorldPlaceOf(wrong, AdjustScroll(wrong)), Vec3.Zero, Vec3.Zero, TapScript);
            return false;
        }

        // The hand rubs one letter from its left or lower end, as far as it is in view.
        int start = text.PathFrom(text.DarkLetterBoxes.First(), _ => true)
            .MinBy(box => board.IsVertical ? board.PlaceOf(box).Y : board.PlaceOf(box).X);
        var place = AdjustScroll(start);
        var inView = board.VisibleFrom(place);
        Vec3[] path = [.. text.PathFrom(start, box => inView.Contains(board.PlaceOf(box))).Select(box => board.WorldPlaceOf(box, place))];
        HandHelper.Instance.AnimHelperPath(path, moveDuration: HandStepSeconds, modifyPath: HandHelper.isInAutoTest ? null : LiftHalfWay);
        return true;
    }

    /// <returns>Where the board comes to rest.</returns>
    Vec2 AdjustScroll(int box)
    {
        var place = board.PlaceToBeginAt(box);
        board.ScrollTo(place, HandScrollSeconds);
        return place;
    }

    /// <summary>Shows that the finger may be lifted between strokes.</summary>
    static void LiftHalfWay(List<SimPoint> points) => points.InsertRange(points.Count / 2,
        [new(Action: PointAction.ClickUp, Delay: HandStepSeconds), new(Action: PointAction.ClickDown, Delay: HandStepSeconds)]);
}
