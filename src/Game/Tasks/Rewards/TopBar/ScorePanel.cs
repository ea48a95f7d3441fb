using System.Globalization;

namespace Quendrix;

/// <summary>A counter at one end of the top bar: an icon, and a number that runs towards the real score.</summary>
public abstract partial class ScorePanel : QuendrixController
{
    const float Height = 40, TouchHeight = 48, PlateHeight = 32, IconSide = 30, FontSize = 28;

    /// <summary>The real score, and the one that is shown.</summary>
    public float actualScore, ScoreShownInScorePanel;

    /// <summary>Set when the counter's width changed; the home screen reads and clears it.</summary>
    public bool scoreWidthChanged;

    IQenText scoreTextMesh = null!;
    BoxCollider panelCollider = null!;
    SceneObject icon = null!;
    QenSprite? plate;
    Tween? iconPulse;
    int writtenScore = -1;

    /// <summary>A total below zero, as after a purchase that another computer didn't know of, would only puzzle a child.</summary>
    int ScoreToWrite => Math.Max(0, (int)ScoreShownInScorePanel);

    public Vec2 Size { get; private set; } = new(0, Height);
    public float LeftSidePosX => Object.LocalPosition.X - Size.X / 2;
    public float RightSidePosX => Object.LocalPosition.X + Size.X / 2;

    /// <summary>1 at the left edge, -1 at the right one.</summary>
    protected abstract int DirectionToShiftScoreBoard { get; }

    /// <summary>What the score store says.</summary>
    protected abstract int Total { get; }

    public virtual void SetScoreText(int score, bool animate = false)
    {
        actualScore = Math.Max(score, 0);
        RefreshScore(isFinal: !animate, forceUpdate: true);
    }

    /// <summary>Changes only what is shown, and slides the bar in.</summary>
    public virtual void AddAdditionalScore(int scoreToAdd)
    {
        actualScore += scoreToAdd;
        NoteNewScore();
    }

    /// <summary>Counts to the stored total, and slides the bar in.</summary>
    public void UpdateScore()
    {
        UpdateScoreOnly();
        NoteNewScore();
        ForceStayShown = false;
    }

    public void UpdateScoreOnly() => actualScore = Total;

    protected static T Create<T>(string name, string iconPath) where T : ScorePanel, new()
    {
        if (!topbarObj) CreateTopBar();
        var counter = new SceneObject(name, topbarObj) { LocalPosition = new(0, 0, CounterPosZ) }.Add<T>();
        counter.Build(iconPath);
        return counter;
    }

    protected override void OnDestroy() => Scores.Reloaded -= ShowTotal;

    void Build(string iconPath)
    {
        panelCollider = Object.Add<BoxCollider>();
        plate = CreatePlate(Object);
        icon = QenSprite.CreateSpriteFromTexture("Icon", Object, new(IconSide, IconSide), iconPath).Object;
        scoreTextMesh = UTextCreate.CreateUiTextGO(Object, "Text");
        scoreTextMesh.fontStyle = FontStyle.Bold;
        scoreTextMesh.Init(new(ScreenWidth / 2, Height), FontSize, ColorUtils.quendrixColors[QuendrixColors.TextDefault], "", pivot: new(0.5f, 0.5f));
        scoreTextMesh.horizontalOverflow = HorizontalWrapMode.Overflow;
        Scores.Reloaded += ShowTotal;
        ShowTotal();
    }

    void ShowTotal() => SetScoreText(Total);

    protected void PulseIcon()
    {
        if (iconPulse is not { IsRunning: true }) iconPulse = icon.ScaleTo(1.3f, 0.15f).Repeat(Loop.ThereAndBack, 2);
    }

    /// <summary>One frame's step towards the real score: quick over long ways and over the last bit.</summary>
    void Count(float seconds)
    {
        if (CurrentVisibilityMode != NEVER_VISIBLE) PulseIcon();
        float way = actualScore - ScoreShownInScorePanel, speed = Math.Abs(way) is > 20 or < 0.63f ? 7 : 3;
        ScoreShownInScorePanel += way * Math.Min(seconds * 0.7f * speed, 1);
        if (Math.Abs(actualScore - ScoreShownInScorePanel) < 0.49f) ScoreShownInScorePanel = actualScore;
        if (ScoreToWrite != writtenScore) RefreshScore(isFinal: false, forceUpdate: false);
    }

    void RefreshScore(bool isFinal, bool forceUpdate)
    {
        if (isFinal) ScoreShownInScorePanel = actualScore;
        writtenScore = ScoreToWrite;
        scoreTextMesh.text = AbbreviateScores ? TextUtils.AbbreviateNumber(writtenScore) : writtenScore.ToString(CultureInfo.InvariantCulture);

        float textWidth = scoreTextMesh.preferredWidth, width = 2.5f * padding + IconSide + textWidth;
        // While it counts, the width follows in one direction only: digits of different widths would make it jitter.
        bool isRising = actualScore >= ScoreShownInScorePanel;
        if (forceUpdate || (isRising ? width > Size.X : width < Size.X) || ScoreShownInScorePanel == actualScore && width != Size.X) Resize(width);
        icon.LocalPosition = new(padding + (IconSide - Size.X) / 2, 0, -1);
        scoreTextMesh.TextContainerSize = new(textWidth, Height);
        scoreTextMesh.gameObj.LocalPosition = new(1.5f * padding + IconSide + (textWidth - Size.X) / 2, 0, -1);
    }

    void Resize(float width)
    {
        Size = new(width, Height);
        panelCollider.Size = new(width, TouchHeight, 0);
        plate?.Size = new(width - 0.5f * padding, PlateHeight);
        scoreWidthChanged = true;
        float inset = safeAspect > 0.6f || AppConfig.EnableHomeSceneBorder ? 0.8f * padding : 0;
        Object.LocalPosition = Object.LocalPosition.WithX(((width - ScreenWidth) / 2 + inset) * DirectionToShiftScoreBoard);
        FitProgressBar();
    }
}
