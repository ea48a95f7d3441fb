using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A form with a picture on it, or white without one; the colour tints it. The picture can be moved, scaled and repeated
/// on the form. Both faces show.
/// </summary>
public sealed partial class MeshVisual : PictureVisual
{
    Mesh mesh = Mesh.Quad(new(100, 100));
    Vec2 pictureOffset, pictureScale = Vec2.One;
    bool repeats;
    float light;

    public Mesh Mesh { get => mesh; set => Set(ref mesh, value); }

    /// <summary>Of the form's bounds; setting it stretches the form.</summary>
    public Vec2 Size
    {
        get => mesh.Bounds.Size;
        set
        {
            if (value != Size) Mesh = mesh.Resized(value);
        }
    }

    /// <summary>
    /// Added to the place in the picture, after <see cref="PictureScale"/>: growing values let the picture run to the left and down.
    /// </summary>
    public Vec2 PictureOffset { get => pictureOffset; set => Set(ref pictureOffset, value); }

    /// <summary>How often the picture fits on the form.</summary>
    public Vec2 PictureScale { get => pictureScale; set => Set(ref pictureScale, value); }

    /// <summary>Beyond its edge the picture begins anew; otherwise its last pixels go on.</summary>
    public bool Repeats { get => repeats; set => Set(ref repeats, value); }

    /// <summary>Darkens what does not look at the camera, from 0 to 1; for forms with depth.</summary>
    public float Light { get => light; set => Set(ref light, value); }

    public override Rect LocalBounds => mesh.Bounds;

    internal override bool IsUnbounded => mesh.HasDepth;

    /// <summary>A new object with the form on it.</summary>
    public static MeshVisual Create(string name, SceneObject? parent, Mesh mesh, Picture? picture = null)
    {
        var visual = new SceneObject(name, parent).Add<MeshVisual>();
        visual.Mesh = mesh;
        visual.Picture = picture;
        return visual;
    }
}
