using System.Runtime.InteropServices;
using System.Threading;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// The pixels of a changing texture as the display wants them. Images show this memory without copying it; it goes
/// when its owner and the last image have let go.
/// </summary>
sealed unsafe class DisplayPixels
{
    readonly SKImageInfo info;
    readonly byte* memory;
    int holders = 1;

    public DisplayPixels(int width, int height)
    {
        info = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        memory = (byte*)NativeMemory.Alloc((nuint)info.BytesSize64);
    }

    /// <summary>From the top.</summary>
    public Span<byte> Row(int row) => new(memory + (long)row * info.RowBytes, info.RowBytes);

    public SKImage MakeImage()
    {
        Interlocked.Increment(ref holders);
        using var pixmap = new SKPixmap(info, (nint)memory);
        return SKImage.FromPixels(pixmap, (_, _) => LetGo());
    }

    public void LetGo()
    {
        if (Interlocked.Decrement(ref holders) > 0) return;
        NativeMemory.Free(memory);
        GC.SuppressFinalize(this);
    }

    /// <summary>Frees the memory of textures that were not freed by code.</summary>
    ~DisplayPixels() => NativeMemory.Free(memory);
}
