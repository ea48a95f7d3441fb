namespace Quendrix.Engine;

/// <summary>What a sequence yields to say how long it wants to rest.</summary>
public abstract class Wait
{
    /// <summary>When in a frame it is asked whether it is over.</summary>
    public enum Moment { Sequences, FixedStep, EndOfFrame }

    /// <summary>Until the next frame.</summary>
    public static readonly Wait Frame = new Next(Moment.Sequences);

    /// <summary>Until the next fixed step, after the behaviours' own.</summary>
    public static readonly Wait FixedStep = new Next(Moment.FixedStep);

    /// <summary>Until this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new Next(Moment.EndOfFrame);

    /// <summary>Seconds of game time; at least one frame.</summary>
    public static Wait Seconds(double seconds) => new Span(seconds, real: false);

    /// <summary>Seconds that pass while the game stands still, too; at least one frame.</summary>
    public static Wait RealSeconds(double seconds) => new Span(seconds, real: true);

    /// <summary>Asks once a frame; goes on at once when it is so already, and after the given game time in any case.</summary>
    public static Wait Until(Func<bool> condition, double atMost = double.PositiveInfinity) =>
        new Condition(condition, atMost, long.MaxValue);

    /// <summary>Like <see cref="Until"/>, with the limit in frames.</summary>
    public static Wait UntilFrames(Func<bool> condition, long atMost) =>
        new Condition(condition, double.PositiveInfinity, atMost);

    /// <summary>Runs another iterator as a part of this sequence, to its end.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new Nested(steps);

    protected internal virtual Moment AskedAt => Moment.Sequences;

    /// <summary>Called when a sequence begins to wait. A wait that may be over from the start answers whether it is.</summary>
    protected internal virtual bool Begin() => IsOver;

    protected internal abstract bool IsOver { get; }

    sealed class Next(Moment moment) : Wait
    {
        protected internal override Moment AskedAt => moment;
        protected internal override bool Begin() => false;
        protected internal override bool IsOver => true;
    }

    sealed class Span(double seconds, bool real) : Wait
    {
        double end;

        protected internal override bool Begin()
        {
            end = Now + seconds;
            return false;
        }

        // A hair's breadth, so that sums of frame times do not cost a frame more.
        protected internal override bool IsOver => Now >= end - 1e-6;

        double Now => real ? Clock.RealTime : Clock.Time;
    }

    sealed class Condition(Func<bool> condition, double atMost, long frames) : Wait
    {
        double end;
        long lastFrame;

        protected internal override bool Begin()
        {
            end = Clock.Time + atMost;
            lastFrame = frames == long.MaxValue ? frames : Clock.Frame + frames;
            return condition();
        }

        protected internal override bool IsOver => Clock.Time >= end || Clock.Frame >= lastFrame || condition();
    }

    internal sealed class Nested(IEnumerator<Wait> steps) : Wait
    {
        public IEnumerator<Wait> Steps => steps;
        protected internal override bool IsOver => true;
    }
}
