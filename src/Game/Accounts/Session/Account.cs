using System.Globalization;
using System.Runtime.InteropServices;
using static Quendrix.Backend;

namespace Quendrix.Models;

/// <summary>
/// The game's session with the API server, and the account that the server keeps for this installation. Every call returns at once
/// and answers through its callbacks. Session keys and tokens never reach the log.
/// </summary>
public sealed partial class Account
{
    public enum Gender { unknown, male, female }
    public enum Role { child, parent, teacher }

    const string sessionStartUrl = "/api/session/start", sessionEndUrl = "/api/session/end";
    const string accountCreateUrl = "/api/account/create", accountUpdateUrl = "/api/account/update";

    static Account? currentAccount_;

    public int backendId, age = -1;
    public Gender gender;
    public string? name, email;

    public static Account Current => currentAccount_ ??= new();

    public Role role { get; set; }
    public string Identifier => "default";
    public string? SessionKey { get => Settings.SessionKey; set => Settings.SessionKey = value; }

    bool HasSession => !string.IsNullOrEmpty(SessionKey);

    public void UpdateFromJson(Json obj) => backendId = obj["id"].AsInt();

    public void LogIn(VoidCallback successCallback, ErrorCallback errorCallback)
    {
        Dbg.Log("Starting backend session.");
        SendPostRequest(sessionStartUrl, DeviceForm(), reply =>
        {
            SessionKey = null;
            int code = ParseJsonAndReportError(reply, out var json, out string message, "LogIn");
            if (code == API_ERROR_EMPTY_JSON) message = "Error while starting session: JSON empty.";
            if (code == 0 && json["session_key"].OnlyText() == "") (code, message) = (API_ERROR_NO_SESSION_KEY_RECEIVED, "No session key received.");
            if (code != 0)
            {
                Dbg.Log(message);
                errorCallback(code, message);
                return;
            }
            SessionKey = json["session_key"].AsText();
            UpdateFromJson(json["account"]);
            RefreshEmailToken(true);
            successCallback();
        });
    }

    /// <summary>Every failure has the code -1.</summary>
    public void LogOut(VoidCallback successCallback, ErrorCallback errorCallback) =>
        Call(sessionEndUrl, SessionForm(), "Session end", json => json["success"].AsBool(), _ =>
        {
            SessionKey = null;
            successCallback();
        }, (_, message) => errorCallback(-1, message));

    /// <summary>Creates the account on the server, or updates it.</summary>
    public void Synchronize(VoidCallback successCallback, ErrorCallback errorCallback) =>
        InSession(failed => DoSynchronize(successCallback, failed), (code, message) =>
        {
            Dbg.Log($"Error in account syncronization: “{message}” (error code: {code})");
            errorCallback(code, message);
        });

    /// <summary>Logs in when there is no session. When the server refuses the session, logs in again and repeats the request once.</summary>
    /// <param name="request">Sends the request, and reports a failure to the callback that it is given.</param>
    internal void InSession(Action<ErrorCallback> request, ErrorCallback errorCallback)
    {
        if (!HasSession) LogIn(() => request(errorCallback), errorCallback);
        else request((code, message) =>
        {
            if (IsSessionError(code, message)) LogInAgain(code, message);
            else errorCallback(code, message);
        });

        void LogInAgain(int code, string message)
        {
            SessionKey = null;
            LogIn(() => request(errorCallback), (_, reason) =>
            {
                Dbg.Log($"Session key was invalid, failed to log in again: “{reason}”.");
                errorCallback(code, message);
            });
        }
    }

    /// <summary>Reads a reply of the API server. Returns 0 when it reports no error.</summary>
    /// <param name="ctx">Names the call in the log.</param>
    public static int ParseJsonAndReportError(string? json, out Json obj, out string errorMessage, string ctx)
    {
        (obj, errorMessage) = (Json.Missing, "No JSON received.");
        if (string.IsNullOrEmpty(json)) return API_ERROR_EMPTY_JSON;
        try
        {
            obj = Json.Parse(json);
        }
        catch (JsonParseException e)
        {
            errorMessage = $"Cannot parse JSON: “{e.Message}”.";
            return API_ERROR_INVALID_JSON;
        }
        errorMessage = obj["error_message"].AsText();
        int code = obj["error_code"].AsInt();
        if (code == 0 && errorMessage != "") code = API_ERROR_UNKNOWN;
        // The reply itself stays out of the log: it can hold a key, a token or an address.
        Dbg.LogDebug($"{ctx} server response: code {code}");
        return code;
    }

    /// <summary>Posts a form, and reads the reply.</summary>
    /// <param name="hasFields">Tells whether a reply without an error holds what the caller needs.</param>
    internal static void Call(string path, WebForm form, string ctx, Func<Json, bool> hasFields, Action<Json> done, ErrorCallback failed) =>
        SendPostRequest(path, form, reply =>
        {
            int code = ParseJsonAndReportError(reply, out var json, out string message, ctx);
            if (code != 0) failed(code, message);
            else if (hasFields(json)) done(json);
            else failed(API_ERROR_INVALID_JSON, "JSON doesn't have appropriate fields");
        });

    internal WebForm SessionForm() => new WebForm().Add("session_key", SessionKey ?? "");

    static bool IsSessionError(int code, string message) =>
        code is API_ERROR_SESSION_EXPIRED or API_ERROR_SESSION_NOT_FOUND or API_ERROR_SESSION_INVALID || message == "Session invalid";

    void DoSynchronize(VoidCallback successCallback, ErrorCallback errorCallback)
    {
        var form = SessionForm();
        if (!string.IsNullOrEmpty(name)) form.Add("name", name);
        if (age >= 0) form.Add("age", age.ToString(CultureInfo.InvariantCulture));
        if (!string.IsNullOrEmpty(email)) form.Add("email", email);
        if (gender != Gender.unknown) form.Add("gender", gender.ToString());
        Call(Settings.BackendAccountId < 1 ? accountCreateUrl : accountUpdateUrl, form, "AcctSync", json => json["account"]["id"].IsNumber, json =>
        {
            Settings.BackendAccountId = json["account"]["id"].AsInt();
            successCallback();
        }, errorCallback);
    }

    /// <summary>OpenGL tells what the card is called, but not its numbers: those are 0.</summary>
    static WebForm DeviceForm() => new WebForm()
        .Add("device_model", DeviceInfo.Model).Add("device_name", DeviceInfo.Name).Add("device_id", PlatformAPIs.DeviceId)
        .Add("device_os", DeviceInfo.OperatingSystem).Add("device_type", "Desktop")
        .Add("processor_type", RuntimeInformation.ProcessArchitecture.ToString())
        .Add("graphics_device_id", "0").Add("graphics_device_name", DeviceInfo.GraphicsCard.Name).Add("graphics_device_type", "OpenGL")
        .Add("graphics_device_vendor", DeviceInfo.GraphicsCard.Maker).Add("graphics_device_vendor_id", "0")
        .Add("graphics_device_version", DeviceInfo.GraphicsCard.Version)
        .Add("graphics_memory_size", "0");
}
