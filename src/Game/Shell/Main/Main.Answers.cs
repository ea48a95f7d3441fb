/*
 * Reports what a family answered on one of the game's own screens and, after a yes, does what that
 * screen asked for. OnSystemSceneEnd sends the event first, so a refusal is recorded too, then
 * picks the action by scene name; a name without a case ends with the event. Sharing hands over
 * the Invitation text, and ShowShareDialogue_ActionCallback reports the outcome with the press
 * count raised here.
 */
namespace Quendrix;

/// <summary>What follows from the answers that a family gives on the game's own screens.</summary>
public partial class Main
{
    /// <param name="sceneName">"rate", "share", "notify", "welcome", "paperInvite", "labScene" or "system".</param>
    /// <param name="isHelping">The family said yes.</param>
    public void OnSystemSceneEnd(string sceneName, bool isHelping, string response = "", string param = "")
    {
        // A given response goes out unchanged; an empty one is replaced according to isHelping.
        SendEngagementResponceEvent(sceneName, response != "" ? response : isHelping ? "willHelp" : "cancel", param);
        if (!isHelping) return;
        switch (sceneName)
        {
            case "rate":
                timesRateAppPressed++;
                PlatformAPIs.GoToRateApp(inAppReview: true);
                break;
            case "share":
                timesShareWithFriendsPressed++;
                PlatformAPIs.Share(Invitation);
                break;
            case "notify":
                ScheduleNotification();
                break;
            case "welcome":
                Settings.WelcomeRewardAcceptedTimeSecUtc = TimeUtils.EpochSeconds;
                break;
        }
    }

    static string Invitation
    {
        get
        {
            // Slashes at the end are cut because "/getapp" brings its own.
            string website = Installation.Settings["website"].AsText().TrimEnd('/');
            return $"{Localization.Translate("TryThisApp")} {Localization.Translate("AppName")}" + (website == "" ? "" : $" {website}/getapp");
        }
    }

    /// <summary>What came of sharing.</summary>
    public void ShowShareDialogue_ActionCallback(bool didHelp, string action, string destination) => SendEvent("shareAction", new()
    {
        ["request"] = isRateAppQuestion ? "rate" : "share",
        ["action"] = action,
        ["destination"] = destination,
        ["timesShown"] = timesQuestionAboutShareAsked,
        ["timesShared"] = timesShareWithFriendsPressed,
    });
}
