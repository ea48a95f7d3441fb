using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>For developers: finds verses in the titles of tasks that nobody can tap, because they lack their braces.</summary>
public static partial class BrokenReferences
{
    // The first colon follows a digit, as in "John 3:16".
    [GeneratedRegex("^[^:]*[0-9]:")]
    private static partial Regex Reference();

    /// <summary>Goes through all lessons that a child sees, then shows what it found.</summary>
    public static IEnumerator<Wait> FindBrokenBiblRefIe()
    {
        var found = new List<string>();
        foreach (var lesson in Lesson.lessons.Where(lesson => lesson.IsVisibleAlways).ToList())
        {
            bool isHere = false;
            lesson.GetLessonJson(json =>
            {
                isHere = true;
                if (string.IsNullOrEmpty(json)) return;
                if (lesson.UpdateFromJson(json, Lesson.TaskParsing.PartialTaskParsing)) found.AddRange(In(lesson));
                else Dbg.LogWarning("Damaged lesson JSON!!");
            });
            yield return Wait.Until(() => isHere);
        }
        if (found.Count == 0) DialogM.Show("info", "", "Wrong bibleRef in title, subtitle not found!", ["OK"]);
        else DialogM.Show([.. found.Select(CreateLine)], "", "Wrong ref in title, subtitles", ["OK"], fromTop: true,
            verticalAlignment: true, isVertScroll: true);
    }

    /// <summary>Titles are known in developer mode only.</summary>
    public static IEnumerable<string> In(Lesson lesson) =>
        from task in lesson.somePropertiesOfTasks
        where task.taskId > 0
        from text in new[] { task.subtitle, task.title }
        where Reference().IsMatch(text) && !(text.Contains('{') && text.Contains('}'))
        select $"{text}   lesson {lesson.number}, task {task.taskId}";

    static SceneObject CreateLine(string line)
    {
        var text = UTextCreate.CreateUiTextGO(QuendrixController.objectsTrf, "Sub");
        var size = new Vec2(0.85f * QuendrixController.ScreenWidth, 3 * QuendrixController.padding);
        text.Init(size, 10, 30, ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault], line,
            TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        text.gameObj.Add<BoxCollider>().Size = size / text.gameObj.LocalScale.X;
        return text.gameObj;
    }
}
