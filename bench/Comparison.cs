using System.Diagnostics;

namespace Quendrix.Bench;

/// <summary>What something costs in terms of something else, measured in turns in one run. Bare times would say more about the machine.</summary>
public sealed record Comparison(string Ours, string Against, double Ratio, double Limit)
{
    public const int Rounds = 60;

    public bool IsWithin => Ratio <= Limit;

    /// <summary>
    /// Both get the number of the round, so that each can work on something new. Their quicker rounds are compared:
    /// the others say how often a busy machine took the processor away, which hits the longer one more.
    /// </summary>
    public static Comparison Of(string ours, Action<int> run, string against, Action<int> other, double limit)
    {
        List<double> times = [], otherTimes = [];
        for (var i = 0; i < Rounds; i++)
        {
            if (i == Rounds / 3) // the first third warms up
            {
                times.Clear();
                otherTimes.Clear();
            }
            if (i % 2 == 0) times.Add(Time(run, i));
            otherTimes.Add(Time(other, i));
            if (i % 2 == 1) times.Add(Time(run, i));
        }
        return new(ours, against, LowerQuarter(times) / LowerQuarter(otherTimes), limit);
    }

    static double LowerQuarter(List<double> times) => times.Order().ElementAt(times.Count / 4);

    static double Time(Action<int> action, int round)
    {
        var start = Stopwatch.GetTimestamp();
        action(round);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    public override string ToString() =>
        FormattableString.Invariant($"{Ours}: {Ratio:0.00} times {Against}, at most {Limit:0.##} {(IsWithin ? "ok" : "TOO SLOW")}");
}
