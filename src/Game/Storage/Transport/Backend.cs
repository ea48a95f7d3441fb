namespace Quendrix;

/// <summary>
/// Posts forms to the server's API. Every reply is one JSON object: "success", and after a failure "error_code" and
/// "error_message".
/// </summary>
public static class Backend
{
    // The server's answers.
    public const int API_ERROR_SESSION_EXPIRED = 10, API_ERROR_SESSION_NOT_FOUND = 11, API_ERROR_CANNOT_CREATE_ACCOUNT = 25,
        API_ERROR_ACCOUNT_NOT_FOUND = 26, API_ERROR_SESSION_INVALID = 38;

    // Our own, when the answer is no good.
    public const int API_ERROR_EMPTY_JSON = 90, API_ERROR_INVALID_JSON = 91, API_ERROR_NO_SESSION_KEY_RECEIVED = 92, API_ERROR_UNKNOWN = 99;

    /// <summary>Null when the request failed.</summary>
    public delegate void StringCallback(string? str);
    public delegate void VoidCallback();
    public delegate void ErrorCallback(int errorCode, string errorMessage);
    public delegate void ErrorCallback2(int errorCode, string errorMessage, string contextMessage);
    public delegate void BoolCallback(bool res);

    /// <summary>In seconds. Without it a server that takes the connection and never answers would keep its caller waiting for good.</summary>
    internal static double TimeLimit = 60;

    public static string ApiHost => Storage.ApiHost;

    /// <summary>False when no API server is set: nothing that needs one is offered then.</summary>
    public static bool HasServer => !Storage.LeadsNowhere(UrlFromPath("/"));

    public static void SendPostRequest(string path, Dictionary<string, string> data, StringCallback callback)
    {
        var form = new WebForm();
        foreach (var (name, text) in data) form.Add(name, text);
        SendPostRequest(path, form, callback);
    }

    /// <param name="absUrl">Takes the place of the path.</param>
    public static void SendPostRequest(string path, WebForm form, StringCallback callback, string? absUrl = null)
    {
        string url = absUrl ?? UrlFromPath(path), shown = DownloadScript.Masked(url);
        if (Storage.LeadsNowhere(url))
        {
            callback(null);
            return;
        }
        WebRequest.Post(url, form, TimeLimit).WhenDone(request =>
        {
            Dbg.Log("Posted to " + shown);
            if (request.Error != null) Dbg.Log($"Error while sending request to “{shown}”: “{request.Error}”.");
            callback(request.Error == null ? request.Text : null);
        });
    }

    // The first host keeps the accounts, even while another one serves the lessons.
    static string UrlFromPath(string path)
    {
        var host = DownloadScript.IsCFHttpsReachable ? DownloadScript.allApiHosts[0] : ApiHost;
        return Storage.GetUrlFromPath(path, Storage.ProtoOf(host), host);
    }

    /// <summary>Sends a result, and tells whether the server took it.</summary>
    public static void SendResultJson(string jsonStr, string url, string? absUrl, Action<bool> callback) =>
        SendPostRequest(url, new WebForm().Add("result", jsonStr), reply => callback(IsSuccess(reply)), absUrl);

    static bool IsSuccess(string? reply)
    {
        if (reply == null) return false;
        if (!Json.TryParse(reply, out var json)) Dbg.LogWarning("The server answered a result with something that is no JSON.");
        else if (json["error_message"].AsText() is not "" and var message) Dbg.LogWarning($"The server refused a result: “{message}”.");
        else if (json["success"].AsBool()) return true;
        else Dbg.LogWarning("The server didn't take a result, and doesn't say why.");
        return false;
    }
}
