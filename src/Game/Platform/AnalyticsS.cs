using System.Globalization;

namespace Quendrix;

/// <summary>Posts events to the analytics service as JSON, ten at a time. They wait in memory until the service has confirmed them.</summary>
public sealed class AnalyticsS(string eventLogUrl, string apiKey) : IAnalyticsClient
{
    const int EventUploadThreshold = 10, LargestBatch = 30, LongestQueue = 500;
    const double PostSeconds = 30;

    readonly List<Json> eventsList = [];
    Json userProperties = Json.Null;
    Sequence? uploading;
    string lastError = "";

    /// <summary>What waits is sent without waiting for a full batch.</summary>
    bool isFlushing;

    /// <summary>The service did not take the last post.</summary>
    bool isRefused;

    public bool IsSending => isFlushing && !isRefused;

    /// <summary>Null without a key or a safe address: then nothing is kept.</summary>
    public static AnalyticsS? Create()
    {
        string address = Installation.Settings["analytics.address"].AsText().TrimEnd('/');
        // Events hold what children write.
        if (!Storage.IsSafeAddress(address)) return null;
        if (!string.IsNullOrWhiteSpace(AppConfig.analyticsApiKey)) return new(address, AppConfig.analyticsApiKey);
        Dbg.LogWarning("apiKey must not be null or empty");
        return null;
    }

    public void SetUserProperties(Dictionary<string, object> properties) => userProperties = ToJson(properties);

    public void LogEvent(string name, Dictionary<string, object> properties)
    {
        if (eventsList.Count >= LongestQueue) return;
        eventsList.Add(new Json
        {
            ["event_type"] = name,
            ["event_properties"] = ToJson(properties),
            ["api_properties"] = new Json(),
            ["user_properties"] = userProperties,
            ["timestamp"] = (long)(Clock.UtcNow() - DateTime.UnixEpoch).TotalMilliseconds,
            ["user_id"] = PlatformAPIs.DeviceId,
            ["device_id"] = PlatformAPIs.DeviceId,
            ["platform"] = "",
            ["app_version"] = Settings.APP_VERSION,
            ["os_name"] = DeviceInfo.OperatingSystem,
            ["device_manufacturer"] = DeviceInfo.Name,
            ["device_model"] = DeviceInfo.Model,
            ["country"] = RegionInfo.CurrentRegion.EnglishName,
            ["language"] = Settings.Language,
        });
        if (uploading is not { IsRunning: true }) uploading = PlatformAPIs.Instance.StartSequence(UpdateServer());
    }

    public void EndSession() => (isFlushing, isRefused) = (eventsList.Count > 0, false);

    /// <summary>The only sequence that posts and removes events, so that none is lost or repeated.</summary>
    IEnumerator<Wait> UpdateServer()
    {
        while (eventsList.Count > 0)
        {
            for (double end = Clock.RealTime + 1; Clock.RealTime < end && !IsSending;) yield return Wait.Frame;
            if (!isFlushing && eventsList.Count < EventUploadThreshold) continue;
            int count = isFlushing ? Math.Min(LargestBatch, eventsList.Count) : EventUploadThreshold;
            var body = new Json { ["api_key"] = apiKey, ["events"] = Json.Array(eventsList.Take(count)) };
            var request = WebRequest.PostJson(eventLogUrl + "/2/httpapi", body.ToString(), PostSeconds,
                ("Content-type", "application/json"), ("Accept", "*/*"));
            yield return request;
            isRefused = !IsConfirmed(request);
            if (!isRefused) eventsList.RemoveRange(0, count);
        }
        isFlushing = false;
    }

    bool IsConfirmed(WebRequest request)
    {
        if (request.Error is not { } error) return request.Text.Contains("\"code\":200", StringComparison.Ordinal);
        if (error == lastError || error.Contains("Cannot resolve", StringComparison.Ordinal)) return false;
        lastError = error;
        Dbg.LogWarning($"{request.Url}: {error}\n{TextUtils.Truncate4Log(request.Text, 200)}");
        return false;
    }

    static Json ToJson(Dictionary<string, object> properties)
    {
        var json = new Json();
        foreach (var (name, value) in properties)
            json[name] = value switch
            {
                bool truth => truth,
                int number => number,
                long number => number,
                float number => number,
                double number => number,
                _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
            };
        return json;
    }
}
