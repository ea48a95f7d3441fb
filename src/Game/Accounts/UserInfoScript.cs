using System.Globalization;
using Quendrix.Models;

namespace Quendrix;

/// <summary>Asks for the language, if none was confirmed, and then on a wheel how old the child is. The level follows from the age.</summary>
public class UserInfoScript : WizardPage
{
    const string NoAge = "-";
    const float WheelHeight = 390, WheelY = -20, ButtonPosZ = -12, SecondsBeforeNextHint = 3;

    static readonly string[] ageList = [.. Ages(3, 12), NoAge, .. Ages(13, 49), "50+", NoAge];

    static UserInfoScript? instance;

    readonly int cantReadTresholdAge = Features.GetInt("cantReadMaxAge", 5);
    ButtonS_UI buttonOk = null!, languageBtn = null!;
    WheelAiming? wheel3d;
    CantReadPanel? cantReadPanel;
    Sequence? hint;
    string sAgeLast = "";
    int levelAtOpening;
    bool isFirstAge, _loaded;

    /// <summary>On this visit: the automatic test changes the language once, and then goes on.</summary>
    bool isLanguageChosen;

    public static UserInfoScript Instance => instance ? instance : instance = Create<UserInfoScript>("UserInfoScript");

    /// <summary>0 while the wheel shows none.</summary>
    int Age => int.TryParse(wheel3d?.strSelected.Replace("+", ""), CultureInfo.InvariantCulture, out int age) ? age : 0;

    public void InitScene()
    {
        Begin("AgeQuestionText");
        (isFirstAge, levelAtOpening) = (Settings.UserAge == 0, Settings.LevelOfDifficulty);
        var place = new Vec3(-180, 7 * padding - ScreenHeight / 2, ButtonPosZ);
        languageBtn = ButtonS_UI.CreateButtonS(Object, place, TaskUtils.GetLangFlagTexture(Settings.Language), true,
            new(10 * padding, 6.8f * padding))
            .Named("LanguageButton", () => AskLanguage(LoadLangScene(Object)));
        buttonOk = ButtonS_UI.CreateButtonS(Object, place.WithX(-place.X), ButtonTypes.Forward, new(96, 96), ButtonColors.Red, borderWidth: 10)
            .Named("ButtonOk", SaveData);
        _loaded = true;
        if (AppConfig.EnableAgeSelector && LangSelectionScene.IsConfirmed) SetAgeControl();
        else AskLanguage(LangSelectionScene.CreateSceneInstance(Object));
    }

    /// <summary>Goes on when the language screen returns.</summary>
    public void InitObjects()
    {
        if (!_loaded) return;
        SetButtonLgImage();
        WriteTexts();
        if (!AppConfig.EnableAgeSelector) mainScript.EndWizard();
        else if (!wheel3d) SetAgeControl();
        else AnimHelper(Settings.isAutoTest ? 0.5f : 5, moveWheel: Age == 0);
    }

    protected override void OnEnable() => Localization.TextsCame += WriteTexts;

    protected override void OnDisable() => Localization.TextsCame -= WriteTexts;

    void WriteTexts()
    {
        if (!_loaded) return;
        Title.text = Localization.Translate("AgeQuestionText");
        cantReadPanel?.ShowNote();
    }

    public void SetButtonLgImage() => languageBtn.SetCustomIcon = TaskUtils.GetLangFlagTexture(Settings.Language);

    /// <summary>After a while the hand turns the wheel, or points at the button. It takes the place of the hint that was to come.</summary>
    public void AnimHelper(float delay, bool moveWheel)
    {
        hint?.Stop();
        hint = StartSequence(Show());

        IEnumerator<Wait> Show()
        {
            yield return Wait.Seconds(delay);
            if (Settings.isAutoTest && Age == 0) wheel3d!.SetPoint(ageList[0]);
            else if (Settings.isAutoTest) HandHelper.PointAt(isLanguageChosen || isFirstAge ? buttonOk.Object : languageBtn.Object);
            else if (!moveWheel) HandHelper.PointAt(buttonOk.Object);
            // Without an age there is no way on, so the hand comes again.
            else while (Age == 0)
            {
                yield return Wait.For(wheel3d!.ShowHandHelper());
                yield return Wait.Until(() => !HandHelper.isAnimation);
                yield return Wait.Seconds(SecondsBeforeNextHint);
            }
        }
    }

    static IEnumerable<string> Ages(int from, int to) =>
        Enumerable.Range(from, to - from + 1).Select(age => age.ToString(CultureInfo.InvariantCulture));

    void AskLanguage(LangSelectionScene screen)
    {
        languageBtn.ResetScale();
        screen.onSwitchLanguage = () => isLanguageChosen = true;
        Object.Active = false;
    }

    void SetAgeControl()
    {
        wheel3d = WheelAiming.CreateNewInstance("WheelMesh", Object, new(WheelHeight, 80, WheelHeight), new(0, 0, 90), isArrows: true,
            Assets.Picture("Materials/LineMeter3"));
        wheel3d.Object.LocalPosition = new(0, WheelY, -20);
        wheel3d.CreatePointsW(18, ageList, new(0, 0, 0, 0.7f), 36, pointZoomFactor: 1.6f, isClickablePoint: true);
        cantReadPanel = CantReadPanel.Create(Object, new(0, WheelY + WheelHeight / 2 - 100, -9));
        sAgeLast = ageList.Contains(Settings.UserAgeString) ? Settings.UserAgeString : NoAge;
        wheel3d.SetToItemIdx(Array.IndexOf(ageList, sAgeLast));
        wheel3d.SubscribeOnSelectItem(_ => ShowAge(secondsBeforeSwipe: 3));
        buttonOk.EnableButtonUI(Age > 0);
        ShowAge(secondsBeforeSwipe: 0);
    }

    void ShowAge(float secondsBeforeSwipe)
    {
        cantReadPanel!.Show(Age >= 1 && Age <= cantReadTresholdAge);
        // The hand's own demonstration turns the wheel too.
        if (HandHelper.isAnimation && !Settings.isAutoTest) return;
        AnimHelper(Settings.isAutoTest ? 0.5f : Age > 0 ? 5 : secondsBeforeSwipe, moveWheel: Age == 0);
    }

    protected override void OnLateFrame()
    {
        if (!wheel3d) return;
        if (wheel3d.PointButtons.Count(point => point.IsUpCheckOnce) > 0 && !wheel3d.IsWheelDrag) SaveData();
        if (!this || wheel3d.isAnimating || wheel3d.IsHeldByHand || wheel3d.strSelected == sAgeLast) return;
        sAgeLast = wheel3d.strSelected;
        if (Age > 0) Settings.LevelOfDifficulty = Settings.GetLevelOfDifficultyFromAge(Age);
        buttonOk.EnableButtonUI(Age > 0);
    }

    void SaveData()
    {
        if (Age == 0) return;
        string age = Settings.UserAgeString = wheel3d!.strSelected;
        if (age != sAgeLast) Settings.LevelOfDifficulty = Settings.GetLevelOfDifficultyFromAge(Age);
        Dbg.Log("Age = " + age);
        Account.Current.age = Age;
        if (Backend.HasServer) Account.Current.Synchronize(() => Dbg.Log("The account is synchronized."), (_, _) => { });
        bool cantRead = cantReadPanel!.CantRead && Age <= cantReadTresholdAge;
        Settings.SetFlag("cant_read", cantRead);
        Settings.SetFlag("hideHeaderText", cantRead);
        var answer = new Dictionary<string, object> { ["age"] = age };
        if (cantRead) answer["cantRead"] = true;
        Finish("WizardAge", answer);
        if (isFirstAge && !Settings.isAutoTest) DifficultySelector.Instance?.ShowInfoBubble(Settings.LevelOfDifficulty, isIntro: true);
    }

    /// <summary>The level follows the wheel at once, so it may have changed whichever way the page is left.</summary>
    protected override void OnDestroy()
    {
        if (_loaded && mainScript && levelAtOpening != Settings.LevelOfDifficulty) HomeScene.RefreshIconsUponLevelChanged();
    }
}
