using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The child turns the wheels of a lock until they read an answer, which then flies into a list.</summary>
public sealed partial class TaskUnjumbleCodelockScript : UnjumbleScript
{
    const float CheckDelay = 0.2f, LongestWheel = 250, LargestDiameter = 460, FlyingDepth = -300;
    const string HandScript = "move1(0.5);call(hold);down(0.1);move2(0.3);up(0.1);call(turn);up(0.1);call(check);";

    static readonly Color plateColor = Color.Parse("E25700");

    LockPuzzle puzzle = null!;
    CodeLock? codeLock;
    AnswerList list = null!;
    bool[] isFixed = [];

    /// <summary>The time at which the combination is judged, unless a wheel moves before; null while there is nothing new to judge.</summary>
    double? checkAt;

    /// <summary>The wheel that the hand holds, and the symbol that it will show.</summary>
    (int Wheel, string Symbol)? nextTurn;

    protected override int UsualDiamonds => task.lineView == TaskUnjumble.LineView.Words ? diamondsRewardForUnjumbleWords : base.UsualDiamonds;

    protected override void SetAreas(Task.Area[] workAreas)
    {
        puzzle = new(task);
        task.AnswerStarsCount = puzzle.AnswerCount;
        if (task.minAnswerCount > 0 && task.minAnswerCount < puzzle.AnswerCount) task.answType = Task.AnswType.MultiAnyCorrect;
        var lockSize = CreateLock(workAreas[1]);

        var size = TaskUtils.GetAreaSize(oWorkArea!) - new Vec2(2, 2) * padding;
        size = size.WithX(Math.Min(size.X, Math.Max(lockSize.X + 3 * padding, 0.55f * ScreenHeight)));
        var card = CreateCard("answersCard", oWorkArea!, size, new(0, 0, -5)).Object;
        float forBadge = task.gameMode ? 3 * padding : 0;
        list = new(card, size - new Vec2(4 * padding, 2 * padding + forBadge), -forBadge / 2, workAreas[0], isSingle: puzzle.AnswerCount == 1);

        puzzle.Restore(Stored?.verse);
        list.Show(puzzle.ListText(task.keepAnswersOrder), toEnd: puzzle.FoundCount > 0);
        if (puzzle.FoundCount > 0) Report(puzzle.FoundCount, puzzle.IsSolved, isResultLoading: true);
        if (task.gameMode)
        {
            diamondsReward = puzzle.GameDiamonds;
            CreateBadge(workAreas[0], size);
        }
        else if (task.lesson.TaskReplaysGetCount(task.taskId) == 0)
            diamondsReward = task.additionalPoints > 0 ? task.additionalPoints : UsualDiamonds;
        SetTask();
    }

    /// <summary>The area's colour is that of the frame. Returns the lock's size.</summary>
    Vec2 CreateLock(Task.Area area)
    {
        oWorkArea2!.Get<Visual>()?.Enabled = false;
        var room = TaskUtils.GetAreaSize(oWorkArea2) - new Vec2(5, 5) * padding;
        float length = LongestWheel * puzzle.WheelCount;
        var size = task.verticalMode ? new Vec2(Math.Min(room.X, LargestDiameter), Math.Min(room.Y, length / 2))
            : new Vec2(Math.Min(room.X, length), Math.Min(room.Y, LargestDiameter));
        var frameColor = area.bgColor.Or(ColorUtils.quendrixColors[QuendrixColors.Brown]);
        codeLock = CodeLock.Create(oWorkArea2, new(0, 0, -1.5f), puzzle.CreateWheels(task.cleanDuplicates), size, area.itemsFontColor,
            frameColor, task.verticalMode);
        codeLock.selectionConnector = puzzle.Connector;
        codeLock.EqualizeItemSizes();

        isFixed = new bool[puzzle.WheelCount];
        for (int i = 0; i < isFixed.Length; i++)
        {
            if (puzzle.FixedSymbol(i) is not { } symbol) continue;
            isFixed[i] = true;
            codeLock.SelectItemPointByText(i, symbol);
        }
        codeLock.SubscribeOnSelection(_ => CheckSoon());
        return size;
    }

    void CheckSoon() => checkAt = Clock.Time + CheckDelay;

    protected override void OnFrame()
    {
        if (codeLock is null) return;
        list.Update();
        isCanAnimHelper = checkAt is null && !isAnswerAnimationPlaying;
        bool isRunning = InitBaseTaskUpdate(isInitOnDone: true);
        for (int i = 0; i < isFixed.Length; i++) codeLock.EnableItem(i, isRunning && !isFixed[i]);
        if (!isRunning) return;

        bool isTouched = InputS.GetMouseButton(0) && Touched?.GetAbove<CodeLock>() is not null;
        if (isTouched || codeLock.IsTurning) CheckSoon();
        else if (Clock.Time >= checkAt && !isAnswerAnimationPlaying) Check(codeLock.Selection);
    }

    /// <summary>An answer counts at once; its flight only shows it.</summary>
    void Check(string combination)
    {
        checkAt = null;
        string? answer = puzzle.Find(combination);
        if (answer is not null) FlyToList(answer, showReward: EarnGameReward());
        if (answer is not null || !puzzle.IsSolved) Report(puzzle.FoundCount, puzzle.IsSolved);
        if (answer is not null) SaveProgress();
    }

    void FlyToList(string answer, Action showReward)
    {
        isAnswerAnimationPlaying = true;
        StopHintHelper();
        Play(soundControl?.bubbleApear);
        var box = codeLock!.Size.WithX(ScreenWidth - 8 * padding);
        var label = UTextCreate.CreateFitted(oWorkArea2!, "AnswersTextAnimation", answer, box, new(0, 0, FlyingDepth),
            maxSize: 70, Color.White, FontStyle.Bold, minSize: 25);
        label.SetShadow(ColorUtils.Ink, new(0.3f * padding, -0.4f * padding));
        var flying = label.gameObj;
        var plate = new Vec2(Math.Min(label.renderedWidth, box.X) + 3 * padding, label.renderedHeight + padding);
        UiSprites.CreateRounded("plate", flying, "circleR40", plate, plateColor, 2 * padding).Object.LocalPosition = new(0, 0, 1);
        flying.LocalScale = new(0, 0, 1);
        StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return flying.ScaleTo(1, 0.3f);
            yield return flying.MoveLocallyTo(Axis.Y, 0.6f * box.Y, 0.3f);
            yield return flying.ScaleTo(1.05f, 0.8f);
            Play(soundControl?.dragSound);
            yield return flying.MoveTo(Axis.Y, oWorkArea!.Position.Y, 0.3f);
            list.Show(puzzle.ListText(task.keepAnswersOrder), toEnd: true);
            showReward();
            yield return flying.ScaleTo(Vec2.Zero, 0.3f);
            flying.Destroy();
            isAnswerAnimationPlaying = false;
        }
    }

    protected override void OnClickCheckMarkBtn()
    {
        if (task.gameMode) task.additionalPoints = diamondsReward;
        else base.OnClickCheckMarkBtn();
    }

    protected override void Fill(TaskUnjumbleResult saved) => (saved.verse, saved.currentBestResult) = (puzzle.Stored, diamondsReward);

    protected override bool KeepsHandSteps => true;

    /// <summary>The hand turns the first wheel that doesn't show its part of the nearest answer.</summary>
    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || codeLock is null) return false;
        string?[] shown = [.. Enumerable.Range(0, puzzle.WheelCount).Select(codeLock.GetItemSelectedText)];
        if (puzzle.NearestAnswer(shown) is not { } blocks) return false;
        int wheel = Enumerable.Range(0, blocks.Length).FirstOrDefault(i => shown[i] != blocks[i]);
        Vec3 way = task.verticalMode ? new(codeLock.Size.X, 0) : new(0, codeLock.Size.Y), middle = codeLock.WheelPosition(wheel);
        HandHelper.Instance.AnimHelper(middle - 0.3f * way, middle + 0.1f * way, Vec3.Zero, HandScript, cb: call =>
        {
            if (call == "hold") nextTurn = (wheel, blocks[wheel]);
            else if (call == "turn") MakeNextTurn();
            else CheckSoon();
        });
        return true;
    }

    /// <summary>A turn that the hand has begun may be paid. A wheel that is held can't turn, so it waits for the finger.</summary>
    protected override void OnInterruptHelper()
    {
        if (nextTurn is not null) StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(() => !InputS.GetMouseButton(0));
            MakeNextTurn();
        }
    }

    void MakeNextTurn()
    {
        if (nextTurn is var (wheel, symbol)) codeLock!.SelectItemPointByText(wheel, symbol, isAnimated: true);
        nextTurn = null;
    }
}
