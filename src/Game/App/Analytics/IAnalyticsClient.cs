namespace Quendrix;

/// <summary>Takes what the game reports about its use. Values are texts, whole numbers and floats.</summary>
public interface IAnalyticsClient
{
    void LogEvent(string name, Dictionary<string, object> properties);
    void SetUserProperties(Dictionary<string, object> properties);

    /// <summary>The family has turned away from the game: what waits should be sent now.</summary>
    void EndSession() { }

    /// <summary>What waited at the end of the session is on its way.</summary>
    bool IsSending => false;
}
