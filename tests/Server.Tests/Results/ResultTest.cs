namespace Quendrix.Tests;

/// <summary>Lesson 7 on the device and in the catalogue, with results but without a lesson scene.</summary>
public abstract class ResultTest : LessonTest
{
    protected const string TwoTasks = """
        {"id":1,"type":"input_text","points":3,"tags":["level-0","level-1"],"data":{}},
        {"id":2,"type":"input_text","points":2,"tags":["level-1","level-3"],"data":{}}
        """;

    protected static Lesson Seven => Lesson.GetLessonByNumber(7)!;
    protected static LessonResult Current => LessonResult.currentLessonResult!;
    protected static Scores Store => Scores.currLangScores;

    protected static void Install(string tasks = TwoTasks, int level = 1)
    {
        Settings.LevelOfDifficulty = level;
        Storage.WriteString(PathOf(7), $$"""{"tasks":[{{tasks}}]}""");
        Storage.WriteString(Storage.GetLessonsJsonPath("gb", Settings.Level), $$"""{"lessons":[{"number":7,"url":"{{PathOf(7)}}"}]}""");
        OpenLesson();
    }

    protected static void OpenLesson()
    {
        Catalogue("""{"number":7},{"number":8}""");
        Seven.UpdateFromJson(Storage.ReadString(PathOf(7))!, Lesson.TaskParsing.FullTaskParsing);
        if (!LessonResult.ReadFromLocalByLesson(7)) LessonResult.CreateNewLessonResult(7);
    }

    /// <summary>Pays as the lesson scene does: the total, the receipt and the result reach the disk in one save.</summary>
    protected static void Solve(int taskId, int diamonds = 0)
    {
        var task = Seven.GetTaskById(taskId)!;
        LessonResult.AddTaskResult(task, new TaskInputTextResult(taskId) { status = TaskResult.Status.Done, a_score = diamonds });
        Current.PutIntoFolder();
        if (Store.StarReceipts.Add(7, taskId)) Store.CurrentLangTotalScore += task.points;
        Current.SaveToLocal();
    }

    /// <summary>Ends without any further save; only the files are left.</summary>
    protected void Kill()
    {
        NewProcess();
        Open("{}");
    }

    protected static string PathOf(string file) => $"{LessonResult.GetStoragePath()}/{file}";
    protected static string? Stored(string file) => Storage.ReadString(PathOf(file));
}
