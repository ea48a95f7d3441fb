using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class ResultSyncTests : SchoolTest
{
    static Dictionary<int, int> StarsIn(string? allJson) =>
        UserScoreEntry.AllOf(Json.Parse(allJson ?? "{}")).ToDictionary(entry => entry.Key, entry => entry.Value.ToLevels()[0].score);

    Dictionary<int, int> OnServer(string pupil) => StarsIn(Server.Classes.ResultOf(pupil, "gb", "all"));
    static Dictionary<int, int> Here => StarsIn(Scores.currLangScores.userScoresJson);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Two_pupils_and_two_computers_end_with_all_their_own_lessons_although_the_server_fails(int seed)
    {
        var random = new Random(seed);
        Trouble[] troubles = [Trouble.GatewayTimeout, Trouble.CutOff, Trouble.Damage];
        StartOn("home");
        SitDown("Ann");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(3, 1);
        Assert.Single(User.lessonsToUpload);
        Until("Not sent yet");

        StartOn("school");
        SitDown("Ann");
        Play(1, 1, 2);
        Scenes.UsersScreen.Open("DEMO");
        SitDown("Ben");
        Assert.Empty(User.lessonsToUpload);
        Play(2, 1);

        // Each sitting meets a few random failures, and the last round none.
        for (int round = 0; round < 3; round++)
            foreach (var (computer, pupil) in ((string, string)[])[("school", "Ann"), ("school", "Ben"), ("home", "Ann")])
            {
                Server.Recover();
                for (int i = 0; i < 3 && round == 0; i++)
                    Server.Fail(random.GetItems(["/results/*", "*/all", "*/lesson-?"], 1)[0],
                        troubles[random.Next(troubles.Length)], random.Next(1, 3));
                if (pupil == "Ben") Scenes.UsersScreen.Open("DEMO");
                else StartOn(computer);
                SitDown(pupil);
                if (round < 2) continue;
                Assert.Equal(pupil == "Ann" ? new() { [1] = 4, [3] = 2 } : new Dictionary<int, int> { [2] = 2 }, Here);
                Assert.Equal(Here, OnServer(User.GetIdentifier()));
                Assert.Equal(Here.Values.Sum(), Totals.Stars);
                Assert.All(Here.Keys, lesson => Assert.NotNull(LessonResult.GetResultFromLocalByLesson(lesson)));
            }

        // At home the quizzes that were solved at school are paid, and the third one pays once.
        Play(1, 3);
        Assert.Equal((6, 8), (OnServer("DEMO_5")[1], Totals.Stars));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_newer_lower_result_gives_way_to_the_better_one_on_the_server_and_on_both_computers()
    {
        StartOn("school");
        SitDown("Ann");
        Play(1, 1, 2);
        StartOn("home");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Play(1, 1);
        // The test is too quick for the clock to be sure to move on.
        Scores.currLangScores.UserEntries[1].Values[0] = TimeUtils.EpochSeconds + 100;
        Scores.SaveScoreJsonToLocal();
        Server.Recover();

        foreach (string computer in (string[])["home", "school", "home"])
        {
            StartOn(computer);
            SitDown("Ann");
        }

        Assert.Equal((4, 4, 4), (OnServer("DEMO_5")[1], Here[1], Totals.Stars));
        Assert.Equal(2, Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1")!)["task_results"].Count);
        Assert.True(LessonResult.ReadStored(Played)!.GetTaskResult_(2)!.IsDone());
    }

    [Fact]
    public void Stars_that_brought_no_diamonds_reach_the_other_computer_too()
    {
        StartOn("school");
        SitDown("Ann");
        Play(1, 1);
        StartOn("home");
        SitDown("Ann");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Play(1, 2);
        var result = LessonResult.GetResultFromLocalByLesson(1)!;
        result.GetTaskResult_(2)!.a_score = 0;
        result.SaveToLocal();
        // The test is too quick for the clock to be sure to move on.
        Scores.currLangScores.UserEntries[1].Values[0] = TimeUtils.EpochSeconds + 100;
        Scores.SaveScoreJsonToLocal();
        Server.Recover();
        LessonResult.TryUploadLessonResultFromQuery(null);
        Until(() => !LessonResult.isDnldProcessing);

        StartOn("school");
        SitDown("Ann");

        Assert.Equal((4, 4), (OnServer("DEMO_5")[1], Here[1]));
        Assert.True(LessonResult.ReadStored(Played)!.GetTaskResult_(2)!.IsDone());
    }

    [Fact]
    public void A_pupil_who_closes_the_window_inside_a_lesson_finds_it_on_the_next_computer()
    {
        StartOn("school");
        SitDown("Ann");
        OpenAt("/1");
        Solve();
        Assert.Empty(OnServer("DEMO_5"));
        CloseWindow();
        Assert.Equal(2, OnServer("DEMO_5")[1]);

        StartOn("home", kills: true);
        SitDown("Ann");
        Assert.Equal(2, Here[1]);
        StartOn("school");
        SitDown("Ann");
        Assert.Empty(User.lessonsToUpload);
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData("/api/results/DEMO_5/gb/all")]
    [InlineData("/api/results/DEMO_5/gb/lesson-1")]
    public void An_upload_that_a_kill_cut_short_is_made_up_for_at_the_next_start(string hanging)
    {
        StartOn("school");
        SitDown("Ann");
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
        StartOn("school");
        SitDown("Ann");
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
        StartOn("school");
        SitDown("Ann");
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
        StartOn("school");
        SitDown("Ann");
        Play(1, 1);
        var (stars, diamonds) = Totals;
        Server.Fail("*.zip", Trouble.NotFound);
        Server.Reply("/results/DEMO_5/gb/all.json", _ =>
            """{"tot_score":2147483647,"tot_a_score":-2147483647,"level0":{"1":[9000000000,2147483647],"2":[9000000000,2147483647],"3":[100,4]}}""");
        StartOn("school");
        SitDown("Ann");

        Assert.Equal(new() { [1] = 2, [3] = 4 }, Here);
        Assert.Equal((stars + 4, diamonds), Totals);
        Assert.Empty(Exceptions);
    }

    [Theory]
    [InlineData("[100,5]", "[200,7]", true)]
    [InlineData("[100,5]", "[200,5]", false)]
    [InlineData("[100,7]", "[200,-9]", true)]
    [InlineData("[300,5]", "[200,7]", false)]
    [InlineData("[300,0]", "[200,7]", true)]
    public void The_servers_entry_wins_when_it_is_newer_and_higher(string local, string remote, bool wins)
    {
        var scores = Scores.currLangScores;
        scores.userScoresJson = $$$"""{"level1":{"7":{{{local}}},"8":[50,1]}}""";
        scores.CurrentLangTotalAdditionalScore = 90;

        var missing = scores.Merge(Json.Parse($$$"""{"tot_a_score":120,"level1":{"7":{{{remote}}}}}"""));

        Assert.Equal(wins ? remote : local, scores.UserEntries[7].Values.ToString());
        Assert.Equal([8], missing);
        // Diamonds that were spent here don't come back from the server's older total.
        Assert.Equal(wins ? 120 : 90, scores.CurrentLangTotalAdditionalScore);
    }
}
