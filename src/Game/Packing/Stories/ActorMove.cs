namespace Quendrix.Packing;

/// <summary>A movement that any actor of a story can make. Lengths are percent of its height.</summary>
/// <param name="Seconds">The time of one round.</param>
/// <param name="Tilt">Degrees to either side, about its feet.</param>
/// <param name="Side">The way to either side.</param>
/// <param name="Lift">The way up and back, twice a round.</param>
/// <param name="Stretch">How much it grows, twice a round.</param>
/// <param name="Fall">The way down, after which it begins at the top again.</param>
sealed record ActorMove(float Seconds, float Tilt = 0, float Side = 0, float Lift = 0, float Stretch = 0, float Fall = 0)
{
    public const string Still = "still";

    public static readonly Dictionary<string, ActorMove> All = new()
    {
        [Still] = new(0),
        ["breathe"] = new(5, Stretch: 2),
        ["walk"] = new(0.8f, Tilt: 3, Lift: 4),
        ["hop"] = new(1.1f, Tilt: 2, Lift: 16),
        ["sway"] = new(4, Tilt: 3),
        ["shake"] = new(0.4f, Tilt: 4),
        ["rock"] = new(4, Tilt: 4, Lift: 2),
        ["toss"] = new(2.4f, Side: 11, Lift: 5),
        ["float"] = new(6, Side: 3, Lift: 5),
        ["drift"] = new(5, Side: 9, Lift: 2),
        ["shine"] = new(3.2f, Stretch: 7),
        ["fall"] = new(0.32f, Fall: 20),
    };
}
