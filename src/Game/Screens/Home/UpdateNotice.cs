namespace Quendrix;

/// <summary>Tells the family that there is a newer game. No notice keeps the child from playing.</summary>
public static class UpdateNotice
{
    /// <summary>The version is to be tested when the home screen is shown next.</summary>
    public static bool IsWanted;

    static bool wasOffered;

    public static void ShowIfWanted()
    {
        if (!IsWanted || DialogM.isShown() || !QuendrixController.mainScript.didMainStartCompletedWithHome) return;
        IsWanted = false;
        if (!AppConfig.isCheckForUpdateVersion) return;
        if (Settings.isMustUpdate()) Tell("MustUpdate");
        else if (Settings.isMayUpdate() && !wasOffered)
        {
            wasOffered = true;
            Tell("MayUpdate");
        }
    }

    public static void TellOfLesson(string minAppVersion)
    {
        if (Settings.isVerLessonNotify(minAppVersion))
            DialogM.Show("info", "", Localization.Translate("LessonNotPublish"), [Localization.Translate("OK")]);
        else Tell("LessonNeedsUpdate");
    }

    static void Tell(string key)
    {
        string store = PlatformAPIs.AppUpdatePage, ok = Localization.Translate("OK");
        DialogM.Show("info", Localization.Translate("NewVersion"), Localization.Translate(key),
            store == "" ? [ok] : [ok, Localization.Translate("GetUpdate")]);
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.Destroy();
            if (answer == 1) Captcha.AskBeforeLink(store);
        });
    }
}
