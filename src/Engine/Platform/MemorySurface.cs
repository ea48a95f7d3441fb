using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quendrix.Engine;

/// <summary>Draws with the processor and copies the picture into the window.</summary>
sealed unsafe class MemorySurface(SDL_Window* window) : WindowSurface
{
    readonly SDL_Window* window = window;
    SKSurface? surface;
    int width, height;

    public override SKCanvas Begin(int newWidth, int newHeight)
    {
        if (surface is null || (newWidth, newHeight) != (width, height))
        {
            surface?.Dispose();
            (width, height) = (newWidth, newHeight);
            surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        }
        return surface!.Canvas;
    }

    public override void Present()
    {
        using var pixels = surface!.PeekPixels();
        var source = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, pixels.GetPixels(), pixels.RowBytes);
        var target = SDL_GetWindowSurface(window);
        if (target is not null) SDL_BlitSurface(source, null, target, null);
        SDL_DestroySurface(source);
        SDL_UpdateWindowSurface(window);
    }

    public override SKImage Snapshot() => surface!.Snapshot();

    public override void Dispose() => surface?.Dispose();
}
