namespace Quendrix;

/// <summary>A number for each level of difficulty, between the counters. A tap opens a bubble that tells whom the level is for.</summary>
public class DifficultySelector : QuendrixController
{
    const float LargestStep = 54, BubblePosZ = -20;
    static readonly Vec2 bubbleSize = new(330, 200);

    static DifficultySelector? instance;

    int[]? availableLevels = User.IsClassUser ? User.GetLevels() : null;
    SceneObject? numbers, bubble, panel;
    Action? rebuildPanel;

    public static bool IsInstance => instance;
    public static DifficultySelector? Instance => instance ? instance : null;
    public static bool IsBubbleOpen => instance && instance.bubble;

    public static void Create(SceneObject parent, Vec3 place) =>
        instance = new SceneObject("DifficultySelector", parent) { LocalPosition = place }.Add<DifficultySelector>();

    /// <summary>False when none was open.</summary>
    public static bool CloseBubble()
    {
        if (!IsBubbleOpen) return false;
        instance!.bubble!.Destroy();
        instance.PlaceNumbers();
        return true;
    }

    /// <param name="levels">Only these can be chosen; null for all.</param>
    public void SetAvailableLevels(IEnumerable<int>? levels)
    {
        availableLevels = levels?.ToArray();
        ShowLevels();
    }

    /// <summary>Marks the stored level, and fits the numbers between the counters.</summary>
    public void ShowLevels()
    {
        numbers?.Destroy();
        numbers = new SceneObject("Levels", Object);
        PlaceNumbers();
        int count = Math.Max(1, mainScript.difficultyLevels.Length);
        float room = ScreenWidth - 2 * Math.Max(StarScorePanel.Instance.Size.X, DiamondScorePanel.Instance.Size.X) - 4 * padding;
        float step = Math.Min(LargestStep, room / count);
        UiSprites.CreateRounded("Track", numbers, "128x128_circle", new(count * step + 4, step),
            ColorUtils.dsColors[DifficultySelectorColors.LevelBack]);
        for (int level = 0; level < count; level++) AddNumber(level, (level - (count - 1) / 2f) * step, step);
    }

    /// <summary>Before the darkened ground of an open bubble, so that the next tap tells about another level.</summary>
    void PlaceNumbers() => numbers?.LocalPosition = new(0, 0, bubble ? BubblePosZ : 0);

    /// <summary>While the home screen is hidden, the bubble waits with it.</summary>
    /// <param name="isIntro">The button reads "OK".</param>
    public void ShowInfoBubble(int level, bool isIntro)
    {
        CloseBubble();
        bubble = new SceneObject("LevelBubble", Object) { LocalPosition = new(0, 0, BubblePosZ) };
        PlaceNumbers();
        var elsewhere = TaskUtils.OverlayFadeIn(bubble, 1, 0.3f, 0.2f).Object.Add<ButtonS>();
        elsewhere.SetNotScaleOnClick = true;
        elsewhere.SubscribeOnButtonClick((int _) => CloseBubble());
        rebuildPanel = () => BuildPanel(level, isIntro);
        rebuildPanel();
    }

    protected override void OnEnable() => Localization.TextsCame += TakeTexts;

    protected override void OnDisable() => Localization.TextsCame -= TakeTexts;

    void TakeTexts()
    {
        if (!bubble) return;
        panel!.Destroy();
        rebuildPanel!();
    }

    void BuildPanel(int level, bool isIntro)
    {
        panel = TaskUtils.CreatePanel(bubble, new(0, -bubbleSize.Y / 2 - 44, 0), bubbleSize, panelColor: QuendrixColors.White).Object;
        var tip = UiSprites.CreateRounded("Tip", panel, "128x128_circle", new(34, 34), Color.White, corner: 5).Object;
        tip.LocalPosition = new(numbers?.Find($"Level {level}")?.LocalPosition.X ?? 0, bubbleSize.Y / 2 - 5, -0.5f);
        tip.LocalEulerAngles = new(0, 0, 45);
        string name = mainScript.difficultyLevels.ElementAtOrDefault(level)?.name ?? "";
        UTextCreate.CreateFitted(panel, "Name", name, new(290, 44), new(0, 60, -1), 36, style: FontStyle.Bold);
        UTextCreate.CreateFitted(panel, "Ages", AgesOf(level), new(290, 34), new(0, 20, -1), 26);
        var place = new Vec3(0, -48, -1);
        var button = isIntro
            ? ButtonS_UI.CreateButtonS(panel, place, ButtonTypes.NoIcon, new(150, 68), ButtonColors.Green, Localization.Translate("OK"),
                fontMaxSize: 34)
            : ButtonS_UI.CreateButtonS(panel, place, ButtonTypes.CheckMark, new Vec2(72, 72), ButtonColors.Green);
        button.Named("ChooseLevel", () => Choose(level));
    }

    void AddNumber(int level, float x, float side)
    {
        bool isChosen = level == Settings.LevelOfDifficulty, isAvailable = availableLevels?.Contains(level) ?? true;
        var mark = ColorUtils.dsColors[DifficultySelectorColors.LevelTextSelected];
        var disc = UiSprites.CreateRounded($"Level {level}", numbers, "128x128_circle", new(side - 8, side - 8),
            isChosen ? mark : Color.Clear).Object;
        disc.LocalPosition = new(x, 0, -1);
        var ink = isChosen ? DifficultySelectorColors.LevelBack
            : isAvailable ? DifficultySelectorColors.LevelText : DifficultySelectorColors.LevelTextDisabled;
        UTextCreate.CreateFitted(disc, "Number", $"{level + 1}", new(side, side - 8), new(0, 0, -1), 30, ColorUtils.dsColors[ink],
            FontStyle.Bold);
        if (!isAvailable) return;
        disc.Add<BoxCollider>().Size = new(side, 64, 0.1f);
        disc.Add<ButtonS>().SubscribeOnButtonClick((int _) => ShowInfoBubble(level, isIntro: false));
    }

    static string AgesOf(int level)
    {
        var highest = Features.levelMaxAge ?? [];
        if (level >= Features.difficultyLevels || level > highest.Length || highest.Length == 0) return Localization.Translate("LevelAllAges");
        string key = level == 0 ? "LevelAgesUpTo"
            : level == Features.difficultyLevels - 1 || level == highest.Length ? "LevelAgesFrom"
            : "LevelAges";
        return Localization.Translate(key).Replace("<from>", $"{highest.ElementAtOrDefault(level - 1) + 1}")
            .Replace("<to>", $"{highest.ElementAtOrDefault(level)}");
    }

    static void Choose(int level)
    {
        CloseBubble();
        Settings.LevelOfDifficulty = level;
        HomeScene.RefreshIconsUponLevelChanged();
    }
}
