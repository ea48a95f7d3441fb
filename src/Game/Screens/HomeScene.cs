namespace Quendrix;

/// <summary>
/// The first screen: the lessons to choose from, group after group, and a puppy. There is one at a time; while other screens
/// are open it is hidden or gone. Other files: the list (Lessons), where it comes from (Catalogue), and how long children wait
/// for pictures (Downloads).
/// </summary>
public partial class HomeScene : ScrollArea
{
    /// <summary>In bytes: what the built-in lessons need.</summary>
    const long LeastSpace = 20 << 20;

    /// <summary>Before the list: it ends behind the hill, and the puppy stands on that.</summary>
    const float HillPosZ = -140, PuppyPosZ = -150;

    const float HillHeight = 240;

    static HomeScene? instance;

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
        if (!instance) return;
        instance!.Remember();
        instance.Object.Destroy();
        instance = null;
    }

    void Build()
    {
        if (Features.HasFlag("enableBackController")) Settings.SetFlag(Settings.IsBackController, true);
        ReadCatalogue();
        AddLandscape(Object);
        CreateBaseObj("Home", objectsTrf, Vec3.Zero, new(ScreenWidth, ScreenHeight), "");
        AddHill();
        HomePuppy.Create(Object, new(0, 2.5f * padding - ScreenHeight / 2, PuppyPosZ));
        ShowLessons();
    }

    void AddHill()
    {
        var size = new Vec2(ScreenWidth, HillHeight);
        var hill = TaskUtils.CreateSpriteQuad(Assets.Picture("Textures/homeHill"), size).Object;
        hill.Name = "Hill";
        hill.SetParent(Object, keepWorld: false);
        hill.LocalPosition = new(0, (HillHeight - ScreenHeight) / 2, HillPosZ);
        // Nobody touches a lesson that can't be seen.
        hill.Add<BoxCollider>().Size = size;
    }

    /// <summary>The main edition has it behind all screens.</summary>
    internal static void AddLandscape(SceneObject screen)
    {
        if (!LoadHomeBackground()) CreateLandscape(screen);
    }

    /// <summary>There are no lessons in this language yet, or no room for them. A grown-up can help.</summary>
    SceneObject AddRetry()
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
            ReadCatalogue();
            ShowLessons();
        });
        if (hasOtherLanguages) AddButton("Languages", ButtonTypes.Flag, -60, () => LoadLangScene());
        return panel.Object;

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
