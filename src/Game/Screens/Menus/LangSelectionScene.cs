/*
 * Lists the available languages as rows named by their code, followed by those still to come,
 * which can only be wished for. A tap on an available one goes through SetNewLanguage, which
 * switches at once, and CloseWhenReady, which waits for texts and lessons; going back goes through
 * Close. Both end in Return, which picks the next screen. The flag isClosing is shared by both
 * ways, so that only the first tap counts.
 */
namespace Quendrix;

/// <summary>The languages that the game speaks, each with its flag and in its own words, and those that are still being made.</summary>
public class LangSelectionScene : MenuScreen
{
    public const string ConfirmedKey = "IsLanguageConfirmed";
    const string SceneName = "LangScene";
    const float CloseSeconds = 0.3f, LongestForTexts = 3, FlagRow = 96, PictureHeight = 200;

    SceneObject? previous;
    bool isClosing;

    /// <summary>Called after a language was chosen.</summary>
    public Action? onSwitchLanguage;

    public static bool IsConfirmed => Installation.Preferences.GetInt(ConfirmedKey) > 0;

    /// <summary>
    /// Only the first-start wizard holds the user here, and only until a language has been
    /// confirmed.
    /// </summary>
    static bool CanGoBack => IsConfirmed || !mainScript.isShowingWizard;

    /// <param name="previous">The screen that it returns to; the settings when null.</param>
    public static LangSelectionScene CreateSceneInstance(SceneObject? previous = null)
    {
        var screen = new SceneObject(SceneName, objectsTrf).Add<LangSelectionScene>();
        screen.previous = previous;
        screen.Build(Localization.Translate("Language"), CanGoBack ? ButtonTypes.Backward : ButtonTypes.NoIcon);
        if (Settings.isAutoTest) screen.After(1, screen.TapNextLanguage);
        else if (!CanGoBack) screen.After(5, () => screen.PointAt(Settings.Language));
        return screen;
    }

    protected override void OnEnable() => Localization.FlagsCame += ShowFlags;

    /// <summary>
    /// The event is static and would otherwise keep calling a screen that is gone.
    /// </summary>
    protected override void OnDisable() => Localization.FlagsCame -= ShowFlags;

    /// <summary>The flags come one by one, perhaps while a finger is on the list, so the list is built anew only for a new language.</summary>
    void ShowFlags()
    {
        string[] codes = [.. Localization.GetAvailableLangShortCodes(), .. Localization.Coming.Select(language => language.shortCode)];
        // A code without a row means that a language was added. Otherwise each row exists, and
        // AddRow gave it a "Flag", which is what the lookups below rely on.
        if (codes.Any(code => !Rows.Find(code))) Refill();
        else
            foreach (string code in codes) Rows.Find(code)!.Find("Flag")!.Get<MeshVisual>()!.Picture = TaskUtils.GetLangFlagTexture(code);
    }

    public void SetNewLanguage(string code)
    {
        if (isClosing) return;
        bool isNew = code != Settings.Language;
        PlatformAPIs.ResetLangNotifIfNeed(code);
        // Unpacking is left out here, because CloseWhenReady does it aside while this screen can
        // still show a waiting ring.
        Settings.switchToLanguage(code, isInitScores: true, isUnpacking: false);
        onSwitchLanguage?.Invoke();
        // Tapping the language that is already set confirms it too.
        Installation.Preferences.SetInt(ConfirmedKey, 1);
        if (isNew)
        {
            // Home and the way back belong to the old language. The stack is started afresh with
            // the screen that Return leads to or that lies below it.
            HomeScene.DestroyInstance();
            BackController.Clear();
            BackController.Push(previous ? SceneType.UserInfo : SceneType.Home);
        }
        StartSequence(CloseWhenReady(code, isNew));
    }

    /// <summary>The next screen is built with the lessons of the chosen language, and with its texts, if they come soon.</summary>
    IEnumerator<Wait> CloseWhenReady(string code, bool isNew)
    {
        isClosing = true;
        // Without a server there is nothing to wait for, so the texts count as here from the
        // start.
        bool areTextsHere = !DownloadScript.IsServerReachable;
        if (isNew) Unpack();
        if (!areTextsHere) Localization.RefreshAppTextsFileMaybe(code, () => areTextsHere = true);
        // Gives quick texts and unpacking time to finish, so that the ring appears only when the
        // wait is longer.
        yield return Wait.Seconds(CloseSeconds);
        if (!areTextsHere || isLoadingProcess) ShowWaiting(code);
        // Texts get 2.7 more seconds, 3 in all, and are then done without. The wait for unpacking
        // below has no limit, since the next screen needs those lessons.
        yield return Wait.Until(() => areTextsHere, LongestForTexts - CloseSeconds);
        yield return Wait.Until(() => !isLoadingProcess);
        Return();
    }

    static void Unpack()
    {
        // Must be on before the work starts aside, or the coroutine could find nothing loading and
        // go on too early.
        ActivateLoadingProcess();
        Aside.Do(() =>
        {
            try { Storage.UnpackPreloaded(); }
            finally { StopLoadingProcess(); }
        });
    }

    public override void GoBack()
    {
        if (CanGoBack) Close();
    }

    protected override void Fill()
    {
        var (codes, coming) = (Localization.GetAvailableLangShortCodes(), Localization.Coming);
        // The picture is shown only if more than 400 stays free. With a view of 1200 and a gap of
        // 10, seven rows take 742 and leave 458, so it is shown; eight leave 352, so it is not.
        if (scrollViewSize.Y - (codes.Length + coming.Length) * (FlagRow + RowGap) > 2 * PictureHeight)
        {
            NextRow(RowGap);
            AddPicture("Textures/rookie", PictureHeight);
            NextRow(RowGap);
        }
        foreach (string code in codes)
        {
            var row = AddRow(code, Localization.NameOf(code), code == Settings.Language ? ButtonColors.Green : ButtonColors.Blue,
                () => SetNewLanguage(code));
            if (code == Settings.Language) AddAtEnd(row, "checkMarkIcon");
        }
        foreach (var language in coming)
            AddRow(language.shortCode, $"{language.localizedName} · {soonStr}", ButtonColors.Gray, () => AskForWish(language));
    }

    /// <summary>
    /// The code becomes the row's name, by which ShowFlags, ShowWaiting and PointAt find it again.
    /// </summary>
    SceneObject AddRow(string code, string name, ButtonColors color, Action press)
    {
        var row = ButtonS_UI.CreateButtonS(Rows, NextRow(FlagRow), ButtonTypes.NoIcon, new(RowWidth, FlagRow), color).Named(code, press)
            .Object;
        var flag = MeshVisual.Create("Flag", row, Mesh.Quad(new(84, 56), 0.3f), TaskUtils.GetLangFlagTexture(code));
        flag.Object.LocalPosition = new(74 - RowWidth / 2, 4, -1);
        UTextCreate.CreateFitted(row, "Name", name, new(RowWidth - 210, 64), new(24, 4, -1), 38, Color.White, FontStyle.Bold);
        return row;
    }

    void AddAtEnd(SceneObject row, string icon) =>
        Sprite.Create("Current", row, UiSprites.Icons, icon).Object.LocalPosition = new(RowWidth / 2 - 48, 4, -1);

    /// <summary>On the row that was chosen.</summary>
    void ShowWaiting(string code)
    {
        // The language has been switched by now, so the new rows mark the chosen one as current.
        // Its check mark then gives way to the ring.
        Refill();
        if (Rows.Find(code) is not { } row) return;
        row.Find("Current")?.Destroy();
        var ring = SimpleTimer.CreateInstance(row);
        (ring.LocalPosition, ring.LocalScale) = (new(RowWidth / 2 - 52, 4, -2), new(0.5f, 0.5f, 1));
        UiSprites.CreateRounded("Plate", ring, "128x128_circle", new(112, 112), Color.White).Object.LocalPosition = new(0, 0, 1);
    }

    static void AskForWish(Language language)
    {
        // The tap itself is passed on with false, before the question; only a yes passes true.
        PlatformAPIs.WishLanguage(language.shortCode, false);
        DialogM.AskYesOrNo(language.localizedName, Localization.Translate("WouldYouLikeLanguage"),
            () => PlatformAPIs.WishLanguage(language.shortCode, true));
    }

    void TapNextLanguage()
    {
        var codes = Localization.GetAvailableLangShortCodes();
        // Once confirmed, it steps to the next language and wraps round: at index 2 of three
        // codes, (2 + 1) % 3 gives the first. Before that it points at the current one.
        PointAt(codes[(Array.IndexOf(codes, Settings.Language) + (IsConfirmed ? 1 : 0)) % codes.Length]);
    }

    void PointAt(string code)
    {
        if (isClosing || Rows.Find(code) is not { } row) return;
        viewHeight = scrollViewSize.Y;
        ScroolToPos(row.LocalPosition.Y);
        HandHelper.PointAt(row);
    }

    void Close()
    {
        if (isClosing) return;
        isClosing = true;
        After(CloseSeconds, Return);
    }

    /// <summary>The settings open screens that belong to the lessons. Home, which reads them too, comes later.</summary>
    static void TakeOverLanguage()
    {
        string language = Settings.Language;
        // Nothing to do if the lessons are already in this language. With no lessons at all the
        // comparison fails, and they are read.
        if (Lesson.GetLessonByIndex(0)?.language == language) return;
        // If the catalogue can't be read, the lessons are cleared rather than left in the old
        // language.
        if (!Lesson.InitializeLessonsFromJson(Storage.CatalogueOf(language), forceLessonRefresh: true)) Lesson.Clear();
        // The reminders that are to come were written in the old one.
        Main.ScheduleNotification();
    }

    void Return()
    {
        Object.Destroy();
        if (Main.lastActiveScene == SceneName) UnloadTopScene();
        // After a new language the stack was rebuilt without this screen, so an entry is popped
        // only if it is really this one.
        if (BackController.scenesList is [{ type: SceneType.Language }, ..]) BackController.Pop();
        // An age of 0 means that none is set; the avatars come first then, if the configuration
        // has them and no age selector.
        if (Settings.UserAge == 0 && AppConfig.isAvatarsScene && !AppConfig.EnableAgeSelector) LoadAvatars();
        else if (!previous)
        {
            TakeOverLanguage();
            LoadSettings(false);
        }
        else
        {
            previous.Active = true;
            // Builds the contents of the previous screen again, as they were made before the
            // language could change.
            previous.Get<UserInfoScript>()?.InitObjects();
        }
    }
}
