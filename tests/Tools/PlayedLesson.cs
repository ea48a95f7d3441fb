using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The whole game with a lesson of plain quizzes in the place of the first one. Each has the answers "Right" and "Wrong".</summary>
public abstract class PlayedLesson : PlayedTask
{
    protected const int Number = 1;
    protected const string Back = "btn0", Home = "btn1", Pause = "btn2", Replay = "btn3", Forward = "btn4";

    protected static Lesson Played => Lesson.GetLessonByNumber(Number)!;
    protected static int? TaskId => _LessonScene?.RunningTask?.taskId;

    /// <summary>A quiz worth two stars.</summary>
    /// <param name="more">Further members of the task, each followed by a comma.</param>
    protected static string Quiz(int id, string more = "") => $$"""
        { {{more}} "id": {{id}}, "type": "choose_answers", "points": {{(more.Contains("roll") ? 0 : 2)}}, "show_panel_delay": 0.5,
          "data": { "title": "Question {{id}}", "view": "default", "choice": "single", "answers_to_show": 2,
                    "answers": [{ "id": 1, "text": "Right", "is_correct": true }, { "id": 2, "text": "Wrong" }] } }
        """;

    protected void Begin(string edition, string[] tasks, string more = "", string host = "")
    {
        Open($$$"""{"edition":"{{{edition}}}","hosts":{"production":[{{{(host == "" ? "" : $"\"{host}\"")}}}]}}""");
        Main.SkipWizard(age: 7);
        StartGame();
        Rewrite(Played, tasks, more);
        OpenAt("");
    }

    /// <summary>Replaces the tasks in the lesson's file, so that they are there after a restart too.</summary>
    protected static void Rewrite(Lesson lesson, string[] tasks, string more = "")
    {
        var json = Json.Parse(Storage.ReadString(lesson.jsonPath)!);
        json["tasks"] = Json.Parse($"[{string.Join(',', tasks)}]");
        foreach (var (key, value) in Json.Parse($"{{{more}}}").Members) json[key] = value;
        Storage.WriteString(lesson.jsonPath, json.ToString());
        lesson.UpdateFromJson(json.ToString(), Lesson.TaskParsing.PartialTaskParsing);
    }

    /// <param name="task">Empty for the info screen, or like "/3".</param>
    protected static void OpenAt(string task)
    {
        var before = _LessonScene;
        Game.deepLinkCtrl.Goto($"#///{Number}{task}", withoutDialogs: true);
        Until(() => _LessonScene && _LessonScene != before);
        Settle();
    }

    /// <summary>Waits until the next screen runs and its buttons show their icons.</summary>
    protected static void Settle()
    {
        Until(() => !isLoadingProcess && _LessonNavigation?.IsSwitching != true);
        Seconds(0.6);
    }

    protected static void Push(string button)
    {
        LookAtBar();
        Tap(button, then: 1);
        Settle();
    }

    protected static void Solve()
    {
        Tap("Right", then: 1);
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown);
    }

    protected static void SolveAndGoOn()
    {
        Solve();
        GoOn();
    }

    protected static void GoOn() => Push(Forward);

    /// <summary>Lets the ring on Forward run out, and leaves the task unsolved.</summary>
    protected static void Skip()
    {
        Until(() => _NavigationBar!.IsFwdButtonEnabled());
        Push(Forward);
    }

    protected static Task TaskOf(int id) => Played.GetTaskById(id)!;
}
