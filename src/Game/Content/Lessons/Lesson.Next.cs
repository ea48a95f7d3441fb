namespace Quendrix;

/// <summary>Which lesson comes after this one.</summary>
public sealed partial class Lesson
{
    /// <summary>A teacher need not buy a lesson.</summary>
    public static bool isLessonAvailable(Lesson? lesson) =>
        lesson is { published: true, IsMinAppVersionSuitable: true, IsVisible: true }
        && (lesson.IsPurchased || QuendrixController.IsTeacherMode) && lesson.groupedLessons.Length == 0;

    /// <summary>
    /// The next lesson that the child can open: the rest of the lesson's group, then the groups after it. A place of -1
    /// begins with the first group.
    /// </summary>
    /// <param name="notDownloaded">Only one that is not on the device yet.</param>
    public static Lesson? GetNextAvailableLesson(int currIdx, bool notDownloaded)
    {
        var current = GetLessonByIndex(currIdx);
        int first = current == null ? 0 : Array.FindIndex(tagsProp, tag => tag.lessonIds.Contains(current.number));
        if (first < 0) return null;
        foreach (var tag in tagsProp.Skip(first))
        {
            int done = current != null && tag == tagsProp[first] ? Array.IndexOf(tag.lessonIds, current.number) + 1 : 0;
            foreach (var lesson in LessonsOf(tag.lessonIds.Skip(done)))
            {
                if (!isLessonAvailable(lesson) || notDownloaded && lesson.WasDownloaded) continue;
                lesson.groupNameWhenLessonFoundAsNext = tag.name;
                return lesson;
            }
        }
        return null;
    }

    /// <summary>The next lesson that the child can open and hasn't done, or else the first such one. An album is never done.</summary>
    public static Lesson? NextUnfinished(Lesson? last)
    {
        var all = tagsProp.SelectMany(tag => LessonsOf(tag.lessonIds));
        return all.SkipWhile(lesson => lesson != last).Concat(all).FirstOrDefault(lesson =>
            lesson != last && !lesson.isStickersScene && isLessonAvailable(lesson) && !LessonResult.IsDoneOrEmpty(lesson.number));
    }
}
