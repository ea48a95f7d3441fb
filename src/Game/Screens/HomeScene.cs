namespace Quendrix;

/// <summary>
/// The first screen: the lessons to choose from, group after group, and a puppy. There is one at a time; while other screens
/// are open it is hidden or gone. Other files: where its lessons come from (Catalogue), and how long children wait for
/// pictures (Downloads).
/// </summary>
public partial class HomeScene : ScrollArea
{
    /// <summary>In bytes: what the built-in lessons need.</summary>
    const long LeastSpace = 20 << 20;

    const float HeadingHeight = 84, PuppyHeight = 215;

    /// <summary>Before the edges of the list.</summary>
    const float PuppyPosZ = -150;

    static HomeScene? instance;

    /// <summary>Two beside each other on a phone; larger ones on a broad screen.</summary>
    static float CardWidth => 226 * Math.Clamp(ScreenWidth / 750, 1, 1.45f);

    /// <summary>Null while there is none.</summary>
    public static SceneObject? isSceneObject => instance ? instance!.Object : null;

    public static bool IsHidden => !instance || !instance!.Object.IsActive;

    public static HomeScene Instance
    {
        get
        {
            if (instance) return instance!;
            instance = new SceneObject("Home").Add<HomeScene>();
            instance.Build();
            return instance;
        }
    }

    /// <param name="hide">False also makes it, if it isn't there.</param>
    public static void HideScene(bool hide)
    {
        if (hide && !instance) return;
        Instance.Object.Active = !hide;
    }

    public static void DestroyInstance()
    {
        if (instance) instance!.Object.Destroy();
        instance = null;
    }

    /// <summary>Builds it anew, in sight or out of it as it was.</summary>
    public static void RecreateInstance()
    {
        bool wasHidden = IsHidden;
        DestroyInstance();
        HideScene(false);
        HideScene(wasHidden);
    }

    void Build()
    {
        if (Features.HasFlag("enableBackController")) Settings.SetFlag(Settings.IsBackController, true);
        ReadCatalogue();
        AddLandscape(Object);
        CreateBaseObj("Home", objectsTrf, Vec3.Zero, new(ScreenWidth, ScreenHeight), "");
        HomePuppy.Create(Object, new(0, 2.5f * padding - ScreenHeight / 2, PuppyPosZ));
        FillList();
    }

    /// <summary>Hills under a wide sky. The main edition has them behind all screens.</summary>
    internal static void AddLandscape(SceneObject screen)
    {
        if (LoadHomeBackground()) return;
        var landscape = TaskUtils.CreateSpriteInScreen(screen, Assets.Picture("Textures/homeBackground")!, TaskUtils.Anchor.LowerCenter, isSafeArea: true);
        landscape.Object.LocalPosition += new Vec3(0, 0, 5);
    }

    /// <summary>The groups below each other, their lessons beside each other as far as the screen is broad enough.</summary>
    void FillList()
    {
        float top = Size.Y / 2 - 2 * padding, bottom = PuppyHeight - Size.Y / 2, gap = 1.5f * padding, width = CardWidth;
        var list = new SceneObject("Lessons", Object) { LocalPosition = new(0, top, -2) };
        int columns = Math.Max(1, (int)(0.92f * Size.X / (width + gap)));
        var step = new Vec2(width + gap, width + LessonCard.TitleHeight + gap);
        float y = 0;
        foreach (var group in Lesson.GetSortedTagsProp())
        {
            var lessons = group.lessonIds.Select(Lesson.GetLessonByNumber).OfType<Lesson>().Where(lesson => lesson.IsVisible).ToList();
            if (lessons.Count == 0) continue;
            AddHeading(list, group, y);
            y -= HeadingHeight;
            foreach (var row in lessons.Chunk(columns))
            {
                for (int i = 0; i < row.Length; i++)
                    LessonCard.Create(list, row[i], new((i - (row.Length - 1) / 2f) * step.X, y - (step.Y - gap) / 2, 0), width);
                y -= step.Y;
            }
        }
        if (y < 0) AddScroller(list, new(Size.X, top - bottom), isBotProtect: true);
        else AddRetry();
    }

    /// <summary>There are no lessons in this language yet, or no room for them. A grown-up can help.</summary>
    void AddRetry()
    {
        var panel = TaskUtils.CreatePanel(Object, new(0, 0.1f * ScreenHeight, -3), new(0.84f * Math.Min(ScreenWidth, ScreenHeight), 270), panelColor: QuendrixColors.White);
        float width = panel.Object.Get<BoxCollider>()!.Size.X;
        var hint = UTextCreate.CreateUiTextGO(panel.Object, "Hint");
        hint.Init(new(width - 4 * padding, 130), 14, 28, ColorUtils.quendrixColors[QuendrixColors.TextDefault], Reason, pivot: new(0.5f, 0.5f));
        hint.gameObj.LocalPosition = new(0, 50, -1);
        bool hasOtherLanguages = Localization.GetAvailableLangShortCodes().Length > 1;
        AddButton("TryAgain", ButtonTypes.Replay, hasOtherLanguages ? 60 : 0, () =>
        {
            Storage.UnpackPreloaded();
            RecreateInstance();
        });
        if (hasOtherLanguages) AddButton("Languages", ButtonTypes.Flag, -60, () => LoadLangScene());

        void AddButton(string name, ButtonTypes icon, float x, Action press)
        {
            var button = ButtonS_UI.CreateButtonS(panel.Object, new(x, -70, -1), icon, new Vec2(80, 80), ButtonColors.Green);
            button.Object.Name = name;
            button.SubscribeOnButtonClick((int _) => press());
        }
    }

    static string Reason => Storage.FreeSpace is >= 0 and < LeastSpace
        ? $"{Localization.Translate("LowDiskSpace")}\n{Localization.Translate("CleanDiskAndTryAgain")}"
        : Localization.Translate(Storage.UnpackPreloadedJsonAndIcons().Problem == FileProblem.ReadOnly ? "FolderIsLocked" : "CheckNetworkHint");

    static void AddHeading(SceneObject list, Lesson.TagProp group, float y)
    {
        AddLine("Title", group.title != "" ? group.title : Localization.Translate(group.titleKey), 40, y - 20);
        AddLine("Subtitle", group.subtitle != "" ? group.subtitle : Localization.Translate(group.subtitleKey), 22, y - 51);

        void AddLine(string name, string words, int size, float at)
        {
            var text = UTextCreate.CreateUiTextGO(list, name);
            text.Init(new(0.86f * ScreenWidth, 1.2f * size), 10, size, Color.White, words, pivot: new(0.5f, 0.5f));
            text.gameObj.LocalPosition = new(0, at, -1);
            text.SetOutline(ColorUtils.quendrixColors[QuendrixColors.TextDefault]);
        }
    }

    /// <summary>The lesson's picture as the home screen shows it; null when it isn't on the device.</summary>
    public static Picture? IconOf(Lesson lesson)
    {
        Picture? icon = null;
        Storage.GetTextureFromDisk(IconPath(lesson), picture => icon = picture);
        return icon;
    }

    internal static string IconPath(Lesson lesson) =>
        DownloadScript.ReplaceResolution(lesson.iconPath, $"{LessonIconController.LessonIconOptimalResolution}", out _);
}
