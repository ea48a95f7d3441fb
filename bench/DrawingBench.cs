/*
 * Times the engine's renderer against plain Skia calls that draw the same turning sprites and
 * changing text. Engine and Bare do their setup first and return an action, so that Comparison.Of
 * times just the frames. Run is lazy: the window opens when the first result is asked for, and
 * each comparison is measured when the caller moves on to it. The surface and context made here
 * are handed on to the other benches, and SDL is shut down once the last result has been taken.
 */
using Quendrix.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quendrix.Bench;

/// <summary>The engine against a bare loop on the same OpenGL surface. Without a display: "xvfb-run -a dotnet run …".</summary>
static unsafe class DrawingBench
{
    const int Width = 540, Height = 960, SpriteCount = 1500, LineCount = 30, FramesARound = 3;

    /// <summary>
    /// Pixels from the top left, in 30 columns and 50 rows: x runs from 20 to 513 and y from 30 to
    /// 912, inside the surface.
    /// </summary>
    static readonly SKPoint[] places = [.. Enumerable.Range(0, SpriteCount).Select(i => new SKPoint(i % 30 * 17 + 20, i / 30 * 18 + 30))];

    public static IEnumerable<Comparison> Run()
    {
        // Without a display the sequence is simply empty, so a caller gets no results rather than
        // an exception.
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            Console.Error.WriteLine("drawing: there is no display, so nothing was measured");
            yield break;
        }
        var (surface, skia) = MakeSurface();
        using var picture = Star();
        yield return Comparison.Of($"{SpriteCount} turning sprites and {LineCount} changing lines of text", Engine(surface, skia, picture),
            "a bare Skia loop", Bare(surface, skia, picture), 1.25);
        yield return FigureBench.Run(surface, skia, Width, Height);
        yield return ScreenBench.Run(surface, skia, Width, Height);
        yield return ReadingBench.Run(surface, skia, Width, Height);
        SDL_Quit();
    }

    static Action<int> Engine(SKSurface surface, GRContext skia, SKImage picture)
    {
        // Encoded and decoded again, so that the engine draws the very picture the bare loop uses.
        var texture = Texture.Decode(picture.Encode().ToArray());
        Camera.CreateMain().Clear = Color.White;
        var sprites = places.Select(p =>
        {
            var sprite = Sprite.Create("star", null, texture).Object;
            // From pixels with y down to a middle origin with y up: (20, 30) becomes (-250, 450).
            sprite.LocalPosition = new(p.X - Width / 2f, Height / 2f - p.Y, 0);
            return sprite;
        }).ToArray();
        var labels = Enumerable.Range(0, LineCount).Select(i =>
        {
            var label = new SceneObject("line") { LocalPosition = new(0, Height / 2f - 30 - i * 30, -1) }.Add<Label>();
            label.FontSize = 20;
            label.Color = Color.Black;
            return label;
        }).ToArray();
        var renderer = new Renderer();
        var frame = 0;
        return _ =>
        {
            for (var i = 0; i < FramesARound; i++)
            {
                frame++;
                for (var s = 0; s < sprites.Length; s++) sprites[s].LocalRotation = Rotation.AboutZ(frame * 3 + s);
                // The text differs in each frame, so neither side can keep a finished line from
                // the frame before.
                for (var l = 0; l < labels.Length; l++) labels[l].Text = Text(l, frame);
                renderer.Draw(surface.Canvas, Width, Height);
                // Waits until the graphics card is done; otherwise the time would cover little
                // more than queueing the commands. Bare does the same.
                skia.Flush(submit: true, synchronous: true);
            }
        };
    }

    static Action<int> Bare(SKSurface surface, GRContext skia, SKImage picture)
    {
        var canvas = surface.Canvas;
        var typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "Roboto-Regular.ttf"));
        var font = new SKFont(typeface, 20) { Subpixel = true };
        var paint = new SKPaint { IsAntialias = true };
        var sampling = new SKSamplingOptions(SKFilterMode.Linear);
        var frame = 0;
        return _ =>
        {
            for (var i = 0; i < FramesARound; i++)
            {
                frame++;
                canvas.ResetMatrix();
                canvas.Clear(SKColors.White);
                for (var s = 0; s < places.Length; s++)
                {
                    // Turns the picture about its own middle, then moves it into place. The angle
                    // is the engine's with its sign reversed, because y points down here.
                    canvas.SetMatrix(SKMatrix.CreateRotationDegrees(-frame * 3 - s).PostConcat(SKMatrix.CreateTranslation(places[s].X, places[s].Y)));
                    canvas.DrawImage(picture, -picture.Width / 2f, -picture.Height / 2f, sampling, paint);
                }
                canvas.ResetMatrix();
                for (var l = 0; l < LineCount; l++) canvas.DrawText(Text(l, frame), Width / 2f, 30 + l * 30, SKTextAlign.Center, font, paint);
                skia.Flush(submit: true, synchronous: true);
            }
        };
    }

    static string Text(int line, int frame) => $"{line}: and there were {frame * 7 + line} sheep in the field";

    static SKImage Star()
    {
        using var surface = SKSurface.Create(new SKImageInfo(32, 32));
        using var paint = new SKPaint { Color = SKColors.Orange, IsAntialias = true };
        surface.Canvas.DrawCircle(16, 16, 15, paint);
        surface.Canvas.DrawRect(14, 0, 4, 16, new() { Color = SKColors.Brown });
        return surface.Snapshot();
    }

    static (SKSurface, GRContext) MakeSurface()
    {
        // Must be set before the window is created. The 8 bits match those given to the render
        // target below.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = SDL_CreateWindow("bench", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (SDL_GL_CreateContext(window) is null) throw new InvalidOperationException(SDL_GetError());
        // No waiting for the display's refresh, which would hide the difference between the two
        // sides.
        SDL_GL_SetSwapInterval(0);
        var skia = GRContext.CreateGl(GRGlInterface.Create());
        var target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat()));
        // OpenGL's own framebuffer, number 0, starts at the bottom left; another origin would show
        // everything upside down.
        return (SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888), skia);
    }
}
