using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quendrix.Engine;

sealed unsafe class GlSurface : WindowSurface
{
    /// <summary>
    /// For a sheet of letters that are ready to be drawn. Smaller ones fill up while a child plays, and the driver then needs
    /// another program to draw from two.
    /// </summary>
    const int GlyphBytes = 4 << 20;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* gl;
    readonly GRContext skia;
    readonly IEnumerator<Action<SKCanvas>?> firstDraws = FirstDraws.All().GetEnumerator();
    SKSurface? surface;
    int width, height;

    GlSurface(SDL_Window* window, SDL_GLContextState* gl, GRContext skia)
    {
        this.window = window;
        this.gl = gl;
        this.skia = skia;
        EarlyUploads.IsOn = true;
    }

    public override GraphicsCard Card { get; } = ReadCard();

    static GraphicsCard ReadCard()
    {
        const uint vendor = 0x1F00, renderer = 0x1F01, version = 0x1F02, kilobytes = 0x9047;
        var read = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        if (read is null) return GraphicsCard.None;
        int size = 0;
        if (SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info"))
        {
            var readNumber = (delegate* unmanaged<uint, int*, void>)SDL_GL_GetProcAddress("glGetIntegerv");
            if (readNumber is not null) readNumber(kilobytes, &size);
        }
        return new(Text(renderer), Text(vendor), Text(version), size > 0 ? size >> 10 : null);

        string Text(uint name) => Marshal.PtrToStringUTF8((nint)read(name)) ?? "";
    }

    /// <summary>Before the window is made.</summary>
    public static void SetUp()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Null where OpenGL or what Skia needs of it is missing.</summary>
    public static GlSurface? TryCreate(SDL_Window* window, bool vsync)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl is null) return null;
        SDL_GL_SetSwapInterval(vsync ? 1 : 0);
        using var functions = GRGlInterface.Create();
        var options = new GRContextOptions { GlyphCacheTextureMaximumBytes = GlyphBytes };
        if (functions is not null && GRContext.CreateGl(functions, options) is { } skia) return new(window, gl, skia);
        SDL_GL_DestroyContext(gl);
        return null;
    }

    public override SKCanvas Begin(int newWidth, int newHeight)
    {
        if (surface is null || (newWidth, newHeight) != (width, height))
        {
            surface?.Dispose();
            (width, height) = (newWidth, newHeight);
            using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat()));
            surface = SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
                ?? throw new HostException("The graphics driver gives no surface to draw on.");
        }
        return surface.Canvas;
    }

    public override void Prepare()
    {
        if (surface?.Canvas is not { } canvas) return;
        canvas.Save();
        canvas.SetMatrix(SKMatrix.CreateScale(1.01f, 1.01f));
        bool hasDrawn = EarlyUploads.Draw(canvas);
        if (!hasDrawn && firstDraws.MoveNext() && firstDraws.Current is { } draw)
        {
            draw(canvas);
            hasDrawn = true;
        }
        canvas.Restore();
        if (hasDrawn) skia.Flush();
    }

    public override void FreeUnused()
    {
        // The flush takes note of the images that were freed.
        skia.Flush(submit: true, synchronous: true);
        skia.PurgeUnlockedResources(scratchResourcesOnly: true);
        // The driver's translator takes 6 MB, and is made again for the next new program. So it stays once tasks are played.
        if (FirstDraws.AreWanted) return;
        var release = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glReleaseShaderCompiler");
        if (release is not null) release();
    }

    public override void FreeTextures(double unusedFor) => skia.PurgeUnusedResources((long)(1000 * unusedFor));

    public override void Present()
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override SKImage Snapshot()
    {
        using var onCard = surface!.Snapshot();
        return onCard.ToRasterImage(true);
    }

    /// <summary>A part of what was drawn, as a texture of the graphics card.</summary>
    public SKImage? CopyOnCard(SKRectI part) => surface!.Snapshot(part);

    public override float? TimeUpload(int side)
    {
        long start = Stopwatch.GetTimestamp();
        using var bitmap = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.GetPixelSpan().Fill(255);
        using var image = SKImage.FromPixels(bitmap.PeekPixels());
        using var texture = image.ToTextureImage(skia);
        return (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public override float? TimeCopy(SKRectI part)
    {
        // What was drawn before doesn't count.
        skia.Flush(submit: true, synchronous: true);
        long start = Stopwatch.GetTimestamp();
        using var copy = CopyOnCard(part);
        skia.Flush(submit: true, synchronous: true);
        return (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public override void Dispose()
    {
        EarlyUploads.IsOn = false;
        firstDraws.Dispose();
        surface?.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(gl);
    }
}
