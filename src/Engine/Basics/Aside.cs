using System.Threading;

namespace Quendrix.Engine;

/// <summary>Work on another thread, for what would hold up a frame. A sequence can yield it.</summary>
public sealed class Aside : Wait
{
    volatile bool isDone;

    Aside() { }

    // Never in the frame in which the waiting began, however quick it was: callers can rely on the order.
    protected internal override bool Begin() => false;
    protected internal override bool IsOver => isDone;

    /// <summary>An exception ends it, and is logged.</summary>
    public static Aside Do(Action work)
    {
        var aside = new Aside();
        BackgroundWork.Begin();
        ThreadPool.QueueUserWorkItem(_ =>
        {
            Guard.Run(work, "Work on another thread");
            aside.isDone = true;
            BackgroundWork.End();
        });
        return aside;
    }
}
