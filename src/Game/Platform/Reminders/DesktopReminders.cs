namespace Quendrix;

/// <summary>Shows reminders as notifications of the desktop while the game runs, also minimised. A closed game reminds nobody.</summary>
public sealed class DesktopReminders : IReminders
{
    sealed record Reminder(DateTime Due, string Text, TimeSpan Repeat, bool IsNews);

    readonly List<Reminder> coming = [];
    readonly List<uint> shown = [];
    Sequence? watch;

    /// <summary>Shows a text and gives the notification's number, or 0 when the desktop shows none. Tests replace it.</summary>
    public Func<string, uint> Notify { get; init; } = text =>
        Host.Current?.ShowNotification(Localization.Translate("AppName"), text, PlatformAPIs.OnNotificationTap) ?? 0;

    /// <summary>Tests replace it.</summary>
    public Func<bool> IsPlaying { get; init; } = () => Host.Current is { HasFocus: true };

    public int ShownCount => shown.Count;

    public void Send(TimeSpan delay, string text, TimeSpan repeat, Color color, bool isNews)
    {
        coming.Add(new(Clock.UtcNow() + delay, text, repeat, isNews));
        if (watch is not { IsRunning: true }) watch = PlatformAPIs.Instance.StartSequence(Watch());
    }

    public void Cancel() => coming.Clear();

    public void ClearShown()
    {
        foreach (uint number in shown) Host.Current?.RemoveNotification(number);
        shown.Clear();
    }

    IEnumerator<Wait> Watch()
    {
        while (coming.Count > 0)
        {
            yield return Wait.RealSeconds(1);
            ShowWhatIsDue(Clock.UtcNow());
        }
    }

    /// <summary>After the computer has slept several can be due; only the latest is shown.</summary>
    void ShowWhatIsDue(DateTime now)
    {
        var due = coming.FindAll(reminder => reminder.Due <= now);
        if (due.Count == 0) return;
        coming.RemoveAll(due.Contains);
        foreach (var reminder in due.Where(reminder => reminder.Repeat > TimeSpan.Zero))
        {
            long rounds = (now - reminder.Due).Ticks / reminder.Repeat.Ticks + 1;
            // At the same hour, also when the clocks were changed.
            coming.Add(reminder with { Due = (reminder.Due.ToLocalTime() + rounds * reminder.Repeat).ToUniversalTime() });
        }
        if (IsPlaying()) due.RemoveAll(reminder => !reminder.IsNews);
        if (due.MaxBy(reminder => reminder.Due) is not { } latest) return;
        uint number = Notify(latest.Text);
        Settings.VersionWithoutReminders = number > 0 ? "" : Settings.APP_VERSION;
        if (number > 0) shown.Add(number);
    }
}
