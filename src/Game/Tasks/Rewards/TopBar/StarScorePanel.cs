namespace Quendrix;

/// <summary>The stars of all languages and achievements, at the left end of the top bar. It can drop down a list of them.</summary>
public class StarScorePanel : ScorePanel
{
    /// <summary>Null until its first use.</summary>
    public static StarScorePanel? instance;

    LanguageStarsPanel? languages;

    public static StarScorePanel Instance
    {
        get
        {
            if (instance) return instance;
            instance = Create<StarScorePanel>("star_score", "Textures/Stars/star_yellow_border2");
            instance.Object.Add<ButtonS>();
            return instance;
        }
    }

    public static ButtonS? ButtonScript => instance ? instance.Object.Get<ButtonS>() : null;

    protected override int DirectionToShiftScoreBoard => 1;
    protected override int Total => Scores.TotalScores;

    public static void SubscribeOnClick(Action<int> onClick) => ButtonScript?.SubscribeOnButtonClick(onClick);

    /// <summary>The top bar and the diamond counter go with it.</summary>
    public static void DestroyInstance()
    {
        DestroyTopBar();
        instance = null;
        DiamondScorePanel.instance = null;
    }

    public override void SetScoreText(int score, bool animate = false)
    {
        base.SetScoreText(score, animate);
        // Its numbers are out of date; it is built anew when it is opened.
        if (languages) languages.Object.Destroy();
    }

    public override void AddAdditionalScore(int scoreToAdd)
    {
        base.AddAdditionalScore(scoreToAdd);
        if (achievementHandler) achievementHandler.CheckStars();
    }

    /// <summary>Builds the list of languages anew, hidden.</summary>
    public void CreateScoreLangPanel()
    {
        if (languages) languages.Object.Destroy();
        languages = LanguageStarsPanel.Create(this);
    }

    /// <summary>Opens the list of languages, or closes it when it is open. Where it would only repeat the counter, the star jumps.</summary>
    /// <param name="autoHide">The panel closes by itself.</param>
    public void SwitchScoreLangPanel(bool forceHide = false, bool autoHide = false)
    {
        if (languages && (forceHide || languages.IsShown && !languages.IsSliding)) languages.Hide();
        else if (!forceHide && LanguageStarsPanel.RowCount < 2) PulseIcon();
        else if (!forceHide && !(languages && languages.IsSliding))
        {
            CreateScoreLangPanel();
            languages!.Show(autoHide);
        }
    }
}
