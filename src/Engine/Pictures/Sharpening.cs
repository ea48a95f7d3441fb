using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Engine;

/// <summary>
/// Turns drawings into pixels of the right size beside the frames. Until one is there it shows in another size, so that
/// nothing stutters while many pictures grow. Stepped frames are always exact, and do it themselves.
/// </summary>
static class Sharpening
{
    static long done;
    static Task last = Task.CompletedTask;

    /// <summary>Counts the pictures that were really drawn.</summary>
    public static long Frame { get; private set; }

    /// <summary>Something may rest now and wants to be asked for once more.</summary>
    public static bool IsWanting { get; private set; }

    /// <summary>Grows with every drawing that became sharp: the picture on the screen may need another drawing.</summary>
    public static long Done => Interlocked.Read(ref done);

    public static void BeginFrame()
    {
        Frame++;
        IsWanting = false;
    }

    /// <summary>
    /// Whether a size that was last asked for in that frame is worth making. What is still growing asks for another one
    /// each time, and is made sharp when it rests.
    /// </summary>
    public static bool IsWorth(long askedIn)
    {
        if (askedIn == Frame - 1) return true;
        IsWanting = true;
        return false;
    }

    /// <summary>One after the other: the game needs the processor, too.</summary>
    public static void Begin(Action make) => last = last.ContinueWith(_ =>
    {
        make();
        Interlocked.Increment(ref done);
        MainThread.Post(Scene.PictureChanged);
    }, TaskScheduler.Default);
}
