namespace Quendrix;

/// <summary>The game itself: starts it, runs its frames and opens its screens.</summary>
public partial class Main : QuendrixController
{
    /// <summary>The lesson and the task that were open last; 0 before the first.</summary>
    public static int lastActiveLesson, lastActiveTask;

    /// <summary>The game has started, and the home screen is there.</summary>
    public bool didMainStartCompletedWithHome;

    /// <summary>Gets every analytics event. Nobody listens before there is an analytics service.</summary>
    public static event Action<string, Dictionary<string, object>>? EventSent;

    public static void SendEvent(string eventName, Dictionary<string, object> properties) =>
        EventSent?.Invoke(eventName, properties);
}
