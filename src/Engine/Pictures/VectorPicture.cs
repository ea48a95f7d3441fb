using System.Xml;
using SkiaSharp;
using Svg;
using Svg.Model.Services;
using Svg.Skia;

namespace Quendrix.Engine;

/// <summary>An SVG drawing. It is turned into pixels for the size at which it is shown, and again when it is shown larger.</summary>
public sealed class VectorPicture : Picture
{
    readonly SKPicture drawing;
    readonly SKRect frame;
    readonly SizedImages images;

    VectorPicture(SKPicture drawing, string name)
    {
        this.drawing = drawing;
        frame = drawing.CullRect;
        images = new(drawing);
        Name = name;
    }

    public override Vec2 Size => new(frame.Width, frame.Height);

    /// <summary>What can't be read gives the failed texture and one log line.</summary>
    public static Picture Decode(byte[] svg, string name) => Open(() => PlainDrawing.Of(svg), name);

    public static Picture Parse(string svg, string name = "") => Open(() => PlainDrawing.Of(svg), name);

    static Picture Open(Func<PlainDrawing> read, string name)
    {
        try
        {
            var library = new SKSvg();
            using var reader = XmlReader.Create(new StringReader(read().Svg));
            if (SvgSceneRuntime.CreateModel(SvgService.Open(reader), library.AssetLoader) is { CullRect.IsEmpty: false } commands)
            {
                DrawingWork.Check(commands, library.SkiaModel);
                return new VectorPicture(library.SkiaModel.ToSKPicture(commands)!, name);
            }
            Log.Error($"The drawing \"{name}\" is empty");
        }
        catch (Exception e) when (e is SvgException or FormatException or ArgumentException or InvalidOperationException or InvalidDataException)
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

    public override SKImage? ImageFor(float pixelsPerUnit) => IsAlive ? images.For(pixelsPerUnit) : null;

    internal override void Prepare(float size) => images.Prepare(size);

    internal void DropLargeImages() => images.DropLarge();

    /// <summary>The cached image is much too large only for moments; smaller copies would cost more than they improve.</summary>
    internal override SKSamplingOptions Sampling(float shrink) => base.Sampling(1);

    /// <summary>As pixels, to be saved.</summary>
    public Texture Draw(float pixelsPerUnit, bool keepPixels = false) => Texture.FromImage(images.Make(pixelsPerUnit), 1, keepPixels);

    /// <summary>A part of it as pixels. The area is measured from the upper left corner.</summary>
    public Texture Draw(float pixelsPerUnit, Rect area)
    {
        int width = Math.Max(1, (int)MathF.Round(area.Width * pixelsPerUnit)), height = Math.Max(1, (int)MathF.Round(area.Height * pixelsPerUnit));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(width / area.Width, height / area.Height);
        surface.Canvas.Translate(-area.X - frame.Left, -area.Y - frame.Top);
        surface.Canvas.DrawPicture(drawing);
        return Texture.FromImage(surface.Snapshot(), 1, keepPixels: false);
    }

    private protected override void Release()
    {
        // The drawing itself goes with the collector: it may be in use beside the frames.
        images.Free();
    }
}
