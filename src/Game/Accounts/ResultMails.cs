using Quendrix.Scenes;

namespace Quendrix;

/// <summary>
/// Mails the results of lessons to a parent who asked for that. Each waits in the folder of its pupil until the server has taken it, and
/// a newer result of the lesson takes its place. The address isn't stored with it: it goes where the family wants it then.
/// </summary>
public static class ResultMails
{
    const string Prefix = "mail-";

    static Sequence? sending;

    public static void Send(LessonResult result)
    {
        if (AccountScene.ResultsAddress == "" || !Backend.HasServer) return;
        string json = result.ToJson(out _);
        if (Storage.WriteString($"{Storage.GetResultPathByLanguage(result.language)}/{Prefix}{result.lessonNo}.json", json)) SendWaiting();
        // A full disk: it can't wait for a network.
        else Post(result.language, Json.Parse(json));
    }

    /// <summary>Sends what waits for the current user. Call it now and then, since nobody tells when the network is back.</summary>
    public static void SendWaiting()
    {
        if (Backend.HasServer && sending is not { IsRunning: true }) sending = QuendrixController.mainScript.StartSequence(SendAll());
    }

    static IEnumerator<Wait> SendAll()
    {
        string? text = null;
        // Looks anew each time: another pupil may have come, with another address. What can't be read now waits on.
        while (Installation.Data.List(Storage.GetResultPathByLanguage(""), Prefix + "*.json").Find(CanBeRead) is { } path)
        {
            if (AccountScene.ResultsAddress != "" && Json.TryParse(text, out var result))
            {
                var request = Post(path.Split('/')[^2], result);
                yield return request;
                if (request.Error is not null) Dbg.LogWarning("Error while sending result: " + request.Error);
                // What a server refuses, it would refuse again.
                if (request.Error is not null && request.Status is not (>= 400 and < 500)) yield break;
                if (Storage.ReadString(path) != text) continue;
            }
            if (!Storage.DeleteFile(path)) yield break;
        }

        bool CanBeRead(string path) => (text = Storage.ReadString(path, out bool isHeld)) is not null || !isHeld;
    }

    /// <summary>The address is never logged.</summary>
    static WebRequest Post(string language, Json result)
    {
        Dbg.Log("Sending lesson result.");
        var body = new Json { ["email"] = AccountScene.ResultsAddress, ["language"] = language, ["result"] = result };
        return WebRequest.PostJson($"{Storage.ApiProto}://{Storage.ApiHost}/api/email/send", body.ToString(), Backend.TimeLimit,
            ("Content-type", "text/json"));
    }
}
