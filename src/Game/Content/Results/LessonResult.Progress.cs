namespace Quendrix;

/// <summary>How far lessons are at the current level, in percent. The score store answers; no lesson's file is read.</summary>
public sealed partial class LessonResult
{
    const int MostOfALesson = 67;

    public static float GetProgress(int lessonNum) => Scores.currLangScores.GetLessonProgress(lessonNum);

    /// <summary>The mean; 0 for no lessons.</summary>
    public static float GetProgress(IEnumerable<Lesson> list) => list.Select(lesson => GetProgress(lesson.number)).DefaultIfEmpty().Average();

    public static float GetProgressForRegularLessons() => GetProgress(Lesson.RegularLessons);
    public static float GetProgressForIntroLessons() => GetProgress(Lesson.IntroLessons);
    public static float GetProgressTotalLessons() => GetProgress(Lesson.AllBasicLessons());
    public static float GetProgressForEasterLessons() => GetProgress(Lesson.EasterLessons.Union(Lesson.LessonsByNumbers("sectionEasterLessons")));

    public static float GetProgressForChristmasLessons() =>
        GetProgress(Lesson.ChristmasLessons.Union(Lesson.LessonsByNumbers("sectionChristmasLessons")));

    public static bool IsDoneOrEmpty(int lessonNum) => Scores.currLangScores.GetLessonScoresAndIsDoneForCurrLevel(lessonNum).isDone;
    public static bool IsDoneMost(int lessonNum) => IsDoneOrEmpty(lessonNum) || GetProgress(lessonNum) >= MostOfALesson;

    /// <summary>Over the results that <see cref="ReadAllFromLocal"/> has read.</summary>
    public static int GetAdditionalScoreOnStartAndOnReplay() =>
        Math.Max(0, results.Values.Sum(result => result.additionalScoreOnStart + result.additionalScoreOnReplay));
}
