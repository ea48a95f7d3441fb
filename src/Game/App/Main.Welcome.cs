namespace Quendrix;

/// <summary>Reminders, and the welcome on the first visit of a day. So far there is none.</summary>
public partial class Main
{
    public static bool isNotificationTap() => false;

    public void ShowWelcomeIfNeeded(bool afterTap, bool forceShow, bool isDelay, Action<bool>? callback) =>
        StartSequence(ShowWelcomeIfNeededIe(afterTap, forceShow, isDelay, callback));

    /// <param name="callback">Hears whether it was shown.</param>
    public IEnumerator<Wait> ShowWelcomeIfNeededIe(bool afterTap, bool forceShow, bool isDelay, Action<bool>? callback)
    {
        callback?.Invoke(false);
        yield break;
    }
}
