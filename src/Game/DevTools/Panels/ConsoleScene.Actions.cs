/*
 * Builds the column of buttons in the developer settings and carries out what they confirm.
 * AddActions places them from top to bottom, and a click opens a dialog through Ask, which runs
 * the chosen action and then refreshes the displayed preferences. Clearing the assets, returning
 * to the preloaded lessons and switching the server all go through ClearAllAssetsAndDoCleanup. The
 * server buttons are matched to the table of servers by index.
 */
using Quendrix.Models.Tasks;
using Server = Quendrix.Settings.ApiServerEnum;

namespace Quendrix;

/// <summary>
/// The buttons of the developer settings. Each asks first. In some dialogs the second button raises a warning, an error or an
/// exception on purpose, to try the log capture.
/// </summary>
public sealed partial class ConsoleScene
{
    const float ButtonWidth = 400, ButtonHeight = 44;

    static readonly (string Caption, Server Server)[] servers =
        [("Prod", Server.Production), ("Stage", Server.Staging), ("Test", Server.Testing), ("Local", Server.Local)];

    /// <summary>
    /// In the order of the servers table, one button for each entry. RefreshSwServBtns relies on
    /// this, so AddServerButtons may run only once for a scene.
    /// </summary>
    readonly List<ButtonS_UI> serverButtons = [];

    /// <summary>
    /// Both captions name what a click will do, not the present state, so they are read again after
    /// each switch.
    /// </summary>
    static string LoadFromCaption => Settings.LoadAllFromWeb ? "Load from storage" : "Load all from web";
    static string OnlineCaption => Settings.IsOffline ? "Go online" : "Go offline";

    /// <returns>The y of the last button's middle.</returns>
    float AddActions(SceneObject parent)
    {
        // Add moves down before it places a button, so the first middle is at -ButtonHeight / 2 -
        // 2 * padding.
        float y = ButtonHeight / 2 - padding;
        Add("SendLogs", "Send logs", _ => Ask("Send Logs", "This will send 3 last log files to QuenDrix server",
            Logs.UploadLogFiles, () => StartSequence(TestActualException())));
        Add("SendTestReport", "SendTestReport", _ => Ask("SendTestReport", "This will send AutoTest report files to QuenDrix server",
            () => AutoTest.SendCurrentAutoTestReport(AutoTest.isAllLangTested())));
        Add("ClearAssets", "Clear assets", _ => Ask("Clear assets", "This will clear all downloaded assets",
            ClearAllAssetsAndDoCleanup, () => Log.Error("Just a test error!!")));
        Add("ClearPrefs", "Clear preferences", _ => Ask("Clear preferences", "Danger! This will clear all your preferences",
            ClearPreferences, () => throw new InvalidOperationException("Just a test crash!!"), second: "Test Crash"));
        Add("ResetMigrateFlag", "Reset migrate flag", _ => Ask("Reset migrate flag", "All lesson scores will be migrated from the results",
            () => Settings.IsLvlBugMigrated = false));
        Add("ResetToPreloaded", "Reset to preloaded", _ => Ask("Unpack preloaded lessons", "This may overwrite some downloaded files",
            ClearAllAssetsAndDoCleanup, () => Log.Warning("Just a test warning!!")));
        // The row of server buttons takes one step of y like any other button, so the next Add
        // lands beneath it.
        AddServerButtons(parent, y -= ButtonHeight + padding);
        // The dialog's words are chosen at the click and the setting flips only on OK, after which
        // the button gets its new caption.
        Add("LoadFrom", LoadFromCaption, button => Ask(Settings.LoadAllFromWeb ? "Load from storage" : "Load from web",
            Settings.LoadAllFromWeb ? "All assets will be loaded from local storage" : "All assets will be downloaded from web.", () =>
            {
                Settings.LoadAllFromWeb = !Settings.LoadAllFromWeb;
                button.ButtonCaptionText = LoadFromCaption;
            }, kind: "info"));
        Add("OnlineOffline", OnlineCaption, button => Ask(OnlineCaption,
            Settings.IsOffline ? "You will go online" : "You’ll go into offline mode, nothing will be dowloaded.", () =>
            {
                Settings.IsOffline = !Settings.IsOffline;
                button.ButtonCaptionText = OnlineCaption;
            }));
        return y;

        // Each call lowers the y it shares with AddActions, so the order of the calls is the order
        // on the screen. The button is declared before it is created because its own click handler
        // passes it on; by the time of a click it is set.
        void Add(string name, string caption, Action<ButtonS_UI> click)
        {
            ButtonS_UI button = null!;
            button = DevUi.Button(parent, name, caption, new(0, y -= ButtonHeight + padding, -1), new(ButtonWidth, ButtonHeight),
                () => click(button));
        }
    }

    /// <summary>
    /// The first button runs onFirst and any other answer runs onSecond; without an onSecond it
    /// only closes the question.
    /// </summary>
    void Ask(string title, string text, Action onFirst, Action? onSecond = null, string second = "Cancel", string kind = "alert")
    {
        DialogM.Show(kind, title, text, ["OK", second]);
        DialogM.SubscribeToButtonClick((int pressed) =>
        {
            // Unsubscribing comes before the action, so an action that throws, as the test crash
            // does, leaves no old handler behind to answer the next dialog. In that case the
            // refresh below is skipped.
            DialogM.UnSubscribeToButtonClick();
            (pressed == 0 ? onFirst : onSecond)?.Invoke();
            UpdatePreferencesInfo();
        });
    }

    void AddServerButtons(SceneObject parent, float y)
    {
        // With four servers the step is 100, so the middles lie at -150, -50, 50 and 150, and each
        // button is 95 wide.
        float step = ButtonWidth / servers.Length;
        foreach (var (caption, server) in servers)
        {
            var place = new Vec3((serverButtons.Count + 0.5f) * step - ButtonWidth / 2, y, -1);
            serverButtons.Add(DevUi.Button(parent, "Switch" + caption, caption, place, new(0.95f * step, ButtonHeight), () =>
                Ask($"Switch to {caption} server", "Downloaded data will be erased and downloaded again",
                    () => SwitchServer(server), FetchLessons, kind: "warning")));
        }
        RefreshSwServBtns();
    }

    void RefreshSwServBtns()
    {
        // FindIndex gives -1 for a server that isn't in the table; the first entry then counts as
        // the current one. The current server's button is the one that is disabled.
        int current = Math.Max(0, Array.FindIndex(servers, entry => entry.Server == Settings.ApiServer));
        for (int i = 0; i < serverButtons.Count; i++) serverButtons[i].EnableButtonUI(i != current);
    }

    /// <summary>
    /// The order matters: the old server's data goes first, then the setting changes, and the fetch
    /// comes last so that it runs with the new server set and its files aren't erased.
    /// </summary>
    void SwitchServer(Server server)
    {
        ClearAllAssetsAndDoCleanup();
        Settings.ApiServer = server;
        RefreshSwServBtns();
        FetchLessons();
    }

    void FetchLessons() => mainScript.TryToUpdateLessonsJson(missingOldJson: true, force: true, callback: _ =>
    {
        // The answer may come after the scene is gone, and a sequence can't be started on a
        // destroyed object.
        if (this && !AppConfig.IsPartner) StartSequence(mainScript.GetLanguagesJsonIe());
    });

    static void ClearPreferences()
    {
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
        Installation.Preferences.DeleteAll();
        Task.ClearTasksViews();
    }

    /// <summary>
    /// Besides deleting, brings the screen in line: both score panels go to 0, and the log box may
    /// appear again after HIDE_Ex.
    /// </summary>
    static void ClearAllAssetsAndDoCleanup()
    {
        ClearAllAssets();
        StarScorePanel.instance?.SetScoreText(0, animate: true);
        DiamondScorePanel.instance?.SetScoreText(0, animate: true);
        LogConsoleLocal.Instance.HideOnSession = false;
    }

    /// <summary>Deletes every file of the data folder, results and scores too, and unpacks what ships with the game again.</summary>
    static void ClearAllAssets()
    {
        // Downloads stop first, so that none goes on writing into the folder that is about to be
        // emptied.
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
        backgrdMusicController.ResetPlayList();
        backgrdMusicController.ResetBackgroundMusic();
        Scores.InitTotalScores(isReset: true);
        Scores.InitLessonsScores(isReset: true);
        Lesson.ClearLessonsSizesInfo();
        Lesson.ClearAllCachedTimestamps();
        Lesson.Clear();
        Storage.Clear();
        // Clearing the storage takes the log files with it, so a new one is started at once; later
        // lines would otherwise go to a deleted file.
        Logs.InitLogsWriter();
        Localization.ResetTextsFilesLocalTs();
        Alphabet.ResetAllAlphabets();
        Settings.ClearSavedLessonVersions();
        Settings.ClearDownloadedAssetsInfo();
        Settings.ClearIconsDownloadedVersion();
        Settings.IconsDownloaded = false;
        if (AppConfig.EnableLocalNotification) Main.InitNotifications();
        mainScript.CancelUpdateLessonsJson();
        BackController.Clear();
        BackController.Push(SceneType.Settings);
        LogConsoleLocal.Instance.Clear();
        // Has to come after Storage.Clear, which would delete the unpacked files, and after the
        // resets of versions and download records.
        Storage.UnpackPreloaded();
        Task.ClearTasksViews();
        Storage.SaveMagicFileToSandbox();
    }

    /// <summary>
    /// Waiting three frames lets the exception arise in the running sequence and not inside the
    /// dialog's click handler. Index 123 is far beyond the four server buttons, so the list throws
    /// an ArgumentOutOfRangeException.
    /// </summary>
    IEnumerator<Wait> TestActualException()
    {
        for (int i = 0; i < 3; i++) yield return Wait.Frame;
        serverButtons[123].Enabled = false;
    }
}
