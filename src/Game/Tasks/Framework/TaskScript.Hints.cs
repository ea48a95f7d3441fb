using Quendrix.Models.Tasks;
using static Quendrix.DraggingHandler;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The three kinds of help: the text hint above the bar, the hints panel, and the Bible panel.</summary>
public partial class TaskScript
{
    const string TextHintMode = "FirstHelp";

    public string hintText = "", bibleHintText = "";
    public MessageBox? taskMessageBox;

    /// <summary>The Bible panel opens when the voice-over has ended.</summary>
    public bool autoShowBiblePanel;

    /// <summary>No hint comes at the start, and the hints panel doesn't concern this screen.</summary>
    protected bool forceHintHide;
    protected float panelHeightMin = 11 * padding;

    Sequence? hintSequence;
    PuppyHint? puppyHint;

    public string HintText => hintText;
    public string BibleHintText => bibleHintText;
    public bool IsShownHintsPanel { get; private set; }

    /// <summary>The child bought the screen's own kind of hint, such as a first letter.</summary>
    public virtual void StartTaskHintsEffect(float delay) { }

    /// <summary>False when that hint would show nothing new. It isn't sold then.</summary>
    public virtual bool HasTaskHintsEffect => true;

    /// <summary>The text hint has been closed, or a song was bought: see <see cref="OnClickOkTaskMessageBox"/>.</summary>
    public virtual void ShowFirstHelpEffect(float delay) { }

    /// <summary>Counts a hint for the report on this visit.</summary>
    public void HintRequested(string hintType) => currentTaskBehaviour?.HintRequested(hintType);

    void InitTaskHints(Task task)
    {
        if (task.title != "") sTitle = task.title;
        if (task.simpleTextHint != "") hintText = task.simpleTextHint;
        bibleHintText = task.bibleHintText;
        ResetTimers();
    }

    void ShowHintOnStartIfDue()
    {
        if (Settings.isAutoTest || forceHintHide || hintText == "" || currentTask is not { } task || IsHandDueOnStart(isCounted: false)) return;
        bool isDue = task.isForceShowHintOnStart || Task.isShowHandOrHintByTaskView(task.TaskTypeView, forHint: true, isSave: true);
        if (isDue && currStatus == Status.Opened)
            hintSequence = StartSequence(SayHint(delay: 1, seconds: 2.5f));
    }

    IEnumerator<Wait> SayHint(float delay, float seconds)
    {
        yield return Wait.Seconds(delay);
        if (NaviPanel.IsOpen || DonePanel.IsFullyShown) yield break;
        puppyHint = PuppyHint.Show(Object, hintText);
        yield return Wait.Seconds(seconds);
        HidePuppyHint();
        ShowFirstHelpEffect(0);
    }

    void HidePuppyHint()
    {
        if (puppyHint) puppyHint.Hide();
        puppyHint = null;
    }

    /// <summary>Slides the text hint in.</summary>
    /// <param name="hiddeDelay">Seconds until it goes by itself; it stays when they are not above 0.</param>
    public virtual void ShowHint(Vec2 startPos, Vec2 endPos, float delay, float hiddeDelay, bool hideIfShown)
    {
        if (hintText == "") return;
        if (hideIfShown && taskMessageBox && taskMessageBox.IsShown)
        {
            StopShowHintWithDelay();
            return;
        }
        hintSequence?.Stop();
        HidePuppyHint();
        if (taskMessageBox) taskMessageBox.Object.Destroy();
        hintSequence = StartSequence(ShowHintWithDelay(delay, startPos, endPos, hiddeDelay));
    }

    public void StopShowHintWithDelay()
    {
        hintSequence?.Stop();
        HidePuppyHint();
        if (taskMessageBox) taskMessageBox.HideInstance();
    }

    /// <summary>Where there are no cards to choose from, the button shows all that is free.</summary>
    string FreeHints => currentTask is not { } task || hintText != task.simpleTextHint ? hintText
        : string.Join('\n', task.hintsProp.Where(hint => hint is { name: HintsPanel.HintButtonName.HelpText, score: 0 }).Select(hint => hint.text)
            .DefaultIfEmpty(hintText));

    IEnumerator<Wait> ShowHintWithDelay(float delay, Vec2 startPos, Vec2 endPos, float hiddeDelay)
    {
        var box = taskMessageBox = MessageBox.ShowAsPanel(FreeHints, startPos, endPos, modeStr: TextHintMode, iEffectMode: -1);
        box.OnClickOk = OnClickOkTaskMessageBox;
        box.OnClose = OnCloseTaskMessageBox;
        yield return Wait.Seconds(delay);
        if (!box) yield break;
        if (NaviPanel.IsOpen || DonePanel.IsFullyShown)
        {
            box.Object.Destroy();
            yield break;
        }
        box.ShowInstance(iNumEff);
        if (hiddeDelay <= 0) yield break;
        yield return Wait.Seconds(hiddeDelay);
        if (box) box.HideInstance();
    }

    /// <param name="_modeStr">"PlayMusic" is the box in which a song, an audio story or a video is bought.</param>
    public void OnClickOkTaskMessageBox(string _modeStr)
    {
        if (this && _modeStr == "PlayMusic") ShowFirstHelpEffect(0);
        if (_modeStr == "FriendHelp") Dbg.Log(_modeStr);
    }

    public void OnCloseTaskMessageBox(string _modeStr)
    {
        if (this && _modeStr == TextHintMode) ShowFirstHelpEffect(0);
    }

    protected void WatchHintsPanel()
    {
        if (!forceHintHide) HintsPanel.Instance.SubscribeOnChangeStatePanelEvent(OnChangeStateOfHintsPanel);
    }

    void DestroyHintsPanel()
    {
        HintsPanel.DestroyInstance();
        IsShownHintsPanel = false;
    }

    /// <summary>The check mark ends the hints. A task that goes on has to hear of the next ones, too.</summary>
    public void EndHints()
    {
        DestroyHintsPanel();
        if (currStatus != Status.Done) WatchHintsPanel();
    }

    void OnChangeStateOfHintsPanel(StateOfShow state)
    {
        if (state == StateOfShow.Shown && !IsShownHintsPanel) currentTaskBehaviour?.HintPanelShown();
        IsShownHintsPanel = state is StateOfShow.Shown or StateOfShow.ChildShown;
        if (IsShownHintsPanel)
        {
            ResetTimers();
            HandHelper.AnimHelperStop();
        }
        if (currentTask is { pauseOnHintsPanel: true }) SetPause(NaviPanel.IsOpen);
    }

    void RenewBibleHintPanel(Task task)
    {
        BibleHintPanel.DestroyInstance();
        if (!task.isBibleHintPanel || task.forceDisableBiblePanel || IsDisableBiblePanel) return;
        AddBibleHintPanel(withLessonTitle: false, scrollToPart: false, autoShow: false);
        if (!string.IsNullOrWhiteSpace(sTitle)) TitleBubbleWidthUpdate(sTitle);
    }

    /// <summary>Adds the Bible panel over the title, with its icon at the right edge. A lesson without Bible texts and key verses has none.</summary>
    public virtual void AddBibleHintPanel(bool withLessonTitle, bool scrollToPart, bool autoShow)
    {
        if ((currentTask?.lesson ?? OpenLesson) is not { } lesson || lesson.bibleTexts is null or [] && lesson.keyVerses is []) return;
        float wanted = currentTask?.type == "crossword" ? bubleAreaSize.Y - padding : ScreenHeight / 2 - _workAreaTopYpos + 0.8f * padding;
        float height = Math.Max(wanted, panelHeightMin);
        float top = ScreenHeight / 2 - (answerAreaSize.Y > 0 ? answerAreaSize.Y + 0.1f * padding : 0.5f * padding);
        var flags = (withLessonTitle ? BibleHintPanel.Flag.LessonTitle | BibleHintPanel.Flag.PlayAllParts : default)
            | (scrollToPart ? BibleHintPanel.Flag.ScrollToPart : default);

        var panel = BibleHintPanel.Instance;
        panel.CreateObj(Object, top - height / 2, height, Color.White, flags);
        panel.EnableBibleIcon(currentTask is not { hidenBiblePanelIcon: true });
        panel.currTask = currentTask;
        panel.SetBibleTexts(lesson.bibleTexts);
        panel.openReasonTag = autoShow ? "auto" : "";
    }

    public static void ShowBiblePanel(bool extend)
    {
        if (!BibleHintPanel.IsInstance) return;
        var panel = BibleHintPanel.Instance;
        if (extend && !panel.Extended && !panel.IsPanelShown) panel.ResizePanel(BibleHintPanel.SizeState.Extend);
        panel.ShowPanel(0.5f);
    }

    /// <summary>Something else covers the task. A reading, which goes on when the child hides the panel, pauses.</summary>
    public static void HideBiblePanel(float seconds)
    {
        if (!BibleHintPanel.IsInstance) return;
        BibleHintPanel.Instance.PauseReading();
        if (!BibleHintPanel.Instance.IsPanelHidden) BibleHintPanel.Instance.HidePanel(seconds);
    }
}
