using System.Globalization;

namespace Quendrix;

/// <summary>Posts reports to the address that the installation names. What can't be sent waits for the next try, as long as the game runs.</summary>
sealed class AnalyticsPost(string address, string key) : IAnalyticsClient
{
    const int Longest = 500;

    Json waiting = Json.Array();
    Json user = new();
    bool isSending;

    /// <summary>Null where no address is set: then nothing is kept.</summary>
    public static AnalyticsPost? Create() =>
        Installation.Settings["analytics.address"].AsText() is not "" and var address ? new(address, AppConfig.analyticsApiKey) : null;

    public void SetUserProperties(Dictionary<string, object> properties) => user = ToJson(properties);

    public void LogEvent(string name, Dictionary<string, object> properties)
    {
        if (waiting.Count >= Longest) return;
        waiting.Add(new Json { ["name"] = name, ["time"] = TimeUtils.EpochSeconds, ["properties"] = ToJson(properties) });
        Send();
    }

    // One after the other: what happens meanwhile goes together.
    void Send()
    {
        if (isSending || waiting.Count == 0) return;
        isSending = true;
        var sent = waiting;
        waiting = Json.Array();
        var form = new WebForm().Add("key", key).Add("device", PlatformAPIs.DeviceId).Add("user", user.ToString()).Add("events", sent.ToString());
        WebRequest.Post(address, form).WhenDone(request =>
        {
            isSending = false;
            if (request.Error == null) Send();
            else
            {
                foreach (var later in waiting.Items) sent.Add(later);
                waiting = sent;
            }
        });
    }

    static Json ToJson(Dictionary<string, object> properties)
    {
        var json = new Json();
        foreach (var (name, value) in properties)
            json[name] = value switch
            {
                int number => number,
                float number => number,
                double number => number,
                _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
            };
        return json;
    }
}
