namespace Quendrix;

/// <summary>Where the home screen leads a child who has just started the game.</summary>
public partial class HomeScene
{
    /// <summary>The child sees where it was before the list moves.</summary>
    const float SecondsBeforeStart = 0.6f;

    /// <summary>The list has not moved yet since the game was started.</summary>
    static bool isStart = true;

    const string LedToKey = "lessons-led-to";

    /// <summary>Since the child sees this screen and nothing covers it.</summary>
    float secondsShown;

    /// <summary>The numbers of the new lessons in sight.</summary>
    readonly HashSet<int> newInSight = [];

    /// <summary>Waits for a home screen that nothing covers. Who was in a lesson meanwhile finds that one.</summary>
    void LeadOnAfterStart()
    {
        if (!isStart || !List || !mainScript.didMainStartCompletedWithHome) return;
        isStart = lessonNumberLast == 0 && !Settings.isAutoTest && !DeviceInput.IsHeld(0) && !List!.IsScrolling;
        if (!isStart || secondsShown < SecondsBeforeStart) return;
        isStart = false;
        if (FirstNew is { } place) LeadToNew(place);
        else if (List!.Next is { } next && !List.IsInSight(next) && !List.Plan.Places.Exists(place => List.IsInSight(place) && IsBegun(place.Lesson)))
            List.ScrollTo(next, isAnimated: true);
    }

    /// <summary>The first new lesson to which this screen has not led yet.</summary>
    ListPlan.Place? FirstNew => !Features.HasFlag("scrollToNewLesson") ? null
        : List!.New.Find(place => Settings.IntValueForKey(LedToKey, LedToEntry(place), -1) < 0);

    /// <summary>Only once: the child may not want the lesson, or not have the diamonds for it.</summary>
    void LeadToNew(ListPlan.Place place)
    {
        if (List!.IsInSight(place)) Note();
        else List.ScrollTo(place, isAnimated: true, Note);

        void Note() => Settings.IntValueForKey(LedToKey, LedToEntry(place), 1);
    }

    static string LedToEntry(ListPlan.Place place) => $"{place.Lesson.number}-{Settings.Language}";

    void UpdateSecondsShown() =>
        secondsShown = DialogM.isShown() || !mainScript.didMainStartCompletedWithHome ? 0 : secondsShown + Clock.Delta;

    /// <summary>A new lesson's icon bounces when it comes into sight.</summary>
    void PointOutNew()
    {
        if (!List || List!.IsScrolling || secondsShown < SecondsBeforeStart) return;
        foreach (var place in List.New)
        {
            if (!List.IsInSight(place)) newInSight.Remove(place.Lesson.number);
            else if (newInSight.Add(place.Lesson.number) && List.IconOf(place.Lesson) is { } icon && !icon.Object.HasTweens()) icon.Bounce();
        }
    }

    static bool IsBegun(Lesson lesson) => LessonResult.GetProgress(lesson.number) > 0 && !LessonLocks.WasDone(lesson) && LessonLocks.IsOpen(lesson);
}
