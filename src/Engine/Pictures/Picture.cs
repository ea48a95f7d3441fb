using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Something flat that sprites and meshes show: a <see cref="Texture"/> of pixels, or a <see cref="VectorPicture"/>
/// that is sharp at every size.
/// </summary>
public abstract class Picture : EngineObject
{
    public string Name { get; set; } = "";

    /// <summary>In units, when it isn't scaled: one for each pixel of a texture or unit of a drawing.</summary>
    public abstract Vec2 Size { get; }

    /// <summary>Evens out the pixels when they are shown larger or smaller.</summary>
    public bool Smooth { get; set; } = true;

    /// <summary>
    /// When more of its pixels than this fall on a real one, smaller copies of it are made and mixed. That is slow for pictures
    /// that fill the screen, which look as good without them up to about 2.5.
    /// </summary>
    public float SmallerCopiesFrom { get; set; } = 1.3f;

    /// <summary>Pixels to draw with, where one unit takes that many real ones. Null after it was freed.</summary>
    public abstract SKImage? ImageFor(float pixelsPerUnit);

    /// <summary>Pixels for a picture that is shown whole and evenly scaled. Fewer may do there than for <see cref="ImageFor"/>.</summary>
    internal virtual SKImage? WholeImageFor(float pixelsPerUnit) => ImageFor(pixelsPerUnit);

    /// <summary>Does, on any thread, what the first drawing in this size would have to wait for.</summary>
    internal virtual void Prepare(float size = 1) { }

    /// <summary>An SVG, PNG or JPEG file. What can't be read gives the failed texture and one log line.</summary>
    public static Picture Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        try
        {
            var bytes = File.ReadAllBytes(file);
            return file.EndsWith(".svg", StringComparison.OrdinalIgnoreCase) ? VectorPicture.Decode(bytes, name) : Texture.Decode(bytes, name);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            Log.Error($"The picture \"{name}\" can't be read: {e.Message}");
            return Texture.Failed(name);
        }
    }

    /// <summary>
    /// The pixels of <see cref="ImageFor"/> with a rim of one transparent pixel. Slices are drawn without smooth edges; this way the filter
    /// smooths them when they are turned.
    /// </summary>
    internal SKImage? FramedImageFor(float pixelsPerUnit)
    {
        if (ImageFor(pixelsPerUnit) is not { } image) return null;
        if (framed.TryGetValue(image, out var known)) return known;
        using var surface = SKSurface.Create(new SKImageInfo(image.Width + 2, image.Height + 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawImage(image, 1, 1, point);
        known = surface.Snapshot();
        framed.Add(image, known);
        return known;
    }

    /// <summary>Lasts as long as the image that it was made from.</summary>
    static readonly ConditionalWeakTable<SKImage, SKImage> framed = [];

    /// <summary>Grows with every picture that is freed: the screen may have shown it.</summary>
    internal static long Freed { get; private set; }

    /// <summary>Frees the memory at once. Visuals that still show the picture show nothing.</summary>
    public void Free()
    {
        if (!IsAlive) return;
        IsAlive = false;
        Release();
        Freed++;
        Scene.PictureChanged();
    }

    private protected abstract void Release();

    /// <summary>How to take pixels of an image of which so many fall on one real pixel.</summary>
    internal virtual SKSamplingOptions Sampling(float shrink) => !Smooth ? point : shrink > SmallerCopiesFrom ? shrunk : smooth;

    static readonly SKSamplingOptions point = new(SKFilterMode.Nearest),
        smooth = new(SKFilterMode.Linear),
        shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);
}
