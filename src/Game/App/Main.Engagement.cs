namespace Quendrix;

/// <summary>What the game offers on its own account now and then. So far nothing.</summary>
public partial class Main
{
    /// <summary>True when an offer took the place of the home screen.</summary>
    /// <param name="mustShow">For developers: whatever was shown lately.</param>
    public bool MaybeShowSystemScene(bool mustShow) => false;

    /// <param name="seconds">Spent in the background.</param>
    void EngagementFlow_OnForeground(float seconds) { }

    /// <param name="seconds">Spent in the foreground.</param>
    void EngagementFlow_OnBackground(float seconds) { }
}
