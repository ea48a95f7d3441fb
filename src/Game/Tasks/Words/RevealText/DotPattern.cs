using static Quendrix.HiddenBoxController;

namespace Quendrix;

/// <summary>How the dots blink that betray the boxes of a hidden text.</summary>
public static class DotPattern
{
    const int SnakeLength = 5;

    /// <summary>A lesson's "random" stands for a pattern that gets harder with the child's level.</summary>
    public static AnimationType ForLevel(AnimationType wanted, int difficulty) => wanted != AnimationType.Random ? wanted
        : difficulty switch { 0 => AnimationType.Static, 1 => AnimationType.Wave, 2 => AnimationType.Snake, _ => AnimationType.Random };

    /// <summary>The alpha of a dot in this frame.</summary>
    /// <param name="before">Its alpha in the frame before.</param>
    public static float Alpha(AnimationType pattern, int column, int row, float time, float delta, float before) => Math.Clamp(pattern switch
    {
        AnimationType.Wave => MathF.Sin(2 * time + (column + row) * 0.53f),
        AnimationType.Random => (Noise(0.3f * time + 68 * column, 68 * row) - 0.4f) * 30,
        AnimationType.Snake => before + delta * 8 * (((int)time % SnakeLength == column % SnakeLength ? 1 : 0) - before),
        _ => 1,
    }, 0, 1);

    /// <summary>Gradient noise from 0 to 1 along x; each line has its own.</summary>
    static float Noise(float x, int line)
    {
        int left = (int)MathF.Floor(x);
        float along = x - left, blend = along * along * (3 - 2 * along);
        return 0.5f + float.Lerp(Slope(left) * along, Slope(left + 1) * (along - 1), blend);

        float Slope(int at) => MathF.Sin(at * 12.9898f + line * 78.233f) * 437.585f % 1;
    }
}
