using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskScripts;

/// <summary>The child writes a free answer with a pen that dips into an ink pot. Any answer of some length solves the task.</summary>
public sealed class TaskInputTextScript : TaskScript
{
    /// <summary>An answer longer than the first offers the check mark; one longer than the second counts.</summary>
    const int BegunLength = 3, DoneLength = 10;

    const int ViewSeconds = 5, FontSize = 40;
    /// <summary>What is written is stored this long after a change, so that it outlasts a crash.</summary>
    const float DraftSeconds = 2;
    const float HeaderShare = 0.2f, HintShare = 0.1f, WidestPage = 1000, HeaderDepth = -50, InkDepth = -2, EntryDepth = -5;

    /// <summary>The ink pot keeps clear of the Bible icon at the screen's right edge.</summary>
    const float InkSide = 115, IconRoom = 28;

    TaskInputText task = null!;
    QenInputText qenInputText = null!;
    int textLengthLast;
    string draft = "";
    Sequence? draftSaving;

    /// <summary>The child is asked for a few more words. The task is paused then, but what is written meanwhile counts.</summary>
    bool IsAskedForMore => currStatus != Status.Done && !isLeavingTask && !NaviPanel.IsOpen && Navigation is { IsShowingReward: true };

    protected override void OnFirstFrame()
    {
        if (InitCurrentTask() is not TaskInputText model) return;
        task = model;
        updateForceIfDone = true;
        CreateInputTextView();
        LoadResult();
        SetTask();
    }

    /// <summary>From the top: the question beside the ink pot, the page, and the text hint if there is one.</summary>
    void CreateInputTextView()
    {
        float width = Math.Min(0.95f * ScreenWidth, WidestPage), top = ScreenHeight / 2 - answerAreaHeight;
        float pageTop = _workAreaTopYpos = top - HeaderShare * ScreenHeight - padding;
        float bottom = NaviBarTopYPos + 2 * padding, hintHeight = hintText == "" ? 0 : HintShare * ScreenHeight;
        var titleSize = new Vec2(width - InkSide - IconRoom, HeaderShare * ScreenHeight);
        CreateNote("Title", sTitle == "" ? " " : sTitle, titleSize, new((titleSize.X - width) / 2, top - titleSize.Y / 2));
        var hintSize = new Vec2(width, hintHeight - padding);
        if (hintHeight > 0) CreateNote("HintText", hintText, hintSize, new(0, bottom + hintSize.Y / 2));

        CreateEntry(new(width, pageTop - bottom - hintHeight), pageTop);
        CreateInkpot(new((width - InkSide) / 2 - IconRoom, pageTop + padding));
    }

    void CreateNote(string name, string text, Vec2 size, Vec2 place)
    {
        var card = TaskUtils.CreateSpriteFromCollection(name + "Card", Object, size, "FrameCollection", "texture_stroke", border: 0.5f);
        card.Color = task.headerBgColor;
        card.Object.LocalPosition = new(place.X, place.Y, HeaderDepth);
        var inner = size - new Vec2(2 * padding, padding);
        var area = TaskUtils.CreateAreaUI(name + "Area", card.Object, inner, Vec3.Zero);
        area.LocalPosition = new(0, 0, -1);
        BubbleUI_Script.Create(text, inner, name, area, spriteResurcePath: "Textures/primitiv_9s_white", bgColor: Color.White.WithAlpha(0),
            textColor: task.headerTextColor.Or(defaultBlackColor), textAlignment: TaskUtils.Anchor.UpperCenter);
    }

    void CreateEntry(Vec2 size, float top)
    {
        qenInputText = QenInputText.CreateNewObj("QenInputText", Object, size, new(0, top, EntryDepth), TextAlignment.UpperLeft, pen: true,
            FontSize, QenInputText.Flag.Multiline);
        qenInputText.SetColorScheme(task.inputTextColor.Or(ColorUtils.quendrixColors[QuendrixColors.TextDefault]), task.inputBgColor);
        // A child who writes on doesn't want the done panel over the page.
        qenInputText.SubscribeOnKeybStatusEvent((_, isClose) =>
        {
            if (!isClose) StopCheckDoneWithDelayCo();
        });
    }

    /// <param name="foot">The middle of the pot's lower edge.</param>
    void CreateInkpot(Vec2 foot)
    {
        var pot = Templates.Instantiate("Templates/Tasks/Common/prefInkPot", Object)!;
        var picture = pot.Get<Sprite>()!;
        picture.Size *= InkSide / Math.Max(picture.Size.X, picture.Size.Y);
        pot.LocalPosition = new(foot.X, foot.Y + picture.Size.Y / 2, InkDepth);
        var ink = pot.Get<animInkpot>()!;
        qenInputText.SubscribeOnAnimStartEvent(ink.animStart);
        qenInputText.SubscribeOnAnimNextEvent(ink.animNext);
        qenInputText.SetCursorIdlePos(pot.Position + new Vec3(0, 0.3f * picture.Size.Y));
    }

    void LoadResult()
    {
        if (result is not TaskInputTextResult { text: { Length: > 0 } text }) return;
        qenInputText.Text = draft = text;
        qenInputText.SetCursorStatus(toIdlePos: true);
        if (result.status != Status.Done) return;
        textLengthLast = text.Length;
        SelectedAnswCount = 1;
        NotifyOnNewAnswerGiven(true, isResultLoading: true);
    }

    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(true);
        if (currStatus == Status.Opened) frwButtonTScript?.SetCircleTimer(ViewSeconds).OnEndTimer(SetViewed);
    }

    protected override void OnFrame()
    {
        if (!InitBaseTaskUpdate(isInitOnDone: true, isUpdateHelper: !qenInputText.IsKeybActive) && !IsAskedForMore) return;
        qenInputText.OpenByTyping();
        qenInputText.UpdateInputText();
        if (qenInputText.Text != draft && draftSaving is not { IsRunning: true }) draftSaving = After(DraftSeconds, SaveDraft);
        int length = qenInputText.Text.Length;
        if (length <= BegunLength || length == textLengthLast) return;
        textLengthLast = length;
        SelectedAnswCount = 1;
        _NavigationBar?.SetCheckMarkMode();
        StopForwardNextTask();
        DonePanel.HideIfOpen();
    }

    protected override void OnDonePanelHidden()
    {
        if (currStatus != Status.Done && qenInputText.Text.Length > BegunLength) _NavigationBar?.SetCheckMarkMode();
    }

    protected override void OnClickCheckMarkBtn()
    {
        Judge();
        // A child who is asked to write a little more goes on where the cursor is.
        if (currStatus == Status.Done && qenInputText.IsKeybActive) qenInputText.CloseKeyb();
    }

    void Judge()
    {
        if (currStatus == Status.Done || qenInputText.Text.Length <= DoneLength) return;
        (isCorrectAllAnswers, currStatus, bShowStarScoreOnExit) = (true, Status.Done, task.points > 0);
    }

    /// <summary>Stores the text without judging it: the child is still writing.</summary>
    void SaveDraft()
    {
        SaveCurrentResult(new TaskInputTextResult(task.taskId) { text = draft = qenInputText.Text });
        LessonResult.currentLessonResult?.SaveToLocal();
    }

    public override void SaveResult()
    {
        if (!IsLoaded) return;
        Judge();
        SaveCurrentResult(new TaskInputTextResult(task.taskId) { text = qenInputText.Text });
    }

    /// <summary>The hand has nothing to write: it shows the way forward.</summary>
    public override bool AnimHelper()
    {
        if (Settings.isAutoTest) currStatus = Status.Done;
        _LessonNavigation?.AnimHelperToFwd(0, isGoHome: false);
        return true;
    }
}
