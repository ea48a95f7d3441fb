namespace Quendrix;

/// <summary>What differs between the editions of the game. Only this class changes it.</summary>
public static class AppConfig
{
    /// <summary>QuenDrix is the main edition, and Vornelia the partner edition. The others are names only.</summary>
    public enum Flavor { QuenDrix, Vornelia, Orvanta, Selquin }

    public static Flavor flavor { get; private set; }

    public static bool IsPartner => flavor == Flavor.Vornelia;

    // On the server and in the catalogue.
    public static string apiPathPart { get; private set; } = "";
    public static string lessonsSuf { get; private set; } = "";
    public static string sysLessonsSuf { get; private set; } = "";
    public static string analyticsApiKey { get; private set; } = "";
    /// <summary>A table of app texts is longer than this.</summary>
    public static int tsvLengthThreshold => 1000;

    // Services.
    public static bool EnableAchievements { get; private set; }
    public static bool EnableAnalytics => true;
    public static bool EnableLocalNotification { get; private set; }
    public static bool disableABtest { get; private set; }
    public static bool isCheckForUpdateVersion { get; private set; }

    // The first start.
    public static bool EnableAgeSelector { get; private set; }
    public static bool isAvatarsScene { get; private set; }
    public static bool isLangScene { get; private set; }

    // The home screen, the settings and the info screen.
    public static bool EnableHomeNaviGroupBtns { get; private set; }
    public static bool EnableShareButtons { get; private set; }
    public static bool EnableInfoButton { get; private set; }
    public static bool EnableFullBible => false;
    public static bool EnableChatList { get; private set; }
    public static bool EnableTeacherMode { get; private set; }
    public static bool EnablePaperCourseButton { get; private set; }
    public static bool EnableStore => true;
    public static bool EnableDifficultySelector { get; private set; }
    public static bool EnableLessonsListBtn { get; private set; }
    public static bool EnableHomeSceneBorder { get; private set; }
    public static bool isShowHomeBackGrd { get; private set; }
    public static bool isSettingsSceneBackGrd { get; private set; }
    public static bool isLessonsIndexesBtn => false;
    public static bool isShowSliderPermanently => false;
    /// <summary>Lessons lie along a path and open one after the other.</summary>
    public static bool isAdventureMode { get; private set; }

    // The bar of a lesson.
    public static bool naviBarTransparent { get; private set; }
    public static bool hideRewindButton { get; private set; }

    // Tasks.
    public static bool forceNotShowHintOnStart { get; private set; }
    public static bool isForceAutoForwardWhenDone => true;
    public static bool additionalAttentionToCheckMark => false;
    public static bool forceFinalizingTask => true;
    public static bool hintHelperBtnAnimOnly { get; private set; }
    public static bool isNotSaveWrongResultInChooseAnswers { get; private set; }

    // Stories and slideshows.
    public static bool isSubtitleBtn { get; private set; }
    public static bool isClickableBgInAnimStory { get; private set; }
    public static bool DisableFwdBtnUntilDoneSlideShow { get; private set; }
    public static float animProgressVisibleHeight { get; private set; }
    public static float animProgressWidthCoef { get; private set; }

    // The end of a task and of a lesson.
    public static string congratulationText { get; private set; } = "";
    public static bool isBonusTasks { get; private set; }
    public static bool goHomeAfterBonusTask => false;
    public static bool detailedLessonRating { get; private set; }
    public static bool askRatingOnlyOnce { get; private set; }
    public static bool lessonResultScreenClean { get; private set; }
    /// <summary>In percent.</summary>
    public static float lessonScreenTitleWidthPc { get; private set; }
    /// <summary>In percent, downwards.</summary>
    public static float lessonScreenTitleShiftYpc { get; private set; }

    static AppConfig() => Use(Flavor.QuenDrix);

    /// <summary>Takes the edition that the installation names; without one it is the partner edition.</summary>
    public static void Init()
    {
        Use(Installation.Settings["edition"].AsText() == "main" ? Flavor.QuenDrix : Flavor.Vornelia);
        analyticsApiKey = Installation.Settings["analytics.key"].AsText();
        QuendrixController.delayBeforeHighlightNaviButton = IsPartner ? 0.3f : 5;
        QuendrixController.IsLessonLockedMode = isAdventureMode;
        SetDefaultLanguage();
    }

    public static void SetDefaultLanguage()
    {
        Localization.DefaultLanguage = "gb";
        Localization.DefaultLanguageFullCode = "en-gb";
    }

    static void Use(Flavor edition)
    {
        flavor = edition;
        bool partner = IsPartner, main = !partner;

        apiPathPart = partner ? "vornelia" : "";
        lessonsSuf = partner ? "partner" : "";
        sysLessonsSuf = partner ? "sys_partner" : "";

        EnableAchievements = main;
        EnableLocalNotification = main;
        disableABtest = partner;
        isCheckForUpdateVersion = main;

        EnableAgeSelector = main;
        isAvatarsScene = partner;
        isLangScene = main;

        EnableHomeNaviGroupBtns = main;
        EnableShareButtons = main;
        EnableInfoButton = main;
        EnableChatList = main;
        EnableTeacherMode = main;
        EnablePaperCourseButton = main;
        EnableDifficultySelector = main;
        EnableLessonsListBtn = main;
        EnableHomeSceneBorder = partner;
        isShowHomeBackGrd = main;
        isSettingsSceneBackGrd = main;
        isAdventureMode = partner;

        naviBarTransparent = partner;
        hideRewindButton = partner;

        forceNotShowHintOnStart = partner;
        hintHelperBtnAnimOnly = partner;
        isNotSaveWrongResultInChooseAnswers = partner;

        isSubtitleBtn = main;
        isClickableBgInAnimStory = partner;
        DisableFwdBtnUntilDoneSlideShow = partner;
        animProgressVisibleHeight = partner ? 74 : 54;
        animProgressWidthCoef = partner ? 0.91f : 1;

        congratulationText = partner ? "WellDone" : "Done";
        isBonusTasks = partner;
        detailedLessonRating = main;
        askRatingOnlyOnce = partner;
        lessonResultScreenClean = partner;
        lessonScreenTitleWidthPc = partner ? 85 : 100;
        lessonScreenTitleShiftYpc = partner ? 3 : 1;
    }
}
