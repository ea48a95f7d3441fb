using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The slice of a cake: what a radial fill leaves to see.</summary>
static class Wedge
{
    /// <summary>Degrees against the clock from the right, in a space where y runs up.</summary>
    public static SKPath Around(Vec2 center, float radius, float start, float sweep)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(center.X, center.Y);
        builder.ArcTo(new SKRect(center.X - radius, center.Y - radius, center.X + radius, center.Y + radius), start, sweep, false);
        builder.Close();
        return builder.Detach();
    }
}
