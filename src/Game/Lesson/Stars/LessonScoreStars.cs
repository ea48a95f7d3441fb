namespace Quendrix;

/// <summary>
/// The row of markers, one for each task with a star; a tap on one goes to its task. A lesson has one row, which moves
/// between its first and last screen and the thumbnail panel.
/// </summary>
public sealed partial class LessonScoreStars : QuendrixController
{
    const float SelectorSeconds = 0.15f;

    public ScoreMarker[] scoreStars = [], optStars = [];
    public int[] tasksHasStars = [];

    /// <summary>The done markers with points, in the order of the row.</summary>
    public List<SceneObject> lstStarsWithScore = [];

    /// <summary>The index of the first task that is not done; -1 when all are.</summary>
    public int iFirstNotDoneLast = -1;

    /// <summary>Dims the markers that are not selected.</summary>
    public bool isFadeColor;

    public bool isLoaded, isDisplayLessonInfo;
    public Vec2 size;

    int taskIdxLast = -1;
    bool _pause;
    Sprite selector = null!;

    public int scoreStarsCount => scoreStars.Length;

    static Lesson? RunningLesson => _LessonScene ? _LessonScene.lesson : null;
    IEnumerable<ScoreMarker> AllMarkers => scoreStars.Concat(optStars);

    public static LessonScoreStars CreateInstance(SceneObject parentTrf, bool isDisplayLessonInfo, bool pause, bool isOptPanel,
        Vec2 starsAreaSize, Vec3 localPos)
    {
        var row = new SceneObject("LessonScoreStars", parentTrf) { LocalPosition = localPos }.Add<LessonScoreStars>();
        row.CreateObj(pause, isOptPanel, starsAreaSize.WithX(0.93f * starsAreaSize.X));
        row.isDisplayLessonInfo = isDisplayLessonInfo;
        return row;
    }

    public void RefreshStars(SceneObject parentTrf, Vec3 starsAreaLocalPos, bool isPause)
    {
        Object.SetParent(parentTrf, keepWorld: false);
        Object.LocalPosition = starsAreaLocalPos;
        SetPauseStar(isPause);
        SetScoreStar(tasksHasStars);
        SetZoomEffectForStar(-1);
        SetOutlineOfStarByTaskIdx(-1);
    }

    public void SetPauseStar(bool enable)
    {
        _pause = enable;
        foreach (var marker in AllMarkers) marker.Button.IsPaused = enable;
    }

    public void ResetEffectsForStars()
    {
        foreach (var marker in scoreStars) marker.SetDimmed(false);
    }

    /// <summary>Draws the markers from the current result.</summary>
    public void SetScoreStar(int[] tasksHasStars)
    {
        if (RunningLesson is not { } lesson) return;
        var statuses = TaskStatuses.Of(lesson, tasksHasStars);
        foreach (var (marker, status) in scoreStars.Zip(statuses)) marker.Show(status, lesson.tasks![marker.TaskIdx].points);
        foreach (var marker in optStars)
        {
            var task = lesson.tasks![marker.TaskIdx];
            marker.Show(LessonResult.GetTaskResult(task)?.IsDone() == true ? DoneStatus.Done : DoneStatus.Viewed, task.points);
        }
        lstStarsWithScore = [.. scoreStars.Where(marker => marker.Item.itemScore > 0).Select(marker => marker.Object)];
        iFirstNotDoneLast = scoreStars.FirstOrDefault(marker => marker.Status != DoneStatus.Done)?.TaskIdx ?? -1;
    }

    ScoreMarker? MarkerOf(int taskIdx) => scoreStars.FirstOrDefault(marker => marker.TaskIdx == taskIdx);

    /// <summary>Moves the selector ring onto the task's marker.</summary>
    public void SetZoomEffectForStar(int taskIdx)
    {
        var selected = MarkerOf(taskIdx);
        if (selected) selector.Object.MoveLocallyTo((Vec2)selected.Object.LocalPosition, selector.Enabled ? SelectorSeconds : 0);
        selector.Enabled = selected;
        taskIdxLast = taskIdx;
        DimOthers();
    }

    void DimOthers()
    {
        foreach (var marker in scoreStars) marker.SetDimmed(isFadeColor && marker.TaskIdx != taskIdxLast);
    }

    public void SetOutlineOfStarByTaskIdx(int taskIdx)
    {
        foreach (var marker in AllMarkers) marker.SetOutlined(marker.TaskIdx == taskIdx);
    }

    public void SetEffectForCurrentTaskStar(int taskIdx, bool isScoreAnim, bool isScaleOnSelect)
    {
        SetScoreStar(tasksHasStars);
        DimOthers();
        if (MarkerOf(taskIdx) is not { } marker) return;
        if (isScoreAnim) marker.PopPoints();
        if (isScaleOnSelect) marker.Button.DoPingPong(1, 2, doIcon: false);
    }

    public void OnScoreStarClick(int taskIdx)
    {
        if (MarkerOf(taskIdx) is { Status: DoneStatus.Locked } locked && !TaskStatuses.MayOpenLocked) locked.Shake();
        else OnOptionalScoreStarClick(taskIdx);
    }

    public void OnOptionalScoreStarClick(int taskIdx)
    {
        if (_LessonNavigation) _LessonNavigation.GoToTask(taskIdx, true, true, TransitionMode.Norm, true);
    }

    /// <summary>The hand shows a task's marker. While that is locked, it shows the one that has to come first.</summary>
    public void PointAt(int taskIdx)
    {
        int place = Array.FindIndex(scoreStars, marker => marker.TaskIdx == taskIdx);
        while (place > 0 && scoreStars[place].Status == DoneStatus.Locked) place--;
        if (place >= 0) AnimHelperShow(place);
        else if (optStars.FirstOrDefault(marker => marker.TaskIdx == taskIdx) is { } extra) ShowTap(extra);
    }

    /// <summary>The hand taps the marker at this place of the row.</summary>
    /// <param name="isJump">The tap opens the task for a child too, not only in the automatic test.</param>
    public void AnimHelperShow(int id, bool isJump = false)
    {
        if (scoreStars.ElementAtOrDefault(id) is { } marker) ShowTap(marker, isJump);
    }

    static void ShowTap(ScoreMarker marker, bool isJump = false)
    {
        var start = new Vec3(0, -100, handPosZ);
        string script = isJump ? "move1(0.5);call(ping);cli(0.2);" : "move1(0.5);clreal(0.1);call(ping);pause(0.2);move2(0.2);call(pong)";
        HandHelper.Instance.Show(start, Rotation.None);
        HandHelper.Instance.AnimHelper(marker.Object.Position, start, start, script, cb: step =>
        {
            if (step == "ping" && marker) marker.Button.DoPingPong(1.5f, 2, doIcon: false);
        });
    }
}
