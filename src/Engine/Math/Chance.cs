namespace Quendrix.Engine;

/// <summary>The one random generator of the game. A seed makes a run repeatable.</summary>
public static class Chance
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>0 up to, but never, 1.</summary>
    public static float Value => random.NextSingle();

    /// <summary>A whole number from 0 up to, but never, the given one; 0 when there is nothing to choose.</summary>
    public static int Below(int end) => end <= 1 ? 0 : random.Next(end);

    /// <summary>The end is never drawn.</summary>
    public static int Range(int start, int end) => end <= start ? start : random.Next(start, end);

    public static float Range(float start, float end) => start + (end - start) * random.NextSingle();
}
