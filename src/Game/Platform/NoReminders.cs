namespace Quendrix;

/// <summary>A desktop shows none for a game that is closed.</summary>
public sealed class NoReminders : IReminders
{
    public int ShownCount => 0;
    public void Send(TimeSpan delay, string text, TimeSpan repeat, Color color) { }
    public void Cancel() { }
    public void ClearShown() { }
}
