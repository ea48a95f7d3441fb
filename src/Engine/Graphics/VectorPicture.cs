using System.Text;
using System.Xml;
using SkiaSharp;
using Svg;
using Svg.Skia;

namespace Quendrix.Engine;

/// <summary>An SVG drawing. It is turned into pixels for the size at which it is shown, and again when it is shown larger.</summary>
public sealed class VectorPicture : Picture
{
    /// <summary>Between two sizes that are kept; a growing picture is not drawn anew in every frame.</summary>
    const float Step = 1.1892071f;

    const int LargestSide = 4096, MostImages = 6;

    readonly SKPicture drawing;
    readonly SKRect frame;
    readonly List<(float Scale, SKImage Image)> images = [];
    readonly List<(float Scale, long Frame)> missing = [];

    static VectorPicture()
    {
        SvgDocument.ResolveExternalXmlEntites = SvgDocument.ResolveExternalElements = SvgDocument.ResolveExternalImages = ExternalType.None;
    }

    VectorPicture(SKPicture drawing, string name)
    {
        this.drawing = drawing;
        frame = drawing.CullRect;
        Name = name;
    }

    public override Vec2 Size => new(frame.Width, frame.Height);

    /// <summary>What can't be read gives the failed texture and one log line.</summary>
    public static Picture Decode(byte[] svg, string name)
    {
        try
        {
            // Nothing from outside the file: no entities, no pictures of other addresses.
            using var reader = XmlReader.Create(new MemoryStream(svg), new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });
            if (new SKSvg().Load(reader) is { CullRect.IsEmpty: false } drawing) return new VectorPicture(drawing, name);
            Log.Error($"The drawing \"{name}\" is empty");
        }
        catch (Exception e) when (e is XmlException or SvgException or FormatException or ArgumentException or InvalidOperationException)
        {
            Log.Error($"The drawing \"{name}\" can't be read: {e.Message}");
        }
        return Texture.Failed(name);
    }

    /// <summary>A drawing that was put together by code.</summary>
    internal static VectorPicture From(SKPicture drawing, string name) => new(drawing, name);

    /// <summary>With its upper left corner at a point of a canvas whose y runs down, cut at its edges.</summary>
    internal void DrawAt(SKCanvas canvas, SKPoint corner)
    {
        canvas.Save();
        canvas.Translate(corner.X, corner.Y);
        canvas.ClipRect(new SKRect(0, 0, frame.Width, frame.Height));
        canvas.Translate(-frame.Left, -frame.Top);
        canvas.DrawPicture(drawing);
        canvas.Restore();
    }

    public static Picture Parse(string svg, string name = "") => Decode(Encoding.UTF8.GetBytes(svg), name);

    public override SKImage? ImageFor(float pixelsPerUnit)
    {
        if (!IsAlive) return null;
        var scale = Kept(pixelsPerUnit);
        lock (images)
        {
            var best = -1;
            for (var i = 0; i < images.Count; i++)
                if (best < 0 || IsBetter(images[i].Scale, images[best].Scale, scale)) best = i;
            if (best >= 0 && (images[best].Scale == scale || !SharpeningTime.Begin(LastAsked(scale)))) return Used(best);
            if (images.Count == MostImages) images.RemoveAt(0);
            images.Add((scale, Rasterize(scale)));
            if (best >= 0) SharpeningTime.End();
            return images[^1].Image;
        }
    }

    /// <summary>The frame in which this size was missing before; notes that it is again.</summary>
    long LastAsked(float scale)
    {
        var i = missing.FindIndex(m => m.Scale == scale);
        var frame = i < 0 ? -1 : missing[i].Frame;
        if (i >= 0) missing.RemoveAt(i);
        else if (missing.Count == MostImages) missing.RemoveAt(0);
        missing.Add((scale, SharpeningTime.Frame));
        return frame;
    }

    /// <summary>The nearest larger one, or else the largest.</summary>
    static bool IsBetter(float scale, float than, float wanted) => than < wanted ? scale > than : scale >= wanted && scale < than;

    /// <summary>Those that were not used for the longest time come first, and go first.</summary>
    SKImage Used(int index)
    {
        var used = images[index];
        if (index == images.Count - 1) return used.Image;
        images.RemoveAt(index);
        images.Add(used);
        return used.Image;
    }

    /// <summary>It is much too large for moments only; smaller copies for them would cost more than they show.</summary>
    internal override SKSamplingOptions Sampling(float shrink) => base.Sampling(1);

    internal override void Prepare()
    {
        lock (images)
            if (images.Count == 0) images.Add((Screen.Density, Rasterize(Screen.Density)));
    }

    /// <summary>One unit of the screen a unit, as most pictures are shown, is met exactly; others at the next larger step.</summary>
    float Kept(float pixelsPerUnit)
    {
        var most = LargestSide / Math.Max(frame.Width, frame.Height);
        var scale = Math.Min(Math.Max(pixelsPerUnit, 0.01f), most) / Screen.Density;
        return MathF.Pow(Step, MathF.Ceiling(MathF.Log(scale, Step) - 0.02f)) * Screen.Density;
    }

    SKImage Rasterize(float scale)
    {
        int width = Math.Max(1, (int)MathF.Ceiling(frame.Width * scale - 0.01f)), height = Math.Max(1, (int)MathF.Ceiling(frame.Height * scale - 0.01f));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(width / frame.Width, height / frame.Height);
        surface.Canvas.Translate(-frame.Left, -frame.Top);
        surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }

    private protected override void Release()
    {
        lock (images)
        {
            foreach (var (_, image) in images) image.Dispose();
            images.Clear();
            drawing.Dispose();
        }
    }
}
