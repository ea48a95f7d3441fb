using Quendrix.Models.Tasks;

namespace Quendrix;

public sealed partial class DisplayLessonScreen
{
    const float SecondsBeforeHand = 1, SecondsBeforeArrow = 8, LongestTitle = 8;

    /// <summary>A press began on the lesson's picture.</summary>
    bool isDown;
    Task? taskToGoOnWith;

    void InitInfo()
    {
        taskToGoOnWith = FindTaskToGoOnWith();
        backgroundAudio.audioSource?.DoFade(backgroundAudio.musicVolume_, 0.5f);
        PayForOpening();
        TitlePlate.Create(Object, lesson, lesson.title, lesson.subtitle);
        if (Settings.isDeveloperMode) ShowLessonNumber();
        OfferPreviousVersion();

        autoShowBiblePanel = lesson.ForceShowBibleTextId >= 0;
        if (!IsDisableBiblePanel) AddBibleHintPanel(withLessonTitle: true, scrollToPart: autoShowBiblePanel, autoShow: autoShowBiblePanel);
        if (Settings.isAutoTest && LessonResult.IsDoneOrEmpty(lesson.number)) _LessonNavigation!.AnimHelperToHome(0.3f);
        AddRatingButton();

        int visible = Task.GetTaskHasStarIdxs(false).Length;
        if (!lesson.showCantReadHiddenTasks && visible < Task.GetTaskHasStarIdxs(true).Length) ShowHiddenTasksNote(isAnyVisible: visible > 0);
    }

    /// <summary>Pays the diamonds for opening, once a lesson. A replay only records them.</summary>
    void PayForOpening()
    {
        var scene = _LessonScene!;
        if (!scene.isCreateNewResult || LessonResult.currentLessonResult is not { } result) return;
        scene.isCreateNewResult = false;
        (result.additionalScoreOnStart, result.additionalScoreOnReplay) = (additionalScoreOnOpenLesson, scene.lastAllAdditionalScore);
        if (lesson.quizMode && Lesson.timer <= 0) Lesson.timer = lesson.timerDefault;
        if (!_LessonNavigation!.isReplay)
        {
            Scores.currLangScores.CurrentLangTotalAdditionalScore += additionalScoreOnOpenLesson;
            DiamondScorePanel.Instance.UpdateScore();
        }
        result.SaveToLocal();
    }

    /// <summary>A strip above the stars offers the lesson that this one replaced, if the child has played it.</summary>
    void OfferPreviousVersion()
    {
        var older = Lesson.lessons.Find(other => other.updatedLessonId == lesson.number && (other.WasDownloaded || Settings.isDeveloperMode)
            && Scores.currLangScores.GetScoreByLessonNum(other.number) > 0);
        if (older is null) return;
        var panel = AdditionalLessonPanel.CreateObj(Object, older, 128);
        panel.Object.LocalPosition = panel.Object.LocalPosition.WithY(starsAreaTopYpos + panel.Height / 2 + 2 * padding);
        panel.AnimPositionUpdate();
        panel.AnimToShowPanel(2);
    }

    void ShowLessonNumber()
    {
        var box = new Vec2(ScreenWidth / 2, 0.025f * ScreenHeight);
        var place = new Vec3(-ScreenWidth / 4, NaviBarTopYPos + box.Y / 2, CardZ);
        UTextCreate.CreateFitted(Object, "lessonNum", $"L# {lesson.number}", box, place, 40, Color.White).SetShadow(defaultBlackColor);
    }

    /// <summary>Tells that tasks are hidden from a child who can't read, and offers to show them.</summary>
    void ShowHiddenTasksNote(bool isAnyVisible)
    {
        Vec2 button = new(270, 52), text = new(Math.Min(0.8f * ScreenWidth, 480), 68);
        var size = new Vec2(text.X + 2 * padding, text.Y + button.Y + 3 * padding);
        float bottom = isAnyVisible ? starsAreaTopYpos : NaviBarTopYPos + 2 * padding;
        var panel = TaskUtils.CreatePanel(Object, new(0, bottom + size.Y / 2, NoteZ), size).Object;
        panel.Name = "notePanel";
        UTextCreate.CreateFitted(panel, "note", Localization.Translate(isAnyVisible ? "SomeTasksHidden" : "NoTasks"), text,
            new(0, size.Y / 2 - padding / 2 - text.Y / 2, -1), 26);
        ButtonS_UI.CreateButtonS(panel, new(0, button.Y / 2 + 1.5f * padding - size.Y / 2, -1), ButtonTypes.NoIcon, button, ButtonColors.Yellow,
            Localization.Translate("ShowHiddenTasks"), fontMaxSize: 28).SubscribeOnButtonClick((string _) => ShowHiddenTasks());
    }

    void ShowHiddenTasks()
    {
        lesson.showCantReadHiddenTasks = true;
        LessonScene.CreateInstance(objectsTrf, isSystemLesson: false);
    }

    /// <summary>
    /// Where a lesson that was begun goes on, or the extra game that wins the sticker of a finished one. Null where the arrow leads there
    /// anyway.
    /// </summary>
    Task? FindTaskToGoOnWith()
    {
        if (!_LessonNavigation!.IsAnyViewedTask() || LessonResult.currentLessonResult is not { } result) return null;
        if (result.FirstOpenTask is not { } open) return new NextStep(lesson) is { IsStickerToWin: true } step ? step.NextGame : null;
        return lesson.GetIndexByTask(open) > _LessonNavigation.GetNextRelevantTask(0, isMovie: false) ? open : null;
    }

    /// <summary>The arrow would tell the story again.</summary>
    IEnumerator<Wait> PointAtMarker(Task open)
    {
        yield return Wait.Seconds(SecondsBeforeHand);
        yield return Wait.Until(() => !IsPaused && !voiceOverAudio.IsPlaying(), LongestTitle);
        if (open.isBouns) yield return Wait.For(EncourageData.PlayNextEncourageIe("[cover]sticker"));
        yield return Wait.For(KeepPointing(() => PointAtMarkerOf(open)));
    }

    /// <summary>Shows a child who waits how a new lesson begins.</summary>
    IEnumerator<Wait> PointAtArrow(ButtonS arrow)
    {
        yield return Wait.Seconds(SecondsBeforeArrow);
        yield return Wait.For(KeepPointing(() => HandHelper.PointAt(arrow.Object)));
    }

    /// <summary>A tap on the picture starts the lesson.</summary>
    void UpdateInfo()
    {
        if (InputS.GetMouseButtonDown(0)) isDown = IsPointerOnPicture;
        if (!InputS.GetMouseButtonUp(0)) return;
        bool isTap = isDown && IsPointerOnPicture;
        isDown = false;
        if (isTap) _LessonNavigation!.GoForward(false);
    }

    static bool IsPointerOnPicture => InputS.ObjectUnderPointer?.Name == "background";
}
