namespace Quendrix.Engine;

/// <summary>
/// A change over time, and the handle to it. It runs from the frame in which it is made, on game time, and ends silently
/// with what it moves. Its options are set in the same statement:
/// "button.MoveTo(place, 0.3f).Ease(Ease.OutBack).Then(Done)". A sequence that yields it goes on when it no longer runs.
/// </summary>
[NotCloned]
public abstract partial class Tween : Wait
{
    public const int Forever = int.MaxValue;

    /// <summary>A hair's breadth, so that sums of frame times do not cost a frame more.</summary>
    private protected const double Hair = 1e-6;

    static long born;

    readonly long number = born++;
    readonly TweenProperty.Kind moves;
    Ease ease;
    float overshoot = Easing.Overshoot, delay;
    Loop loop;
    int rounds = 1, round;
    double elapsed;
    bool running = true, tookOver, toldEnd;
    Action? then, onKill, eachRound;

    private protected Tween(EngineObject? target, Ease ease = Easing.Default, TweenProperty.Kind moves = TweenProperty.Kind.Value)
    {
        Target = target;
        this.ease = ease;
        this.moves = moves;
        TweenRunner.Add(this);
    }

    /// <summary>The object that the tween changes, and with which it ends. A tween without one runs to its end.</summary>
    internal EngineObject? Target { get; private set; }

    /// <summary>Neither at its end nor killed, and what it moves is still there.</summary>
    public bool IsRunning => running && !IsAtEnd && !IsLost;

    public bool IsPaused { get; private set; }

    /// <summary>Of one round.</summary>
    private protected abstract double Duration { get; }

    /// <summary>From its start to its end, with delay and all rounds.</summary>
    internal double Length => delay + Duration * rounds;

    internal bool IsEndless => rounds == Forever && Duration > 0;

    /// <summary>The tween has taken its start value.</summary>
    internal bool HasBegun { get; private set; }

    internal bool IsAtEnd { get; private set; }

    /// <summary>The target was destroyed.</summary>
    internal virtual bool IsLost => Target is { IsAlive: false };

    /// <summary>Neither lost nor killed. A part that has ended still counts, since its sequence may play it again.</summary>
    internal bool IsInPlay => running && !IsLost;

    /// <summary>Which of the property's numbers it moves, one bit each.</summary>
    private protected int Numbers { get; set; } = TweenProperty.XYZ;

    private protected bool InWholeUnits { get; private set; }

    protected internal override bool IsOver => !IsRunning;

    public Tween Ease(Ease by, float overshoot = Easing.Overshoot)
    {
        ease = by;
        this.overshoot = overshoot;
        return this;
    }

    public Tween Delay(float seconds)
    {
        delay = seconds;
        if (seconds > 0) Rewind();
        return this;
    }

    /// <summary>Repeats the tween. Its way there and its way back count as two rounds.</summary>
    public Tween Repeat(Loop how, int rounds = Forever)
    {
        loop = how;
        this.rounds = Math.Max(rounds, 1);
        return this;
    }

    /// <summary>Called at its end, be it by <see cref="Complete"/>.</summary>
    public Tween Then(Action action)
    {
        then += action;
        return this;
    }

    /// <summary>Called when it is stopped before its end.</summary>
    public Tween OnKill(Action action)
    {
        onKill += action;
        return this;
    }

    public Tween EachRound(Action action)
    {
        eachRound += action;
        return this;
    }

    /// <summary>Shows no values in between.</summary>
    public Tween WholeUnits()
    {
        InWholeUnits = true;
        return this;
    }

    /// <summary>Ends with this object or behaviour, and is among its tweens.</summary>
    public Tween For(EngineObject owner)
    {
        Target = owner;
        return this;
    }

    /// <summary>Stops where it is.</summary>
    public void Kill()
    {
        if (!IsInPlay) return;
        End();
        if (!IsAtEnd) Tell(onKill);
    }

    /// <summary>Jumps to its end. An endless one ends with its round, one that goes there and back at its start.</summary>
    public void Complete()
    {
        if (!IsRunning) return;
        if (IsEndless) rounds = loop == Loop.ThereAndBack ? (round | 1) + 1 : round + 1;
        JumpTo(Length);
    }

    /// <summary>Goes on from another moment, in seconds since its start with the delay.</summary>
    public void JumpTo(double seconds)
    {
        if (!IsRunning) return;
        ShakeLayer.Lift();
        elapsed = seconds;
        Run();
        ShakeLayer.Put();
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    /// <summary>Takes the start value. Called again when a sequence plays the tween anew.</summary>
    private protected abstract void TakeStart();

    /// <summary>Puts the value at a share of the way: 0 is the start, 1 the end, and others lie beyond.</summary>
    private protected abstract void Apply(float share);

    /// <summary>Called between two rounds.</summary>
    private protected virtual void PassRound(int ended, Loop loop) { }

    /// <summary>Leaves the value to a newer tween, or the numbers of it that both would move.</summary>
    internal void GiveWay(Tween newer)
    {
        if (moves == TweenProperty.Kind.Value || moves != newer.moves || Target != newer.Target || number >= newer.number) return;
        if (IsEndless && !newer.IsEndless) return;
        Numbers &= ~newer.Numbers;
        if (Numbers == 0) Kill();
    }

    internal virtual bool Concerns(EngineObject target) => Target == target;

    internal virtual void KillFor(EngineObject target)
    {
        if (Target == target) Kill();
    }

    internal virtual void CompleteFor(EngineObject target)
    {
        if (Target == target) Complete();
    }

    internal bool IsDue(double seconds) => running && !IsPaused && elapsed + seconds >= delay - Hair;

    internal void Advance(double seconds)
    {
        if (IsPaused || !IsInPlay) return;
        elapsed += seconds;
        Run();
    }

    void Run()
    {
        try
        {
            Seek(elapsed);
        }
        catch (Exception e)
        {
            Log.Exception(e, ToString()!);
            End();
        }
    }

    /// <summary>What takes no time is done before the call that makes it returns.</summary>
    private protected void ApplyAtOnce()
    {
        ShakeLayer.Lift();
        HasBegun = true;
        TakeStart();
        Apply(1);
        ShakeLayer.Put();
    }

    /// <summary>Puts everything where it belongs at this time since the start. Its callbacks come on the way.</summary>
    internal void Seek(double time)
    {
        time -= delay;
        if (time < -Hair)
        {
            Rewind();
            return;
        }
        time = Math.Max(time, 0);
        TakeOver();
        if (!HasBegun)
        {
            HasBegun = true;
            TakeStart();
        }
        var atEnd = time >= Duration * rounds - Hair;
        var now = atEnd ? rounds - 1 : (int)(time / Duration);
        if (now != round)
        {
            PassRound(round, loop);
            round = now;
            Tell(eachRound);
            if (!running) return;
        }
        Apply(Share(atEnd ? 1 : (float)(time / Duration - now)));
        if (!atEnd) IsAtEnd = false;
        else if (!IsAtEnd) Finish();
    }

    float Share(float time) =>
        AddedRounds + Easing.At(ease, loop == Loop.ThereAndBack && round % 2 == 1 ? 1 - time : time, overshoot);

    private protected int AddedRounds => loop == Loop.Added ? round : 0;

    void Finish()
    {
        IsAtEnd = true;
        if (!IsPart) End();
        // A sequence that bounces passes the ends of its parts more than once.
        if (toldEnd) return;
        toldEnd = true;
        Tell(eachRound);
        Tell(then);
    }

    /// <summary>Back to before its start.</summary>
    internal void Rewind()
    {
        if (!HasBegun) return;
        Apply(0);
        Forget();
    }

    /// <summary>Prepares the tween for another round of its sequence, from its old start or from the current value.</summary>
    internal void Renew(bool keepValue)
    {
        if (keepValue) Forget();
        else Rewind();
        toldEnd = false;
    }

    void Forget()
    {
        HasBegun = IsAtEnd = false;
        round = 0;
    }

    /// <summary>Older ones leave the value to it.</summary>
    internal void TakeOver()
    {
        if (tookOver) return;
        tookOver = true;
        TweenRunner.EndOlder(this);
    }

    /// <summary>A sequence moves it from now on.</summary>
    internal bool IsPart { get; private set; }

    internal void BecomePart()
    {
        if (IsEndless) throw new ArgumentException("A part of a sequence has to end");
        IsPart = true;
        TweenRunner.Remove(this);
        Rewind();
    }

    internal virtual void End() => running = false;

    private protected void Tell(Action? action)
    {
        try { action?.Invoke(); }
        catch (Exception e) { Log.Exception(e, ToString()!); }
    }

    public override string ToString() => $"{GetType().Name} of {Target?.ToString() ?? "a value"}";
}
