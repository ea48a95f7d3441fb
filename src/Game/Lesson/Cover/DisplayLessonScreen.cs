using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// The first and the last screen of a lesson: its picture, a title and the row of markers. The lesson runs it like a task.
/// </summary>
public sealed partial class DisplayLessonScreen : TaskScript
{
    // Depths; the lesson's picture lies behind all of them.
    const float ShadingZ = -1, GroundZ = -2, RaysZ = -3, NoteZ = -5, MarkersZ = -6, CardZ = -10, FallingStarsZ = -299, ParkedZ = 500;

    bool _isResultScreen;
    Lesson lesson = null!;

    /// <summary>The upper edge of the markers.</summary>
    float starsAreaTopYpos;

    /// <summary>The partner edition's result screen has a plain ground, and no markers.</summary>
    bool IsClean => _isResultScreen && AppConfig.lessonResultScreenClean;

    public static DisplayLessonScreen CreateInstance(SceneObject parentTrf, bool isResultScreen)
    {
        var screen = new DisplayLessonScreen { _isResultScreen = isResultScreen, lesson = _LessonScene!.lesson! };
        new SceneObject(isResultScreen ? "LessonResult" : "LessonInfo", parentTrf).Add(screen);
        screen.Init();
        return screen;
    }

    protected override void InitOnAwake() => screenType = _isResultScreen ? ScreenType.ResultInfo : ScreenType.LessonInfo;

    void Init()
    {
        _LessonScene!.infoStr = " L:" + lesson.number;
        SaveLastTaskId();
        // The next start opens the home screen, which shows the next lesson, and not the finished one.
        if (_isResultScreen && !lesson.isSystem && LessonResult.IsDoneOrEmpty(lesson.number)) Settings.LastTaskId = -1;
        if (lesson.title == "") Dbg.LogDevWarning("No lesson title found!", "noTitle", $"{lesson.number}");
        LessonNavigation.StopVoicesAndSounds();
        ShowGround();
        starsAreaTopYpos = ShowLessonScoreStars();
        SetScorePanels(true);
        SetProgressOnStart();
        _NavigationBar?.SetVisible(true);
        if (_isResultScreen) InitResultScreen();
        else InitInfo();

        StopLoadingProcess(_LessonScene.IsPaused);
        _loaded = true;
        OnEndAnimOfStart();
        StopCheckForTaskSetCo();
        StartSequence(LoadVoiceOver());
        FirstDraws.Prepare();
    }

    /// <summary>The screen runs, and speaks, when it is set. It doesn't wait long for a voice that has to be fetched.</summary>
    IEnumerator<Wait> LoadVoiceOver()
    {
        var loading = StartSequence(_LessonScene!.LoadVoiceOver(_isResultScreen ? "" : lesson.voiceoverAudioPath));
        if (loading.IsRunning) yield return Wait.Until(() => !loading.IsRunning, 1.5);
        forceNotToPlayVoiceover = voiceOverAudio.audioSource is null;
        isTaskSet = true;
    }

    void ShowGround()
    {
        if (IsClean)
        {
            var color = ColorUtils.quendrixColors[QuendrixColors.DefaultBackground];
            var ground = TaskUtils.CreateOverlay(Object, new(ScreenWidth + padding, ScreenHeightUnSafe), color, "backgroundDummy");
            ground.Object.LocalPosition = new(0, 0, GroundZ);
            return;
        }
        BackgroundImageScript.Instance.InitWithTask(new() { bgPath = lesson.imagePath, fit = "best" }, Vec3.Zero, null, false);
        var shading = Line.Create("GradientShading", Object, [new(0, -0.22f * ScreenHeight), new(0, -ScreenHeightUnSafe / 2)],
            ScreenWidth + padding, Color.White);
        shading.RoundCaps = false;
        shading.SetColors([ColorUtils.Ink.WithAlpha(0), ColorUtils.Ink.WithAlpha(0.45f)]);
        shading.Object.LocalPosition = new(0, 0, ShadingZ);
    }

    /// <summary>Brings the row of markers onto this screen, and returns its upper edge.</summary>
    public float ShowLessonScoreStars()
    {
        if (!_LessonScene) return 0;
        float height = TransitionScreen.MarkersArea.Y, y = NaviBarTopYPos + RatingRowHeight + padding / 2 + height / 2;
        var markers = TransitionScreen.Instance.PlaceMarkers(Object, new(0, y, IsClean ? ParkedZ : MarkersZ), isPaused: false);
        markers.isFadeColor = false;
        markers.ResetEffectsForStars();
        markers.ShowOptionalTasks(true);
        return y + height / 2 + markers.OptionalPanelHeight;
    }

    public override void RunTask(bool isNavigationEnable)
    {
        base.RunTask(isNavigationEnable);
        if (_NavigationBar is not { } bar) return;
        bar.StopFwdButtonTimer();
        bar.SetPause(false);
        if (_isResultScreen)
        {
            bar.SetResultMode();
            StartEffects();
        }
        else if (TransitionScreen.Markers is { scoreStarsCount: 0 }) bar.SetMode(NaviMode.LInfo_NoTasks);
        else
        {
            bar.SetLessonInfoMode();
            var open = Settings.isAutoTest ? null : taskToGoOnWith;
            if (open is not null) StartSequence(PointAtMarker(open));
            else bar.SetFwdButtonPingPong();
            if (open is null && !Settings.isAutoTest && !LessonResult.IsDoneOrEmpty(lesson.number)) StartSequence(PointAtArrow(bar.FwdButtonScrt));
            // The framework starts the hand only on a screen with a task.
            if (Settings.isAutoTest && !LessonResult.IsDoneOrEmpty(lesson.number)) After(1, () => AnimHelper());
        }
    }

    public override bool AnimHelper()
    {
        if (DevPanel.IsShown || Settings.isAutoTest && Settings.AutoTestOnlyOneLesson)
        {
            HandHelper.AnimHelperStop();
            return false;
        }
        _LessonNavigation!.AnimHelperToFwd(0);
        return true;
    }

    protected override void OnFrame()
    {
        if (InitBaseTaskUpdate() && !_isResultScreen) UpdateInfo();
    }
}
