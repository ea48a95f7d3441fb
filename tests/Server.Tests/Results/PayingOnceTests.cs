using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A lesson of three quizzes in the real game, and the ways in which a reward could be lost or paid twice.</summary>
public class PayingOnceTests : PlayedTask
{
    const int Stars = 1 + 2 + 3, Diamonds = 3 * 4, BonusForThree = 3;
    static int Opening => QuendrixController.additionalScoreOnOpenLesson;

    string tasks = string.Join(',', Quiz(1), Quiz(2), Quiz(3));

    static Lesson Played => _LessonScene!.lesson!;

    /// <summary>Worth as many stars as its id, and 4 diamonds.</summary>
    static string Quiz(int id, string keys = "", string answerKeys = "") => $$$"""
        {"id":{{{id}}},"type":"choose_answers","points":{{{id}}},
        "additional_points":4,{{{keys}}}"data":{"title":"Question {{{id}}}","choice":"single",
        "answers":[{"id":1,"text":"Noah",{{{answerKeys}}}"is_correct":true},{"id":2,"text":"Jonah"}]}}
        """;

    void OpenLessonInfo()
    {
        if (!Game) StartGame();
        var lesson = Json.Parse(Assets.Text($"Preloaded/lessons/json/en-gb/lesson-{Sampler}")!);
        lesson["tasks"] = Json.Parse($"[{tasks}]");
        lesson["additional_data"] = new Json { ["task_in_row_reward"] = true };
        lesson.Remove("show_bible_verse_id");
        Storage.WriteString(Lesson.GetLessonByNumber(Sampler)!.jsonPath, lesson.ToString());
        Lesson.GetLessonByNumber(Sampler)!.UpdateFromJson(lesson.ToString(), Lesson.TaskParsing.NoTaskParsing);
        foreach (int _ in Main.FollowLink([$"#///{Sampler}"])) Frames(1);
        Until(() => _LessonScene && _LessonScene.ShowingLessonInfo());
        Seconds(0.5);
    }

    void StartAgain()
    {
        Game.ResetLastLessonId();
        Restart();
        OpenLessonInfo();
    }

    static void GoTo(int taskId)
    {
        Until(() => !_LessonNavigation!.IsSwitching);
        _LessonNavigation!.GoToTask(Played.GetTaskIdxByTaskId(taskId), true, false, TransitionMode.ForceOverlay, true);
        Until(() => !_LessonNavigation.IsSwitching);
        WaitForTask(taskId);
    }

    static void Solve(int taskId)
    {
        GoTo(taskId);
        Answer();
    }

    static void Answer()
    {
        if (TaskScreen.CurrStatus != TaskResult.Status.Done) Tap("Noah", then: 2);
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, 5);
        Frames(1);
    }

    static void SolveAll()
    {
        for (int id = 1; id <= 3; id++) Solve(id);
    }

    /// <summary>The result files without their times, and without the tills of their starts.</summary>
    static string Files() => string.Join('\n', Installation.Data.List(LessonResult.GetStoragePath(), "*.json").Select(path =>
        path + System.Text.RegularExpressions.Regex.Replace(Storage.ReadString(path)!, """\d{10}|,"time_on_solve":\d+|"tills":\{.*?\},""", "")));

    [Theory]
    [InlineData("partner")]
    [InlineData("main")]
    public void Stopped_after_any_single_write_the_lesson_ends_as_an_unbroken_one(string edition)
    {
        if (edition == "main") UseMainEdition();
        // The folder before each write is what a kill at that moment leaves.
        var moments = new List<Dictionary<string, string>>();
        ResultFolder.BeforeChange = _ =>
        {
            moments.Add(Storage.GetFileList(LessonResult.GetStoragePath()).ToDictionary(path => path, path => Storage.ReadString(path)!));
            return FileResult.Done;
        };
        string unbroken = PlayWholeLesson();
        Assert.Equal((Stars, Opening + Diamonds + BonusForThree), Totals);

        var recovered = new HashSet<string>();
        foreach (var (write, files) in moments.Index())
        {
            NewProcess();
            Open(File.ReadAllText(SettingsFile));
            Storage.Clear(LessonResult.GetStoragePath());
            foreach (var (path, text) in files) Storage.WriteString(path, text);
            Scores.InitTotalScores();
            // Most moments are completed to the same files; the lesson is finished once from each different state.
            if (recovered.Add(Files())) Assert.Equal($"{write}: {unbroken}", $"{write}: {PlayWholeLesson()}");
        }
        Assert.True(recovered.Count > 4, "Each task is a save of its own");

        string PlayWholeLesson()
        {
            OpenLessonInfo();
            SolveAll();
            LeaveLesson();
            Assert.Empty(Exceptions);
            return Files();
        }
    }

    [Theory]
    [InlineData("lesson-1000.json")]
    [InlineData(ResultFolder.TotalsFile)]
    [InlineData("lesson-1000.json", ResultFolder.TotalsFile)]
    public void What_is_earned_while_another_program_holds_a_file_is_paid_once(params string[] files)
    {
        OpenLessonInfo();
        Solve(1);
        LeaveLesson();
        var held = files.Select(file => HeldFile.Open(Storage.GetAbsolutePath($"{LessonResult.GetStoragePath()}/{file}")!)).ToList();
        StartAgain();
        Solve(2);
        foreach (var file in held) file.Dispose();
        LessonResult.SaveTaskResultToLocal();
        // Whoever comes back to a solved task gets nothing more.
        for (int visit = 0; visit < 2; visit++)
        {
            GoTo(1);
            GoTo(2);
            LeaveLesson();
            Assert.Equal((1 + 2, Opening + 2 * 4), Totals);
            StartAgain();
        }
    }

    [Fact]
    public void The_check_mark_pays_once_however_often_it_is_pressed_and_the_counters_show_it()
    {
        OpenLessonInfo();
        Solve(2);
        var screen = TaskScreen;
        for (int press = 0; press < 3; press++)
        {
            _LessonNavigation!.CheckDone(false, screen);
            Seconds(press * 2.5);
        }
        Seconds(5);
        Assert.Equal((2, Opening + 4), Totals);
        Assert.Equal((Scores.TotalScores, Opening + 4f),
            (StarScorePanel.Instance.ScoreShownInScorePanel, DiamondScorePanel.Instance.ScoreShownInScorePanel));
    }

    [Fact]
    public void Leaving_during_the_badge_neither_loses_nor_doubles_its_diamonds()
    {
        OpenLessonInfo();
        Solve(1);
        Until("DiamondReward");
        GoTo(2);
        GoTo(1);
        Seconds(8);
        Assert.False(Sees("DiamondReward"));
        Assert.Equal((1, Opening + 4), Totals);
        Assert.Equal(Opening + 4, DiamondScorePanel.Instance.actualScore);
    }

    [Fact]
    public void A_link_to_another_language_leaves_the_reward_in_the_language_that_earned_it()
    {
        using var server = new LessonServer();
        server.AddLanguage("it", "Italiano", withLessons: true);
        Open(server.Settings);
        StartGame();
        UntilReally(() => Localization.IsLanguageAcceptable("it"));
        OpenTask(1);
        Answer();
        TaskScreen.AddTaskAdditionalScore(7);
        Game.deepLinkCtrl.Goto("#/it/level1/2", withoutDialogs: true);
        UntilReally(() => !Game.deepLinkCtrl.IsBusy && Settings.Language == "it");

        Scores.RefreshScoreForUsers();
        Assert.Equal((1, 2 + 7), (Scores.Of("gb").CurrentLangTotalScore, Scores.Of("gb").CurrentLangTotalAdditionalScore));
        Assert.Equal(0, Scores.Of("it").CurrentLangTotalScore);
        Assert.DoesNotContain(Sampler, ResultFolder.Of("it").Lessons);
    }

    [Fact]
    public void A_group_that_is_walked_twice_pays_the_stars_of_its_head_once()
    {
        tasks = string.Join(',', Quiz(1, "\"group_task_id\":1,", "\"goto_task_id\":2,"), Quiz(2, "\"group_task_id\":1,"), Quiz(3));
        OpenLessonInfo();
        for (int walk = 0; walk < 2; walk++)
        {
            if (walk == 0)
            {
                GoTo(1);
                Tap("Noah");
                WaitForTask(2);
            }
            else
            {
                // As the head's answer does when it is given again.
                LessonResult.DeleteTaskGroupResult(Played.GetTaskById(1)!);
                GoTo(2);
            }
            Answer();
            GoTo(3);
            Assert.Equal(((1, Opening + 4), 1), (Totals, Scores.currLangScores.GetScoreByLessonNum(Sampler)));
        }
    }

    [Fact]
    public void A_replayed_task_pays_nothing_and_a_replayed_lesson_only_its_diamonds()
    {
        OpenLessonInfo();
        Solve(1);
        _LessonNavigation!.GoReplayTask(0);
        Until(() => !_LessonNavigation.IsSwitching);
        WaitForTask(1);
        Assert.NotEqual(TaskResult.Status.Done, TaskScreen.CurrStatus);
        Answer();
        Assert.Equal((1, Opening + 4), Totals);

        _LessonNavigation.GoReplayLesson();
        Seconds(1);
        StartAgain();
        Assert.Equal(((1, Opening + 4), 0), (Totals, Scores.currLangScores.GetScoreByLessonNum(Sampler)));
        SolveAll();
        Assert.Equal((Stars, Opening + 4 + Diamonds + BonusForThree), Totals);
    }

    [Fact]
    public void A_task_for_readers_counts_for_the_lesson_when_a_younger_child_solves_it()
    {
        tasks = string.Join(',', Quiz(1, "\"cant_read\":true,"), Quiz(2), Quiz(3));
        Settings.UserAgeString = "4";
        Settings.LevelOfDifficulty = 0;
        Settings.SetFlag("cant_read", true);
        OpenLessonInfo();
        Tap(Localization.Translate("ShowHiddenTasks"));
        Solve(1);
        Solve(2);
        Assert.Equal((1 + 2, 1 + 2), (Totals.Stars, Scores.currLangScores.GetScoreByLessonNum(Sampler)));
        Assert.True(LessonResult.IsDoneOrEmpty(Sampler));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void On_a_full_disk_the_parents_are_told_and_the_next_save_or_the_end_of_the_game_makes_up_for_it(bool playsOn)
    {
        OpenLessonInfo();
        ResultFolder.BeforeChange = _ => new(FileProblem.DiskFull);
        Solve(1);
        Until("This device is full");
        Seconds(1);
        Shot("full-disk");
        Tap("OK");
        Solve(2);
        Assert.False(Sees("This device is full"));
        LeaveLesson();

        ResultFolder.BeforeChange = null;
        if (playsOn)
        {
            OpenLessonInfo();
            GoTo(3);
            GoTo(1);
            ResultFolder.BeforeChange = _ => new(FileProblem.Other);
        }
        StartAgain();
        Assert.Equal(((3, Opening + 2 * 4), 2), (Totals, LessonResult.currentLessonResult!.GetTasksProgress()));
    }

    [Theory]
    [InlineData(0.3, false)]
    [InlineData(0.8, true)]
    public void A_save_that_another_program_blocks_is_tried_again_before_the_parents_are_told(double seconds, bool isTold)
    {
        OpenLessonInfo();
        double? blockedAt = null;
        ResultFolder.BeforeChange = _ => Clock.RealTime - (blockedAt ??= Clock.RealTime) < seconds ? new(FileProblem.Other) : FileResult.Done;
        Solve(1);
        Until(() => blockedAt is { } start && Clock.RealTime > start + 1);
        Assert.Equal(isTold, Sees("The game can’t write to this device"));
        ResultFolder.BeforeChange = _ => new(FileProblem.Other);
        Assert.True(isTold || ResultFolder.RetryFailedSaves(), "something is still to be saved");
    }

    [Theory]
    [InlineData("""{"id":2,"type":"no_such_type","points":2,"data":{}}""")]
    [InlineData("""{"id":2,"type":"choose_answers","points":2,"data":{"answers":[]}}""")]
    [InlineData("""{"id":2,"type":"key_phrase","points":2,"data":{}}""")]
    [InlineData("""{"id":2,"type":"draw_image","points":2,"data":{}}""")]
    [InlineData(null)]
    public void Forward_finishes_a_lesson_with_a_broken_task_or_for_a_child_who_cannot_read(string? broken)
    {
        const string withoutReading = "\"cant_read\":true,";
        tasks = string.Join(',', Quiz(1, withoutReading), broken ?? Quiz(2), Quiz(3, withoutReading));
        Settings.UserAgeString = "4";
        Settings.LevelOfDifficulty = 0;
        Settings.SetFlag("cant_read", broken is null);
        OpenLessonInfo();
        for (int step = 0; !_LessonScene!.ShowingResult(); step++)
        {
            Assert.True(step < 12, "The result screen is never reached");
            if (DialogM.isShown()) Tap("OK");
            else if (Sees("Jonah")) Answer();
            if (!_LessonScene.ShowingResult()) TapForward();
            Seconds(4);
        }
        StartAgain();
        Assert.Equal((true, true, 100f),
            (LessonResult.IsDoneOrEmpty(Sampler), LessonResult.currentLessonResult!.isDone, LessonResult.GetProgress(Sampler)));
    }
}
