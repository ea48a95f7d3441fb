namespace Quendrix.Engine;

/// <summary>The parts of a picture at its sides that keep their size when it is stretched, as fractions of it.</summary>
public readonly record struct Borders(float Left, float Bottom, float Right, float Top)
{
    public static readonly Borders None;

    public static Borders All(float fraction) => new(fraction, fraction, fraction, fraction);
}
