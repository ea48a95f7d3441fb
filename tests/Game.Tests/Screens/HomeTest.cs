namespace Quendrix.Tests;

/// <summary>The whole game with a catalogue of the test's own, whose lessons are copies of those that ship.</summary>
public abstract class HomeTest : PlayedGame
{
    protected const string MainEdition = """{"edition":"main","donatePage":"https://example.org/give"}""";
    protected const string PartnerEdition = """{"donatePage":"https://example.org/give"}""";

    protected static LessonList List => HomeScene.Instance.List!;

    protected void Begin(string edition)
    {
        Open(edition);
        StartGame();
        Seconds(1);
    }

    /// <param name="groups">The numbers of each group's lessons. Copies count from 11, and none of them is on the device.</param>
    /// <param name="change">Gets the entry of each lesson.</param>
    protected static void Catalogue(int[][] groups, Action<int, Json>? change = null)
    {
        string path = Storage.GetLessonsJsonPath(Settings.Language, Settings.Level);
        var index = Json.Parse(Storage.ReadString(path)!);
        foreach (var (_, lessons) in index.Members.Where(member => member.Key is "lessons" or "lessons_vpartner"))
        {
            Json[] originals = [.. lessons.Items.Take(3)];
            foreach (int number in groups.SelectMany(group => group).Where(number => number > 3))
            {
                var copy = originals[number % 3].Clone();
                (copy["number"], copy["price"], copy["title"]) = (number, 0, $"Story {number}");
                lessons.Add(copy);
            }
            foreach (var entry in lessons.Items) change?.Invoke(entry["number"].AsInt(), entry);
        }
        index["tags"] = Json.Parse("[" + string.Join(',', groups.Select((group, i) =>
            $$"""{"name":"g{{i}}","title":"Group {{i}}","subtitle":"Some stories","bg_color":"#CDEBFA","lesson_ids":[{{string.Join(',', group)}}]}""")) + "]");
        Storage.WriteString(path, index.ToString());
        HomeScene.Instance.RefreshScene(isHidden: false, force: true);
        Seconds(1);
    }

    /// <summary>Scrolls to it.</summary>
    protected static LessonIconController Icon(int number)
    {
        HomeScene.Instance.ScrollToLessonIconByLessId(number, isAnimated: false);
        Frames(2);
        return List.IconOf(Lesson.GetLessonByNumber(number)!)!;
    }

    /// <summary>Stores a result in which every task is done that counts at the child's level, as playing the lesson would.</summary>
    protected static void Finish(int number)
    {
        Tap(Icon(number).Object);
        Until("LessonInfo");
        Seconds(1);
        foreach (var task in Lesson.GetLessonByNumber(number)!.tasks!.Where(task => task is { HasResult: true, isVisible: true, isOptional: false }))
            LessonResult.AddTaskResult(task, new TaskResult(task.taskId) { status = TaskResult.Status.Done });
        LessonResult.currentLessonResult!.UpdateScoreAndIsDone();
        LessonResult.currentLessonResult.SaveToLocal();
        Key("Escape");
        Until(() => !HomeScene.IsHidden);
        Frames(5);
    }
}
