namespace Quendrix.Engine;

/// <summary>One animation on a track, playing or waiting for its turn.</summary>
public sealed class TrackEntry
{
    float time;

    internal TrackEntry(int track, SkeletonAnimation animation, bool loop)
    {
        Track = track;
        Animation = animation;
        Loop = loop;
    }

    public int Track { get; }
    public SkeletonAnimation Animation { get; }
    public bool Loop { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>
    /// Seconds played so far. They keep growing past the animation's end, looped or not. Setting them jumps there:
    /// events on the way are not raised.
    /// </summary>
    public float Time
    {
        get => time;
        set
        {
            time = value;
            IsFresh = true;
        }
    }

    /// <summary>The animation's length in seconds.</summary>
    public float End => Animation.Length;

    /// <summary>The place in the animation that <see cref="Time"/> stands for.</summary>
    public float AnimationTime =>
        !Loop || End <= 0 ? Math.Clamp(Time, 0, End)
        : Time - MathF.Floor(Time / End) * End;

    /// <summary>The place in the animation that the figure was last seen in, 0 before the first time.</summary>
    public float LastAppliedTime { get; internal set; }

    /// <summary>Nothing has played since the start or the last jump, so events at exactly this time are still to be raised.</summary>
    internal bool IsFresh { get; private set; } = true;

    /// <summary>For a waiting entry: how long after the end of the one before it begins.</summary>
    internal float Delay { get; init; }

    /// <summary>For a waiting entry: the time of the one before it at which this one begins.</summary>
    internal float StartsAt { get; set; }

    internal float FadeLength { get; init; }
    internal float FadeTime { get; set; }
    internal TrackEntry? FadesFrom { get; set; }

    internal void Advance(float seconds)
    {
        time += seconds;
        IsFresh = false;
    }

    internal TrackEntry Copy()
    {
        var copy = (TrackEntry)MemberwiseClone();
        copy.FadesFrom = FadesFrom?.Copy();
        return copy;
    }
}
