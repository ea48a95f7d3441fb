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
                    Server.Fail(random.GetItems(["/results/*", "*/all", "*/lesson-?"], 1)[0], troubles[random.Next(troubles.Length)], random.Next(1, 3));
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
