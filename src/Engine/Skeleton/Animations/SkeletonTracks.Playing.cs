namespace Quendrix.Engine;

partial class SkeletonTracks
{
    enum Signal { Started, Completed, Ended, Event }

    readonly List<(Signal Signal, TrackEntry Entry, SkeletonEvent? Event)> signals = [];
    bool isTelling;

    /// <summary>
    /// Moves all tracks on and calls back. 0 seconds are allowed: an animation that was just set then raises what lies
    /// at its start.
    /// </summary>
    public void Update(float seconds)
    {
        for (var i = 0; i < tracks.Count; i++) Advance(tracks.GetValueAtIndex(i), seconds * Speed);
        Tell();
    }

    /// <summary>Brings the pose to where the tracks are. False: nothing in it has changed.</summary>
    public bool Apply()
    {
        Pose.CopyFrom(Ground);
        for (var i = 0; i < tracks.Count; i++)
        {
            if (tracks.GetValueAtIndex(i).Current is not { } entry) continue;
            var weight = 1f;
            if (entry.FadesFrom is { } old)
            {
                weight = entry.FadeTime / entry.FadeLength;
                Apply(old, entry.Animation, 1 - weight);
            }
            Apply(entry, null, weight);
            entry.LastAppliedTime = entry.AnimationTime;
        }
        return Pose.PlaceBones();
    }

    /// <summary>What the animation that takes over moves too needs no fading out: it is overlaid.</summary>
    void Apply(TrackEntry entry, SkeletonAnimation? next, float weight)
    {
        var timelines = entry.Animation.Timelines;
        var time = entry.AnimationTime;
        for (var i = 0; i < timelines.Count; i++)
            timelines[i].Apply(Pose, time, next != null && next.Moves(timelines[i]) ? 1 : weight);
    }

    void Advance(Track on, float seconds)
    {
        while (on.Waiting.TryPeek(out var next))
        {
            if (on.Current is not { } current)
            {
                next.StartsAt -= seconds;
                if (next.StartsAt > 0) return;
                seconds = -next.StartsAt;
            }
            else
            {
                var step = seconds * current.Speed;
                if (current.Time + step < next.StartsAt) break;
                var own = MathF.Max(next.StartsAt - current.Time, 0);
                Play(current, own);
                seconds = step > own ? (step - own) / current.Speed : 0;
            }
            on.Waiting.Dequeue();
            Begin(on, next);
        }
        if (on.Current is { } entry) Play(entry, seconds * entry.Speed);
    }

    void Play(TrackEntry entry, float step)
    {
        var (before, isFresh) = (entry.Time, entry.IsFresh);
        entry.Advance(step);
        if (step >= 0) NoteEvents(entry, before, isFresh);
        if (HasCompleted(entry, before, step, isFresh)) Note(Signal.Completed, entry);

        if (entry.FadesFrom is not { } old) return;
        old.Advance(step);
        entry.FadeTime += MathF.Abs(step);
        if (entry.FadeTime >= entry.FadeLength) entry.FadesFrom = null;
    }

    static bool HasCompleted(TrackEntry entry, float before, float step, bool isFresh)
    {
        var (after, end) = (entry.Time, entry.End);
        if (end <= 0) return isFresh;
        if (step < 0)
            return entry.Loop ? MathF.Ceiling(after / end) < MathF.Ceiling(before / end) : before > 0 && after <= 0;
        return entry.Loop ? MathF.Floor(after / end) > MathF.Floor(before / end) : after >= end && (before < end || isFresh);
    }

    /// <summary>Where one step covers many rounds, only the first and the last one are heard.</summary>
    void NoteEvents(TrackEntry entry, float before, bool isFresh)
    {
        var events = entry.Animation.Events;
        if (events.Count == 0) return;
        var isRound = entry.Loop && entry.End > 0;
        var first = isRound ? MathF.Floor(before / entry.End) : 0;
        var last = isRound ? MathF.Floor(entry.Time / entry.End) : 0;
        NoteEvents(entry, first * entry.End, before, isFresh);
        if (last > first) NoteEvents(entry, last * entry.End, before, isFresh);
    }

    void NoteEvents(TrackEntry entry, float roundStart, float before, bool isFresh)
    {
        for (var i = 0; i < entry.Animation.Events.Count; i++)
        {
            var e = entry.Animation.Events[i];
            var at = roundStart + e.Time;
            if (at <= entry.Time && (at > before || isFresh && at == before)) signals.Add((Signal.Event, entry, e));
        }
    }

    void Note(Signal signal, TrackEntry entry) => signals.Add((signal, entry, null));

    /// <summary>
    /// Calls back when the tracks are in order again. A handler may set and clear animations; what follows from that is
    /// told after what is already noted.
    /// </summary>
    void Tell()
    {
        if (isTelling) return;
        isTelling = true;
        var told = 0;
        try
        {
            while (told < signals.Count)
            {
                var (signal, entry, e) = signals[told++];
                switch (signal)
                {
                    case Signal.Started: Started?.Invoke(entry); break;
                    case Signal.Completed: Completed?.Invoke(entry); break;
                    case Signal.Ended: Ended?.Invoke(entry); break;
                    default: EventRaised?.Invoke(entry, e!); break;
                }
            }
        }
        finally
        {
            signals.RemoveRange(0, told);
            isTelling = false;
        }
    }
}
