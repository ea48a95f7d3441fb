namespace Quendrix;

/// <summary>What is sent when the window is gone.</summary>
public partial class Main
{
    /// <summary>Sends the waiting events and a pupil's results side by side, and tells when both are over. Null when nothing waits.</summary>
    public static Func<bool>? SendLast()
    {
        if (!mainScript) return null;
        Analytics?.EndSession();
        bool hasResults = User.IsDnldValid && User.lessonsToUpload.Count > 0 && Storage.HasResultsHost;
        if (!hasResults && Analytics is not { IsSending: true }) return null;
        mainScript.EndScreens();
        var results = hasResults ? mainScript.StartSequence(LessonResult.SendLast()) : null;
        return () => results is not { IsRunning: true } && Analytics is not { IsSending: true };
    }

    /// <summary>Removes the screens when the window has closed, and stops downloads, which would delay what is still to be sent.</summary>
    void EndScreens()
    {
        StopSequences();
        Enabled = false;
        var services = PlatformAPIs.Instance.Object;
        foreach (var root in Scene.Roots.ToArray())
            if (root != Object && root != services && !root.Get<Camera>()) root.DestroyNow();
    }
}
