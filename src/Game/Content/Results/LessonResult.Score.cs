using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Works out the lesson's score, progress and diamonds from its task results.</summary>
public sealed partial class LessonResult
{
    const int ScoreEntry = 4;

    /// <summary>Returns <see cref="isDone"/>; false, and nothing changed, while the lesson's tasks are unknown.</summary>
    /// <param name="loadLesson">Reads unknown tasks from the device.</param>
    /// <param name="createLevelsScoresStr">Also renews the entries of all levels, and hands them to the score store.</param>
    public bool UpdateScoreAndIsDone(bool loadLesson = false, bool createLevelsScoresStr = false)
    {
        if (loadLesson) lesson ??= Lesson.GetLessonByNumber(lessonNo);
        if (loadLesson && lesson is { somePropertiesOfTasks: [] }) lesson.UpdateFromLocalStorage();
        if (lesson is not { somePropertiesOfTasks: [_, ..] tasks }) return false;

        var counted = tasks.Where(task => task.Counts).ToList();
        bool isAnyLeftOut = counted.RemoveAll(IsOutOfReach) > 0;
        if (createLevelsScoresStr)
        {
            scoresAndIsDonePerLevel = EntriesOf(tasks, counted, isAnyLeftOut);
            Store.SaveScoresAndIsDoneByLevel(lessonNo, scoresAndIsDonePerLevel);
        }

        var visible = counted.Where(task => task.isVisible).Select(task => GetTaskResult_(task.taskId)).ToList();
        int done = visible.Count(result => result?.IsDone() == true);
        additionalScore = visible.Sum(result => result?.a_score ?? 0);
        score = scoresAndIsDonePerLevel?.ElementAtOrDefault(ScoreEntry).score ?? 0;
        level = Settings.LevelOfDifficulty;
        isDone = done == visible.Count;
        progress = isDone ? 100 : done * 100f / visible.Count;
        return isDone;
    }

    /// <summary>The first task that keeps the lesson from being done; null when there is none.</summary>
    public Task? FirstOpenTask => lesson?.somePropertiesOfTasks.FirstOrDefault(task =>
        task is { Counts: true, isVisible: true } && !IsOutOfReach(task) && GetTaskResult_(task.taskId)?.IsDone() != true) is { } open
        ? lesson.GetTaskById(open.taskId) : null;

    /// <summary>
    /// A task that can't be read, or is hidden from a child who can't read, must not keep the lesson from being finished. Once it
    /// is done it counts like the others: it has paid its stars.
    /// </summary>
    bool IsOutOfReach(Lesson.SomeTaskProperties task) => IsOutOfReach(task, isHidden: task is { hiddenByCantRead: true, isVisible: false });

    bool IsOutOfReach(Lesson.SomeTaskProperties task, bool isHidden) => GetTaskResult_(task.taskId)?.IsDone() != true
        && (isHidden || task.type == "error" || !TaskTypes.Exists(task.type) || lesson!.GetTaskById(task.taskId) is TaskError);

    /// <param name="counted">The tasks that count at the chosen level.</param>
    Scores.ScoreAndIsDone[] EntriesOf(Lesson.SomeTaskProperties[] tasks, List<Lesson.SomeTaskProperties> counted, bool isAnyLeftOut)
    {
        int levels = Features.difficultyLevelsWithUniversal, universal = Settings.ShowUniversalLevel ? levels - 1 : -1;
        var entries = new Scores.ScoreAndIsDone[levels + 1];
        for (int i = 0; i < levels; i++) entries[i] = EntryOf([.. CountedAt(i, ScoreString.Text(i))]);
        entries[levels].score = counted.Where(task => task.taskLevels != "").Sum(task => GetTaskResult_(task.taskId)?.a_score ?? 0);

        // Where nothing is left for this child to solve, the lesson is done without stars: the next one waits for it.
        ref var current = ref entries[Settings.LevelOfDifficulty];
        if (isAnyLeftOut && current.taskCount == 0) (current.isDone, current.progress) = (true, 100);
        return entries;

        // The same whichever level is chosen. Only the first one hides what needs reading, and the universal one has no extra games.
        IEnumerable<Lesson.SomeTaskProperties> CountedAt(int level, string name) => tasks.Where(task =>
            task is { GivesStars: true, taskLevels: not "" }
            && (level == universal || task.taskLevels.Contains(name) && !task.extraLevels.Contains(name))
            && !IsOutOfReach(task, isHidden: task.hiddenLevels.Contains(name) || level == 0 && task.needsReading && Settings.HasFlag("cant_read")));
    }

    Scores.ScoreAndIsDone EntryOf(List<Lesson.SomeTaskProperties> tasks)
    {
        var done = tasks.Where(task => GetTaskResult_(task.taskId)?.IsDone() == true).ToList();
        return new()
        {
            score = done.Sum(task => task.points),
            taskCount = tasks.Count,
            doneTaskCount = done.Count,
            isDone = done.Count > 0 && done.Count == tasks.Count,
            progress = done.Count * 100 / Math.Max(tasks.Count, 1),
        };
    }
}
