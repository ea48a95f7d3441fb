using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The slice of a cake: what a radial fill leaves to see.</summary>
static class Wedge
{
    /// <summary>In a space where y runs down, angles in degrees grow clockwise from the right.</summary>
    public static SKPath Around(Vec2 center, float radius, float part, float start, bool clockwise)
    {
        var box = new SKRect(center.X - radius, center.Y - radius, center.X + radius, center.Y + radius);
        using var builder = new SKPathBuilder();
        builder.MoveTo(center.X, center.Y);
        builder.ArcTo(box, start, clockwise ? 360 * part : -360 * part, false);
        builder.Close();
        return builder.Detach();
    }
}
