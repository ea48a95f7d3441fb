using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>Which items are picked, and what that means for the task.</summary>
public abstract partial class TaskChooseAnswersScript
{
    /// <summary>The places of the picked answers, in the order in which they were picked.</summary>
    protected readonly List<int> picks = [];

    /// <summary>The picked answers as lines of text.</summary>
    protected string answerText = "";

    /// <summary>Wrong picks that the check mark has not judged.</summary>
    readonly HashSet<int> unseenMistakes = [];

    bool judgeWhenDonePanelHides;

    /// <summary>Of the picks that were judged last. The check mark may have taken them back since.</summary>
    public bool HasWrongPick { get; protected set; }

    /// <summary>The picks were judged, and are right: they turn from blue to gold. Ends with the next pick.</summary>
    protected bool IsFoundRight
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            for (int i = 0; i < answerObjects.Length; i++) ShowPick(i);
        }
    }

    /// <summary>Shows whether an item is picked, and found right.</summary>
    protected virtual void ShowPick(int idx) { }

    public override void ShowWhatIsRight() => IsFoundRight = true;
    public override void ShowWhatIsMissing() => unseenMistakes.Clear();

    protected override void DoEffectsOnDoneTask(bool isResultLoading)
    {
        base.DoEffectsOnDoneTask(isResultLoading);
        if (isResultLoading) ShowWhatIsRight();
    }

    /// <summary>Against the clock it is a mistake, too, to choose a wrong answer and then another one.</summary>
    void CountMistakesTakenBack()
    {
        int[] takenBack = [.. unseenMistakes.Except(picks)];
        unseenMistakes.ExceptWith(takenBack);
        if (task.lesson.quizMode)
            foreach (int _ in takenBack) Navigation?.CountMistake();
    }

    /// <summary>Picks an item. In multiple choice it unpicks one that is picked, and one pick too many drops the oldest.</summary>
    protected virtual void SelectButton(int idx, bool isLoad)
    {
        if (choiceSingle) UnselectButtons();
        SetPicked(idx, !Item(idx).isSelected, isLoad);
        if (picks.Count > task.maxCorrectAnswers) UnselectAllotExceptOne(idx);
        ShowPicksInTitle();
    }

    /// <summary>Takes back the pick of a press that ended elsewhere. The release effect shows it.</summary>
    protected virtual void UnSelectButton(int idx, bool isLoad)
    {
        if (choiceSingle) UnselectButtons();
        Item(idx).isSelected = false;
        picks.Remove(idx);
        ShowPicksInTitle();
    }

    protected void UnselectButtons()
    {
        for (int i = 0; i < answerObjects.Length; i++) SetPicked(i, false, isLoad: true);
    }

    /// <summary>Unpicks the oldest pick other than this one, so that a wrong one doesn't stay, whatever the child picks after it.</summary>
    protected void UnselectAllotExceptOne(int idxButton)
    {
        if (picks.FirstOrDefault(idx => idx != idxButton, -1) is >= 0 and var other) SetPicked(other, false, isLoad: true);
    }

    protected void UnselectIncorrectButtons()
    {
        int given = picks.Count;
        foreach (int idx in picks.Where(idx => !answers[idx].isCorrect).ToArray()) SetPicked(idx, false, isLoad: true);
        ShowPicksInTitle();
        if (!choiceSingle && picks.Count < given)
        {
            SelectedAnswCount = picks.Count;
            AnswerItems?.SetAnswerSelected(selectedAnswCount, minAnswerCount, task.isAnswersItemAlwaysCorrect);
        }
        // What is still incomplete keeps the way forward that came with the reply: another check mark would never lead on.
        judgeWhenDonePanelHides = picks.Count > 0 && ChoiceRules.IsSolved(task, picks.Count, picks.Count);
    }

    protected override void OnDonePanelHidden()
    {
        isAnswerGiven |= judgeWhenDonePanelHides;
        judgeWhenDonePanelHides = false;
    }

    protected void SetPicked(int idx, bool isPicked, bool isLoad)
    {
        IsFoundRight = false;
        if (isPicked && !isLoad && !answers[idx].isCorrect) unseenMistakes.Add(idx);
        Item(idx).isSelected = isPicked;
        if (!isPicked) picks.Remove(idx);
        else if (!picks.Contains(idx)) picks.Add(idx);
        ClickDownItemEffect(idx, isPicked, isLoad);
    }

    protected virtual void ShowPicksInTitle()
    {
        answerText = string.Concat(picks.Select(idx => (choiceSingle ? "- " : "\n- ") + Item(idx).text));
        if (oBubbleUI) titleBubbleScript?.BubbleAllUpdate(sTitle, answerText, bubbleAreaSize);
    }

    /// <summary>Judges the picks and tells the framework. An answer that leads to another task never solves this one.</summary>
    protected virtual bool CheckAllCorrect(bool isLoad)
    {
        if (task.syLesson.GetTaskById(answerGotoTaskId) is null) answerGotoTaskId = -1;
        bool[] picked = [.. Items.Index().Where(item => item.Item.isSelected).Select(item => answers[item.Index].isCorrect)];
        bool isOpen = choiceSingle ? answerGotoTaskId != -1 : Items.Any(item => item.unknownState && !item.isSelected);
        bool isSolved = !isOpen && ChoiceRules.IsSolved(task, picked.Length, picked.Count(isCorrect => isCorrect));

        if (!isLoad) CountMistakesTakenBack();
        (SelectedAnswCount, HasWrongPick) = (picked.Length, picked.Contains(false));
        forceHideDonePanelForOldNav = !choiceSingle && task.allAnswersCorrect;
        NotifyOnNewAnswerGiven(isSolved, isLoad);
        return isSolved;
    }

    /// <summary>When <see cref="isAnswerGiven"/>: judges it, and follows its link to another task.</summary>
    protected void JudgeNewAnswer()
    {
        if (!isAnswerGiven) return;
        CheckAllCorrect(isLoad: false);
        isAnswerGiven = isHandHint = false;
        if (answerGotoTaskId < 0 || task.syLesson.GetTaskById(answerGotoTaskId) is not { } target) return;

        bShowStarScoreOnExit = false;
        if (task.view is not (View.Music or View.Shop)) LessonResult.DeleteTaskGroupResult(task);
        target.shop_tag = isAllButThisLgForTaskByLink ? "allButThisLg" : "";
        _LessonNavigation?.GoToTask(task.syLesson.GetIndexByTask(target), isSaveResult: true, isThmbnailEffect: false, TransitionMode.ForceOverlay,
            isShowDonePanelOnDone: true);
    }
}
