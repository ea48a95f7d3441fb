using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The top bar, the answer stars and the badges, each without a lesson.</summary>
public class ScorePanelTests : WidgetTest
{
    public ScorePanelTests()
    {
        new SceneObject("Input").Add<InputS>();
    }

    static float BarY => ScorePanel.topbarObj!.LocalPosition.Y;

    static void SetUpAsInATask()
    {
        foreach (var counter in (ScorePanel[])[StarScorePanel.Instance, DiamondScorePanel.Instance])
        {
            counter.SetVisibilityMode(ScorePanel.VISIBLE_ON_NEW_SCORE);
            counter.SetBarShownPosition(ScreenHeight / 2);
        }
        StarScorePanel.Instance.SetFullHiddenMode(false);
        StarScorePanel.Instance.ForceHidePanel();
        Frames(2);
    }

    [Fact]
    public void A_new_score_slides_the_bar_in_counts_up_and_lets_it_go_again()
    {
        SetUpAsInATask();
        Assert.Equal(ScorePanel.yHalfHiddenPosition, BarY);
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 1200;
        DiamondScorePanel.Instance.UpdateScore();
        Seconds(0.5);
        Assert.Equal(ScorePanel.yShownPosition, BarY);
        Assert.InRange(DiamondScorePanel.Instance.ScoreShownInScorePanel, 1, 1199);
        Until("1200", 5);
        Assert.Equal(ScreenWidth / 2 - 0.8f * QuendrixController.padding, DiamondScorePanel.Instance.RightSidePosX, 0.01f);
        Until(() => BarY == ScorePanel.yHalfHiddenPosition, 3);

        Scores.currLangScores.CurrentLangTotalAdditionalScore = -5;
        DiamondScorePanel.Instance.UpdateScore();
        Until(() => DiamondScorePanel.Instance.ScoreShownInScorePanel == -5, 20);
        Assert.False(Sees("-5"));
    }

    [Fact]
    public void A_tap_shows_the_bar_until_the_next_tap()
    {
        SetUpAsInATask();
        var onTheBar = new Vec2(ScreenWidth / 2, ScreenHeight - 10);
        Tap(onTheBar, then: 300);
        Assert.Equal(ScorePanel.yShownPosition, BarY);
        Tap(onTheBar, then: 40);
        Assert.Equal(ScorePanel.yHalfHiddenPosition, BarY);
    }

    [Fact]
    public void The_list_of_languages_shows_those_with_stars_and_closes_by_itself()
    {
        Scores.Of("de").CurrentLangTotalScore = 77;
        Scores.Of("ru").CurrentLangTotalAdditionalScore = 5;
        SetUpAsInATask();
        StarScorePanel.Instance.SwitchScoreLangPanel(autoHide: true);
        Seconds(0.5);
        Assert.Equal(["ScoreLang-gb", "ScoreLang-de"], Scene.All.Select(o => o.Name).Where(name => name.StartsWith("ScoreLang-")));
        Assert.True(Sees("ScoreLang-de"));
        Seconds(3);
        Assert.False(Sees("ScoreLang-de"));
    }

    // "g" grey, "o" an outline, "h" half an outline, "-" hidden.
    [Theory]
    [InlineData(5, 3, 1, "gooh-")]
    [InlineData(5, 3, 3, "gggh-")]
    [InlineData(4, 0, 2, "ggh-")]
    [InlineData(3, -1, 1, "goo")]
    [InlineData(3, -1, 2, "---", true)]
    public void Answer_stars_show_what_is_given_and_what_is_needed(int count, int needed, int selected, string expected, bool isInvisible = false)
    {
        var row = AnswerItems.Init(objectsTrf, new(500, 30), Vec3.Zero, forceOneRow: true);
        row.SetAnswerCount(count, needed, isInvisible);
        row.SetAnswerSelected(selected, needed, isStarsAnswersCorrect: false);
        Seconds(1);
        Assert.Equal(expected, string.Concat(row.answerItemPoints.Select(star => star.DisplayMode switch
        {
            SpriteWithMask.DisplayMode.Hidden => '-',
            SpriteWithMask.DisplayMode.Half => 'h',
            _ => star.selected ? 'g' : 'o',
        })));
    }

    [Fact]
    public void A_blanks_badge_calls_back_once_for_each_show_until_it_is_worth_nothing()
    {
        int calls = 0;
        var badge = new SceneObject("Blank", objectsTrf).Add<FBScoreDiamond>();
        badge.Init(new(0, 40), 3);
        foreach (int worth in (int[])[2, 0, 0])
        {
            badge.Show(1, worth, () => calls++);
            Frames(10);
        }
        Seconds(2);
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData(265)]
    [InlineData(-265)]
    public void A_flying_score_stays_on_the_screen_and_cleans_up(float x)
    {
        ScoreFly.Show(objectsTrf, "+1000", new(x, 0, 0));
        var fly = objectsTrf.Find("oScoreFly")!;
        Assert.True(fly.Find("dim")!.Position.X + 2 * padding <= ScreenWidth / 2 - padding + 0.01f);
        Assert.True(fly.Position.X - fly.Find("Text")!.Get<UiText>()!.preferredWidth / 2 >= padding - ScreenWidth / 2 - 0.01f);
        Seconds(2.6);
        Assert.False(fly);
    }

    [Fact]
    public void A_badge_of_diamonds_gives_its_number_to_the_flying_score()
    {
        var badge = DiamondReward.Create(objectsTrf, Vec3.Zero, 3);
        Seconds(0.5);
        badge.AddScoreAndHide();
        Frames(2);
        Assert.Single(Scene.All, o => o.IsActive && o.Get<UiText>()?.text == "+3");
    }

    [Fact]
    public void The_best_result_badge_counts_up_and_cycles_its_views()
    {
        var views = new List<int>();
        var badge = BestResult.Init("0", "Best: 9", (BestResult.Flag)(4353 | 32), flags => views.Add((int)flags & ~32));
        string? atTheEnd = null;
        badge.IncreaseCounter(0, 10, 1, () => atTheEnd = badge.CounterText);
        for (int i = 0; i < 3; i++) Tap(badge.Object, then: 30);
        Assert.Equal([1, 4352, 4353], views);
        Assert.Equal("10", atTheEnd);
    }
}
