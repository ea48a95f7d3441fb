using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>One card after the other flies in, and is dragged into the group that it belongs to.</summary>
public sealed partial class TaskClassifyScript : TaskScript
{
    const float QuestionDepth = -55, HeldScale = 1.15f;

    const float FirstDelay = 0.8f, NextDelay = 0.5f, ArrivalSeconds = 0.4f, ReturnSeconds = 0.3f, FlightSeconds = 0.2f;

    TaskClassify task = null!;
    SortingRules rules = null!;

    /// <summary>The card that waits to be sorted; null while one flies in or away.</summary>
    (SceneObject Card, int Group, int Item)? question;

    /// <summary>From the held card's middle to the pointer; null while nothing is held.</summary>
    Vec2? dragShift;
    bool hasAsked;

    Vec3 QuestionCentrePosition => new(0, grid.QuestionY, QuestionDepth);

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskClassify model) return;
        (task, rules) = (model, new(model));
        sTitle = sTitle.Replace("<br>", "");
        if (task.itemGroups.All(group => group.items is [])) Quit("All groups don't have items !");
        else LoadTaskAreas(SetAreas);
    }

    protected override void RunAnimOnStart() => StartSequence(ShowNewQuestion(FirstDelay));

    IEnumerator<Wait> ShowNewQuestion(float delay)
    {
        if (rules.NextQuestion() is not var (group, item)) yield break;
        yield return Wait.Seconds(delay);
        var card = CreateQuestion(group, item);
        card.LocalPosition = QuestionCentrePosition.WithX(-ScreenWidth);
        card.LocalRotation = Rotation.AboutZ(10 * Chance.Range(-9, 10));
        card.TurnLocallyTo(Vec3.Zero, ArrivalSeconds);
        soundControl?.PlayNewAudioOnce(soundControl.dragSound);
        yield return card.MoveLocallyTo(QuestionCentrePosition, ArrivalSeconds);
        question = (card, group, item);
        if (!hasAsked) OnEndAnimOfStart();
        hasAsked = true;
    }

    protected override void OnFrame()
    {
        if (dragShift is null) Array.ForEach(cells, cell => cell.UpdateScrolling());
        isCanAnimHelper = dragShift is null && question is { } waiting && !waiting.Card.HasTweens();
        if (!InitBaseTaskUpdate() || question is not var (card, group, item)) return;
        if (InputS.GetMouseButtonDown(0) && Touched == card) Grab(card);
        if (dragShift is not { } shift) return;

        InputS.HoldPointer();
        card.Position = ((Vec3)((Vec2)posDrag - shift)).WithZ(card.Position.Z);
        if (InputS.GetMouseButton(0)) return;
        if (!InputS.GetMouseButtonUp(0) || Vec2.Distance(card.LocalPosition, QuestionCentrePosition) < TapFilter.TapWay) PutBack();
        else if (grid.GroupAt(card.LocalPosition) == group) Accept(card, group, item);
        else
        {
            soundControl?.PlayNewAudioOnce(soundControl.failureClip);
            PutBack();
        }
    }

    void Grab(SceneObject card)
    {
        card.KillTweens();
        card.LocalRotation = Rotation.None;
        card.ScaleTo(HeldScale, 0.1f);
        dragShift = posDrag - card.Position;
        soundControl?.PlayNewAudioOnce(soundControl.buttonClickDown);
    }

    void PutBack()
    {
        if (dragShift is null || question is not var (card, _, _)) return;
        dragShift = null;
        card.ScaleTo(1, ReturnSeconds);
        card.MoveLocallyTo(QuestionCentrePosition, ReturnSeconds).Ease(Ease.OutBack);
    }

    void Accept(SceneObject card, int group, int item)
    {
        (question, dragShift) = (null, null);
        rules.Sort(group, item);
        soundControl?.PlayNewAudioOnce(soundControl.successClip);
        StopHintHelper();
        CheckAllCorrect(isLoad: false);
        SaveProgress();

        card.ScaleTo(cells[group].CardSize.Y / QuestionSize.Y, FlightSeconds);
        card.MoveTo((Vec2)cells[group].NextPlace, FlightSeconds).Then(() =>
        {
            card.Destroy();
            AddToGroup(group, item);
            cells[group].Cards[^1].PunchScale(new(0.07f, 0.07f), 0.3f, swingsPerSecond: 6);
            if (!isLeavingTask) StartSequence(ShowNewQuestion(NextDelay));
        });
    }

    void CheckAllCorrect(bool isLoad)
    {
        SelectedAnswCount = rules.SortedCount;
        NotifyOnNewAnswerGiven(rules.IsSolved, isLoad);
    }

    void LoadResult()
    {
        if (!rules.Load((result as TaskClassifyResult)?.answers)) return;
        for (int group = 0; group < cells.Length; group++)
            foreach (int item in rules.SortedIn(group)) AddToGroup(group, item);
        CheckAllCorrect(isLoad: true);
    }

    public override void SaveResult()
    {
        if (IsLoaded) SaveCurrentResult(new TaskClassifyResult(task.taskId) { answers = rules.Answers });
    }

    protected override void OnClickCheckMarkBtn() => SetDiamondsForSolving(diamondsRewardForClassify);

    public override bool AnimHelper()
    {
        if (!base.AnimHelper() || question is not var (card, group, _)) return false;
        HandHelper.Instance.ShowDrag(card.Position, cells[group].Object.Position);
        return true;
    }

    protected override void OnInterruptHelper() => PutBack();
}
