using System.Numerics;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Where a visual draws. The canvas is set to the visual's own space: its units, y up.
/// Its matrix may be left changed; clips and layers are put back by who makes them.
/// </summary>
public sealed class DrawContext
{
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>Real pixels of one local unit, for visuals that draw more detail at a larger size.</summary>
    public float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>From the visual's space to the world; the camera shows x and y of it.</summary>
    public Matrix4x4 World { get; internal set; }

    /// <summary>Where a point that leaves the plane of the visual is seen, in the plane of the canvas' real pixels.</summary>
    public SKPoint Project(Vec3 local)
    {
        var p = Vector3.Transform(local, World);
        return ViewToPixels.MapPoint(p.X, p.Y);
    }

    /// <summary>From x and y of the world to real pixels.</summary>
    public SKMatrix ViewToPixels { get; internal set; } = SKMatrix.Identity;
}
