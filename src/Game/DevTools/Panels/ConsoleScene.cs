namespace Quendrix;

/// <summary>The developer settings: facts about the running game in the upper half, actions and switches in the lower.</summary>
public sealed partial class ConsoleScene : GenericScene
{
    /// <summary>A switch without functions is a plain flag of the settings, labelled with its key.</summary>
    static readonly (string Label, Func<bool>? Get, Action<bool>? Set)[] switches =
    [
        .. Flags(Settings.TeacherMode, Settings.BrenloMode, Settings.DemoMode, Settings.MovieMode, Settings.DisableBiblePanel,
            Settings.DisableHandHelper, Settings.EnableChat, Settings.CalcBrushSize, Settings.DrawLineUseCircles, Settings.CameraCountdownFlag),
        (Settings.AutoTestFlag, null, OnToggleAutoTestCheckBox),
        .. Flags(Settings.AccelerateTestFlag, Settings.AutoTestOnlyOneLessonFlag, Settings.RestartAutotestFlag,
            Settings.SendFailedTasksScreensFlag, Settings.SendAllTaskScreensFlag),
        ("AutoTestSysScenes", () => Settings.AutoTestSysScenes, isOn => Settings.AutoTestSysScenes = isOn),
        .. Flags(Settings.AcceleratedEngagementFlag, Settings.EngagementDuringAutoTestFlag),
        ("Disable CloudFlare", () => Settings.DisableCloudFlare, isOn => Settings.DisableCloudFlare = isOn),
        ("Disable Cache", () => Settings.DisableCache, isOn => Settings.DisableCache = isOn),
        .. Flags(Settings.IsBackController, Settings.IsNewFont, Settings.ShowSyntheticFlag, Settings.SimulateSafeArea,
            Settings.DisableSafeArea, Settings.KeepHomeScene, Settings.EnableDebugLogs, Settings.ShowMemPanel, Settings.DebugStickers),
    ];

    ScrollingHelper? info;
    ScrollingHelper actions = null!;

    static float BarHeight => NaviBarHeight + 1.5f * padding;

    public static void Create()
    {
        LogConsoleLocal.Instance.Clear();
        // The home screen is built anew afterwards, with whatever was changed here.
        HomeScene.DestroyInstance();
        DevPanel.DestroyInstance();
        new SceneObject("ConsoleScene", objectsTrf) { LocalPosition = new(0, 0, settingsScenePosZ) }.Add<ConsoleScene>().Build();
    }

    void Build()
    {
        var size = new Vec2(ScreenWidth, ScreenHeight);
        TaskUtils.CreateOverlay(Object, size, ColorUtils.CreamLight, "Ground").Object.LocalPosition = new(0, 0, 1);
        // The masks of the upper list lie behind this ground, and those of the lower list leave the upper one alone.
        TaskUtils.CreateOverlay(Object, size.WithY(size.Y / 2 - BarHeight), ColorUtils.CreamShade, "ActionsGround")
            .Object.LocalPosition = new(0, BarHeight / 2 - size.Y / 4, -40);
        UpdatePreferencesInfo();

        var content = new SceneObject("Actions");
        var place = new Vec3(0, AddActions(content), -1);
        AddSwitches(content, ref place);
        actions = DevUi.Scroll(Object, content, 4 * padding - place.Y, new(0, 0, -50), new(ScreenWidth, ScreenHeight / 2 - BarHeight));

        AddWayOut("Home", ButtonTypes.Home, -1, () => LoadHome());
        AddWayOut("Settings", ButtonTypes.Settings, 1, () => LoadSettings());
    }

    static void AddSwitches(SceneObject parent, ref Vec3 place)
    {
        var size = new Vec2(ButtonWidth, 4 * padding);
        var ground = ColorUtils.Ink;
        foreach (var (label, get, set) in switches)
        {
            var box = CheckBoxWithLabel.AddSomeCheckBox(label, parent, ref place, set, size, ground);
            if (get?.Invoke() == true) box.Check();
        }
    }

    static IEnumerable<(string, Func<bool>?, Action<bool>?)> Flags(params string[] keys) =>
        keys.Select(key => (key, (Func<bool>?)null, (Action<bool>?)null));

    public static void OnToggleAutoTestCheckBox(bool isCheck)
    {
        if (isCheck != Settings.isAutoTest) AutoTest.SwitchAutoTest(isCheck);
    }

    void AddWayOut(string name, ButtonTypes icon, int side, Action leave)
    {
        var button = ButtonS_UI.CreateButtonS(Object, new(side * 6 * padding, (BarHeight - ScreenHeight) / 2, -100), icon, ButtonColors.Red);
        button.Object.Name = name;
        button.SubscribeOnButtonClick((string _) =>
        {
            ApplySwitches();
            leave();
        });
    }

    protected override void OnFrame()
    {
        info?.UpdateScrolling();
        actions.UpdateScrolling();
    }

    // Also for the back key, which leaves without a button.
    protected override void OnDestroy()
    {
        if (mainScript) ApplySwitches();
    }

    static void ApplySwitches()
    {
        Settings.UpdateCachedFlags();
        ColorUtils.UpdateColorTheme();
        InitMode();
        string font = CurrentFont;
        InitFont();
        if (font != CurrentFont && HomeScene.isSceneObject) HomeScene.RecreateInstance();
        DevPanel.CreateIfWanted();
    }
}
