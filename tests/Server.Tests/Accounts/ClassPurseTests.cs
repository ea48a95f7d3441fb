using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A pupil's diamonds, and what they bought, at several computers of a class.</summary>
public sealed class ClassPurseTests : SchoolTest
{
    const int MusicLesson = 901, Stories = 2;

    int earned;

    (int Stars, int Diamonds) OnServer =>
        Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "all")!) is var all ? (all["tot_score"].AsInt(), all["tot_a_score"].AsInt()) : default;

    /// <summary>Ann plays tasks that nobody else has paid for.</summary>
    void Earn(int lesson, params int[] tasks)
    {
        int before = Totals.Diamonds;
        Play(lesson, tasks);
        earned += Totals.Diamonds - before;
    }

    static void Buy(int card)
    {
        GoTo(MusicLesson, Stories);
        Tap($"icon_{card}");
        Tap(Localization.Translate("Open"));
        Seconds(3);
        LoadHome(forceNotLoadSysScene: true);
        UntilSynced();
    }

    static string Bought()
    {
        GoTo(MusicLesson, Stories);
        var cards = TaskScreen.Object.GetAllBelow<MediaIcon>();
        return string.Join(' ', cards.Index().Where(card => card.Item.isPurchased).Select(card => card.Index));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_pupil_earned_at_three_computers_is_there_although_one_sends_before_it_has_fetched(bool isBeforeChoosing)
    {
        StartAsAnn("library");
        Earn(1, 1);
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Earn(1, 2);
        Server.Recover();
        StartAsAnn("office");
        Earn(2, 1, 2, 3);

        StartOn("library");
        if (isBeforeChoosing)
        {
            Seconds(3);
            UntilSynced();
        }
        else
        {
            Server.Fail("*results/*", Trouble.GatewayTimeout);
            SitDown("Ann");
            GoTo(1, 3);
            Server.Recover();
            CloseWindow();
        }
        // The lessons of the other computer are fetched when somebody is chosen.
        Assert.Equal((8, earned), OnServer);

        foreach (string computer in (string[])["library", "office", "library"])
        {
            StartOn(computer, kills: !isBeforeChoosing && computer == "library");
            SitDown("Ann");
            Assert.Equal((10, earned), Totals);
        }
        Assert.Equal((10, earned), OnServer);
    }

    [Fact]
    public void The_server_gets_the_total_of_stars_that_a_join_brought()
    {
        StartAsAnn("library");
        Earn(1, 1);
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        Earn(2, 1);
        Server.Recover();
        StartAsAnn("office");
        Earn(1, 2, 3);
        StartOn("library");
        Seconds(3);
        UntilSynced();

        SitDown("Ann");
        UntilSynced();

        Assert.Equal((8, earned), Totals);
        Assert.Equal((8, earned), OnServer);
    }

    [Fact]
    public void Diamonds_from_before_the_update_stay_while_the_first_upload_fails_and_some_are_spent()
    {
        StartAsAnn("library");
        Scores.currLangScores.CurrentLangTotalAdditionalScore += earned = 300;
        Earn(1, 1);
        StartAsAnn("office");
        LeaveNoTills("library", "office");

        StartOn("library", kills: true);
        Server.Fail("/api/results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Buy(1);
        earned = Totals.Diamonds;
        Assert.InRange(earned, 200, 299);
        StartAsAnn("library");
        Assert.Equal(earned, Totals.Diamonds);
        Server.Recover();
        StartAsAnn("office");
        Earn(1, 2);
        foreach (string computer in (string[])["library", "office", "library"])
        {
            StartAsAnn(computer);
            Assert.Equal(earned, Totals.Diamonds);
        }
    }

    [Theory]
    [InlineData(20)]
    [InlineData(-20)]
    public void Diamonds_that_came_or_went_outside_the_lessons_reach_the_server_at_the_next_start(int diamonds)
    {
        StartAsAnn("library");
        Play(1, 1);
        int before = Totals.Diamonds;
        Scores.currLangScores.CurrentLangTotalAdditionalScore += diamonds;
        foreach (string computer in (string[])["library", "office"])
        {
            StartAsAnn(computer);
            Assert.Equal((before + diamonds, before + diamonds), (Totals.Diamonds, OnServer.Diamonds));
        }
    }

    [Fact]
    public void A_server_that_was_emptied_forgives_no_debt()
    {
        StartAsAnn("library");
        Scores.currLangScores.CurrentLangTotalAdditionalScore -= 100;
        Play(1, 1);
        StartAsAnn("library");
        int debt = Totals.Diamonds;
        Assert.Equal(debt, OnServer.Diamonds);
        Server.Database.Run("delete from results");
        for (int start = 0; start < 2; start++)
        {
            StartAsAnn("library");
            Assert.Equal((debt, debt), (Totals.Diamonds, OnServer.Diamonds));
        }
    }

    /// <summary>The files of an older version.</summary>
    void LeaveNoTills(params string[] computers)
    {
        foreach (string computer in computers)
            foreach (string name in (string[])["all.json", "score-total.json"])
            {
                string file = Path.Combine(FolderOf(computer), "files", "results", "DEMO_5", "gb", name);
                File.WriteAllText(file, WithoutTills(File.ReadAllText(file)));
            }
        Server.Database.Run("replace into results values ('DEMO_5', 'gb', 'all', $1)", WithoutTills(Server.Classes.ResultOf("DEMO_5", "gb", "all")!));

        static string WithoutTills(string text)
        {
            var json = Json.Parse(text);
            Assert.True(json.Remove("tills"));
            return json.ToString();
        }
    }

    [Fact]
    public void A_story_that_was_bought_at_two_computers_is_paid_once_and_stays_bought_after_a_replay()
    {
        StartAsAnn("library");
        Scores.currLangScores.CurrentLangTotalAdditionalScore += 80;
        Earn(1, 1);
        StartAsAnn("office");
        int before = Totals.Diamonds;
        Buy(0);
        int left = Totals.Diamonds;
        StartOn("library");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Buy(0);
        Assert.Equal((left, true), (Totals.Diamonds, left < before));
        Server.Recover();
        foreach (string computer in (string[])["library", "office", "library"])
        {
            StartAsAnn(computer);
            Assert.Equal(left, Totals.Diamonds);
        }

        GoTo(MusicLesson, Stories);
        LessonResult.RemoveLessonResult(saveBestResults: true);
        LoadHome(forceNotLoadSysScene: true);
        Assert.Equal(("0", left), (Bought(), Totals.Diamonds));
    }

    [Fact]
    public void Stories_that_were_bought_at_two_computers_stay_bought_at_both()
    {
        StartAsAnn("library");
        Scores.currLangScores.CurrentLangTotalAdditionalScore += 300;
        Earn(1, 1);
        StartAsAnn("office");
        Buy(0);
        StartOn("library");
        Server.Fail("*results/*", Trouble.GatewayTimeout);
        SitDown("Ann");
        Buy(1);
        Server.Recover();
        foreach (string computer in (string[])["library", "office", "library"])
        {
            StartAsAnn(computer);
            Assert.Equal("0 1", Bought());
        }
    }
}
