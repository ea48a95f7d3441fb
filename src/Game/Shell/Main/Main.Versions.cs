namespace Quendrix;

/// <summary>Notices a new installation and a new version, and brings over what older versions stored.</summary>
public partial class Main
{
    const string VersionKey = "app_version", FirstVersionKey = "first_install_app_version";

    public bool isFreshAppInstall, isFreshAppUpdate;

    /// <summary>The version that ran here last; empty when that is unknown.</summary>
    public string oldVersion = "";

    void UpdateAppLifecycleFlags()
    {
        var stored = Installation.Preferences;
        oldVersion = stored.GetText(VersionKey);
        // The preferences may be lost. Results prove that the game was played here.
        isFreshAppInstall = oldVersion == "" && !HasResults();
        isFreshAppUpdate = oldVersion != "" && oldVersion != Settings.APP_VERSION;
        if (oldVersion == Settings.APP_VERSION) return;
        if (oldVersion == "" && !stored.Exists(FirstVersionKey)) stored.SetText(FirstVersionKey, Settings.APP_VERSION);
        stored.SetText(VersionKey, Settings.APP_VERSION);
        if (Settings.isDevApp) Settings.DeveloperMode = true;
    }

    static bool HasResults() => Installation.Data.List("/results", "lesson-*.json").Count > 0;

    void MigrateVersion()
    {
        Dbg.Log($"This is version {Settings.APP_VERSION}; the last one was {oldVersion}.");
        var old = new LessonVersion(oldVersion);
        if (!new LessonVersion("2.0.85").EqualsOrLessThan(old))
        {
            Settings.DeveloperMode = false;
            foreach (int lesson in (int[])[80, 81, 82, 55, 62, 66])
                foreach (var language in Localization.availableLangShortCodes.Take(2))
                    Lesson.SetAndSaveAssetsDownloadedForLang(lesson, language, false);
        }
        if (oldVersion is "2.0.286" or "2.0.287" or Settings.APP_VERSION_CHRISTMAS18_RELEASE)
            lessonsFinished.TakeBack(lessonsDoneMost, totalLessonsDone);
    }

    /// <summary>Scores and lists from the time before they had files of their own.</summary>
    IEnumerator<Wait> MigrateData()
    {
        if (!Settings.IsScoresMigrated || !Settings.IsLvlBugMigrated)
        {
            bool isWhole = !Settings.IsScoresMigrated;
            bool isOver = false;
            this.StartThrowingSequence(Scores.MigrateAllFromLessons(isWhole), failure =>
            {
                isOver = true;
                // The next start tries again.
                if (failure != null) Dbg.LogWarning($"The scores can't be brought over: {failure}");
                else Settings.IsScoresMigrated = Settings.IsLvlBugMigrated = true;
            });
            yield return Wait.Until(() => isOver);
        }
        if (Installation.Preferences.Exists("lessons-published")) Settings.MigratePublishedLessons();
        if (Installation.Preferences.Exists("assets-downloaded-for")) Settings.MigrateLessonAssetsDownloaded();
    }

    /// <summary>Marks the data folder, so that a later start notices when the system wiped it.</summary>
    void CheckStorage()
    {
        if (isFreshAppInstall) Settings.IsScoresMigrated = Settings.IsLvlBugMigrated = true;
        if (isFreshAppInstall || isFreshAppUpdate && Storage.DirectoryExists("/api"))
        {
            Storage.SaveMagicFileToSandbox();
            isSandboxExist = true;
            return;
        }
        isSandboxExist = Storage.CheckSandboxExist();
        if (isSandboxExist) return;
        Dbg.LogDevWarning($"The data folder was wiped: {Storage.directory}", "Sandbox is lost!", "sandbox");
        Storage.SaveMagicFileToSandbox();
    }
}
