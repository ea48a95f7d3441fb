using static Quendrix.Backend;

namespace Quendrix.Models;

/// <summary>The e-mail token: it stands below a family's e-mail, so that the server can tell which installation wrote.</summary>
public sealed partial class Account
{
    const string createNewToken = "/api/tokens/new", checkTokenEmailed = "/api/tokens/check_emailed";

    bool refreshEmailTokenInProgress, checkEmailReceivedInProgress;

    static bool UsesTokens => HasServer && !Features.HasFlag("disableEmailToken");

    /// <param name="forceRefresh">Also replaces a token that has not been e-mailed yet.</param>
    public void RefreshEmailToken(bool forceRefresh)
    {
        bool isUnused = !string.IsNullOrEmpty(Settings.BackendEmailToken) && Settings.BackendEmailReceived == 0;
        if (!UsesTokens || refreshEmailTokenInProgress || isUnused && !forceRefresh) return;
        refreshEmailTokenInProgress = true;
        InSession(failed => CreateNewToken(Done, failed), (code, message) =>
        {
            refreshEmailTokenInProgress = false;
            Dbg.Log($"Failed to get email token: {message}: {code}");
        });

        void Done()
        {
            refreshEmailTokenInProgress = false;
            Settings.BackendEmailReceived = 0;
            Dbg.Log("Got email token ok");
        }
    }

    public void CreateNewToken(VoidCallback successCallback, ErrorCallback errorCallback)
    {
        if (!HasSession) errorCallback(API_ERROR_SESSION_INVALID, "");
        else Call(createNewToken, SessionForm().Add("token_length", "7"), "CreateNewToken", json => json["token"].IsText, json =>
        {
            Settings.BackendEmailToken = json["token"].AsText();
            successCallback();
        }, errorCallback);
    }

    /// <summary>Doesn't call back when there is no token, when its e-mail has arrived already, or while another check runs.</summary>
    public void CheckEmailReceived(BoolCallback respCallback)
    {
        if (!UsesTokens || string.IsNullOrEmpty(Settings.BackendEmailToken) || Settings.BackendEmailReceived > 0 || checkEmailReceivedInProgress)
            return;
        checkEmailReceivedInProgress = true;
        CheckTokenEmailed(isReceived => Answer(isReceived, $"Email received = {isReceived}"), (_, _) => Answer(false, "Failed to get token"));

        void Answer(bool isReceived, string logLine)
        {
            checkEmailReceivedInProgress = false;
            Dbg.Log(logLine);
            respCallback(isReceived);
        }
    }

    public void CheckTokenEmailed(BoolCallback respCallback, ErrorCallback errorCallback) =>
        Call(checkTokenEmailed, SessionForm().Add("token", Settings.BackendEmailToken ?? ""), "CheckTokenEmailed",
            json => json["emailed"].IsBool, json =>
            {
                if (json["emailed"].AsBool()) Settings.BackendEmailReceived++;
                respCallback(json["emailed"].AsBool());
            }, errorCallback);
}
