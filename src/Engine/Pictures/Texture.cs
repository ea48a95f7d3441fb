using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A picture of pixels with straight alpha. One that keeps its pixels can be read and written: as A, R, G and B bytes,
/// the bottom row first. What was written shows from the next frame on.
/// </summary>
public sealed partial class Texture : Picture, IOwned
{
    byte[]? pixels;
    SKImage? image;
    DisplayPixels? display;
    readonly long counted;
    (int First, int Last) staleRows = NoRows;

    static readonly (int First, int Last) NoRows = (int.MaxValue, -1);

    /// <summary>Grows whenever any texture changed: the picture on the screen may need another drawing.</summary>
    internal static long Changes { get; private set; }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Pixels of one unit: more than 1 where the screen was captured on a fine display.</summary>
    public float Density { get; init; } = 1;

    public override Vec2 Size => new Vec2(Width, Height) / Density;

    /// <summary>Could not be decoded: one transparent pixel stands for it.</summary>
    public bool HasFailed { get; private init; }

    /// <summary>Belongs to one behaviour, which frees it: a copy of that behaviour gets its own.</summary>
    public bool IsOwned { get; init; }

    public bool KeepsPixels => pixels is not null;

    Texture(int width, int height, byte[]? pixels, SKImage? image)
    {
        (Width, Height, this.pixels, this.image) = (width, height, pixels, image);
        if (image is null) staleRows = (0, height - 1);
        counted = 4L * width * height;
        PixelMemory.Add(counted);
    }

    /// <summary>Stops counting the memory of textures that were not freed by code.</summary>
    ~Texture() => PixelMemory.Remove(counted);

    Texture(SKImage image) : this(image.Width, image.Height, null, image) { }

    /// <summary>Transparent, and ready to be written.</summary>
    public Texture(int width, int height) : this(width, height, new byte[4 * width * height]) { }

    /// <summary>Takes the array as its own.</summary>
    public Texture(int width, int height, byte[] argb) : this(width, height, argb, null)
    {
        if (width < 1 || height < 1 || argb.Length != 4L * width * height)
            throw new ArgumentException($"{argb.Length} bytes do not make {width} × {height} pixels");
    }

    public static Texture Solid(Color color, int width = 2, int height = 2)
    {
        var texture = new Texture(width, height);
        texture.Fill(color);
        return texture;
    }

    public static Texture Failed(string name) => new(1, 1) { HasFailed = true, Name = name };

    /// <summary>
    /// The pixels of any picture as the screen shows it, or of a part of it, in the picture's units from its lower left corner.
    /// </summary>
    /// <param name="pixelsPerUnit">Given when fewer pixels than the picture has will do.</param>
    public static Texture Of(Picture picture, Rect? part = null, bool keepPixels = false, float? pixelsPerUnit = null)
    {
        var area = part ?? new Rect(0, 0, picture.Size.X, picture.Size.Y);
        if ((pixelsPerUnit is { } fewer ? picture.WholeImageFor(fewer) : picture.ImageFor(Screen.Density)) is not { } image)
            return Failed(picture.Name);
        float scale = image.Width / picture.Size.X;
        int width = Math.Max(1, (int)MathF.Round(area.Width * scale)), height = Math.Max(1, (int)MathF.Round(area.Height * scale));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawImage(image, -area.X * scale, (area.Top - picture.Size.Y) * scale, SKSamplingOptions.Default);
        return FromImage(surface.Snapshot(), scale, keepPixels);
    }

    /// <summary>From what was drawn; the pixels are kept when they shall be read.</summary>
    internal static Texture FromImage(SKImage drawn, float density, bool keepPixels)
    {
        if (!keepPixels) return new(drawn) { Density = density };
        var texture = new Texture(drawn.Width, drawn.Height, PixelOrder.ToArgb(Straight(drawn), drawn.Width)) { Density = density };
        drawn.Dispose();
        return texture;
    }

    /// <summary>Shows another picture from now on, which becomes its own: the next one of a film.</summary>
    internal void Replace(SKImage next)
    {
        image?.Dispose();
        FreeHalves();
        (image, isReplaced) = (next, true);
        (Width, Height) = (next.Width, next.Height);
        Changes++;
        Scene.PictureChanged();
    }

    public override SKImage? ImageFor(float pixelsPerUnit) => Image;

    /// <summary>As it is drawn. After a change it is made anew when it is asked for, so at most once a frame.</summary>
    public SKImage? Image
    {
        get
        {
            if (staleRows == NoRows || !IsAlive) return image;
            image?.Dispose();
            return image = MakeImage();
        }
    }

    /// <summary>A PNG file; exact when the pixels are kept, colours of transparent pixels included. Empty after it was freed.</summary>
    public byte[] ToPng() => Encode(pixmap => pixmap.Encode(SKEncodedImageFormat.Png, 100));

    /// <summary>Encodes pictures of flat colours, several times quicker than <see cref="ToPng"/>.</summary>
    public byte[] ToFlatPng() => Encode(pixmap => pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 3)));

    public byte[] ToJpeg(int quality = 90) => Encode(pixmap => pixmap.Encode(SKEncodedImageFormat.Jpeg, quality));

    public object CopyForClone() => IsOwned && IsAlive ? Copy() : this;

    public Texture Copy() => new(Width, Height, (byte[]?)pixels?.Clone(), pixels is null ? image!.Subset(new SKRectI(0, 0, Width, Height)) : null)
    {
        Name = Name, Smooth = Smooth, IsOwned = IsOwned, HasFailed = HasFailed, Density = Density,
    };

    private protected override void Release()
    {
        image?.Dispose();
        image = null;
        FreeHalves();
        display?.LetGo();
        display = null;
        pixels = null;
        PixelMemory.Remove(counted);
        GC.SuppressFinalize(this);
    }

    /// <summary>Only the rows that changed are made ready again.</summary>
    SKImage MakeImage()
    {
        display ??= new(Width, Height);
        for (var row = staleRows.First; row <= staleRows.Last; row++)
            PixelOrder.ToDisplay(pixels.AsSpan(4 * row * Width, 4 * Width), display.Row(Height - 1 - row));
        staleRows = NoRows;
        return display.MakeImage();
    }

    byte[] Encode(Func<SKPixmap, SKData?> encode)
    {
        if (!IsAlive) return [];
        // Not an array: the collector would keep its memory long after.
        using var straight = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (pixels is null) image!.ReadPixels(straight.Info, straight.GetPixels());
        else PixelOrder.ToRgba(pixels, straight.GetPixelSpan(), Width);
        using var pixmap = straight.PeekPixels();
        using var data = encode(pixmap) ?? throw new InvalidOperationException($"{Width} × {Height} pixels can't be written as a file");
        return data.ToArray();
    }

    internal static unsafe byte[] Straight(SKImage image)
    {
        var rgba = new byte[4 * image.Width * image.Height];
        fixed (byte* p = rgba)
            image.ReadPixels(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)p);
        return rgba;
    }
}
