namespace Quendrix;

/// <summary>Decides which lessons a child may open: one after the other in the locked mode, otherwise those that are free or bought.</summary>
public static class LessonLocks
{
    const string OpenedFileName = "/OpenedLessons.bytes";

    /// <summary>The lessons that the sequence has opened for one user and language, and the file that they were read from.</summary>
    static (string Path, List<int> Numbers)? opened;

    public static bool IsOpen(Lesson lesson)
    {
        if (lesson.isStickersScene || lesson.isSynthetic || QuendrixController.IsTeacherMode || Settings.isAutoTest) return true;
        if (Scores.currLangScores.GetScoreByLessonNum(lesson.number) > 0 || IsDone(lesson)) return true;
        if (!QuendrixController.IsLessonLockedMode) return lesson.IsPurchased;
        return Settings.HasFlag(Settings.UnlockAllLessons) || Opened.Contains(lesson.number) || Before(lesson) is not { } before
            || IsDone(before);
    }

    /// <summary>The head of grouped lessons is done when all of them are.</summary>
    public static bool IsDone(Lesson lesson) => MembersOf(lesson) is [_, ..] members
        && Array.TrueForAll(members, member => LessonResult.IsDoneOrEmpty(member.number));

    /// <summary>At this level or another.</summary>
    public static bool WasDone(Lesson lesson) => MembersOf(lesson) is [_, ..] members
        && Array.TrueForAll(members, member => Scores.currLangScores.GetBestLessonProgress(member.number) >= 100);

    /// <summary>A lesson that is still to come, or waits for a newer game, must not bar the way. Nor may a head with no others behind it.</summary>
    public static bool IsOnTheWay(Lesson lesson) => IsPlayable(lesson) && MembersOf(lesson) is not [];

    /// <summary>What was done before its update asked for a newer game stays done.</summary>
    static bool IsPlayable(Lesson lesson) => lesson is { published: true, IsVisible: true, isStickersScene: false }
        && (lesson.IsMinAppVersionSuitable || LessonResult.IsDoneOrEmpty(lesson.number));

    /// <summary>Those behind the head of grouped lessons that can be played, else the lesson itself.</summary>
    static Lesson[] MembersOf(Lesson lesson) => lesson.groupedLessons is [] ? [lesson]
        : [.. lesson.groupedLessons.Select(Lesson.GetLessonByNumber).OfType<Lesson>().Where(IsPlayable)];

    /// <summary>The open lesson that has to be done first on the way to a locked one.</summary>
    public static Lesson NextOnTheWayTo(Lesson lesson)
    {
        var earlier = SequencesOf(lesson).Take(1).SelectMany(Counted).TakeWhile(other => other != lesson);
        return earlier.LastOrDefault(other => IsOpen(other) && !IsDone(other)) ?? lesson;
    }

    /// <summary>Stores that the lesson after a done one is open, so that it stays open when the done one is played again.</summary>
    public static void KeepNextOpen(int lessonNumber)
    {
        if (!QuendrixController.IsLessonLockedMode || Lesson.GetLessonByNumber(lessonNumber) is not { } lesson) return;
        var heads = Lesson.lessons.Where(head => head.groupedLessons.Contains(lessonNumber));
        int[] added = [.. heads.Append(lesson).Where(IsDone).SelectMany(After).Select(next => next.number).Except(Opened)];
        if (added.Length == 0) return;
        Opened.AddRange(added);
        Storage.SaveListWithCopy(Opened, opened!.Value.Path);
    }

    static List<int> Opened
    {
        get
        {
            string path = Storage.GetResultPathByLanguage(Settings.Language) + OpenedFileName;
            if (opened?.Path == path) return opened.Value.Numbers;
            var numbers = Storage.LoadListWithCopy(path);
            opened = (path, numbers);
            return numbers;
        }
    }

    /// <summary>The lessons of its head, if it has one, and of the groups that list it.</summary>
    static IEnumerable<int[]> SequencesOf(Lesson lesson) => Lesson.lessons.Select(head => head.groupedLessons)
        .Concat(Lesson.tagsProp.Select(group => group.lessonIds)).Where(numbers => numbers.Contains(lesson.number));

    static IEnumerable<Lesson> Counted(IEnumerable<int> numbers) => numbers.Select(Lesson.GetLessonByNumber).OfType<Lesson>().Where(IsOnTheWay);

    /// <summary>Null for the first of its group.</summary>
    static Lesson? Before(Lesson lesson) => SequencesOf(lesson).FirstOrDefault() is { } numbers
        ? Counted(numbers.TakeWhile(number => number != lesson.number).Reverse()).FirstOrDefault()
        : null;

    static IEnumerable<Lesson> After(Lesson lesson) =>
        SequencesOf(lesson).SelectMany(numbers => Counted(numbers.SkipWhile(number => number != lesson.number).Skip(1)).Take(1));
}
