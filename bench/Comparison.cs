using System.Diagnostics;

namespace Quendrix.Bench;

/// <summary>What something costs in terms of something else, measured in turns in one run. Bare times would say more about the machine.</summary>
public sealed record Comparison(string Ours, string Against, double Ratio, double Limit)
{
    public const int Rounds = 60;

    public bool IsWithin => Ratio <= Limit;

    /// <summary>Both get the number of the round, so that each can work on something new. The median of the rounds' ratios counts.</summary>
    public static Comparison Of(string ours, Action<int> run, string against, Action<int> other, double limit)
    {
        var ratios = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            var (a, b) = i % 2 == 0 ? (Time(run, i), Time(other, i)) : Swapped(Time(other, i), Time(run, i));
            if (i >= Rounds / 3) ratios.Add(a / b); // the first third warms up
        }
        ratios.Sort();
        return new(ours, against, ratios[ratios.Count / 2], limit);

        static (double, double) Swapped(double b, double a) => (a, b);
    }

    static double Time(Action<int> action, int round)
    {
        var start = Stopwatch.GetTimestamp();
        action(round);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    public override string ToString() =>
        FormattableString.Invariant($"{Ours}: {Ratio:0.00} times {Against}, at most {Limit:0.##} {(IsWithin ? "ok" : "TOO SLOW")}");
}
