using Quendrix.Models;
using Quendrix.Scenes;
using Quendrix.Utils;

namespace Quendrix;

/// <summary>
/// Music and sound, and what grown-ups can set. Holding the music button for three seconds switches developer mode, and holding the
/// sound button the automatic test.
/// </summary>
public class SettingsScene : MenuScreen
{
    const float SwitchSide = 96, CaptionHeight = 34;

    // A box that came up ticked stays until the screen is left, also where the feature file hides it: somebody has to untick it.
    readonly bool wasTeacher = IsTeacherMode, wasUnlocked = Settings.HasFlag(Settings.UnlockAllLessons);

    CheckBoxWithLabel fullscreen = null!;

    public static SettingsScene CreateSceneInstance(string title)
    {
        var screen = new SceneObject("SettingsScene", objectsTrf).Add<SettingsScene>();
        screen.Build(title, ButtonTypes.Home);
        return screen;
    }

    public override void GoBack() => LoadHome(forceNotLoadSysScene: true);

    protected override bool FillsPage => true;

    protected override void Fill()
    {
        AddSwitches(NextRow(Grown(SwitchSide) + CaptionHeight + RowGap) + new Vec3(0, CaptionHeight / 2, 0));
        if (AppConfig.isLangScene) AddButton("Language", ButtonTypes.Flag, () => LoadLangScene());
        if (PlatformAPIs.HasReminders && Lesson.IsSystemSceneExist(SystemLesson.NotifyScene))
            AddButton("Notifications", ButtonTypes.Notify, OpenReminders);
        if (AppConfig.EnablePaperCourseButton && !Features.HasFlag("hidePaper") && Lesson.IsSystemSceneExist(SystemLesson.PaperScene))
            AddButton("PaperLessons", ButtonTypes.Paper, OpenPaperLessons);
        if (!AppConfig.EnableInfoButton) AddButton("HowToPlay", ButtonTypes.Question, LoadHowToPlay);
        if (Storage.HasResultsHost && !User.IsClassUser) AddButton("ClassCode", ButtonTypes.Key, () => Captcha.AskBefore(ClassCodeDialog.Open));
        AddForTeachers();
        if (AppConfig.isAdventureMode && (wasUnlocked || !Features.HasFlag("hidePartnerCheckboxInSettings")) && (!User.IsClassUser || User.IsTeacher))
            AddCheckBox(Settings.UnlockAllLessons, _ => { });
        AddDisplay();
        if (Backend.HasServer || Lesson.ClearableLessons.Any())
            AddButton("ClearDiskTitle", ButtonTypes.Clean, () => ClearAssets.CreateInstance(objectsTrf).ShowClearCacheDialog());
        if (Backend.HasServer) AddButton("ResultsMail", ButtonTypes.Send, () => Captcha.AskBefore(ResultsMailDialog.Open));
        if (Backend.HasServer) AddButton("ReportBug", ButtonTypes.Bug, ReportDialog.OpenBugReport);
        if (DonateScene.Address != "" && !Features.HasFlag("hideSupportUsBtn")) AddButton("SupportUs", ButtonTypes.Donate, LoadDonateScene);
        if (Settings.isDeveloperMode)
            AddButton("DeveloperSettings", ButtonTypes.Settings, () => LoadSettings(true), "Developer settings", ButtonColors.Brown);
        AddButton("ExitFromApp", ButtonTypes.CloseApp, () => PlatformAPIs.ExitFromApp(false));
    }

    void AddSwitches(Vec3 middle)
    {
        float side = Grown(SwitchSide);
        var (size, apart) = (new Vec2(side, side), new Vec3(0.75f * side, 0, 0));
        AddCaption("MusicSwitch", -1);
        AddCaption("EffectsSwitch", 1);
        var music = MusicButtonController.CreateInstance(Rows, size, middle - apart);
        music.SubscribeOnSwitchState(isOn => SwitchMusicPlayback(isOn, false));
        music.OnVeryLongPress = () => SwitchTool(Settings.isDeveloperMode, SwitchDeveloperMode);

        var sound = ButtonS_UI.CreateButtonS(Rows, middle + apart, SoundIcon, size, ButtonColors.Red);
        sound.EnableButtonEffect(Settings.SoundOn);
        sound.Named("Sound", () =>
        {
            if (sound.isVeryLongPress)
            {
                SwitchTool(Settings.isAutoTest, SwitchAutoTest);
                return;
            }
            Settings.SoundOn = !Settings.SoundOn;
            sound.ButtonType = SoundIcon;
            sound.EnableButtonEffect(Settings.SoundOn);
        });

        void AddCaption(string key, int at) => UTextCreate.CreateFitted(Rows, key, Localization.Translate(key), new(1.4f * side, CaptionHeight),
            middle + at * apart - new Vec3(0, (side + CaptionHeight) / 2, 1), maxSize: 26, ColorUtils.Ink, FontStyle.Bold, minSize: 14);
    }

    static ButtonTypes SoundIcon => Settings.SoundOn ? ButtonTypes.SoundOn : ButtonTypes.SoundOff;

    void AddDisplay()
    {
        var (ground, size) = (ColorUtils.buttonColors[ButtonColors.Brown], new Vec2(RowWidth, Grown(RowHeight)));
        fullscreen = CheckBoxWithLabel.CreateObj("FullScreen", Rows, size, Localization.Translate("FullScreen"), ground);
        fullscreen.Object.LocalPosition = NextRow();
        if (DisplayChoice.IsFullscreen) fullscreen.Check();
        fullscreen.SubscribeToToggleCheck(isTicked =>
        {
            if (DisplayChoice.IsFullscreen != isTicked) DisplayChoice.IsFullscreen = isTicked;
        });
        PictureShapeRow.Create(Rows, NextRow(), size, ground);
    }

    /// <summary>F11 switches the full screen, too.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (fullscreen.IsCkecked != DisplayChoice.IsFullscreen) fullscreen.ToggleCheck();
    }

    void AddForTeachers()
    {
        if (AppConfig.EnableTeacherMode && (wasTeacher || !Features.HasFlag("disableTeacherMode")) && !User.IsClassUser)
            AddCheckBox(Settings.TeacherMode, SetTeacherMode);
        if (IsTeacherMode && Features.GetString("urlTeachersStat", "") is not "" and var address)
            AddButton("TeachersStatistics", ButtonTypes.Stat, () => Captcha.AskBeforeLink(address));
    }

    /// <summary>Ticking it passes the adult gate.</summary>
    void AddCheckBox(string flag, Action<bool> changed)
    {
        var ground = ColorUtils.buttonColors[ButtonColors.Brown];
        var box = CheckBoxWithLabel.CreateObj(flag, Rows, new(RowWidth, Grown(RowHeight)), Localization.Translate(flag), ground);
        box.Object.LocalPosition = NextRow();
        if (Settings.HasFlag(flag)) box.Check();
        box.SubscribeToToggleCheck(isTicked =>
        {
            if (isTicked) Captcha.AskBefore(() => Set(true));
            Set(false);
        });

        void Set(bool isOn)
        {
            if (Settings.HasFlag(flag) != isOn)
            {
                Settings.SetFlag(flag, isOn);
                changed(isOn);
            }
            if (this) Refill();
        }
    }

    static void SetTeacherMode(bool isOn)
    {
        InitMode();
        Account.Current.role = isOn ? Account.Role.teacher : Account.Role.child;
        Settings.PlayerRole = Account.Current.role.ToString();
        NeedIconsLabelUpdate = true;
    }

    void OpenReminders()
    {
        if (PlatformAPIs.RequestReminders())
        {
            LoadNotifyScene();
            return;
        }
        Refill();
        MessageBox.Show(Localization.Translate("pleaseEnablePush"), Localization.Translate("Notifications"));
    }

    static void OpenPaperLessons()
    {
        PaperScene.ByButtonMode = true;
        LoadPaperScene();
    }

    /// <summary>Children hold buttons down, too: switching a tool on passes the adult gate.</summary>
    static void SwitchTool(bool isOn, Action flip)
    {
        if (isOn) flip();
        else Captcha.AskBefore(flip);
    }

    void SwitchDeveloperMode()
    {
        Settings.DeveloperMode = !Settings.isDeveloperMode;
        DevPanel.CreateIfWanted();
        Main.OnFeaturesUpdate();
        if (this) Refill();
    }

    static void SwitchAutoTest()
    {
        Settings.AccelerateTest = !Settings.isAutoTest;
        AutoTest.SwitchAutoTest(!Settings.isAutoTest);
        DevPanel.CreateIfWanted();
    }
}
