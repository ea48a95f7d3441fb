using Quendrix.Testing;

using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class ResultSyncTests : SchoolTest
{
    static Dictionary<int, int> StarsIn(string? allJson) =>
        UserScoreEntry.AllOf(Json.Parse(allJson ?? "{}")).ToDictionary(entry => entry.Key, entry => entry.Value.ToLevels()[0].score);

    Dictionary<int, int> OnServer(string pupil) => StarsIn(Server.Classes.ResultOf(pupil, "gb", "all"));
    static Dictionary<int, int> Here => StarsIn(Scores.currLangScores.userScoresJson);

    void PlayAtHomeWithoutServer(int task, string[]? tasks = null)
    {
        StartOn("home");
        if (tasks is not null) Rewrite(Played, tasks);
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Play(1, task);
    }

    /// <summary>Gives lesson 1 a later time: the test is too quick for the clock to be sure to move on.</summary>
    static void MakeLater()
    {
        Scores.currLangScores.UserEntries[1].Values[0] = TimeUtils.EpochSeconds + 100;
        Scores.SaveScoreJsonToLocal();
    }

    [Fact]
    public void What_was_done_at_one_computer_stays_on_the_server_when_another_was_offline_meanwhile()
    {
        StartAsAnn("school");
        Play(1, 1, 2);
        PlayAtHomeWithoutServer(task: 3);
        Server.Recover();
        Play(2, 1);
        Assert.Equal([1, 2, 3], SolvedOnServer(1));
        Assert.Equal(new() { [1] = 6, [2] = 2 }, OnServer("DEMO_5"));
        Assert.Equal(8, Totals.Stars);

        StartAsAnn("school");
        AssertHas(stars: 8, tasks: [1, 2, 3]);
        Assert.Equal(OnServer("DEMO_5"), Here);
        int requests = Server.Requests.Count;
        StartAsAnn("school");
        Assert.DoesNotContain(Server.Requests.Skip(requests), request => request.Path.Contains("lesson-1"));
    }

    [Theory]
    [InlineData(""" "level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt" """)]
    [InlineData(""" "level-0-opt", "level-1", "level-2", "level-3" """)]
    public void An_extra_game_reaches_the_other_computers_and_pays_once(string levels)
    {
        string[] tasks = [Quiz(1, """ "tags": ["level-0", "level-1", "level-2", "level-3"], """), Quiz(2, $""" "tags": [{levels}], """)];
        StartAsAnn("school");
        Rewrite(Played, tasks);
        Play(1, 1, 2);
        PlayAtHomeWithoutServer(task: 1, tasks);
        Server.Recover();
        foreach (string computer in (string[])["home", "school", "library", "home"])
        {
            StartOn(computer);
            Rewrite(Played, tasks);
            SitDown("Ann");
            AssertHas(stars: 4, tasks: [1, 2]);
        }
        Play(1, 2);
        Assert.Equal(4, Totals.Stars);
    }

    [Fact]
    public void An_extra_game_pays_at_once_also_before_the_results_of_its_lesson_have_arrived()
    {
        string[] tasks = [Quiz(1), Quiz(2, """ "tags": ["level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """)];
        StartAsAnn("school");
        Play(1, 1);
        StartOn("home");
        Rewrite(Played, tasks);
        Server.Fail("*lesson-1.json*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Assert.Equal(2, Totals.Stars);
        Play(1, 2);
        Assert.Equal(4, Totals.Stars);
    }

    [Fact]
    public void A_lesson_that_was_begun_anew_does_not_get_its_old_tasks_back_and_they_pay_no_second_star()
    {
        StartAsAnn("school");
        Play(1, 1, 2);
        OpenAt("/1");
        _LessonNavigation!.GoReplayLesson();
        Settle();
        Play(1, 3);
        Assert.Equal([3], SolvedOnServer(1));
        StartAsAnn("school");
        AssertHas(stars: 6, tasks: [3]);

        StartAsAnn("home");
        AssertHas(stars: 6, tasks: [3]);
        Play(1, 1);
        Assert.Equal(6, Totals.Stars);
    }

    /// <summary>Task 1 is done at home, and 2 and 3 at school, whose result is the better one.</summary>
    void PlayOnTwoComputers()
    {
        StartAsAnn("home");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(1, 1);
        var result = LessonResult.ReadStored(Played)!;
        (result.keepsSticker, result.bestResults) = (true, [new(1, 70)]);
        result.SaveToLocal();
        Server.Recover();
        StartAsAnn("school");
        Play(1, 2);
        MakeLater();
        Play(1, 3);
        Assert.Equal(4, OnServer("DEMO_5")[1]);
    }

    int[] SolvedOnServer(int lesson) => [.. ResultUnion.SolvedTasks(Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", $"lesson-{lesson}")!))];

    static void AssertHas(int stars, int[] tasks)
    {
        Assert.Equal(tasks, DoneTasks);
        Assert.Equal(stars, Totals.Stars);
    }

    static IEnumerable<int> DoneTasks => LessonResult.ReadStored(Played)!.taskResults.Where(task => task.IsDone()).Select(task => task.taskId).Order();

    [Fact]
    public void What_was_done_in_a_lesson_on_only_one_of_two_computers_is_done_on_both()
    {
        PlayOnTwoComputers();
        foreach (string computer in (string[])["home", "school"])
        {
            StartAsAnn(computer);
            Assert.Equal([1, 2, 3], DoneTasks);
            Assert.Equal((6, 6, 6), (OnServer("DEMO_5")[1], Here[1], Totals.Stars));
            var result = LessonResult.ReadStored(Played)!;
            Assert.Equal((true, 70), (result.keepsSticker, result.GetTaskBestResult(1)));
        }
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void What_was_done_on_each_computer_arrives_although_an_upload_for_the_class_sent_the_older_list_first()
    {
        StartAsAnn("school");
        Play(1, 1);
        PlayAtHomeWithoutServer(task: 2);
        MakeLater();
        StartAsAnn("school");
        Play(2, 1);
        Server.Recover();
        StartAsAnn("home");
        StartOn("school");
        UntilSynced();

        foreach (string computer in (string[])["home", "school", "home"]) StartAsAnn(computer);

        Assert.Equal([1, 2], DoneTasks);
        Assert.Equal((4, 4, 6), (OnServer("DEMO_5")[1], Here[1], Totals.Stars));
    }

    [Fact]
    public void A_lesson_that_was_cleared_away_to_make_room_keeps_what_was_done_only_here()
    {
        PlayOnTwoComputers();
        StartOn("home");
        Storage.DeleteFile(Played.jsonPath);
        SitDown("Ann");
        Assert.Equal([1, 2, 3], DoneTasks);
    }

    [Fact]
    public void Stars_that_brought_no_diamonds_reach_the_other_computer_too()
    {
        StartAsAnn("school");
        Play(1, 1);
        StartAsAnn("home");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(1, 2);
        var result = LessonResult.GetResultFromLocalByLesson(1)!;
        result.GetTaskResult_(2)!.a_score = 0;
        result.SaveToLocal();
        MakeLater();
        Server.Recover();
        LessonResult.TryUploadLessonResultFromQuery(null);
        Until(() => !LessonResult.isDnldProcessing);

        StartAsAnn("school");

        Assert.Equal((4, 4), (OnServer("DEMO_5")[1], Here[1]));
        Assert.True(LessonResult.ReadStored(Played)!.GetTaskResult_(2)!.IsDone());
    }

    [Fact]
    public void A_pupil_who_closes_the_window_inside_a_lesson_finds_it_on_the_next_computer()
    {
        StartAsAnn("school");
        OpenAt("/1");
        Solve();
        Assert.Empty(OnServer("DEMO_5"));
        CloseWindow();
        Assert.Equal(2, OnServer("DEMO_5")[1]);

        StartOn("home", kills: true);
        SitDown("Ann");
        Assert.Equal(2, Here[1]);
        StartAsAnn("school");
        Assert.Empty(User.lessonsToUpload);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void What_one_pupil_leaves_unsent_goes_out_when_the_class_starts_again_on_that_computer()
    {
        StartAsAnn("school");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(1, 1, 2);
        CloseWindow();
        Server.Recover();
        Assert.Empty(OnServer("DEMO_5"));

        StartOn("school", kills: true);
        UntilSynced();
        Assert.Equal(("default", 0), (User.GetIdentifier(), Totals.Stars));
        SitDown("Ben");
        Play(2, 1);

        StartAsAnn("home");
        Assert.Equal((4, 4), (Here[1], Totals.Stars));
        Assert.True(LessonResult.ReadStored(Played)!.GetTaskResult_(2)!.IsDone());
        Assert.Equal([2], OnServer("DEMO_6").Keys);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void Choosing_a_pupil_ends_the_upload_for_the_class_and_loses_nothing()
    {
        StartOn("school");
        foreach (string pupil in (string[])["Ann", "Ben"])
        {
            if (pupil == "Ben") Scenes.UsersScreen.Open("DEMO");
            SitDown(pupil);
            Server.Fail("*results/*", Trouble.GatewayTimeout);
            Play(1, 1);
            Server.Recover();
        }
        Server.Fail("/api/results/DEMO_5/*", Trouble.Silence);
        StartOn("school");
        UntilReally(() => Server.Requests.Any(request => request.Path.StartsWith("/api/results/DEMO_5/")));
        SitDown("Chloe");
        Assert.Empty(OnServer("DEMO_5"));

        Server.Recover();
        StartOn("school");
        UntilSynced();
        Assert.Equal((2, 2), (OnServer("DEMO_5")[1], OnServer("DEMO_6")[1]));
        Assert.Empty(UploadQueue.OfClass());
    }

    [Fact]
    public void The_result_screen_sends_the_lesson_unseen()
    {
        StartAsAnn("school");
        OpenAt("/1");
        for (int i = 0; i < 3; i++) SolveAndGoOn();
        Until(() => _LessonScene!.ShowingResult());
        Server.Fail("*lesson-1", Trouble.GatewayTimeout, times: 1);
        Until(() => OnServer("DEMO_5").GetValueOrDefault(1) == 6 || Sees("WaitingIndicator"));
        UntilSynced();
        Assert.False(Sees("WaitingIndicator") || MessageBox.instances.Count > 0);
        Assert.Equal(3, Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1")!)["task_results"].Count);
    }

    [Fact]
    public void A_silent_server_keeps_a_pupil_waiting_for_seven_seconds_and_says_that_the_results_come_later()
    {
        StartAsAnn("school");
        Play(1, 1);
        StartOn("home");
        OpenClass();
        Server.Fail("/results/*", Trouble.Silence);
        Tap("Ann");
        Tap("ButtonOk", then: 1);
        double start = Clock.Time;
        Shot("waiting");
        Until(() => !Scenes.UsersScreen.IsInstance, atMost: 20);
        Assert.InRange(Clock.Time - start, 6, User.LongestWait + 0.1);
        Until("will come later");
        Seconds(1);
        Shot("later");
        Assert.True(Sees("Lesson 1") && !Sees("WaitingIndicator"));
        MessageBox.DestroyAll(true);

        // What can't be sent holds nobody up, and is told on the home screen too.
        Server.Recover();
        Server.Fail("/api/results/*", Trouble.GatewayTimeout);
        Play(2, 1);
        Scenes.UsersScreen.Open("DEMO");
        OpenClass();
        Tap("Ann");
        Tap("ButtonOk", then: 1);
        Until(() => !Scenes.UsersScreen.IsInstance, atMost: 3);
        Until("Not sent yet");
        Seconds(1);
        Shot("unsent");
        Assert.Equal(1, MessageBox.isInstances());
    }

    [Fact]
    public void The_queues_of_two_class_codes_with_the_same_numbers_stay_apart()
    {
        User.SetUserActivCode("DEMO");
        User.SetUserNameAndId("Ann", 5);
        User.Uploads.Add(1, 100, 2);
        User.SetUserActivCode("OTHER");
        User.SetUserNameAndId("Zoe", 5);
        Assert.Empty(User.lessonsToUpload);
        User.Uploads.Add(7, 100, 2);
        User.SetUserActivCode("");
        Assert.Empty(UploadQueue.OfClass());
        foreach (var (code, lesson) in new[] { ("DEMO", 1), ("OTHER", 7) })
        {
            User.SetUserActivCode(code);
            Assert.Equal([lesson], Assert.Single(UploadQueue.OfClass()).Lessons.Keys);
        }
    }

    [Theory]
    [InlineData("/api/results/DEMO_5/gb/all")]
    [InlineData("/api/results/DEMO_5/gb/lesson-1")]
    public void An_upload_that_a_kill_cut_short_is_made_up_for_at_the_next_start(string hanging)
    {
        StartAsAnn("school");
        Server.Fail(hanging, Trouble.Silence);
        PlayAndLeave(1, 1, 2);
        UntilReally(() => Server.Requests.Any(request => request.Path == hanging));
        Server.Recover();

        StartOn("school", kills: true);
        SitDown("Ann");

        Assert.Equal((4, 4, 0), (OnServer("DEMO_5")[1], Totals.Stars, User.lessonsToUpload.Count));
        Assert.Equal(2, Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1")!)["task_results"].Count);
    }

    [Fact]
    public void A_queued_lesson_of_another_language_is_uploaded_under_that_language()
    {
        const string lesson = """{"number":1,"score":3,"ts":100}""";
        StartOn("school", prepare: () =>
        {
            Storage.WriteString("/results/DEMO_5/de/lesson-1.json", lesson);
            Storage.WriteString("/results/DEMO_5/de/all.json", """{"level0":{"1":[100,3]}}""");
            Storage.WriteString(Storage.GetLessonsToUploadResPath(5), """{"1":"100,3"}""");
        });
        SitDown("Ann");

        Assert.Equal((lesson, null), (Server.Classes.ResultOf("DEMO_5", "de", "lesson-1"), Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1")));
        Assert.Equal(3, StarsIn(Server.Classes.ResultOf("DEMO_5", "de", "all"))[1]);
        Assert.Empty(User.lessonsToUpload);
    }

    [Fact]
    public void A_silent_or_garbled_server_keeps_its_scores_and_the_queue_stays()
    {
        StartAsAnn("school");
        Play(1, 1);
        StartOn("home");
        Server.Reply("/results/DEMO_5/gb/all.json.zip", _ => "<html>");
        Server.Reply("/results/DEMO_5/gb/all.json", _ => "<html>");
        SitDown("Ann");
        Server.Fail("/results/*", Trouble.Silence);
        Play(2, 1);
        Assert.Equal([1], OnServer("DEMO_5").Keys);
        Assert.Equal([2], User.lessonsToUpload.Keys);
    }

    [Fact]
    public void A_lessons_download_brings_the_result_that_did_not_arrive_before()
    {
        StartAsAnn("school");
        Play(1, 1);
        StartOn("home");
        Server.Fail("/results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Server.Recover();

        bool? isThere = null;
        DownloadLessonAssetsController.InitializeDownload(Played, false, false, (_, _, isSuccess, _) => isThere = isSuccess);
        Until(() => isThere is not null, atMost: 60);

        Assert.True(isThere);
        Assert.True(LessonResult.ReadStored(Played)!.GetTaskResult_(1)!.IsDone());
    }

    [Fact]
    public void Numbers_that_no_child_can_have_are_ignored_and_the_pupil_gets_in()
    {
        StartAsAnn("school");
        Play(1, 1);
        var (stars, diamonds) = Totals;
        Server.Fail("*.zip", Trouble.NotFound);
        Server.Reply("/results/DEMO_5/gb/all.json", _ =>
            """{"tot_score":2147483647,"tot_a_score":-2147483647,"level0":{"1":[9000000000,2147483647],"2":[9000000000,2147483647],"3":[100,4]}}""");
        StartAsAnn("school");

        Assert.Equal(new() { [1] = 2, [3] = 4 }, Here);
        Assert.Equal((stars, diamonds), Totals);
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData("""[{"task_id":1,"status":2,"a_score":5}]""", """[{"task_id":2,"status":2}]""", "1 2", 5)]
    [InlineData("""[{"task_id":1,"status":2,"a_score":5}]""", """[{"task_id":1,"status":2,"a_score":3}]""", "1", 5)]
    [InlineData("""[{"task_id":1,"status":2,"a_score":-2}]""", """[{"task_id":1,"status":1,"a_score":9}]""", "1", -2)]
    [InlineData("""[{"task_id":1,"status":2,"a_score":9,"task_version":"1.4.0"}]""", """[{"task_id":1,"status":2,"a_score":3,"task_version":"2.0.0"}]""", "1", 3)]
    public void Two_files_give_the_same_whole_in_any_order_and_once_is_enough(string earlier, string later, string solved, int diamonds)
    {
        var one = Json.Parse($$"""{"ts":100,"keeps_sticker":true,"task_results":{{earlier}},"best_results":[{"task_id":1,"value":70}]}""");
        var other = Json.Parse($$"""{"ts":200,"feedback":"Good","task_results":{{later}},"best_results":[{"task_id":1,"value":40}]}""");

        var whole = ResultUnion.Of(one, other);

        Assert.Equal((solved, diamonds), (string.Join(' ', ResultUnion.SolvedTasks(whole)), whole["task_results"][0]["a_score"].AsInt()));
        Assert.Equal((true, "Good", 70), (whole["keeps_sticker"].AsBool(), whole["feedback"].AsText(), whole["best_results"][0]["value"].AsInt()));
        foreach (var again in (Json[])[ResultUnion.Of(other, one), ResultUnion.Of(whole, one), ResultUnion.Of(other, whole)])
            Assert.Equal(whole.ToString(), again.ToString());
        Assert.Equal((true, false), (ResultUnion.HasMore(whole, other), ResultUnion.HasMore(whole, whole)));
    }

    /// <param name="task">The type and view of the task.</param>
    [Theory]
    [InlineData(""" "choose_answers","view_type":"story_scene" """, """ "answers_str":"2:0;1:7.50;" """, """ "answers_str":"3:0;1:0;" """,
        """ "answers_str":"1:0;2:0;3:0;" """)]
    [InlineData(""" "choose_answers","view_type":"default" """, """ "answers_str":"2:0;" """, """ "answers_str":"3:0;" """, """ "answers_str":"3:0;" """)]
    // Three stickers: in the picture at first, only later, and in both.
    [InlineData(""" "choose_answers","view_type":"stickers_scene" """,
        """ "answers_str":"10.00:0.00;0.00:-250.00;20.00:100.00;540.00:758.00;" """,
        """ "answers_str":"-160.00:-250.00;30.00:0.00;40.00:100.00;540.00:758.00;" """,
        """ "answers_str":"10.00:0.00;30.00:0.00;40.00:100.00;540.00:758.00;" """)]
    // The first album was on a wide screen.
    [InlineData(""" "choose_answers","view_type":"stickers_scene" """,
        """ "answers_str":"600.00:0.00;-105.00:-250.00;1700.00:758.00;" """,
        """ "answers_str":"-100.00:-250.00;100.00:-250.00;540.00:758.00;" """,
        """ "answers_str":"165.00:0.00;100.00:-250.00;540.00:758.00;" """)]
    [InlineData(""" "colorize_image","view_type":"default" """, """ "images":[{"id":2},{"id":1,"formats":{"colors":"a"}}],"most_painted":40 """,
        """ "images":[{"id":1,"formats":{"colors":"b"}}],"most_painted":30 """,
        """ "images":[{"id":1,"formats":{"colors":"b"}},{"id":2}],"most_painted":40 """)]
    public void Collections_are_joined_thing_by_thing(string task, string earlier, string later, string whole)
    {
        var (one, other) = (File(100, earlier), File(200, later));

        var joined = ResultUnion.Of(one, other);

        Assert.Equal($"{{{whole.Trim()}}}", joined["task_results"][0]["result"].ToString());
        foreach (var again in (Json[])[ResultUnion.Of(other, one), ResultUnion.Of(joined, one), ResultUnion.Of(other, joined)])
            Assert.Equal(joined.ToString(), again.ToString());
        Assert.False(ResultUnion.HasMore(joined, joined));

        Json File(int time, string result) =>
            Json.Parse($$$"""{"ts":{{{time}}},"task_results":[{"task_id":1,"type":{{{task.Trim()}}},"status":1,"result":{{{{result.Trim()}}}}}]}""");
    }

    [Fact]
    public void A_lesson_whose_file_does_not_come_is_not_sent_and_holds_up_no_other()
    {
        StartAsAnn("school");
        Play(1, 1);
        PlayAtHomeWithoutServer(task: 2);
        Play(2, 1);
        Server.Recover();
        Server.Fail("/results/*lesson-1.json*", Trouble.GatewayTimeout);
        Play(3, 1);
        Assert.Equal([1], User.lessonsToUpload.Keys);
        Assert.Equal(new() { [1] = 2, [2] = 2, [3] = 2 }, OnServer("DEMO_5"));
        Assert.Equal([1], SolvedOnServer(1));
    }

    [Fact]
    public void A_lesson_whose_own_file_another_program_holds_is_joined_when_that_is_free()
    {
        StartAsAnn("home");
        Play(1, 1);
        StartAsAnn("school");
        Play(1, 2);
        string file = Path.Combine(FolderOf("home"), "files/results/DEMO_5/gb/lesson-1.json"), before = File.ReadAllText(file);
        StartOn("home");
        using (HeldFile.Open(file))
        {
            SitDown("Ann");
            Play(1, 3);
            Assert.Equal([1, 2, 3], SolvedOnServer(1));
        }
        Assert.Equal(before, File.ReadAllText(file));
        StartAsAnn("home");
        AssertHas(stars: 6, tasks: [1, 2, 3]);
        Assert.Equal([1, 2, 3], SolvedOnServer(1));
    }

    [Fact]
    public void A_lesson_that_is_open_is_joined_when_the_child_leaves_it()
    {
        StartAsAnn("school");
        Play(1, 1);
        PlayAtHomeWithoutServer(task: 2);
        OpenAt("/3");
        Solve();
        Server.Recover();
        LessonResult.UploadUnseen();
        UntilSynced();
        Assert.Equal([1], SolvedOnServer(1));
        Assert.Equal([2, 3], DoneTasks);
        LoadHome(forceNotLoadSysScene: true);
        UntilSynced();
        Assert.Equal([1, 2, 3], SolvedOnServer(1));
        AssertHas(stars: 6, tasks: [1, 2, 3]);
    }

    [Fact]
    public void Damaged_notes_about_the_server_cost_no_result()
    {
        StartAsAnn("school");
        Play(1, 1, 2);
        StartOn("school", prepare: () => Storage.WriteString("/results/DEMO_5/gb/server-notes.json", "{\"1\":"));
        SitDown("Ann");
        AssertHas(stars: 4, tasks: [1, 2]);
        Assert.Equal([1, 2], SolvedOnServer(1));
        Assert.Empty(User.lessonsToUpload);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void Ten_thousand_lessons_that_nobody_knows_hold_up_neither_the_pupil_nor_the_closing()
    {
        string forged = string.Join(',', Enumerable.Range(10_000, 10_000).Select(lesson => $"\"{lesson}\":[{TimeUtils.EpochSeconds},3]"));
        Server.Reply("/results/DEMO_5/gb/all.json", _ => $$$"""{"tot_score":30000,"level0":{{{{forged}}}}}""");
        StartAsAnn("school");
        Assert.InRange(Server.Requests.Select(request => request.Path).Where(path => path.Contains("/lesson-1")).Distinct().Count(), 1, 10);
        OpenAt("/1");
        Solve();

        CloseWindow();

        Assert.Equal([1], SolvedOnServer(1));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void The_stars_never_stay_behind_the_lessons()
    {
        StartAsAnn("school");
        Play(1, 1);
        StartOn("home");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Play(2, 1);
        Server.Recover();
        // The entries are the same on both sides, and the total is that of an older version, which lacked a lesson.
        StartAsAnn("home");
        Scores.currLangScores.CurrentLangTotalScore = 2;
        StartAsAnn("home");
        Assert.Equal(4, Totals.Stars);

        Scores.currLangScores.CurrentLangTotalScore = 2;
        Play(2, 2);
        Assert.Equal(6, Totals.Stars);
    }

    [Fact]
    public void A_task_that_was_paid_on_another_computer_is_not_paid_again_before_its_file_arrives()
    {
        StartAsAnn("school");
        Play(1, 1, 2);
        StartOn("home");
        Server.Fail("*lesson-1.json*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Assert.Equal(4, Totals.Stars);
        Play(1, 1);
        Assert.Equal(4, Totals.Stars);
        StartAsAnn("home");
        Play(1, 2, 3);
        Assert.Equal(6, Totals.Stars);
    }

    [Fact]
    public void A_task_that_was_paid_on_another_computer_is_not_paid_again_after_an_older_file()
    {
        StartAsAnn("school");
        Play(1, 1);
        Server.Fail("*/api/results/*/lesson-1", Trouble.GatewayTimeout);
        Play(1, 2);
        StartAsAnn("home");
        Assert.Equal([1], DoneTasks);
        Assert.Equal(4, Totals.Stars);
        Play(1, 2);
        Assert.Equal(4, Totals.Stars);
        Play(1, 3);
        Assert.Equal(6, Totals.Stars);
    }

    [Fact]
    public void An_older_file_of_a_lesson_does_not_lower_the_stars_that_the_other_computer_reported()
    {
        StartAsAnn("home");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(1, 2, 3);
        Server.Recover();
        StartOn("school");
        SitDown("Ann");
        Play(1, 1);
        Server.Fail("*/api/results/*/lesson-1", Trouble.GatewayTimeout);
        Play(1, 2);
        MakeLater();
        Play(1, 3);

        StartAsAnn("home");

        Assert.Equal([1, 2, 3], DoneTasks);
        Assert.Equal((6, 6, 6), (OnServer("DEMO_5")[1], Here[1], Scores.currLangScores.GetScoreByLessonNum(1)));
    }
}
