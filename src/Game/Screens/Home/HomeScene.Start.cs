namespace Quendrix;

/// <summary>Where the home screen leads a child who has just started the game.</summary>
public partial class HomeScene
{
    /// <summary>The child sees where it was before the list moves.</summary>
    const float SecondsBeforeStart = 0.6f;

    /// <summary>The list has not moved yet since the game was started.</summary>
    static bool isStart = true;

    float secondsShown;

    /// <summary>Waits for a home screen that nothing covers. Who was in a lesson meanwhile finds that one.</summary>
    void LeadOnAfterStart()
    {
        if (!isStart || !List || !mainScript.didMainStartCompletedWithHome) return;
        isStart = lessonNumberLast == 0 && !Settings.isAutoTest && !DeviceInput.IsHeld(0) && !List!.IsScrolling;
        secondsShown = DialogM.isShown() ? 0 : secondsShown + Clock.Delta;
        if (!isStart || secondsShown < SecondsBeforeStart) return;
        isStart = false;
        if (FirstNew is { } lesson) List!.DrawAttentionTo(lesson);
        else if (List!.Next is { } next && !List.IsInSight(next) && !List.Plan.Places.Exists(place => List.IsInSight(place) && IsBegun(place.Lesson)))
            List.ScrollTo(next, isAnimated: true);
    }

    /// <summary>The first lesson that came since the last visit, was not opened yet, and doesn't wait for other lessons.</summary>
    Lesson? FirstNew => !Features.HasFlag("scrollToNewLesson") ? null
        : List!.Plan.Places.Select(place => place.Lesson).FirstOrDefault(lesson => lesson is { HasArrived: true, isStickersScene: false }
            && (!IsLessonLockedMode || LessonLocks.IsOpen(lesson)));

    static bool IsBegun(Lesson lesson) => LessonResult.GetProgress(lesson.number) > 0 && !LessonLocks.IsDone(lesson) && LessonLocks.IsOpen(lesson);
}
