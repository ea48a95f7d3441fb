using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>The top bar, rows of answer stars and all badges. A tap on the star counter lists the languages.</summary>
public sealed class RewardsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        ShowTopBar();
        var y = 350;
        foreach (var (count, needed, selected, isCorrect) in ((int, int, int, bool)[])[(5, 3, 1, false), (5, 3, 3, true), (20, -1, 7, true)])
        {
            var row = AnswerItems.Init(root, new(0.98f * ScreenWidth, 0.03f * ScreenHeight), new(0, y -= 40, 0), forceOneRow: true);
            row.SetAnswerCount(count, needed);
            row.SetAnswerSelected(selected, needed, isCorrect);
        }

        DiamondReward.Create(root, new(108, 130, 0), 5, Localization.Translate("tasksInRow"));
        ScoreFly.Show(root, "+120", new(260, -420, 0));
        ScoreFly.Show(root, "-5", new(-270, -420, 0));
        for (var worth = 3; worth >= 1; worth--)
        {
            var pill = new SceneObject("Blank", root) { LocalPosition = new(400 - 200 * worth, -20, 0) }.Add<FBScoreDiamond>();
            pill.Init(new(0, 40), 3);
            pill.Show(60, worth);
        }

        const BestResult.Flag both = BestResult.Flag.CounterDefault | BestResult.Flag.ShowBestResult | BestResult.Flag.SwitchViewOnClick;
        AddBadge(BestResult.Flag.ShowCounter, new(-160, -130));
        AddBadge(both, new(80, -130)).IncreaseCounter(0, 120, 1);
        AddBadge(both | BestResult.Flag.BestResultAtSide, new(0, -240));
        AddBadge(both | BestResult.Flag.Inline, new(-240, -330));
    }

    static void ShowTopBar()
    {
        Scores.RewardScores = 25;
        Scores.currLangScores.CurrentLangTotalScore = 117;
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 1340;
        foreach (var counter in (ScorePanel[])[StarScorePanel.Instance, DiamondScorePanel.Instance])
        {
            counter.SetBarShownPosition(ScreenHeight / 2);
            counter.SetVisibilityMode(ScorePanel.ALWAYS_VISIBLE);
        }
        StarScorePanel.SubscribeOnClick(_ => StarScorePanel.Instance.SwitchScoreLangPanel(autoHide: true));
        ScorePanel.ShowLessonProgressInd(true);
        ScorePanel.lessonProgressInd!.SetProgress(40);
        var row = AnswerItems.Init(ScorePanel.topbarObj, new(0.98f * ScreenWidth, 0.03f * ScreenHeight), new(0, 20, -1), forceOneRow: true);
        row.SetAnswerCount(4);
        row.SetAnswerSelected(2, -1, true);
    }

    static BestResult AddBadge(BestResult.Flag flags, Vec2 place)
    {
        var badge = BestResult.Init("42", "Best: 87", flags);
        badge.BackColor = Color.White;
        badge.Object.LocalPosition = place;
        return badge;
    }
}
