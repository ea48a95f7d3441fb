namespace Quendrix;

/// <summary>The top bar: a strip that carries both counters, the lesson's progress between them, and a task's answer stars.</summary>
public abstract partial class ScorePanel
{
    /// <summary>Its origin is the middle of its lower edge. It outlives the screens.</summary>
    public static SceneObject? topbarObj;
    public static ProgressIndicator? lessonProgressInd;

    /// <summary>The bar's height with and without the unsafe area above it.</summary>
    public static float topbarHeight, topbarHightBase;

    static SceneObject? topbarBgObj;
    static QenSprite? progressPlate;

    // Depths in the bar, from the back. The answer stars stand at -1.
    static float StripPosZ => -0.05f * padding;
    static float ProgressPosZ => -0.2f * padding;
    static float CounterPosZ => -0.5f * padding;

    public static void ShowLessonProgressInd(bool show)
    {
        if (lessonProgressInd?.Object is { } bar && bar) bar.LocalPosition = bar.LocalPosition.WithZ(show ? ProgressPosZ : ScreenHeight);
    }

    /// <param name="isFull">Else the strip leaves out the lower part, where the answer stars would be.</param>
    public void SetBgFill(bool isFull)
    {
        if (topbarBgObj) topbarBgObj.LocalPosition = new(0, isFull ? 0 : 2.4f * padding, StripPosZ);
    }

    protected static void DestroyTopBar()
    {
        if (topbarObj) TaskUtils.DestroyTrf(topbarObj);
        topbarObj = topbarBgObj = null;
        lessonProgressInd = null;
    }

    static void CreateTopBar()
    {
        topbarHightBase = 0.9f * NaviBarHeight;
        topbarHeight = topbarHightBase + unsafeAreaTopHeight;
        yHiddenPosition = (ScreenHeight + padding) / 2;
        topbarObj = new SceneObject("TopBar", objectsTrf) { LocalPosition = new(0, yHiddenPosition, topBarPosZ) };

        var touch = topbarObj.Add<BoxCollider>();
        touch.Size = new(ScreenWidth, topbarHeight, 0);
        touch.Center = new(0, topbarHeight / 2, 0);
        topbarObj.Add<TopBarHelper>().SubscribeOnEvent(show =>
        {
            if (show) StarScorePanel.Instance.ShowPanel();
            else StarScorePanel.Instance.HidePanel();
        });

        // The navigation bar's picture, upside down; its far corners lie beyond the screen.
        var strip = TaskUtils.CreateSpriteFromCollection("BgSprite", topbarObj, new(ScreenWidth, topbarHeight + 3 * padding),
            spriteName: "128xNavibar", border: 0.45f, anchor: TaskUtils.Anchor.UpperCenter, sprScale: 0.6f);
        strip.Color = AppConfig.naviBarTransparent ? Color.Clear : Color.White;
        topbarBgObj = strip.Object;
        topbarBgObj.LocalScale = new(1, -1, 1);
        topbarBgObj.LocalPosition = new(0, 0, StripPosZ);

        lessonProgressInd = ProgressIndicator.CreateNewObj(topbarObj, new(0.45f * (ScreenWidth + padding), 1.6f * padding),
            new(0, NaviBarHeight - 2.1f * padding, 0), ColorUtils.quendrixColors[QuendrixColors.ProgressIndicator],
            ColorUtils.quendrixColors[QuendrixColors.ProgressBack], simpleMode: true);
        progressPlate = CreatePlate(lessonProgressInd.Object);
        progressPlate?.Object.LocalPosition = new(0, 0, 0.1f);
        ShowLessonProgressInd(false);
    }

    /// <summary>A white ground for an edition whose bar has no strip; null in the other.</summary>
    internal static QenSprite? CreatePlate(SceneObject parent) => !AppConfig.naviBarTransparent ? null
        : QenSprite.CreateSpriteFromCollection("Plate", parent, new(PlateHeight, PlateHeight), "ButtonIconCollection", "circleR40",
            border: 0.5f, sprScale: PlateHeight / 80);

    /// <summary>The progress bar fills the gap between the counters.</summary>
    static void FitProgressBar()
    {
        if (!lessonProgressInd || !StarScorePanel.instance || !DiamondScorePanel.instance) return;
        float left = StarScorePanel.instance.RightSidePosX, right = DiamondScorePanel.instance.LeftSidePosX;
        var bar = lessonProgressInd.Object;
        bar.LocalPosition = new((left + right) / 2, StarScorePanel.instance.Object.LocalPosition.Y, bar.LocalPosition.Z);
        lessonProgressInd.Width = right - left;
        // The bar's plate reaches under both counters, and joins their plates into one.
        if (progressPlate) progressPlate.Size = new(right - left + 2 * PlateHeight, PlateHeight);
    }
}
