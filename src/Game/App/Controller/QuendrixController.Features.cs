namespace Quendrix;

/// <summary>Switches and rewards that the feature file, the settings or the edition decide.</summary>
public partial class QuendrixController
{
    // Modes, taken from the settings by InitMode.
    public static bool IsTeacherMode, IsDisableBiblePanel, IsDisableHandHelper, IsDemoMode, IsDisableDevPanel;
    /// <summary>Lessons run by themselves, as a film.</summary>
    public static bool IsMovieMode;
    public static bool ShowMemPanel, IsCalcBrushSize, IsDrawLineUseCircles;
    /// <summary>Locked lessons cost nothing.</summary>
    public static bool isDisableLessonPurchase;
    /// <summary>Lessons open one after the other.</summary>
    public static bool IsLessonLockedMode;

    public static void InitMode()
    {
        IsTeacherMode = Settings.HasFlag(Settings.TeacherMode);
        IsDisableBiblePanel = Settings.HasFlag(Settings.DisableBiblePanel);
        IsDisableHandHelper = Settings.HasFlag(Settings.DisableHandHelper);
        IsDemoMode = Settings.HasFlag(Settings.DemoMode);
        IsMovieMode = Settings.HasFlag(Settings.MovieMode);
        if (IsDemoMode || IsMovieMode) IsDisableDevPanel = true;
        if (Settings.HasFlag(Settings.BrenloMode)) IsDisableBiblePanel = IsDisableDevPanel = true;
        ShowMemPanel = Settings.HasFlag(Settings.ShowMemPanel);
        IsCalcBrushSize = Settings.HasFlag(Settings.CalcBrushSize);
        IsDrawLineUseCircles = Settings.HasFlag(Settings.DrawLineUseCircles);
        EncourageData.newMode = Settings.isDevApp && Settings.isDeveloperMode || !Features.HasFlag("disableNewEncourageMode");
        isDisableLessonPurchase = Features.HasFlag("disableLessonPurchase");
    }

    // Diamonds for the first time that something is done.
    public static int additionalScoreOnOpenLesson => Features.GetReward("diamondsOnOpenLesson", 50);
    public static int diamondsRewardForAnimStory => Features.GetReward("diamondsForAnimStory", 10);
    public static int diamondsRewardForMap => Features.GetReward("diamondsForMap", 10);
    public static int diamondsRewardForChooseAnswers => Features.GetReward("diamondsForChooseAnswer", 3);
    public static int diamondsRewardForClassify => Features.GetReward("diamondsForClassify", 5);
    public static int diamondsRewardForColorize => Features.GetReward("diamondsForColorize", 10);
    public static int diamondsRewardForFindWords => Features.GetReward("diamondsForFindWords", 15);
    public static int diamondsRewardForFirstLetter => Features.GetReward("diamondsForFirstLetter", 5);
    public static int diamondsRewardForMarkWords => Features.GetReward("diamondsForMarkWords", 10);
    public static int diamondsRewardForMatch => Features.GetReward("diamondsForMatch", 5);
    public static int diamondsRewardForMemorize => Features.GetReward("diamondsForMemorize", 10);
    public static int diamondsRewardForSlideShow => Features.GetReward("diamondsForSlideshow", 8);
    public static int diamondsRewardForUnjumbleLetters => Features.GetReward("diamondsForUnjumbleLetters", 5);
    public static int diamondsRewardForUnjumbleWords => Features.GetReward("diamondsForUnjumbleWords", 10);

    public static bool unloadUnusedAssetsNewMode => Features.HasFlag("unloadAssetsAfterInit");
    public static bool disableIconLazyLoad => Features.HasFlag("disableIconLazyLoad");
    public static bool disableRateLesson => Features.HasFlag("disableRateLesson");
    public static bool disableAudioRewind => Features.HasFlag("disableAudioRewind");
    public static bool disableAudioPlaysCounter => Features.HasFlag("disableAudioPlaysCounter");
    public static bool holdTaskReplaysOnReplayLesson => Features.HasFlag("disableClearTaskReplayCounters");
    public static bool standardRewardDiamondAppearance => Features.HasFlag("disableImprovedRewardDiamond");
    public static bool enableBibleHints => Features.HasFlag("enableBibleHints");
    public static bool NotUseSafeScreenAreaOnly => Features.HasFlag("NotUseSafeScreenAreaOnly");
    public static bool NotUseSilenceInAnimStory => Features.HasFlag("NotUseSilenceInAnimStory");
    public static bool AbbreviateScores => Features.HasFlag("abbreviateScores");
    public static bool enableFullBible => AppConfig.EnableFullBible && !Features.HasFlag("disableFullBible");

    public static bool IsThumbCarousel => Settings.HasFlag(Settings.NaviThumbCarousel);
    /// <summary>The back key works.</summary>
    public static bool IsBackController => Settings.HasFlag(Settings.IsBackController);
    public static bool isEnableNativeMusic => Settings.isDevApp;

    /// <summary>Developers can have the chat even while it is switched off for all.</summary>
    public static bool enableChat =>
        Settings.HasFlag(Settings.EnableChat) && (Settings.isDeveloperMode || !Features.HasFlag("disableChat"));
    public static bool taskResultChatMode => !Features.HasFlag("disableTriviaChat") && !enableChat;

    static string[] cantReadTaskTypes = [];

    /// <summary>The kinds of task that a child who can't read yet can play. Once known, they stay for this run.</summary>
    public static string[] CantReadTaskTypes => cantReadTaskTypes.Length > 0
        ? cantReadTaskTypes
        : cantReadTaskTypes = Features.GetNames("cantReadTaskTypes");
}
