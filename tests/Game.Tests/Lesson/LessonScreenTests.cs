using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>What the first and the last screen of a lesson offer.</summary>
public class LessonScreenTests : PlayedLesson
{
    [Fact]
    public void A_child_who_cannot_read_is_told_of_hidden_tasks_and_can_have_them()
    {
        Begin("main", [Quiz(1, """ "cant_read": true, """), Quiz(2)]);
        Settings.LevelOfDifficulty = 0;
        Settings.SetFlag("cant_read", true);
        OpenAt("");
        Shot("hidden-tasks");
        Assert.True(Sees("Tasks that need reading are hidden.") && !Sees("scoreStar_1"));

        Push("Show all tasks");
        Assert.True(Sees("scoreStar_1") && !Sees("notePanel"));
        Push(Forward);
        SolveAndGoOn();
        Assert.Equal(2, TaskId);
    }

    [Fact]
    public void A_quiz_ends_with_its_figures_and_goes_on_at_the_first_open_question()
    {
        Begin("main", [Quiz(1), Quiz(2), Quiz(3)], """ "additional_data": { "quiz": true, "timer": 100 } """);
        Push(Forward);
        SolveAndGoOn();
        Skip();
        SolveAndGoOn();
        Shot("quiz-figures");
        Assert.True(Sees("Right answers: 2/3"));
        Push("Go on");
        Assert.Equal(2, TaskId);
    }

    [Fact]
    public void The_result_screen_leads_to_the_next_lesson()
    {
        Begin("main", [Quiz(1)]);
        Push(Forward);
        SolveAndGoOn();
        Seconds(2);
        Push(Forward);
        Assert.True(OpenLesson == 2 && Sees("LessonInfo"));
    }

    [Fact]
    public void The_result_is_mailed_to_a_parent_who_asked_for_it_and_the_address_stays_out_of_the_log()
    {
        const string address = "parent@example.org";
        using var server = new Testing.ContentServer(SharedFolder);
        Begin("main", [Quiz(1)], host: server.Host);
        ResultsMailDialog.Open();
        Seconds(1);
        Type("Anna\nparent@\n");
        Assert.True(Sees("Something is missing"));
        Shot("results-mail");
        Type("example.org\n");
        Seconds(1);
        Push(Forward);
        SolveAndGoOn();

        UntilReally(() => server.Reports.All(Testing.ReportService.Mail).Count > 0);
        var sent = server.Reports.All(Testing.ReportService.Mail)[0].Fields;
        Assert.Equal((address, "gb", true), (sent["email"].AsText(), sent["language"].AsText(), sent["result"]["is_done"].AsBool()));
        Assert.DoesNotContain(Lines, line => line.Text.Contains(address));

        server.Fail("*/email/send", Testing.Trouble.GatewayTimeout);
        DisplayLessonScreen.CreateInstance(_LessonScene!.Object, isResultScreen: true);
        UntilReally(() => Warnings.Any(line => line.StartsWith("Error while sending result: ")));
    }

    [Fact]
    public void Four_bonus_cards_stay_above_the_rating_button()
    {
        const string bonus = """ "tags": ["bonus", "level-0-opt", "level-1-opt", "level-2-opt", "level-3-opt"], """;
        using var server = new Testing.ContentServer(SharedFolder);
        Begin("partner", [Quiz(1), .. Enumerable.Range(2, 4).Select(id => Quiz(id, bonus))], host: server.Host);
        Push(Forward);
        SolveAndGoOn();
        Seconds(2);
        Shot("bonus-cards");
        Assert.All(Enumerable.Range(0, 4), i => Assert.True(Edge($"Button_{i}", -1) > Edge("RateButton", +1)));

        static float Edge(string name, int side) => Scene.All.Single(o => o.Name == name) is var o
            ? o.Position.Y + side * o.Get<BoxCollider>()!.Size.Y / 2 : 0;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_badge_leaves_for_the_next_task_and_the_big_star_for_the_pause_menu(bool pausesBeforeTheStar)
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Tap("Right", then: 1);
        if (!pausesBeforeTheStar) Until("ResultStar");
        Tap("btn2", then: 45);
        if (pausesBeforeTheStar) Seconds(1.5);
        Assert.True(NaviPanel.IsOpen && !Sees("ResultStar"));

        achievementHandler!.UnlockAchievement(AchievementsIds.ReadBible);
        Seconds(0.4);
        Assert.True(Sees("AchievementPopup"));
        _LessonNavigation!.GoToTask(1, true, true, TransitionMode.Norm, true);
        Seconds(1);
        Assert.False(Sees("AchievementPopup"));
    }

    [Theory]
    [InlineData(-134, 0)]
    [InlineData(-100, 0.2f)]
    [InlineData(10, 0.6f)]
    [InlineData(130, 1)]
    public void A_tap_rates_by_the_fifth_that_was_hit(float x, float expected)
    {
        StartGame();
        Seconds(1);
        var rating = Rating.Create(objectsTrf, new(270, 49), Color.White);
        rating.Object.LocalPosition = new(0, 0, dialogPosZ);
        Tap(At(new Vec3(x, 0, 0)));
        Assert.Equal(expected, rating.RatingValue, 3);
    }
}
