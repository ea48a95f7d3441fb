using System.Threading;
using SkiaSharp;

namespace Quendrix.Engine;

// Pictures that come as files. Some come from outside, where a few bytes can stand for very many pixels.
public sealed partial class Texture
{
    /// <summary>64 MB of memory. No picture of a lesson comes near it, but a small forged file could ask for all there is.</summary>
    public const long MostPixels = 16_000_000;

    /// <summary>Pictures with more pixels are decoded one after the other.</summary>
    const long ManyPixels = MostPixels / 4;

    static readonly Lock decodingLarge = new();

    /// <summary>
    /// Reads PNG, JPEG and whatever else the codecs know. A failure gives <see cref="Failed"/> and one log line. Beside many large
    /// pictures a further one gets fewer pixels, in the same size, unless it keeps them to be read.
    /// </summary>
    public static Texture Decode(byte[] file, string name = "", bool keepPixels = false, long mostPixels = MostPixels)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return Fail(name, "it is no picture");
        var info = codec.Info;
        long count = (long)info.Width * info.Height;
        if (count > mostPixels) return Fail(name, $"{info.Width} × {info.Height} pixels are too many");
        if (count <= ManyPixels) return Decode(codec, name, keepPixels);
        lock (decodingLarge) return Decode(codec, name, keepPixels);
    }

    static Texture Decode(SKCodec codec, string name, bool keepPixels)
    {
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        // No colour space: the bytes of the file are the bytes of the picture.
        using var bitmap = new SKBitmap();
        var alpha = keepPixels ? SKAlphaType.Unpremul : SKAlphaType.Premul;
        if (!bitmap.TryAllocPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha))) return Fail(name, "there is not enough memory");
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success) return Fail(name, result.ToString());

        if (keepPixels) return new(width, height, PixelOrder.ToArgb(bitmap.GetPixelSpan(), width)) { Name = name };
        double share = Math.Sqrt(PixelMemory.RoomForOne / (double)bitmap.ByteCount);
        if (share < 1)
        {
            var smaller = Shrink(bitmap, share);
            return new(smaller) { Name = name, Density = smaller.Width / (float)width };
        }
        bitmap.SetImmutable();
        return new(SKImage.FromBitmap(bitmap)) { Name = name };
    }

    static SKImage Shrink(SKBitmap bitmap, double share)
    {
        using var smaller = new SKBitmap(bitmap.Info.WithSize(Side(bitmap.Width), Side(bitmap.Height)));
        bitmap.ScalePixels(smaller, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        smaller.SetImmutable();
        return SKImage.FromBitmap(smaller);

        int Side(int length) => Math.Max(1, (int)Math.Round(length * share));
    }

    static Texture Fail(string name, string why)
    {
        Log.Error($"The picture \"{name}\" can't be read: {why}");
        return Failed(name);
    }
}
