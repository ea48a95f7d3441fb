/*
 * Keeps the usage counts of lessons, tasks and downloads in static counters, which the methods
 * below feed and the properties read. UpdateTotalsForLessons loads them before their totals are
 * used. Counts per task type work differently: a counter is built and loaded whenever one is
 * needed, a stored list names the types done so far, and totalTaskTypeDone holds the totals in
 * memory. That list and those counters have keys of the current user, so UpdateTaskTypesDone has
 * to run again when the user changes.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>What the child began, finished and achieved. Each call answers whether it was the first time for this lesson or task.</summary>
public partial class Main
{
    const string TypesKey = "task_done__types";

    static readonly UsageCounter lessonsStarted = new("lesson_started_"), lessonsFinished = new("lesson_finished_"),
        lessonsDoneMost = new("lesson_doneMost_"), lessonsDone = new("lesson_done_");
    /// <summary>
    /// A counter made with keepsSequence: false has no sequence property below.
    /// </summary>
    static readonly UsageCounter tasksStarted = new("task_started_", keepsSequence: false),
        tasksFinished = new("task_finished_"), tasksDone = new("task_done_");
    static readonly UsageCounter downloadsStarted = new("dnld_started_", keepsSequence: false),
        downloadsFinished = new("dnld_finished_", keepsSequence: false), downloadsDone = new("dnld_done_", keepsSequence: false);

    /// <summary>
    /// A counter left out here would not be loaded at the start. The counters per task type are
    /// missing on purpose, as CounterOf loads them.
    /// </summary>
    static UsageCounter[] Counters =>
    [
        lessonsStarted, lessonsFinished, lessonsDoneMost, lessonsDone, tasksStarted, tasksFinished, tasksDone,
        downloadsStarted, downloadsFinished, downloadsDone,
    ];

    /// <summary>How many different tasks of each type the current user has done.</summary>
    public static readonly Dictionary<string, int> totalTaskTypeDone = [];

    public static int totalLessonsStarted => lessonsStarted.Total;
    public static int totalLessonsFinished => lessonsFinished.Total;
    public static int totalLessonsDoneMost => lessonsDoneMost.Total;
    public static int totalLessonsDone => lessonsDone.Total;
    public static int totalTasksStarted => tasksStarted.Total;
    public static int totalTasksFinished => tasksFinished.Total;
    public static int totalTasksDone => tasksDone.Total;
    public static int totalDownloadsStarted => downloadsStarted.Total;
    public static int totalDownloadsFinished => downloadsFinished.Total;
    public static int totalDownloadsDone => downloadsDone.Total;

    public static string sequenceOfLessonsStarted => lessonsStarted.Sequence;
    public static string sequenceOfLessonsFinished => lessonsFinished.Sequence;
    public static string sequenceOfLessonsDoneMost => lessonsDoneMost.Sequence;
    public static string sequenceOfLessonsDone => lessonsDone.Sequence;
    public static string sequenceOfTasksFinished => tasksFinished.Sequence;
    public static string sequenceOfTasksDone => tasksDone.Sequence;

    public static bool LessonStarted(Lesson lesson) => lessonsStarted.Register(lesson.number, lesson.language);
    public static bool LessonFinished(Lesson lesson) => lessonsFinished.Register(lesson.number, lesson.language);
    public static bool LessonDoneMost(Lesson lesson) => lessonsDoneMost.Register(lesson.number, lesson.language);
    public static bool LessonDone(Lesson lesson) => lessonsDone.Register(lesson.number, lesson.language);
    public static bool TaskStarted(Task task) => Register(tasksStarted, task);
    public static bool TaskFinished(Task task) => Register(tasksFinished, task);
    public static bool DownloadsStarted(Lesson lesson) => downloadsStarted.Register(lesson.number, lesson.language);
    public static bool DownloadsFinished(Lesson lesson) => downloadsFinished.Register(lesson.number, lesson.language);
    public static bool DownloadsDone(Lesson lesson) => downloadsDone.Register(lesson.number, lesson.language);

    /// <summary>
    /// The answer comes from the count of all tasks; that of the type's own counter is dropped.
    /// </summary>
    public static bool TaskDone(Task task)
    {
        bool isFirst = Register(tasksDone, task);
        TaskTypeDone(task);
        return isFirst;
    }

    /// <summary>
    /// The total is read after registering, so the dictionary includes this task. A type joins the
    /// stored list only once: with "a;b" stored, a first "c" makes it "a;b;c", and another "c"
    /// leaves it alone.
    /// </summary>
    public static bool TaskTypeDone(Task task)
    {
        var counter = CounterOf(task.type);
        bool isFirst = Register(counter, task);
        totalTaskTypeDone[task.type] = counter.Total;
        string[] types = DoneTypes;
        if (!types.Contains(task.type)) Installation.Preferences.SetText(User.OwnKey(TypesKey), string.Join(';', [.. types, task.type]));
        return isFirst;
    }

    static bool Register(UsageCounter counter, Task task) => counter.Register(task.taskId, task.lesson.language, task.lesson.number);

    /// <summary>
    /// With nothing stored, dropping empty entries gives no types instead of one with an empty
    /// name. A type's name must not contain ";", or it would come back as two.
    /// </summary>
    static string[] DoneTypes => Installation.Preferences.GetText(User.OwnKey(TypesKey)).Split(';', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Loaded at once, so that registering continues from the stored count.
    /// </summary>
    static UsageCounter CounterOf(string taskType)
    {
        var counter = new UsageCounter(User.OwnKey($"task_done__{taskType}"), keepsSequence: false);
        counter.Load();
        return counter;
    }

    /// <summary>Reads them all, once at the start.</summary>
    public static void UpdateTotalsForLessons()
    {
        foreach (var counter in Counters) counter.Load();
        UpdateTaskTypesDone();
    }

    /// <summary>Each pupil of a class has counts of their own.</summary>
    public static void UpdateTaskTypesDone()
    {
        // Without this, types that only the previous pupil had done would keep that pupil's
        // totals.
        totalTaskTypeDone.Clear();
        foreach (var type in DoneTypes) totalTaskTypeDone[type] = CounterOf(type).Total;
    }
}
