using Quendrix.Models.Results;
using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>The members of a task screen, with their final signatures. The bodies follow.</summary>
public partial class TaskScript : QuendrixController
{
    public enum ScreenType { task, LessonInfo, ResultInfo }
    public delegate void TaskAreas(Task.Area[] areasData);

    public ScreenType screenType;
    public Task? currentTask;
    public TaskResult? result;
    public TaskResult.Status currStatus, currStatusFromResult;
    public bool isTaskSet, isRewardWasShown, isSomethingWrong, isCorrectAllAnswers, isAutoTestingByHelper, isHandHint;
    public bool isShowDonePanelOnDone = true, autoShowBiblePanel, isAutoPlayEnabled, bShowStarScoreOnExit, bShowCrystallScoreOnExit;
    public int selectedAnswCount, minAnswerCount = -1, answerGotoTaskId = -1, completionInPercent = 100, bibleHintHelpsCount;
    public string sTitle = "";
    public Vec2 answerAreaSize;
    public MessageBox? taskMessageBox;
    public BubbleUI_Script? titleBubbleScript;
    public SceneObject? oHeaderArea, oWorkArea, oWorkArea2;
    protected bool _loaded, _pause, forceHintHide, forceNotToPlayVoiceover, isVisibleNavigationBar = true, updateForceIfDone;
    protected bool bActivateHelper, isHelperAnimated, isCanAnimHelper = true;
    protected Vec3 posMouse, posDrag, hangHelperFinishPosition;
    protected float _workAreaTopYpos, panelHeightMin;

    public Task? CurrentTask { get => currentTask; set => currentTask = value; }
    public TaskResult.Status CurrStatus { get => currStatus; set => currStatus = value; }
    public bool IsPaused => _pause;
    public bool IsLoaded => _loaded;
    public bool isLeavingTask { get; private set; }
    public bool IsShownHintsPanel => false;
    public string HintText => "";
    public string BibleHintText => "";
    public int SelectedAnswCount { get; set; }
    public int TaskAdditionalScore => 0;
    public int TaskAdditionalScoreForGlobal { get; set; }
    public CircleTimerScript? frwButtonTScript => null;
    public static bool isEncouragePlaying => false;
    public static bool isAnswerPlaying => false;

    protected virtual void InitOnAwake() { }
    public virtual void StopTask(bool isStopHelperAutoTest) { }
    public virtual void RunTask(bool isNavigationEnable) { }
    protected virtual void RunAnimOnStart() { }
    protected virtual void OnDestroyTask() { }
    public virtual void OnExitTask() { }
    public virtual bool AnimHelper() => false;
    public virtual void AddBibleHintPanel(bool withLessonTitle, bool scrollToPart, bool autoShow) { }
    protected virtual void OnInterruptHelper() { }
    public virtual void ShowHint(Vec2 startPos, Vec2 endPos, float delay, float hiddeDelay, bool hideIfShown) { }
    public virtual void StartTaskHintsEffect(float delay) { }
    public virtual void ShowFirstHelpEffect(float delay) { }
    protected virtual void DoEffectsOnDoneTask(bool isResultLoading) { }
    protected virtual void OnDonePanelHidden() { }
    protected virtual void OnClickCheckMarkBtn() { }
    public virtual void ShowHelper(bool isHint) { }
    public virtual void SaveResult() { }
    public virtual void BeforeLeavingTask() => isLeavingTask = true;
    public virtual void SetPause(bool value) => _pause = value;
    public virtual bool NextSlide() => false;
    public virtual bool PrevSlide() => false;

    protected Task? InitCurrentTask() => null;
    protected void SetTask() { }
    protected bool InitBaseTaskUpdate(bool isInitOnDone = false, bool isUpdateHelper = true) => false;
    protected bool isTaskRun() => false;
    protected void StopCheckForTaskSetCo() { }
    protected void SaveLastTaskId() { }
    protected void LoadTaskAreas(TaskAreas callback) { }
    protected void SetScorePanels(bool isForceHide) { }
    protected void OnEndAnimOfStart() { }
    public void RunTaskSafe(bool isNavigationEnable) { }
    public void StopLoadingProcess(bool isPause) => StopLoadingProcess();
    public void Quit(string message = "") { }
    public void BeforeDestroyTaskObj() { }
    public int GetTaskPoints() => 0;
    public void NotifyOnNewAnswerGiven(bool isAllAnswerFinish, bool isResultLoading = false) { }
    public void SetCorrectState(bool isAllAnswerFinish, bool isResultLoading = false) { }
    public void SetViewed() { }
    public void RefreshAnwrItemsSelected(bool isDone) { }
    public void SetAnswerCorrect(int correctAnswerCount) { }
    public void SetProgressOnStart() { }
    public void CheckDoneWithDelay(bool isResultLoading, bool isClickBtn, bool isShowIfNotDone) { }
    public void StopCheckDoneWithDelayCo() { }
    public void ShowDonePanel(bool isShowStarAnim, bool isFail, bool isShowReward) { }
    public void TryForwardNextTask() { }
    public void StopForwardNextTask() { }
    public void OnTaskFinishEffect(bool value) { }
    public void SaveCurrentResult(TaskResult? newResult) { }
    public void SetResultStatus() { }
    public void AddTaskAdditionalScore(int value) { }
    public void AddAdditionalPointsScore(int score, bool isAnimEffect) { }
    public void EffectStarsFly(SceneObject? parentTransf = null) { }
    public void StopHintHelper() { }
    public void EndAutoTestByHelper() { }
    public void StopShowHintWithDelay() { }
    public void HintRequested(string hintType) { }
    public void ShowBiblePanel(bool extend) { }
    public IEnumerator<Wait> PlayTaskVoiceoverIe() { yield break; }
}
