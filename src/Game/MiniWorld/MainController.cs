using System.Runtime.CompilerServices;

namespace Quendrix.Brivo2d;

/// <summary>Starts, runs and ends one visit to a mini-world: a small platform game that covers the lesson.</summary>
public partial class MainController : MCtrl
{
    const string Template = "Prefabs/MainController";

    static readonly Color starColor = ColorUtils.SunYellow;
    static readonly (int Level, float Coefficient)[] difficulties = [(1, 1), (2, 1), (3, 1.3f), (4, 1.6f), (4, 2)];

    /// <summary>A friend was helped, or a checkpoint or the goal was reached: the result is worth storing.</summary>
    public static Action? OnSaveNewResult;
    /// <summary>Called on leaving, with whether the goal was reached and the number of toys.</summary>
    public static Action<bool, int>? OnExit;
    public static bool isGameFinished;

    /// <summary>The mini-world stands in a scene of its own and starts the level of <see cref="selfStart"/> when it is created.</summary>
    public bool isHierarchy;
    public (string Name, bool LoadFromAssetBundle, bool UseMainMenu, bool IsDebugMode) selfStart = ("", false, false, false);
    /// <summary>Keeps the level's object "DebugBackGrd".</summary>
    public bool isBgr;
    /// <summary>The player's speed is multiplied by it.</summary>
    public float accelWizard = 1;
    public float accelWizardDef = 1, accelWizardExt = 3;

    LoadGameController loadGameController = null!;
    Sequence? StarsEffectCo;
    bool isScreenTurned, isExiting;

    [ModuleInitializer]
    internal static void RegisterTemplate() => Templates.Register(Template, () => new SceneObject("MainController").Add<MainController>().Object);

    /// <param name="url">The address of the bundle on a server, or the path of a folder that holds it.</param>
    /// <param name="callback">Hears whether the level was built. After a failure the caller destroys the root.</param>
    /// <param name="lessonTs">A stored bundle that is older is downloaded again.</param>
    public static void LoadMiniGame(bool LoadFromAssetBundle, bool useMainMenu, string miniGameName, string url, bool isDebugMode,
        int difficultyLevel, Action<bool>? callback, ulong lessonTs = 0)
    {
        miniGameObj = new SceneObject("MiniGameObj");
        var controller = Templates.Instantiate(Template, miniGameObj)!.Get<MainController>()!;
        controller.Init(miniGameName, useMainMenu, isDebugMode, difficultyLevel);
        controller.Load(LoadFromAssetBundle, url, lessonTs, callback);
    }

    protected override void OnCreate()
    {
        if (!isHierarchy) return;
        Init(selfStart.Name, selfStart.UseMainMenu, selfStart.IsDebugMode, 0);
        Load(selfStart.LoadFromAssetBundle, "", 0, null);
    }

    void Init(string name, bool withMenu, bool isDebug, int difficulty)
    {
        mainController = this;
        (miniGameName, useMainMenu, isDebugMode, isGameFinished) = (name, withMenu, isDebug, false);
        (difficultyLevel, dificultyCoef) = difficulties[Math.Clamp(difficulty, 0, difficulties.Length - 1)];
        Dbg.Log(yCyan("====> difficultyLevel = " + difficulty));
        loadGameController = Object.Add<LoadGameController>();
        if (!withMenu) return;
        var menu = Scene.Find("MainMenu") ?? Templates.Instantiate(MenuTemplate.Path, miniGameObj ? miniGameObj : null)!;
        menu.Add<MainMenuCamera>().Init();
    }

    void Load(bool fromBundle, string url, ulong lessonTs, Action<bool>? callback)
    {
        if (fromBundle && url.Contains("http")) loadGameController.LoadFromUrl(url, miniGameName, useMainMenu, Finish, lessonTs);
        else if (fromBundle) Finish(loadGameController.LoadFromAssetBundleLocaly(miniGameName, useMainMenu, url));
        else if (Scene.Find(miniGameName)) Finish(loadGameController.LoadGameFromHierarchy(miniGameName, useMainMenu));
        else Finish(loadGameController.LoadGameFromTemplate(miniGameName, useMainMenu));

        void Finish(bool isBuilt)
        {
            callback?.Invoke(isBuilt);
            if (isBuilt) TurnScreen(true);
        }
    }

    /// <summary>The lesson below keeps its upright layout meanwhile.</summary>
    void TurnScreen(bool toLandscape)
    {
        isScreenTurned = toLandscape;
        QuendrixController.SetScreenAutoRotation(toLandscape, false);
        if (QuendrixController._OrientationHandler is { } watcher) watcher.isEnable = !toLandscape;
    }

    protected override void OnDestroy()
    {
        if (isScreenTurned) TurnScreen(false);
    }

    /// <summary>Called by the loader when the level stands.</summary>
    public void InitControl(SceneObject level)
    {
        audCrl = Object.Add<AudioControl>();
        audCrl.Init();
        FriendsTrf = LevelNames.Find(level, LevelNames.Friends);
        TrashTrf = LevelNames.Find(level, LevelNames.Trash);
        if (!mainMenu) (IsGamePause, f_camera!.Enabled) = (false, true);
        else if (useMainMenu && !isGameStart) mainMenu.Show(false);
        else mainMenu.Hide();

        After(0.3, () =>
        {
            followCamera!.SetTileMapRect(level.Find(LevelNames.TileMap + miniGameName)!.Get<TileMap>()!);
            audCrl.InitObjectAfterSetAssetBundle();
            followCamera.InitObjectAfterSetAssetBundle();
            if (mainMenu && mainMenu.IsShown) f_camera!.Enabled = false;
        });
    }

    public void ExitFromGame()
    {
        if (isExiting) return;
        isExiting = true;
        StorePlayerPosition();
        StartSequence(Leave());

        IEnumerator<Wait> Leave()
        {
            yield return Wait.Seconds(0.1);
            IsGamePause = true;
            BtnHelper.btnsList.Clear();
            yield return Wait.Seconds(0.1);
            miniGameObj?.Destroy();
            // Before the listeners of the exit are called, since they build for the upright screen.
            TurnScreen(false);
            OnExit?.Invoke(isGameFinished, ScoreHandler.points);
        }
    }

    /// <summary>A short burst of stars, unless the last one is still flying.</summary>
    public void StarsEffect(SceneObject parentTrf, Vec3 pos)
    {
        if (StarsEffectCo is not { IsRunning: true }) StarsEffectCo = StartSequence(Burst());

        IEnumerator<Wait> Burst()
        {
            var stars = CustomParticles.CreateInstance(parentTrf, "Textures/Stars/star02");
            stars.PresetFlyingStars();
            stars.SetColors(starColor, starColor.WithAlpha(0));
            stars.Object.LocalPosition = pos;
            stars.Object.LocalScale = Vec3.One * 0.08f;
            stars.Play();
            yield return Wait.Seconds(0.15);
            if (stars) stars.Stop();
            yield return Wait.Seconds(2);
        }
    }

    /// <summary>The camera's half height, how far above the player it looks, and the width in which it doesn't follow.</summary>
    public static void GetOrfoSize(float camAspect, bool isPortrait, out float orfoSize, out float cameraShiftYcoef, out float followWidthCoef)
    {
        followWidthCoef = 0.3f;
        (orfoSize, cameraShiftYcoef) = (isPortrait, camAspect) switch
        {
            (true, <= 0.55f) => (21, 0.12f),
            (true, _) => (19, 0.15f),
            (_, < 1.4f) => (18.8f, 0.125f),
            (_, < 1.7f) => (16, 0.13f),
            _ => (13, 0.1f),
        };
    }
}
