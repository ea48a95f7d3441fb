namespace Quendrix;

/// <summary>
/// The open screens. A screen is a name on a stack, and the objects that its code built below
/// <see cref="QuendrixController.objectsTrf"/>. Which screens there are: QuendrixController.Screens.cs.
/// </summary>
public partial class Main
{
    const float FrameBehindSettings = 0.8f;

    /// <summary>These outlive the screens that change around them.</summary>
    static readonly string[] survivors = ["LessonScene", "TopBar", "BorderPartner", "UploadUserResults", SaveWarning.ObjectName];

    static readonly Stack<string> scenesStack = new(["init"]);

    public Sprite? borderSpr;

    /// <summary>The name of the current screen.</summary>
    public static string lastActiveScene
    {
        get
        {
            if (scenesStack.TryPeek(out var name)) return name;
            Dbg.LogWarning("No screen is open.");
            return "";
        }
    }

    /// <param name="isOverlay">The screen lies over the others; else it replaces them.</param>
    /// <param name="isHidden">The child doesn't see the screen, so no event is sent.</param>
    public void SetSceneNameAndSendEvent(string scene, bool isOverlay, bool isHidden)
    {
        if (!isOverlay) scenesStack.Clear();
        scenesStack.Push(scene);
        if (!isHidden) SendEvent("loadScene", WhereTheChildIs());
    }

    static Dictionary<string, object> WhereTheChildIs() => new()
    {
        ["scene"] = lastActiveScene,
        ["startLessonID"] = lastActiveLesson,
        ["taskID"] = lastActiveTask,
        ["taskType"] = lastActiveTaskType,
        ["endLessonID"] = lastFinishedLesson,
    };

    public void UnloadTopSceneAndReturnToPrevious()
    {
        scenesStack.TryPop(out _);
        if (scenesStack.TryPop(out var previous)) SetSceneNameAndSendEvent(previous, isOverlay: true, isHidden: false);
    }

    /// <summary>Removes what the last screen built. The home screen and a few others only hide.</summary>
    public void CleanScene(SceneObject? excludedObj = null)
    {
        HandHelper.DestroySceneObject();
        LessonScene.DestroyInstance(cleanFlags: true);
        if (CustomDialog.IsDestroyOnClean) CustomDialog.DestroyInstance();
        DialogM.Destroy();
        foreach (var child in objectsTrf.Children.ToArray())
        {
            string name = child.Name;
            bool stays = name.Contains("Home") || name.Contains("_score") || survivors.Contains(name) || name == excludedObj?.Name;
            if (!stays) child.Destroy();
        }
        StarScorePanel.instance?.SetVisibilityMode(ScorePanel.NEVER_VISIBLE);
        DiamondScorePanel.instance?.SetVisibilityMode(ScorePanel.NEVER_VISIBLE);
        // A film turns the screen back only when it goes, at the end of the frame in which the next screen is built.
        if (!isAutoRotation) return;
        SetScreenAutoRotation(false, forceLandscape: false);
        InitSafeArea();
    }

    /// <summary>Shows the home screen over whatever is there.</summary>
    public void LoadHome_noClearScene()
    {
        SetFlavorFrame();
        // The next lesson is the child's own choice.
        (jumpToLessonNo, jumpToTaskId) = (0, 0);
        DialogM.Destroy();
        HomeScene.HideScene(false);
        HomeScene.CheckNewChatMessages();
        ResultMails.SendWaiting();
    }

    /// <summary>Brings the frame of the partner edition before or behind other things.</summary>
    /// <param name="posZ">Without one it is behind the lesson's bar.</param>
    public void SetFlavorFrame(float? posZ = null)
    {
        if (AppConfig.EnableHomeSceneBorder && !borderSpr)
        {
            borderSpr = Sprite.Create("BorderPartner", objectsTrf, Assets.Picture("Textures/border_partner"));
            borderSpr.Size = new(ScreenWidth, ScreenHeight);
            // As thick on all sides, whatever the shape of the screen.
            borderSpr.Borders = Borders.All(0.4f);
        }
        if (!borderSpr) return;
        borderFramePosZ = posZ ?? naviBarPosZ + padding;
        borderSpr.Object.LocalPosition = new(0, 0, borderFramePosZ);
    }

    internal void PlaceFrameForSettings() => SetFlavorFrame(settingsScenePosZ - FrameBehindSettings * padding);

    /// <summary>The first start ends with this: the child said who it is.</summary>
    public void OnAccountSceneDone()
    {
        UnloadTopSceneAndReturnToPrevious();
        if (!isShowingWizard) return;
        isShowingWizard = false;
        Installation.Preferences.SetInt(WizardKey, 1);
        // The second day brings the first present, also after a first day without a break.
        Settings.WelcomeShownTimeSecUtc = TimeUtils.EpochSeconds;
    }
}
