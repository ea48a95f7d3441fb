namespace Quendrix;

/// <summary>The hand on the home screen: it shows a new child where to begin, and walks the lessons in the automatic test.</summary>
public class HomeGuide : QuendrixController
{
    const float SecondsBeforeHint = 5, SecondsBeforeTest = 1, SecondsAfterTouch = 20, Tremor = 4;

    /// <summary>In one visit; a screen that nobody looks at comes to rest.</summary>
    const int MostHints = 3;

    float idle;
    int hints;

    /// <summary>Since the last touch, movement of the mouse or open offer. Before a long rest the list stays: the child may be choosing.</summary>
    float untouched;

    Vec2 pointer;

    bool IsLeftAlone => untouched >= SecondsAfterTouch;

    protected override void OnEnable() => (idle, hints, untouched, pointer) = (0, 0, SecondsAfterTouch, DeviceInput.Position);

    protected override void OnFrame()
    {
        var list = HomeScene.Instance.List;
        if (list && list.IsScrolling && !Settings.isAutoTest && HandHelper.isAnimation) HandHelper.AnimHelperStop();
        // A mouse at rest may tremble.
        bool hasMoved = (DeviceInput.Position - pointer).Length > Tremor;
        if (hasMoved) pointer = DeviceInput.Position;
        bool isInUse = InputS.IsTouched || DeviceInput.WheelTurn != 0 || hasMoved || MessageBox.IsPanelOpen;
        untouched = isInUse ? 0 : untouched + Clock.Delta;
        bool isBusy = HandHelper.isAnimation || DeviceInput.IsHeld(0) || list && list.IsScrolling || IsCovered
            || !mainScript.didMainStartCompletedWithHome;
        idle = isBusy ? 0 : idle + Clock.Delta;
        if (idle < (Settings.isAutoTest ? SecondsBeforeTest : SecondsBeforeHint)) return;
        idle = 0;
        if (Settings.isAutoTest) WalkLessons(list);
        else if (IsDemoMode || Main.totalLessonsStarted == 0 && hints < MostHints) PointAtFirstLesson(list);
    }

    static bool IsCovered => DialogM.isShown() || DevPanel.IsShown || CustomDialog.isInstance || Captcha.IsInstance
        || DifficultySelector.IsBubbleOpen || achievementHandler is { panelIsShown: true };

    void PointAtFirstLesson(LessonList? list)
    {
        if (list?.Next is not { } next || LessonsGroup.IsInstance) return;
        if (IsDemoMode || list.IsInSight(next)) TapIcon(list, next.Lesson);
        // A child that comes back from a sticker album is at the album, which may lie far down.
        else if (IsLeftAlone && list.PlaceOf(HomeScene.lessonNumberLast) is { Lesson.isStickersScene: true } album && list.IsInSight(album))
            list.ScrollTo(next, isAnimated: true, () =>
            {
                if (!IsCovered && IsLeftAlone) TapIcon(list, next.Lesson);
            });
    }

    void TapIcon(LessonList list, Lesson lesson)
    {
        if (list.PlaceOf(lesson.number) is not { } place) return;
        if (!list.IsInSight(place)) list.ScrollTo(place, isAnimated: false);
        if (list.IconOf(lesson) is not { } icon) return;
        hints++;
        HandHelper.PointAt(icon.Object, isReal: IsDemoMode);
    }

    void WalkLessons(LessonList? list)
    {
        foreach (var shown in list?.Plan.Places.Select(place => place.Lesson) ?? [])
        {
            var behindIcon = shown.groupedLessons.Length > 0 ? ListPlan.Visible(shown.groupedLessons) : [shown];
            if (Array.Find(behindIcon, IsToBeTested) is not { } lesson) continue;
            if (LessonsGroup.Instance?.List is { } group && group.PlaceOf(lesson.number) is not null) TapIcon(group, lesson);
            else if (!LessonsGroup.Close()) TapIcon(list!, shown);
            return;
        }
        if (LessonsGroup.Close() || DownloadLessonAssetsController.lessonsForDnld.Count > 0
            || Lesson.DownloadNextAvailableLesson(-1, notDownloaded: true)) return;
        if (!AutoTest.CheckToChangeLanguage()) return;
        if (AppConfig.isLangScene)
        {
            Dbg.Log(" ------ AutoTest changes language");
            HandHelper.PointAt(HomeScene.Instance.btmbarObj!.Find("User")!);
            return;
        }
        AutoTest.SendCurrentAutoTestReport(isFinal: true);
        AutoTest.SwitchAutoTest(false);
    }

    /// <summary>Whether the test still has to play the lesson. One that is done by now is removed from the test's lists.</summary>
    static bool IsToBeTested(Lesson lesson)
    {
        if (lesson is not { published: true, isSynthetic: false, isStickersScene: false, WasDownloaded: true, IsMinAppVersionSuitable: true })
            return false;
        if (!LessonLocks.IsDone(lesson))
            return !AutoTest.notDoneLessonAutoTestList.ContainsKey(lesson.number)
                || AutoTest.tryCountListOfAutoTest.GetValueOrDefault(lesson.number) < AutoTest.tryCount;
        AutoTest.notDoneLessonAutoTestList.Remove(lesson.number);
        AutoTest.tryCountListOfAutoTest.Remove(lesson.number);
        return false;
    }
}
