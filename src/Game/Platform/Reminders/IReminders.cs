namespace Quendrix;

/// <summary>Short messages that the device shows at their time.</summary>
public interface IReminders
{
    /// <param name="repeat">Zero: once.</param>
    void Send(TimeSpan delay, string text, TimeSpan repeat, Color color);

    /// <summary>Cancels the reminders that are still to come.</summary>
    void Cancel();

    /// <summary>Removes the reminders that the device shows now.</summary>
    void ClearShown();

    int ShownCount { get; }
}
