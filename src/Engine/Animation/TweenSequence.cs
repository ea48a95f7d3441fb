/*
 * Plays a list of parts, each a tween or a call with a start and an end in seconds, kept in the
 * order of their starts. The building methods fill the list and stretch the length. Apply then
 * turns its share into a time, and PlayTo moves the parts there from the last position, forward or
 * back. PassRound finishes a round and readies the parts for the next.
 */
namespace Quendrix.Engine;

/// <summary>
/// Tweens, waits and calls one after the other or side by side, played as one tween:
/// "new TweenSequence().Append(a).Join(b).Wait(0.5f).Call(Done)". It is put together in one go. Parts whose object was
/// destroyed drop out; with the last of them it ends silently.
/// </summary>
public sealed class TweenSequence : Tween
{
    sealed record Part(double At, double End, Tween? Tween, Action? Call)
    {
        public bool WasCalled { get; set; }
    }

    readonly List<Part> parts = [];
    double length, lastStart, position;

    public TweenSequence() : base(null, Easing.None) { }

    private protected override double Duration => length;

    /// <summary>After everything that is there.</summary>
    public TweenSequence Append(Tween tween) => Insert(length, tween);

    /// <summary>Together with the one put in before.</summary>
    public TweenSequence Join(Tween tween) => Insert(lastStart, tween);

    public TweenSequence Insert(double at, Tween tween)
    {
        tween.BecomePart();
        // Wait and Call leave this alone: in a new sequence, after Append of a 2-second tween and
        // Wait(0.5), Append starts at 2.5 but Join at 0.
        lastStart = at;
        return Add(new(at, at + tween.Length, tween, null));
    }

    public TweenSequence Wait(double seconds)
    {
        length += seconds;
        return this;
    }

    /// <summary>Whenever it passes this moment on its way forward.</summary>
    public TweenSequence Call(Action action) => Add(new(length, length, null, action));

    TweenSequence Add(Part part)
    {
        // Goes behind everything that starts no later, so equal starts keep the order of adding.
        // PlayForward needs the sorting, as it stops at the first part that lies ahead.
        parts.Insert(parts.FindLastIndex(p => p.At <= part.At) + 1, part);
        length = Math.Max(length, part.End);
        return this;
    }

    private protected override void TakeStart() => position = 0;

    /// <summary>
    /// With a length of 4, a share of 2.25 and 2 added rounds, the time is 0.25 * 4 = 1.
    /// </summary>
    private protected override void Apply(float share) => PlayTo(Math.Clamp(share - AddedRounds, 0, 1) * length);

    void PlayTo(double time)
    {
        if (time >= position) PlayForward(time);
        else PlayBack(time);
        position = time;
    }

    void PlayForward(double time)
    {
        foreach (var part in parts)
        {
            // A callback may have ended it all.
            if (part.At > time + Hair || !IsInPlay) return;
            if (part.Tween is { IsInPlay: true, IsAtEnd: false } tween)
            {
                // A part is let in up to Hair before its start, hence the lower limit of 0.
                tween.Seek(Math.Max(time - part.At, 0));
            }
            else if (part is { Call: { } call, WasCalled: false })
            {
                // Set before the call, so a callback that moves the sequence does not start itself
                // again.
                part.WasCalled = true;
                Tell(call);
            }
        }
    }

    void PlayBack(double time)
    {
        // Later parts go back first, so an earlier part that moves the same value sets it last.
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            if (parts[i].Tween is not { IsInPlay: true, HasBegun: true } tween || time >= parts[i].End) continue;
            if (time > parts[i].At) tween.Seek(time - parts[i].At);
            else tween.Rewind();
        }
    }

    private protected override void PassRound(int ended, Loop loop)
    {
        var goesBack = loop == Loop.ThereAndBack;
        PlayTo(goesBack && ended % 2 == 1 ? 0 : length);
        // After an even round the parts stay at their ends for the way back; only the return to 0
        // renews them.
        if (goesBack && ended % 2 == 0) return;
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            if (parts[i].Tween is { IsInPlay: true } tween) tween.Renew(keepValue: loop == Loop.Added);
            parts[i].WasCalled = false;
        }
        position = 0;
    }

    /// <summary>
    /// Waits and calls alone do not make a sequence lost, since it never had a tween to lose.
    /// </summary>
    internal override bool IsLost =>
        base.IsLost || parts.Exists(static p => p.Tween is not null) && !parts.Exists(static p => p.Tween is { IsInPlay: true });

    internal override bool Concerns(EngineObject target) =>
        base.Concerns(target) || parts.Exists(p => p.Tween is { IsRunning: true } t && t.Concerns(target));

    internal override void KillFor(EngineObject target)
    {
        if (MovesOnly(target)) Kill();
        else foreach (var part in parts) part.Tween?.KillFor(target);
    }

    internal override void CompleteFor(EngineObject target)
    {
        if (MovesOnly(target)) Complete();
        else foreach (var part in parts) part.Tween?.CompleteFor(target);
    }

    /// <summary>
    /// Calls and parts no longer in play do not count. A nested sequence has no target, so it makes
    /// this test fail and is then asked itself.
    /// </summary>
    bool MovesOnly(EngineObject target) =>
        base.Concerns(target) || parts.TrueForAll(p => p.Tween is not { IsInPlay: true } t || t.Target == target);

    internal override void End()
    {
        base.End();
        foreach (var part in parts)
            if (part.Tween is { HasBegun: true }) part.Tween.Kill();
            else part.Tween?.End();
    }
}
