using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Answers that slide in from the edges over the task's picture, each at the height of what it names.</summary>
public sealed class TaskChooseAnswersPositionedButtonsScript : TaskChooseAnswersScript
{
    const string HandOnOpenButton = "move1(1.0);click(0.2);down(0.2);upfake(0.2);move2(1.0);";
    const string HandOnClosedButton = "move1(1.0);click(0.5);move2(0.4);click(0.2);down(0.2);upfake(0.2);down(0.1);move3(1.0);up(0.1);";
    const float ButtonsDepth = -20, StartDelay = 0.6f, LongestSlide = 10;

    AnswerButtonsInput input = null!;
    AwButtonAnim[] buttons = [];
    Sequence? RunAnimOnStartCo;

    protected override void SetAreas(Task.Area[] areasData)
    {
        if (oWorkArea is not { } work)
        {
            Quit("No work area.");
            return;
        }
        input = new SceneObject("AwButtons", Object) { LocalPosition = new(0, 0, ButtonsDepth) }.Add<AnswerButtonsInput>();
        input.OnTick = Tick;
        float reach = Math.Max(0, TaskUtils.GetAreaSize(work).Y - AwButtonAnim.Height) / 2;
        itemFontColorDef = Array.Find(areasData, area => area.name == "work")!.itemsFontColor;
        buttons = [.. answers.Select((answer, i) => CreateButton(answer, i, work.LocalPosition.Y - reach, work.LocalPosition.Y + reach))];
        answerObjects = [.. buttons.Select(button => button.Object)];
        LoadResult();
        SetTask();
    }

    AwButtonAnim CreateButton(Answer answer, int idx, float lowest, float highest)
    {
        float y = Math.Clamp(ScreenHeight * (0.5f - answer.buttonOffset / 100), lowest, highest);
        var button = AwButtonAnim.Create(input.Object, answer.text, answer.buttonPosition == "right", y, Ink);
        (button.itemId, button.idMark) = (idx, answer.id);
        return button;
    }

    protected override void RunAnimOnStart()
    {
        if (currStatus != TaskResult.Status.Opened) OnEndAnimOfStart();
        else RunAnimOnStartCo = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(StartDelay);
            foreach (var button in buttons) button.DoAnimEffect();
            yield return Wait.Until(() => !buttons.Any(button => button.IsSliding));
            OnEndAnimOfStart();
        }
    }

    protected override void UpdateThis()
    {
        isCanAnimHelper = input.UpdateAnswers(posMouse, posDrag);
        if (!isCanAnimHelper) RunAnimOnStartCo?.Stop();
        if (InputS.GetMouseButtonDown(0) && !InputS.IsSimulationMode && Touched == oWorkArea) ShowButtons();
        JudgeNewAnswer();
    }

    /// <summary>A tap on the picture itself lets the closed buttons slide out and back: that is where to tap.</summary>
    void ShowButtons()
    {
        if (buttons.Any(button => button.IsSliding)) return;
        foreach (var button in buttons.Where(button => !button.IsOpen)) button.DoAnimEffect();
        soundControl?.PlayNewAudioOnce(soundControl.dragSound);
    }

    void Tick(AwButtonAnim button)
    {
        // The hand takes its tick back, and the child's picks stay as they are.
        if (HandHelper.IsShowingTask)
        {
            button.isSelected = !button.isSelected;
            ShowPick(button.itemId);
            return;
        }
        SetChecked(button, !button.IsChecked);
        if (button.IsChecked) PlayImageSound(button);
        isAnswerGiven = true;
    }

    /// <summary>There are as many ticks as the question wants: a further one takes the oldest away.</summary>
    void SetChecked(AwButtonAnim button, bool isChecked)
    {
        SetPicked(button.itemId, isChecked, isLoad: true);
        if (picks.Count > (choiceSingle ? 1 : Math.Max(1, task.maxCorrectAnswers))) SetPicked(picks[0], false, isLoad: true);
    }

    protected override void ClickDownItemEffect(int idx, bool isSelect, bool isLoad) => ShowPick(idx);
    protected override void ShowPick(int idx) => buttons[idx].ShowMark(IsFoundRight);

    public override void SetPause(bool value)
    {
        base.SetPause(value);
        foreach (var button in buttons) button.freeze = value;
    }

    public override void ShowHelper(bool isHint)
    {
        RunAnimOnStartCo?.Stop();
        foreach (var button in buttons)
        {
            button.DoKillAnimEffect();
            button.setToStartPos();
        }
        base.ShowHelper(isHint);
    }

    /// <summary>The child's own ticks stand again, whatever the hand was showing.</summary>
    protected override void OnInterruptHelper()
    {
        input.Cancel();
        foreach (var button in buttons)
        {
            button.isSelected = picks.Contains(button.itemId);
            ShowPick(button.itemId);
        }
    }

    /// <summary>The hand ticks a correct answer, or else takes back a wrong one.</summary>
    protected override bool AnimHelperT(int targetAnswerIdx)
    {
        var button = buttons.ElementAtOrDefault(targetAnswerIdx)
            ?? Array.Find(buttons, button => answers[button.itemId].isCorrect && !button.IsChecked)
            ?? Array.Find(buttons, button => !choiceSingle && !answers[button.itemId].isCorrect && button.IsChecked);
        if (button is null) HandHelper.AnimHelperStop();
        else StartSequence(ShowTick(button));
        return button is not null;
    }

    static IEnumerator<Wait> ShowTick(AwButtonAnim button)
    {
        if (button.IsSliding) yield return Wait.Until(() => !button.IsSliding, LongestSlide);
        Vec3 mark = button.RadioPosition, below = mark - new Vec3(0, HandHelper.size.Y / 2);
        if (button.IsOpen) HandHelper.Instance.AnimHelper(mark, below, Vec3.Zero, HandOnOpenButton);
        else HandHelper.Instance.AnimHelper(mark, mark + new Vec3(button.Way, 0), below, HandOnClosedButton);
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        int[] ids = [.. buttons.Where(button => button.IsEnabled).Select(button => button.IsChecked ? button.idMark : -button.idMark)];
        SaveCurrentResult(new TaskChooseAnswersResult(task.taskId, ids));
    }

    protected override void LoadResult()
    {
        if (LoadStatusAndIds() is not { Length: > 0 } ids) return;
        foreach (var button in buttons.Where(button => ids.Contains(button.idMark) || ids.Contains(-button.idMark)))
        {
            button.IsEnabled = true;
            SetChecked(button, button.idMark > 0 && ids.Contains(button.idMark));
        }
        CheckAllCorrect(isLoad: true);
    }
}
