namespace Quendrix.Engine;

/// <summary>
/// Plays animations on numbered tracks, several at once: a higher track lies on top of a lower one. An animation that
/// has ended stays on its track and holds its last picture until something else is set or the track is cleared.
/// </summary>
public sealed partial class SkeletonTracks(SkeletonData data) : IOwned
{
    sealed class Track
    {
        public TrackEntry? Current;
        public readonly Queue<TrackEntry> Waiting = new();
    }

    readonly SortedList<int, Track> tracks = [];
    readonly SkeletonPose rest = new(data);

    /// <summary>What no track moves stands as it does here.</summary>
    public SkeletonPose Ground { get; } = new(data);

    /// <summary>How the figure stands since the last <see cref="Apply()"/>.</summary>
    public SkeletonPose Pose { get; } = new(data);

    /// <summary>Factor for all tracks: 0 holds them, below 0 they run back.</summary>
    public float Speed { get; set; } = 1;

    public event Action<TrackEntry>? Started;

    /// <summary>An animation reached its end, or a looped one the end of a round.</summary>
    public event Action<TrackEntry>? Completed;

    /// <summary>An animation left its track.</summary>
    public event Action<TrackEntry>? Ended;
    public event Action<TrackEntry, SkeletonEvent>? EventRaised;

    public TrackEntry? Current(int track) => tracks.GetValueOrDefault(track)?.Current;

    /// <summary>
    /// Plays an animation at once in place of all that the track plays and holds ready. Nothing is mixed unless
    /// <paramref name="fade"/> gives the seconds for it.
    /// </summary>
    public TrackEntry Set(int track, string animation, bool loop = false, float fade = 0)
    {
        var entry = new TrackEntry(track, Find(animation), loop) { FadeLength = fade };
        var on = TrackAt(track);
        on.Waiting.Clear();
        Begin(on, entry);
        Tell();
        return entry;
    }

    /// <summary>
    /// Plays an animation when the last one of this track has ended, or finished its round, and <paramref name="delay"/>
    /// seconds have passed.
    /// </summary>
    public TrackEntry Add(int track, string animation, bool loop = false, float delay = 0, float fade = 0)
    {
        var on = TrackAt(track);
        if (on.Current == null && on.Waiting.Count == 0 && delay <= 0) return Set(track, animation, loop, fade);
        var entry = new TrackEntry(track, Find(animation), loop) { Delay = delay, FadeLength = fade };
        on.Waiting.Enqueue(entry);
        if (on.Waiting.Count == 1) Schedule(on);
        return entry;
    }

    /// <summary>Takes everything off a track. The figure stays as it stands until another animation moves it.</summary>
    public void Clear(int track)
    {
        Clear(track, keepPose: true);
        Tell();
    }

    public void ClearAll()
    {
        for (var i = 0; i < tracks.Count; i++) Clear(tracks.GetKeyAtIndex(i), keepPose: true);
        Tell();
    }

    /// <summary>Takes everything off a track, and what it moved goes back to rest.</summary>
    public void SetEmpty(int track)
    {
        Clear(track, keepPose: false);
        Tell();
    }

    void Clear(int track, bool keepPose)
    {
        if (!tracks.TryGetValue(track, out var on)) return;
        on.Waiting.Clear();
        if (on.Current is not { } old) return;
        on.Current = null;
        Leave(old, keepPose);
    }

    void Begin(Track on, TrackEntry entry)
    {
        if (on.Current is { } old)
        {
            if (entry.FadeLength > 0) entry.FadesFrom = old;
            old.FadesFrom = null;
            Leave(old, keepPose: false);
        }
        on.Current = entry;
        Note(Signal.Started, entry);
        Schedule(on);
    }

    /// <summary>What the animation moved becomes the ground as it stands, or goes back to rest there.</summary>
    void Leave(TrackEntry entry, bool keepPose)
    {
        foreach (var timeline in entry.Animation.Timelines) timeline.Copy(keepPose ? Pose : rest, Ground);
        Note(Signal.Ended, entry);
    }

    /// <summary>Works out when the next waiting entry begins, in the time of the one that plays.</summary>
    static void Schedule(Track on)
    {
        if (!on.Waiting.TryPeek(out var next)) return;
        var end = 0f;
        if (on.Current is { } current)
        {
            end = current.End;
            if (current.Loop && end > 0) end *= MathF.Floor(MathF.Max(current.Time, 0) / end) + 1;
        }
        next.StartsAt = end + next.Delay;
    }

    Track TrackAt(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        if (!tracks.TryGetValue(index, out var track)) tracks.Add(index, track = new());
        return track;
    }

    SkeletonAnimation Find(string name) =>
        data.FindAnimation(name) ?? throw new ArgumentException($"The skeleton has no animation \"{name}\"", nameof(name));

    /// <summary>Plays on from the same moment on its own; the handlers stay with the original.</summary>
    public object CopyForClone()
    {
        var copy = new SkeletonTracks(data) { Speed = Speed };
        copy.Ground.Skin = Ground.Skin;
        copy.Pose.Skin = Pose.Skin;
        copy.Ground.CopyFrom(Ground);
        copy.Pose.CopyFrom(Pose);
        copy.Pose.PlaceBones();
        foreach (var (index, track) in tracks)
        {
            var on = copy.TrackAt(index);
            on.Current = track.Current?.Copy();
            foreach (var entry in track.Waiting) on.Waiting.Enqueue(entry.Copy());
        }
        return copy;
    }
}
