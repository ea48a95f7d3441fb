/*
 * Keeps one shared menu panel, which InitPanelObj builds below the screen and the base class
 * slides in and out. Changes of state arrive in OnStateChange, which tells the subscribers, sends
 * the done panel away and reports how long the menu was open. The thumbnail strip is held by the
 * lesson scene and not here, so navigation moves the same strip. Instance creates a bare object
 * only, so InitPanelObj has to run before the panel is shown.
 */
using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>The pause menu: a panel that rises from the bar, with the thumbnails of the lesson.</summary>
public sealed class NaviPanel : DraggablePanel
{
    const string thumbDragAreaName = "thumbDragArea";
    const float SlideSeconds = 0.5f, ThumbnailHeightP = 30;

    /// <summary>One subscriber, told every state.</summary>
    public static Action<StateOfShow>? OnChangeStatePanelEvent;

    static NaviPanel? instance;

    Lesson? lesson;
    Action? OnHiddenPanel;
    bool isEnabledInput;
    /// <summary>
    /// Clock reading of the last arrival. It is 0 until the panel was fully shown once, and
    /// OnStateChange sends no hidden event before that.
    /// </summary>
    double timeLoaded;

    public static bool IsInstance => instance;
    public static NaviPanel Instance => instance ? instance : instance = new SceneObject("NaviPanelObj").Add<NaviPanel>();

    /// <summary>A pause menu exists, and is shown or sliding in.</summary>
    public static bool IsOpen => instance && instance.State is StateOfShow.Shown or StateOfShow.Showing;

    /// <summary>
    /// Turns a scene or strip that tests false into a real null, because the ?. of the callers
    /// looks only at the reference.
    /// </summary>
    static ThumbnailsWidgetBase? Strip => _LessonScene && _LessonScene.thumbnailsWidget ? _LessonScene.thumbnailsWidget : null;

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        (instance, OnChangeStatePanelEvent) = (null, null);
        // The strip was created under the panel's object, so the scene must not keep it.
        if (_LessonScene) _LessonScene.thumbnailsWidget = null;
    }

    public static void HideIfOpen(float duration = SlideSeconds)
    {
        if (IsOpen) instance!.HidePanel(duration);
    }

    /// <summary>For a screen that is being left: it is not told that the panel is hidden.</summary>
    public static void CloseAtOnce()
    {
        if (!instance || instance.IsPanelHidden) return;
        // The order counts. OnHiddenPanel goes first, so that no path to Hidden can call it. The
        // state subscriber goes after HidePanel, but before the tweens are completed, so it misses
        // the end of the slide. A panel that is already sliding out skips HidePanel and only has
        // its slide completed.
        instance.OnHiddenPanel = null;
        if (IsOpen) instance.HidePanel(SlideSeconds);
        OnChangeStatePanelEvent = null;
        instance.Object.CompleteTweens();
    }

    public static void SubscribeOnChangeStateEvent(Action<StateOfShow>? callback) => OnChangeStatePanelEvent = callback;
    public void SubscribeOnHiddenPanelEvent(Action? callback) => OnHiddenPanel = callback;

    /// <summary>Builds it hidden, once.</summary>
    /// <param name="overlaySize">Half the screen when zero.</param>
    public void InitPanelObj(SceneObject parentTrf, TaskScript? taskScript, Vec2 overlaySize = default)
    {
        // A built panel keeps its first lesson and size; other arguments take effect only after
        // DestroyInstance.
        if (panelSprite) return;
        lesson = _LessonScene ? _LessonScene.lesson : null;
        var size = overlaySize == Vec2.Zero ? new Vec2(ScreenWidth, ScreenHeight / 2) : overlaySize;
        CreateBaseSpr2dObj("128xPanel", size, Color.White, parentTrf, "NaviPanelOverlay", isCollider3d: true,
            anchor: TaskUtils.Anchor.UpperCenter, extendedSizeY: 0.3f * size.Y).Object.LocalPosition = new(0, size.Y / 2, 0);
        AddGradientBand(size);
        Object.Add<BoxCollider2D>().Size = size;
        TaskUtils.CreateSwipeHandlerObj(Object, new(0, size.Y / 2 - 1.5f * padding, -0.1f));
        if (lesson is not null) CreateStrip(lesson);
        User.AddNamePanel(Object, new(0, size.Y / 2 + padding, -3));

        // Half the screen plus half the panel puts the top edge at the lower screen edge, and 4
        // paddings take it further down. With a screen of 1000 and a panel of 500 the centre lies
        // at -750 less the paddings.
        var hidden = new Vec3(0, -ScreenHeight / 2 - size.Y / 2 - 4 * padding, donePanelPosZ);
        SetDragProperties(new(0, NaviBarTopYPos + size.Y / 2, donePanelPosZ), hidden, DirectionMode.Vertical, size.Y / 2, padding / 2,
            new(0, 0.45f * size.Y, 0, 0));
        SetAnimProp(SlideSeconds, Ease.OutQuart);
        Object.LocalPosition = hidden;
        SubscribeOnChangeStatePanelEvent(OnStateChange);
        // Needs the strip, which gets the same value. Dragging stays off until a caller turns it
        // on.
        EnabledInput(false);
    }

    void AddGradientBand(Vec2 size)
    {
        // At a height of 500 the band runs from -100 to -350, past the panel's lower edge at -250.
        var band = Line.Create("GradientBand", Object, [new(0, -0.2f * size.Y), new(0, -0.7f * size.Y)], size.X, Color.White);
        band.RoundCaps = false;
        var colors = ColorUtils.quendrixColors;
        band.SetColors([colors[QuendrixColors.PanelGradientStart], colors[QuendrixColors.PanelGradientEnd]]);
        band.Object.LocalPosition = new(0, 0, -0.1f);
    }

    void CreateStrip(Lesson of)
    {
        // The scene exists here, since InitPanelObj takes the lesson from it and calls this only
        // when there is one.
        var strip = _LessonScene!.thumbnailsWidget = IsThumbCarousel
            ? ThumbnailsWheelWidget.CreateInstance(Object, of.currentTaskIdx, isAnswerItem: false)
            : ThumbnailsScrollingWidget.CreateInstance(Object, of.currentTaskIdx, false, ThumbnailHeightP, true, thumbDragAreaName);
        strip.Object.LocalPosition = new(0, (IsThumbCarousel ? -4 : -6.5f) * padding, -1);
    }

    public override void ShowPanel(float duration)
    {
        base.ShowPanel(duration);
        // The strip is built once, while the current task changes between two showings.
        if (lesson is not null) Strip?.SetToTaskIdx(lesson.currentTaskIdx);
    }

    public void EnabledInput(bool value)
    {
        // Stored before the strip is looked up, because OnFrame reads it even when there is no
        // strip.
        isEnabledInput = value;
        if (Strip is not { } strip) return;
        strip.IsEnabledInput = value;
        if (_LessonScene!.ShowingTask()) TransitionScreen.Markers?.SetPauseStar(!value);
    }

    public void ThumbnailToTaskAnim(int endTaskIdx)
    {
        Strip?.AnimToTaskIdx(endTaskIdx);
        Strip?.SetEffectForThumbBorded(endTaskIdx);
    }

    public void CompleteThumbnailAnim() => Strip?.CompleteAnimToTask();

    /// <summary>Closes the panel over the task that is being played. It waits a second when the strip has to slide back first.</summary>
    /// <param name="taskIdx">-1 stands for the selected thumbnail, unless that is locked.</param>
    public void GoToSelectedTask(int taskIdx)
    {
        if (Strip is not { Selected: { } selected } strip) return;
        // With task 3 running and thumbnail 5 selected, a taskIdx of 3 slides the strip back and
        // closes a second later, while -1 closes at once if 5 is usable. This is worked out before
        // the animation, which may change the selection.
        bool isUsable = selected.GetStatus() != DoneStatus.Locked || TaskStatuses.MayOpenLocked;
        // An extra task has no thumbnail of its own, and the one that stands for it may be locked.
        bool isThere = strip.GetRelevantThumbIdx(lesson!.currentTaskIdx) == strip.CurrentSelectedIdx
            || (taskIdx == -1 ? isUsable : selected.taskIdx == taskIdx);
        ThumbnailToTaskAnim(lesson.currentTaskIdx);
        if (isThere) HideIfOpen();
        else After(1, () => HideIfOpen());
    }

    protected override void OnFrame()
    {
        if (isEnabledInput) DragController(Camera.Main.ToWorld(InputS.mousePosition), Object.Name, thumbDragAreaName);
    }

    void OnStateChange(StateOfShow state)
    {
        OnChangeStatePanelEvent?.Invoke(state);
        if (state == StateOfShow.Showing) DonePanel.HideIfOpen();
        if (state == StateOfShow.Shown) ReportShown();
        if (state != StateOfShow.Hidden) return;
        // Called before the input is switched off, so a subscriber that enables it here is
        // overruled by the next line.
        OnHiddenPanel?.Invoke();
        EnabledInput(false);
        if (timeLoaded > 0) Main.SendEvent("naviPanelHidden", new() { ["menuTimeOpen"] = (float)(Clock.RealTime - timeLoaded) });
    }

    void ReportShown()
    {
        // Noted even without a lesson, when no shown event is sent, because the hidden event needs
        // it.
        timeLoaded = Clock.RealTime;
        if (lesson is null) return;
        var task = lesson.GetTaskByIndex(lesson.currentTaskIdx);
        Main.SendEvent("naviPanelShown", new()
        {
            ["lessonID"] = $"{lesson.number}",
            ["taskID"] = $"{task?.taskId ?? 0}",
            ["taskType"] = lesson.currentTaskIdx < 0 ? "resultsScreen" : task?.type ?? "",
            ["menuTimeActive"] = (float)timeLoaded,
        });
    }
}
