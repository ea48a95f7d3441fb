namespace Quendrix;

/// <summary>Short messages that the device shows at their time.</summary>
public interface IReminders
{
    /// <param name="repeat">Zero: once.</param>
    /// <param name="isNews">The notification also comes while the child is playing. A reminder to play is dropped then.</param>
    void Send(TimeSpan delay, string text, TimeSpan repeat, Color color, bool isNews);

    /// <summary>Cancels the reminders that are still to come.</summary>
    void Cancel();

    /// <summary>Removes the reminders that the device shows now.</summary>
    void ClearShown();

    int ShownCount { get; }
}
