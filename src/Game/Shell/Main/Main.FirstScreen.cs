using Quendrix.Scenes;

namespace Quendrix;

/// <summary>Where the child begins: on the first start it says who it is, later it is at home at once.</summary>
public partial class Main
{
    const string WizardKey = "wizard_shown";

    /// <summary>The questions of the first start have been answered, now or at an earlier start.</summary>
    public bool isWizardShown => Installation.Preferences.GetInt(WizardKey) == 1;

    /// <summary>The questions of the first start are being asked.</summary>
    public bool isShowingWizard;

    /// <summary>For runs without a person, before the first screen: the questions of the first start count as answered.</summary>
    public static void SkipWizard(int age)
    {
        Settings.UserAgeString = $"{age}";
        Installation.Preferences.SetInt(WizardKey, 1);
    }

    /// <summary>Ends the first start without asking, as for the youngest child, and goes home. Play scripts and tests begin this way.</summary>
    public void EndWizard()
    {
        if (Settings.UserAge == 0) Settings.UserAgeString = AvatarsScene.YoungestAge;
        OnAccountSceneDone();
        LoadHome(forceNotLoadSysScene: true);
    }

    void ShowFirstScreen()
    {
        // Preferences that can't be read yet hold the answers.
        bool isUnknown = Installation.Preferences.IsUnread;
        if (IsSetUpForClass || isUnknown) isShowingWizard = false;
        else if (Settings.UserAge < 1) isShowingWizard = true;
        if (isShowingWizard) ShowWizard();
        else ShowHome();
        if (isUnknown) StartSequence(AskForPupilLater());
    }

    /// <summary>
    /// Only the preferences tell that this is a computer of a class. Until they can be read nobody is chosen, and what is played counts for
    /// no pupil: so it doesn't wait for the end of a lesson.
    /// </summary>
    static IEnumerator<Wait> AskForPupilLater()
    {
        yield return Wait.Until(() => !Installation.Preferences.IsUnread);
        if (!User.IsClassUser || !User.IsCanceled) yield break;
        LoadHome(forceNotLoadSysScene: true);
        UsersScreen.Open(User.ActivCode);
    }

    /// <summary>On a computer of a class, the choice of a pupil takes the place of the question for the age.</summary>
    static bool IsSetUpForClass => !AppConfig.isAvatarsScene && AppConfig.EnableAgeSelector && LangSelectionScene.IsConfirmed
        && User.IsClassUser && User.isUsersListExist(User.ActivCode);

    void ShowWizard()
    {
        SetSceneNameAndSendEvent("HomeScene", isOverlay: false, isHidden: true);
        LoadHome_noClearScene();
        if (!AppConfig.isSubtitleBtn) Settings.SetFlag("hideHeaderText", true);
        if (!AppConfig.isAvatarsScene) LoadAccount();
        else if (AppConfig.isLangScene) LoadLangScene();
        else LoadAvatars();
    }

    void ShowHome()
    {
        SetSceneNameAndSendEvent("HomeScene", isOverlay: false, isHidden: false);
        BackController.Push(SceneType.Home);
        LoadHome_noClearScene();
        if (User.IsClassUser) UsersScreen.Open(User.ActivCode);
        else ShowWelcomeIfNeeded(isNotificationTap(), forceShow: false, isDelay: false, isShown =>
        {
            if (!isShown) RestartLesson();
        });
    }
}
