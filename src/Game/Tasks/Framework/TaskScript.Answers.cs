using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>What an answer changes: the status, the row of answer stars and the check mark.</summary>
public partial class TaskScript
{
    /// <summary>The last answer solved the task.</summary>
    public bool isCorrectAllAnswers;

    /// <summary>The answer stars that were given, and those that the check mark needs.</summary>
    public int selectedAnswCount, minAnswerCount = -1;

    /// <summary>The task that the chosen answer leads to; -1 for none.</summary>
    public int answerGotoTaskId = -1;

    /// <summary>How much of a picture is painted.</summary>
    public int completionInPercent = 100;

    public AnswerItems? answerItemsAreaScrt;
    public Vec2 answerAreaSize;

    int shownThumbStars = -1;

    public AnswerItems? AnswerItems => answerItemsAreaScrt ? answerItemsAreaScrt : null;

    /// <summary>Set to the number of answers that were given; reads back in answer stars, of which there are at most twenty.</summary>
    public int SelectedAnswCount
    {
        get => selectedAnswCount;
        set => selectedAnswCount = currentTask is { } task ? Math.Min((int)MathF.Ceiling(value / task.AnswCountCoef), task.AnswerStarsCount) : value;
    }

    /// <summary>Something is right, and more is to be found. Screens whose count of answers tells it leave this as it is.</summary>
    public virtual bool IsWellBegun => false;

    /// <summary>A screen calls this after each answer.</summary>
    /// <param name="isAllAnswerFinish">The task is solved now.</param>
    /// <param name="isResultLoading">The answers come from the stored result.</param>
    public void NotifyOnNewAnswerGiven(bool isAllAnswerFinish, bool isResultLoading = false)
    {
        // What the hand only shows is no answer.
        if (HandHelper.IsShowingTask && !isAllAnswerFinish && !isResultLoading && !(isHandHint && KeepsHandSteps)) return;
        SetCorrectState(isAllAnswerFinish, isResultLoading);
        TellAutoTestOfAnswer(isAllAnswerFinish);
    }

    public void SetCorrectState(bool isAllAnswerFinish, bool isResultLoading = false)
    {
        if (currentTask is not { } task) return;
        AnswerItems?.SetAnswerSelected(selectedAnswCount, minAnswerCount, task.isAnswersItemAlwaysCorrect || isResultLoading && isCorrectAllAnswers);
        bool wasSolved = isCorrectAllAnswers;
        isCorrectAllAnswers = task.isAllCorrect = isAllAnswerFinish;
        if (!isResultLoading && task.isShowCheckMarkButton) OfferCheckMark();
        if (isAllAnswerFinish) SetSolved(task, isResultLoading);
        else SetUnsolved(wasSolved);
    }

    /// <summary>The child has begun to answer, or has looked long enough.</summary>
    public void SetViewed()
    {
        if (currStatus == Status.Opened) currStatus = Status.FullyViewed;
    }

    /// <summary>A burst of stars where a part was solved, and then the sound for it.</summary>
    protected void ShowStars(Vec3 place, float seconds)
    {
        StartSequence(Burst());

        IEnumerator<Wait> Burst()
        {
            var stars = CustomParticles.CreateInstance(Object);
            stars.PresetFlyingStars();
            stars.Object.Position = place;
            stars.Play();
            yield return Wait.Seconds(seconds);
            stars.Stop();
            soundControl?.PlayNewAudioOnce(soundControl.successClip);
        }
    }

    /// <summary>False while the check mark would judge a question that can't be answered yet.</summary>
    protected virtual bool HasAnswerToCheck => true;

    void OfferCheckMark()
    {
        if (_NavigationBar is not { } bar) return;
        if (!HasAnswerToCheck || selectedAnswCount < (AppConfig.forceFinalizingTask ? 0 : minAnswerCount))
        {
            bar.SetTaskMode();
            return;
        }
        bar.SetCheckMarkMode();
        if (!AppConfig.additionalAttentionToCheckMark || !bar.IsVisible) return;
        bar.ExtraAnimDoneQ();
        bar.HighlightDoneQ();
    }

    /// <summary>Nothing is chosen any more.</summary>
    protected void TakeBackCheckMark()
    {
        SelectedAnswCount = 0;
        if (_NavigationBar is { FwdButtonScrt: ButtonS_UI { ButtonType: ButtonTypes.CheckMark } } bar) bar.SetTaskMode();
    }

    void SetSolved(Task task, bool isResultLoading)
    {
        DestroyHintsPanel();
        StopHintHelper();
        if (currStatus != Status.Done && task.points > 0) bShowStarScoreOnExit = true;
        currStatus = Status.Done;
        if (isResultLoading)
        {
            DoEffectsOnDoneTask(isResultLoading: true);
            return;
        }
        FreeForwardButton();
        bool isDonePanelShown = DonePanel.IsFullyShown;
        CheckDoneWithDelay(isResultLoading: false, isClickBtn: false,
            isShowIfNotDone: task.isAnswersItemAlwaysCorrect && !task.isShowCheckMarkButton && !isDonePanelShown);
    }

    void SetUnsolved(bool wasSolved)
    {
        FreeForwardButton();
        currStatus = Status.FullyViewed;
        bShowStarScoreOnExit = false;
        StopCheckDoneWithDelayCo();
        // Solving destroyed the hints panel; the next one has to be heard, too.
        if (wasSolved && _loaded) WatchHintsPanel();
    }

    void FreeForwardButton() => frwButtonTScript?.SetCircleTimer(0).timStop();

    void CreateAnswerItem()
    {
        if (currentTask is not { isAnimatedStory: false } task || IsSystemLesson) return;
        answerAreaSize = new(0.98f * ScreenWidth, 0.03f * ScreenHeight);
        if (answerItemsAreaScrt) return;

        var place = new Vec3(0, answerAreaSize.Y - 0.7f * padding, -1);
        answerItemsAreaScrt = Quendrix.AnswerItems.Init(ScorePanel.topbarObj, answerAreaSize, place, true);
        answerItemsAreaScrt.SetAnswerCount(task.AnswerStarsCount, minAnswerCount, task.isAnswerItemsHidden);
        answerItemsAreaScrt.SetAnswerSelected(selectedAnswCount, minAnswerCount, task.isAnswersItemAlwaysCorrect || currStatus == Status.Done);
        SetProgressOnStart();
    }

    /// <summary>Fills the lesson's progress bar by the tasks that are done.</summary>
    public static void SetProgressOnStart()
    {
        if (Navigation is not { } navigation || !_LessonScene || !ScorePanel.lessonProgressInd) return;
        ScorePanel.lessonProgressInd.SetPartsCount = navigation.GetTasksListForThumnails().Length;
        ScorePanel.lessonProgressInd.SetProgressInPart(_LessonScene.DoneTasksCount(out _));
    }

    /// <summary>Shows as many answer stars as the task's thumbnail has.</summary>
    public void RefreshAnwrItemsSelected(bool isDone)
    {
        if (currentTask is not { } task) return;
        int stars = task.AnswerStarsCount > 0 ? LessonResult.GetTaskResult(task)?.selectedThumbStarsCount ?? 0 : 0;
        if (stars == shownThumbStars && !isDone) return;
        shownThumbStars = stars;
        AnswerItems?.SetAnswerSelected(stars, task.minAnswerCount, isDone);
    }

    public void SetAnswerCorrect(int correctAnswerCount) => AnswerItems?.SetAnswerSelected(correctAnswerCount, -1, true);
}
