namespace Quendrix;

/// <summary>How far a download is, and whether it still moves.</summary>
public sealed partial class DownloadLessonAssetsController
{
    /// <summary>In bytes: what a lesson may hold until we know better, and the most that its JSON or a single file may have.</summary>
    const long LargestTotal = 50 << 20, LargestJson = 200 << 10;

    /// <summary>In bytes: the time of a smaller lesson says little about the network's speed.</summary>
    const long SmallestMeasured = 1_000_000;
    const float FirstReport = 17;

    /// <summary>Mbit/s: the best that any lesson or icon came with.</summary>
    public static float dnldSpeed;

    /// <summary>Attempts that failed and downloads that stood still, since the game started.</summary>
    public static int dn_lessons_failed, dn_lessons_timeout;

    // What has come and will come, in bytes. Of what has come only the announced size counts, or the bar would jump.
    long credit, expected, total;
    float current, last = -1, stillFor, untilReport, reportAfter;

    /// <summary>In percent. It doesn't fall when another attempt begins.</summary>
    public float Progress { get; private set; }

    void BeginProgress()
    {
        (credit, expected, total) = (1600, 0, LargestTotal);
        stillFor = 0;
    }

    protected override void OnFrame()
    {
        // A download that ended by an exception, which is in the log, must not keep its callers waiting for ever.
        if (run is { IsRunning: false })
        {
            Fail($"the download broke off, lesson_{lesson.number}");
            return;
        }
        CountFrame();
        if (total == 0) return;
        float arrived = request is { IsDone: false } ? request.Progress : 0;
        double share = (credit + arrived * expected) / total;
        // The last bit is slow: what we don't know of may still come.
        if (share > 0.97) share = 0.97 + (share - 0.97) * 0.2;
        current = (float)Math.Clamp(share * 100, 0, 100);
        Progress = Math.Max(Progress, current);
        Watch(arrived);
    }

    /// <summary>Gives up when nothing has moved for long. The time of a computer that slept doesn't count.</summary>
    void Watch(float arrived)
    {
        bool isWaiting = request is { IsDone: false } && pauseLevel == 0;
        if (!isWaiting || MathF.Abs(current - last) > 0.01f)
        {
            last = current;
            stillFor = 0;
            return;
        }
        stillFor += Math.Min(Clock.RealDelta, 1);
        float patience = current switch { < 5 => 20, < 20 => 40, _ => 60 } * (arrived > 0 ? 1 : 0.9f);
        if (stillFor <= patience) return;
        dn_lessons_timeout++;
        Fail(FormattableString.Invariant($"network timeout {stillFor:f2}s, stuck at {current:f0}%, lesson_{lesson.number}"));
    }

    public static void TakeSpeed(long bytes, double seconds)
    {
        if (seconds <= 0) return;
        dnldSpeed = Math.Max(dnldSpeed, (float)Math.Round(bytes * 8e-6 / seconds, 2));
    }
}
