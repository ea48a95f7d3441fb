using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// Tells which taps on a button of the bar are meant: the button did the same when the finger came, and had done so for a while.
/// A second tap must not do what has just taken the place of what the child wanted.
/// </summary>
sealed class TapGuard
{
    /// <summary>A child who never rests is heard all the same.</summary>
    const double LongestWait = 3;

    /// <summary>What a button does.</summary>
    /// <param name="Left">The screen that it leaves, if it does.</param>
    public readonly record struct Deed(QuendrixController.ButtonTypes Icon, bool IsInMenu, TaskScript? Left);

    Deed current;
    Deed? touched;
    double changedAt, restsSince;

    /// <summary>Called every frame, so that the wait begins with the change.</summary>
    public void Watch(Deed now)
    {
        if (now == current) return;
        current = now;
        BeginWait();
    }

    public void BeginWait() => changedAt = restsSince = Clock.RealTime;

    public void Touch(Deed now) => touched = now;

    /// <summary>Called when the finger lifts. A tap that isn't meant starts the wait anew.</summary>
    public bool IsMeant(Deed now, double wait)
    {
        Watch(now);
        bool isSame = touched == now;
        touched = null;
        double time = Clock.RealTime;
        if (isSame && (time - restsSince >= wait || time - changedAt >= LongestWait)) return true;
        restsSince = time;
        return false;
    }
}
