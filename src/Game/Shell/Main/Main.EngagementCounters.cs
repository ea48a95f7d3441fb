using System.Runtime.CompilerServices;

namespace Quendrix;

/// <summary>How often the game offered something, and what came of it. Each is stored under its own name.</summary>
public partial class Main
{
    // At the last offer: seconds in the foreground since the installation, and tasks finished.
    public static int lastAppTimeSinceInstallShareAsked { get => Count(); set => SetCount(value); }
    public static int totalTasksFinishedWhenShareAsked { get => Count(); set => SetCount(value); }

    /// <summary>An offer was looked for, whether there was one or not.</summary>
    public static int timesQuestionAboutShareAsked { get => Count(); set => SetCount(value); }
    public static int timesSysSceneAutoShown { get => Count(); set => SetCount(value); }

    public static int timesRateAppShown { get => Count(); set => SetCount(value); }
    public static int timesRateAppPressed { get => Count(); set => SetCount(value); }
    public static int timesShareWithFriendsShown { get => Count(); set => SetCount(value); }
    public static int timesShareWithFriendsPressed { get => Count(); set => SetCount(value); }
    public static int timesQuestionAboutNotificationsAsked { get => Count(); set => SetCount(value); }

    // The screen of the lessons on paper.
    public static int timesFinishedSectionCongrats { get => Count(); set => SetCount(value); }
    public static int timesPaperInviteShown { get => Count(); set => SetCount(value); }
    /// <summary>1 after "later".</summary>
    public static int remindLaterPaperInvite { get => Count(); set => SetCount(value); }
    public static int timesMagnetShown { get => Count(); set => SetCount(value); }
    /// <summary>The <see cref="LocalDay"/> on which it was last offered.</summary>
    public static int lastPaperOfferDay { get => Count(); set => SetCount(value); }

    static int Count([CallerMemberName] string key = "") => Installation.Preferences.GetInt(key);
    static void SetCount(int value, [CallerMemberName] string key = "") => Installation.Preferences.SetInt(key, value);
}
