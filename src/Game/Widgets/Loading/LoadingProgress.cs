using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// The loading screen: a picture over everything, or a bar alone, which advances by itself while nobody knows how far the work is.
/// The object lives as long as the game.
/// </summary>
public partial class LoadingProgress : Behaviour
{
    const float BarHeight = 16, TickSeconds = 0.1f, LeastProgress = 10, FadeSeconds = 0.35f;

    static readonly Color filling = Color.Parse("FFC21A"), frame = Color.White;

    static LoadingProgress? instance;

    ProgressIndicator? bar;
    IQenText title = null!;
    QenSprite? ground;
    float sinceTick, groundScale = 1;
    int ticks;

    /// <summary>Made at its first use.</summary>
    public static LoadingProgress Instance => instance ? instance! : new SceneObject("LoadingProgress").Add<LoadingProgress>();

    public static bool IsInstance => instance;

    /// <summary>What the bar shows, 0 to 100.</summary>
    public float Progress { get; private set; }

    /// <summary>When set, the bar advances by itself, quickly at first and then ever more slowly.</summary>
    public bool LogarithmProgress { get; set; }

    /// <summary>
    /// Starts loading the splash and the first screen's pictures on another thread, since the first drawing takes most of a second.
    /// </summary>
    public static void ReadAhead() =>
        Assets.ReadAhead(["Textures/splash", "Textures/progressFrame", "Textures/progressFill", "Textures/homeBackground",
            "Textures/homeHill", "Textures/border_partner"]);

    protected override void OnCreate()
    {
        if (instance) Object.Destroy();
        else instance = this;
    }

    /// <param name="isSimple">A bar without a picture.</param>
    /// <param name="indLocalYPos">The height of the bar. 0: where the picture has a quiet place for it.</param>
    public void Show(bool isSimple, float indLocalYPos) => ShowA(isSimple, indLocalYPos, true, null, 0, 0);

    /// <param name="width">Of the bar; 0 for the usual one.</param>
    /// <param name="startProgressValue">Only for the simple form.</param>
    public void ShowA(bool isSimple, float indLocalYPos, bool isBackGrd, Picture? splashTex, float width, float startProgressValue)
    {
        Object.Active = true;
        Object.LocalPosition = new(0, 0, loadingProgressPosZ);
        Progress = isSimple ? startProgressValue : 0;
        ticks = 0;
        if (isSimple || splashTex) RemoveGround();
        if (isSimple) LogarithmProgress = true;
        else if (isBackGrd && !ground) ShowPicture(splashTex ?? UsualPicture());
        PlaceBar(indLocalYPos == 0 ? QuietPlace : indLocalYPos, width > 0 ? width : 0.42f * Screen.Height);
        SetProgress(Math.Max(Progress, LeastProgress));
    }

    public void SetProgress(float iPercent)
    {
        if (!bar) return;
        Progress = iPercent;
        bar.SetProgress(iPercent, withAnim: false);
    }

    /// <summary>Shows a line of text above the bar until the screen is next shown.</summary>
    public void SetText(string text)
    {
        if (bar) title.text = text;
    }

    public void Diactivate()
    {
        if (!isPartnerBgrLoading) Object.Active = false;
    }

    /// <summary>Fades the loading screen out.</summary>
    public void FadeAway()
    {
        if (isPartnerBgrLoading || !Object.IsActive) return;
        foreach (var visual in Object.GetAllBelow<Visual>()) visual.FadeTo(0, FadeSeconds);
        StartSequence(End());

        IEnumerator<Wait> End()
        {
            yield return Wait.Seconds(FadeSeconds);
            Diactivate();
            RemoveGround();
            if (!bar) yield break;
            title.gameObj.Destroy();
            bar.Object.Destroy();
            bar = null;
        }
    }

    public void SetHidden(bool value) => Object.Position = new(0, value ? 2000 : 0, loadingProgressPosZ);

    void PlaceBar(float y, float width)
    {
        if (!bar)
        {
            bar = ProgressIndicator.CreateNewObj(Object, new(width, BarHeight), new(0, y, -2), filling, frame);
            title = UTextCreate.CreateUiTextGO(Object, "Title");
            title.Pivot = new(0.5f, 0.5f);
            title.alignment = TextAlignment.MiddleCenter;
            title.color = Color.White;
            title.fontStyle = FontStyle.Bold;
            title.SetOutline(ColorUtils.Ink);
            title.FontSize(26, 12);
        }
        bar.Width = width;
        bar.Object.LocalPosition = new(0, y, -2);
        title.gameObj.LocalPosition = new(0, y + 2.5f * padding, -3);
        title.TextContainerSize = new(width, 4 * padding);
        title.text = "";
    }

    /// <summary>Covers the screen, and takes all touches.</summary>
    void ShowPicture(Picture picture)
    {
        var screen = new Vec2(Screen.Width, Screen.Height) + Vec2.One;
        ground = QenSprite.CreateSpriteFromTexture("Splash", Object, screen, (Picture?)null, isCollider3d: true, isCollider2d: true);
        // Partners draw for phones: on a broad screen their picture stands on white. Ours fill every screen.
        float scale = screen.Y / picture.Size.Y;
        if (picture is VectorPicture) scale = Math.Max(scale, screen.X / picture.Size.X);
        var size = picture.Size * scale;
        groundScale = size.Y / screen.Y;
        QenSprite.CreateSpriteFromTexture("Picture", ground.Object, size, picture).Object.LocalPosition = new(0, 0, -0.5f);
    }

    /// <summary>Where the picture leaves room for the bar.</summary>
    float QuietPlace => Math.Max(UsualHeight * (ground ? groundScale : 1), 40 - Screen.Height / 2);

    void RemoveGround()
    {
        if (ground) TaskUtils.DestroyTrf(ground.Object);
        ground = null;
    }

    protected override void OnFrame()
    {
        if (!LogarithmProgress) return;
        sinceTick += Clock.Delta;
        if (sinceTick < TickSeconds) return;
        sinceTick = 0;
        float reached = 20 * MathF.Log10(++ticks);
        if (reached > Progress) SetProgress(Math.Min(reached, 100));
        if (reached >= 100) ticks = 1;
    }
}
