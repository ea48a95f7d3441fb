using Quendrix.Models.Results;
using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A task of the sampler, played in the real game: <see cref="OpenTask"/>, taps and drags, <see cref="AssertSolvedAndPaid"/>.</summary>
public abstract class PlayedTask : PlayedGame
{
    protected const int Sampler = 1000, SamplerScreens = 1001;

    readonly List<Action<Json>> changes = [];
    (int Stars, int Diamonds) totalsAtOpening;
    (int Lesson, int Task) opened;

    /// <summary>The screen of the task that runs.</summary>
    protected static TaskScript TaskScreen => _LessonScene!.GetCurrentTaskScript()!;

    protected static Task TaskModel => TaskScreen.CurrentTask!;

    /// <summary>The result of the opened task as it is on the disk.</summary>
    protected TaskResult? Stored => LessonResult.ReadStored(Lesson.GetLessonByNumber(opened.Lesson)!)?.GetTaskResult_(opened.Task);

    /// <summary>The totals without the stars of achievements.</summary>
    protected static (int Stars, int Diamonds) Totals => (Scores.currLangScores.CurrentLangTotalScore, Scores.TotalAdditionalScores);

    /// <summary>What the totals have gained since the task was last opened.</summary>
    protected (int Stars, int Diamonds) Earned => (Totals.Stars - totalsAtOpening.Stars, Totals.Diamonds - totalsAtOpening.Diamonds);

    protected IEnumerable<string> Exceptions => from line in Lines where line.Kind == LogKind.Exception select line.Text;

    /// <summary>Call it before the first task is opened; without it the partner edition is played.</summary>
    protected void UseMainEdition()
    {
        Open("""{ "edition": "main" }""");
        Settings.LevelOfDifficulty = 1;
    }

    /// <summary>Edits a task's JSON for this test, from the next opening on: other answers, long texts, broken content.</summary>
    protected void ChangeTask(int taskId, Action<Json> change) =>
        ChangeLesson(lesson => change(lesson["tasks"].Items.Single(task => task["id"].AsInt() == taskId)));

    protected void ChangeLesson(Action<Json> change) => changes.Add(change);

    /// <summary>Starts the game unless it runs, and returns when the task takes input or shows its error.</summary>
    protected void OpenTask(int taskId, int lesson = Sampler)
    {
        if (!Game) StartGame();
        if (_LessonScene) LeaveLesson();
        ApplyChanges(Lesson.GetLessonByNumber(lesson)!);
        opened = (lesson, taskId);
        foreach (int _ in Main.FollowLink([$"#///{lesson}/{taskId}"])) Frames(1);
        WaitForTask(taskId);
        totalsAtOpening = Totals;
    }

    protected static void WaitForTask(int taskId)
    {
        Until(() => _LessonScene?.GetCurrentTaskScript() is { } screen && screen.CurrentTask?.taskId == taskId
            && (screen.IsLoaded || screen.isSomethingWrong));
        Seconds(0.6);
    }

    /// <summary>Closes the game, starts it again and opens the same task.</summary>
    protected void Reopen()
    {
        // Without this the game would begin in the lesson, before the changes of this test are in it.
        Game.ResetLastLessonId();
        Restart();
        OpenTask(opened.Task, opened.Lesson);
    }

    protected static void LeaveLesson()
    {
        _LessonNavigation!.GoHome();
        // After several tasks an offer to the family may come on the way home.
        Until(() => !_LessonScene || _LessonScene.GetCurrentTaskScript() is OfferScene { IsLoaded: true });
        if (_LessonScene) Key("Escape");
        Until(() => !_LessonScene);
        Frames(2);
    }

    /// <summary>As long as a child needs to see what the buttons of the bar do now. They take no quicker tap.</summary>
    protected static void LookAtBar() => Seconds(1.6);

    /// <summary>Taps the bar's right button: the check mark after an answer, else Forward.</summary>
    protected static void TapForward()
    {
        LookAtBar();
        Tap(_NavigationBar!.FwdButtonScrt.Object, then: 20);
    }

    /// <summary>Waits for the done panel, and checks the result on the disk, the task's stars and these diamonds.</summary>
    protected void AssertSolvedAndPaid(int diamonds)
    {
        int stars = TaskModel.points;
        Until(() => DonePanel.IsInstance && DonePanel.Instance.IsPanelShown, atMost: 30);
        Assert.Equal(TaskResult.Status.Done, Stored?.status);
        Assert.Equal((stars, diamonds), Earned);
        Assert.Empty(Exceptions);
    }

    protected void AssertNotSolved()
    {
        Assert.NotEqual(TaskResult.Status.Done, TaskScreen.CurrStatus);
        Assert.Equal(0, Earned.Stars);
    }

    /// <summary>The hand gives the first answers. A task that it can't play only runs for a moment.</summary>
    protected static void PlayHalfWay()
    {
        var screen = TaskScreen;
        double end = Clock.Time + (screen.HasDemonstration ? 6 : 2);
        int half = Math.Max(1, TaskModel.AnswerStarsCount / 2);
        bool IsFarEnough() => screen.SelectedAnswCount >= half || screen.CurrStatus == TaskResult.Status.Done || Clock.Time > end;
        if (screen.HasDemonstration) LetHandPlay(IsFarEnough);
        else Until(IsFarEnough);
    }

    /// <summary>The hand solves the task.</summary>
    protected static void PlayToTheEnd()
    {
        var screen = TaskScreen;
        LetHandPlay(() => screen.CurrStatus == TaskResult.Status.Done);
        Assert.False(screen.isSomethingWrong);
        Frames(2);
    }

    /// <summary>Lets the hand play the running task as in the automatic test, until the condition holds.</summary>
    protected static void LetHandPlay(Func<bool> until, double atMost = 240)
    {
        if (until()) return;
        var screen = TaskScreen;
        Settings.AutoTest = Settings.AccelerateTest = true;
        screen.StartAutoTestByHelper();
        Until(until, atMost, "the hand plays the task");
        Settings.AutoTest = Settings.AccelerateTest = false;
        screen.EndAutoTestByHelper();
        HandHelper.DestroySceneObject();
        HandHelper.isInAutoTest = false;
    }

    void ApplyChanges(Lesson lesson)
    {
        if (changes is []) return;
        var json = Json.Parse(Assets.Text($"Preloaded/lessons/json/en-gb/lesson-{lesson.number}")!);
        foreach (var change in changes) change(json);
        lesson.UpdateFromJson(json.ToString(), Lesson.TaskParsing.NoTaskParsing);
    }
}
