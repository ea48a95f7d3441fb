using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class AutoTestTests : PlayedGame
{
    static int? RunningTask => Models.Tasks.Task.CurrentTask?.taskId;

    /// <summary>The lines of tests/autotest.sh, and whether it would fail.</summary>
    static (string[] Lines, bool HasFailed) Run(string options)
    {
        Camera.CreateMain();
        Main.Begin();
        var output = new StringWriter();
        using var steps = new AutoTestRun(AutoTestOptions.Parse(options.Split(' ')), output).Play().GetEnumerator();
        var failure = Record.Exception(() => Until(() => !steps.MoveNext(), 400));
        if (failure is not (null or PlayException)) throw failure;
        return (output.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries), failure is not null);
    }

    [Fact]
    public void The_hand_solves_the_tasks_that_are_named()
    {
        var (lines, hasFailed) = Run("--task 4,1");
        Assert.Equal(["1000\t4\tchoose_answers\tquiz\tdone", "1000\t1\tchoose_answers\tdefault\tdone", "2 of 2 tasks done"], lines);
        Assert.False(hasFailed);
    }

    [Theory]
    [InlineData("--task 1", "exception: InvalidOperationException: broken")]
    [InlineData("--task 4", "forced on at the time limit")]
    [InlineData("--lesson 1001 --task 45", "ended by the error exit")]
    [InlineData("--task 999", "no such task at this level")]
    [InlineData("--lesson 77", "the lesson did not open")]
    public void A_task_with_trouble_is_not_done(string options, string reason)
    {
        Expect("InvalidOperationException: broken");
        EachFrame = () =>
        {
            if (RunningTask == 1) Log.Exception(new InvalidOperationException("broken"));
            if (RunningTask == 4) HandHelper.AnimHelperStop();
        };
        var (lines, hasFailed) = Run(options);
        Assert.Contains(reason, lines[0]);
        Assert.Equal(("0 of 1 tasks done", true), (lines[1], hasFailed));
    }

    [Fact]
    public void A_run_that_fails_leaves_the_test_mode()
    {
        Camera.CreateMain();
        Main.Begin();
        using var steps = AutoTestRun.Command(["--task", "999"]).GetEnumerator();
        Assert.Throws<PlayException>(() => Until(() => !steps.MoveNext(), 400));
        Assert.False(Settings.AutoTest);
    }

    [Fact]
    public void A_task_that_was_solved_only_for_a_moment_is_not_done()
    {
        int frames = 0;
        EachFrame = () =>
        {
            if (RunningTask != 1 || _LessonScene!.GetCurrentTaskScript() is not { IsLoaded: true } screen || ++frames < 10) return;
            screen.currStatus = frames < 12 ? TaskResult.Status.Done : TaskResult.Status.FullyViewed;
            if (frames == 12) _LessonNavigation!.GoReplayTask(_LessonScene.lesson!.currentTaskIdx);
        };
        var (lines, hasFailed) = Run("--task 1");
        Assert.EndsWith("left without a stored result", lines[0]);
        Assert.True(hasFailed);
    }

    [Theory]
    [InlineData(1, "a new version of a built-in lesson")]
    [InlineData(2001, "a lesson that only the server has")]
    public void A_lesson_of_the_server_is_played_with_its_optional_bonus_and_branching_tasks(int number, string what)
    {
        using var server = new LessonServer();
        server.Renew(1);
        server.Change(LessonServer.JsonPath(1), lesson =>
        {
            Json[] tasks = [.. Enumerable.Range(101, 6).Select(Quiz)];
            tasks[1]["tags"] = Json.Array(["level-1-opt"]);
            tasks[2]["tags"] = Json.Array(["level-1-opt", "bonus"]);
            (tasks[3]["group_task_id"], tasks[4]["group_task_id"], tasks[3]["data"]["answers"][0]["goto_task_id"]) = (104, 104, 105);
            (tasks[0]["tags"], tasks[5]["tags"]) = (Json.Array(["level-1"]), Json.Array(["level-3"]));
            lesson["tasks"] = Json.Array(tasks);
        });
        server.Server.Repeat(1, times: 1);
        Open(server.Settings);

        var (lines, hasFailed) = Run($"--lesson {number}");
        string[] expected = [.. new[] { 101, 104, 105, 102, 103 }.Select(id => $"{number}\t{id}\tchoose_answers\tdefault\tdone")];
        Assert.Equal(string.Join('\n', [.. expected, $"{number}\tearned 6 diamonds", "5 of 5 tasks done"]), string.Join('\n', lines));
        Assert.False(hasFailed, what);

        static Json Quiz(int id) => Json.Parse($$$"""
            {"id":{{{id}}},"type":"choose_answers","points":1,"data":{"title":"Who?","view":"default","choice":"single",
            "answers":[{"id":1,"text":"Noah","is_correct":true},{"id":2,"text":"Jonah"}]}}
            """);
    }

    [Fact]
    public void A_server_that_gives_no_catalogue_fails_the_run()
    {
        using var server = new LessonServer();
        server.Server.Fail("*level1.json*", Testing.Trouble.NotFound);
        Open(server.Settings);
        var (lines, hasFailed) = Run("--task 1");
        Assert.Equal(("catalogue\tthe server gave none", true), (lines[0], hasFailed));
    }

    [Fact]
    public void From_the_home_screen_the_hand_opens_a_lesson_and_its_first_task()
    {
        StartGame();
        AutoTest.SwitchAutoTest(true);
        Until(() => RunningTask is not null, 60);
    }

    static void OpenTask(string link)
    {
        foreach (int _ in Main.FollowLink([link])) Frames(1);
        Until(() => _LessonScene?.GetCurrentTaskScript() is { IsLoaded: true } && !isLoadingProcess);
    }

    [Fact]
    public void Switched_off_it_leaves_the_task_to_the_child()
    {
        StartGame();
        OpenTask("#///1000/4");
        AutoTest.SwitchAutoTest(true);
        Seconds(1.5);
        Assert.True(HandHelper.isAnimation);
        AutoTest.SwitchAutoTest(false);
        Seconds(20);
        Assert.Equal((4, 0), (RunningTask, Scores.TotalAdditionalScores));
    }

    [Fact]
    public void Switched_off_it_leaves_the_question_about_a_changed_task_to_the_child()
    {
        StartGame();
        OpenTask("#///1000/4");
        OpenTask("#///1000/1");
        LessonResult.currentLessonResult!.GetTaskResult_(4)!.taskJsonHash = "another";
        AutoTest.SwitchAutoTest(true);
        Game.deepLinkCtrl.Goto("#///1000/4", withoutDialogs: true);
        Until(DialogM.isShown);
        AutoTest.SwitchAutoTest(false);
        Seconds(5);
        Assert.True(DialogM.isShown());
    }

    [Theory]
    [InlineData(9, 2, "a picture with a text")]
    [InlineData(5, 2, "a map with answers, which counts for the lesson")]
    public void A_task_that_the_hand_cannot_solve_is_passed_over_and_no_failure(int lesson, int task, string what)
    {
        StartGame();
        OpenTask($"#///{lesson}/{task}");
        bool counts = Models.Tasks.Task.CurrentTask!.points > 0;
        AutoTest.SwitchAutoTest(true);
        Until(() => RunningTask != task, 30);
        Assert.Empty(AutoTest.notDoneLessonAutoTestList);
        Assert.True(!counts || LessonResult.GetProgress(lesson) > 0, what);
    }

    [Theory]
    [InlineData("partner")]
    [InlineData("main")]
    public void When_no_lesson_is_left_to_try_it_goes_on_to_the_next_language_or_ends(string edition)
    {
        Open($$"""{ "edition": "{{edition}}" }""");
        StartGame();
        AutoTest.SwitchAutoTest(true);
        EachFrame = () =>
        {
            foreach (var lesson in Lesson.lessons)
                (AutoTest.notDoneLessonAutoTestList[lesson.number], AutoTest.tryCountListOfAutoTest[lesson.number]) = ([], AutoTest.tryCount);
            // One that the home screen doesn't show.
            AutoTest.tryCountListOfAutoTest[1000] = 1;
        };
        Until(() => edition == "main" ? Settings.Language == "es" : !Settings.isAutoTest, 60);
    }

    [Fact]
    public void A_lesson_whose_report_is_not_accepted_gets_one_more_try_and_no_more()
    {
        Settings.SendFailedTasksScreens = true;
        EachFrame = () =>
        {
            if (RunningTask is null || !AutoTest.IsInstance) return;
            HandHelper.AnimHelperStop();
            if (!isLoadingProcess) AutoTest.Instance.timeSinceTaskStarted -= 2;
        };
        Run("--task 1,4");
        Assert.Equal(AutoTest.tryCount - 1, AutoTest.tryCountListOfAutoTest[1000]);
        Game.deepLinkCtrl.Goto("#///1000/1", withoutDialogs: true);
        Until(() => RunningTask == 1);
        Until(() => RunningTask != 1);
        Assert.Equal(AutoTest.tryCount, AutoTest.tryCountListOfAutoTest[1000]);

        // English is the only language, so the cycle ends here.
        Assert.False(AutoTest.CheckToChangeLanguage());
        Assert.False(Settings.isAutoTest || AutoTest.IsInstance);
    }
}
