using System.Globalization;

namespace Quendrix;

/// <summary>The child who plays: the language, the age and the level that follows from it.</summary>
public static partial class Settings
{
    const int HighestLevel = 4;

    static string language = "", playerRole = "";
    static int? userAge;

    /// <summary>The short code. Before the languages are loaded it is the default one, and nothing is stored yet.</summary>
    public static string Language
    {
        get
        {
            if (language != "") return language;
            language = Store.GetText("language");
            if (language != "") return language;
            if (!Localization.IsLanguagesInit) return Localization.DefaultLanguage;
            SetLanguage(Localization.FindClosestMatchingLanguage(Localization.GetSystemLanguage()));
            return language;
        }
        set
        {
            if (Localization.IsLanguageAcceptable(value)) SetLanguage(value);
            else Dbg.LogWarning($"Failed to set `{value}` as app language.");
        }
    }

    public static string LanguageFullCode => Localization.ToFullCode(Language);

    static void SetLanguage(string code)
    {
        language = code;
        Store.SetText("language", code);
        Localization.currentCultureInfo = Localization.GetSpecificCulture(code);
    }

    /// <param name="isUnpacking">False leaves it to the caller to unpack the language's lessons, which can take seconds.</param>
    public static void switchToLanguage(string newLanguage, bool isInitScores, bool isUnpacking = true)
    {
        if (newLanguage == Language) return;
        Scores.SaveScoreJsonToLocal();
        Main.SendEvent("languageChanged", new()
        {
            ["oldLanguage"] = Language,
            ["newLanguage"] = newLanguage,
            ["osLanguage"] = PlatformAPIs.getLocale(),
            ["syslanguage"] = Localization.GetSystemLanguage(),
        });
        Language = newLanguage;
        if (isInitScores) Scores.InitTotalScores();
        if (isAutoTest) Quendrix.AutoTest.OnChangeLanguage();
        Localization.SafeInit(newLanguage, "", 0);
        Main.OnFeaturesUpdate();
        if (isUnpacking) Storage.UnpackPreloaded();
        QuendrixController.InitFont();
        EncourageData.ResetEncourageData();
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
        if (LessonIconController.iconOptimResolutionDnld.Count == 0
            && Storage.DeSerealizeListInResult(Storage.iconsFullResDnldFileName, newLanguage, out List<string> icons))
            LessonIconController.iconOptimResolutionDnld.AddRange(icons);
    }

    /// <summary>True when the language had to be changed.</summary>
    public static bool IfLangNotAcceptableSwitchToDefault()
    {
        if (Localization.IsLanguageAcceptable(Language)) return false;
        switchToLanguage(Localization.DefaultLanguage, true);
        return true;
    }

    /// <summary>The number in the catalogue's file name; not the difficulty.</summary>
    public static int Level
    {
        get
        {
            var stored = Store.GetText("level", "1");
            if (!int.TryParse(stored, CultureInfo.InvariantCulture, out int level))
            {
                Dbg.LogWarning($"Level was saved not in correct format, error: “{stored}”.");
                Level = 1;
                return 1;
            }
            if (level is >= 0 and <= HighestLevel) return level;
            Dbg.LogWarning("Level is not in correct range.");
            return 1;
        }
        set
        {
            if (value is >= 0 and <= HighestLevel) Store.SetText("level", Number(value));
            else Dbg.LogWarning($"Only levels from 0 to {HighestLevel} are allowed.");
        }
    }

    /// <summary>From 0, the easiest. Follows from the age until somebody chooses it.</summary>
    public static int LevelOfDifficulty
    {
        get
        {
            var stored = Store.GetText("level_diff");
            if (stored == "") LevelOfDifficulty = GetLevelOfDifficultyFromAge(UserAge);
            int level = ParseOrZero(Store.GetText("level_diff"));
            return Math.Clamp(level, 0, Math.Max(0, Features.difficultyLevelsWithUniversal - 1));
        }
        set => Store.SetText("level_diff", Number(value));
    }

    /// <summary>A child that is as old as a level's highest age still belongs to that level.</summary>
    public static int GetLevelOfDifficultyFromAge(int age)
    {
        var highestAges = Features.levelMaxAge ?? [];
        int levels = Math.Min(Features.difficultyLevels, highestAges.Length);
        int level = 0;
        while (level < levels && highestAges[level] < age) level++;
        return ShowUniversalLevel ? level : Math.Min(level, Features.difficultyLevels - 1);
    }

    /// <summary>One more level, for developers, that shows all lessons.</summary>
    public static bool ShowUniversalLevel => isDeveloperMode;
    public static bool IsUniversalLevel => ShowUniversalLevel && LevelOfDifficulty + 1 == Features.difficultyLevelsWithUniversal;

    /// <summary>A number that may end in "+".</summary>
    public static string UserAgeString
    {
        get => Store.GetText("age");
        set
        {
            Store.SetText("age", value);
            userAge = null;
        }
    }

    /// <summary>0 while it is unknown.</summary>
    public static int UserAge => userAge ??= Math.Max(0, ParseOrZero(UserAgeString.Replace("+", "")));

    public static string PlayerRole
    {
        get => playerRole == "" ? playerRole = Store.GetText("PlayerRole", "child") : playerRole;
        set
        {
            playerRole = value;
            if (value != "") Store.SetText("PlayerRole", value);
        }
    }

    public static string BibleTranslation => Language switch
    {
        "en" => OneOf("NIV", "KJV"),
        "ru" => OneOf("RST", "MBO"),
        _ => "UNKNOWN",
    };

    static string OneOf(string usual, string other) =>
        Store.GetText("bible-translation-" + Language) == other ? other : usual;

    static string Number(long value) => value.ToString(CultureInfo.InvariantCulture);
    static int ParseOrZero(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : 0;
}
