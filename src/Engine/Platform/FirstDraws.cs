using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// A graphics driver builds a program for each new way to draw, and the frame that needs it waits for up to a tenth of a
/// second. So the ways that games use are gone through ahead, one a frame, too small and faint to be seen. Each program takes
/// a megabyte, so those that a first screen doesn't need wait until <see cref="Prepare"/> is called.
/// </summary>
public static class FirstDraws
{
    const float Side = 16;

    internal static bool AreWanted { get; private set; }

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear), shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKColor faint = new(128, 128, 128, 1);

    /// <summary>Call it on a quiet screen before those that draw in many ways.</summary>
    public static void Prepare() => AreWanted = true;

    /// <summary>Null while it waits for <see cref="Prepare"/>.</summary>
    internal static IEnumerable<Action<SKCanvas>?> All()
    {
        // Pixels between which a picture's edges fall are drawn otherwise than whole ones.
        SKRect whole = new(0, 0, Side, Side), between = new(0.3f, 0.3f, Side - 0.4f, Side - 0.4f);
        using var bitmap = new SKBitmap(new SKImageInfo(16, 16, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var clear = SKImage.FromBitmap(bitmap);
        using var shader = clear.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, smooth);
        using var red = SKColorFilter.CreateBlendMode(SKColors.Red, SKBlendMode.Modulate);
        SKPaint opaque = Paint(255), half = Paint(128), tinted = Paint(255, red), faded = Paint(128, red), textured = Paint(255, shader: shader),
            flat = Paint(1);

        // One of its smaller copies has odd sides, as with pictures of 768 pixels.
        using var oddBitmap = new SKBitmap(bitmap.Info.WithSize(24, 24));
        using var odd = SKImage.FromBitmap(oddBitmap);
        using var letters = new TextLayout("H", new TextFormat { Size = Side }, new(Side, Side));
        SKPoint[] corners = [new(0, 0), new(Side, 0), new(Side, Side)];
        SKColor[] colors = [faint, faint, faint];
        using SKVertices colored = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, colors),
            covered = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, corners, colors),
            bare = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, corners, null);

        using SKPath wedge = Wedge.Around(new(8, 8), Side, 90, -300);
        using var shrunkShader = clear.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, shrunk, SKMatrix.CreateScale(0.3f, 0.3f));
        SKPaint texturedSmall = Paint(255, shader: shrunkShader), figure = new() { Shader = shader }, smallFigure = new() { Shader = shrunkShader },
            band = new() { IsAntialias = true, Color = faint, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };

        yield return c =>
        {
            // The card makes smaller copies only of what it drew in full before.
            c.DrawImage(clear, between, smooth, opaque);
            c.DrawImage(clear, new SKRect(0.3f, 0.3f, 5, 5), shrunk, opaque);
        };
        Action<SKCanvas>[] onFirstScreens =
        [
            c => c.DrawImage(clear, between, smooth, tinted),
            c => c.DrawImage(clear, between, smooth, half),
            c => c.DrawImage(clear, between, smooth, faded),
            c => c.DrawVertices(bare, SKBlendMode.Modulate, textured),
            c => InPixels(c, () => c.DrawVertices(colored, SKBlendMode.Modulate, opaque)),
            c => c.DrawCircle(8, 8, 7, textured),
        ];
        foreach (var draw in onFirstScreens) yield return draw;
        while (!AreWanted) yield return null;

        Action<SKCanvas>[] inLists =
        [
            c => c.DrawImage(clear, between, smooth, opaque),
            c => c.DrawImage(clear, between, smooth, tinted),
            c => c.DrawImageNinePatch(clear, new(4, 4, 12, 12), whole, SKFilterMode.Linear, opaque),
            c => c.DrawImageNinePatch(clear, new(4, 4, 12, 12), whole, SKFilterMode.Linear, tinted),
            c => DrawText(c, letters),
        ];
        Action<SKCanvas>[] others =
        [
            c =>
            {
                c.DrawImage(odd, between, smooth, opaque);
                c.DrawImage(odd, new SKRect(0.3f, 0.3f, 5, 5), shrunk, opaque);
            },
            c => c.DrawImage(clear, whole, smooth, opaque),
            c => c.DrawImage(clear, whole, smooth, half),
            c => c.DrawVertices(colored, SKBlendMode.Modulate, opaque),
            c => c.DrawVertices(colored, SKBlendMode.Modulate, tinted),
            c => InPixels(c, () => c.DrawVertices(covered, SKBlendMode.Modulate, textured)),
            c => InPixels(c, () => c.DrawImage(clear, whole, smooth, tinted)),
            c => InPixels(c, () => c.DrawImage(clear, whole, smooth, faded)),
            c => Turned(c).DrawVertices(covered, SKBlendMode.Modulate, opaque),
            c => c.DrawAtlas(clear, [whole], [new(1, 0, 0, 0)], [faint], SKBlendMode.Modulate, smooth, opaque),
            c => c.DrawCircle(8, 8, 7, flat),
            c => c.DrawRoundRect(between, 4, 4, flat),
            c => c.DrawRoundRect(between, 4, 4, textured),
            c => c.DrawRoundRect(between, 4, 3, textured),
            c => c.DrawImageNinePatch(clear, new(4, 4, 12, 12), whole, SKFilterMode.Linear, half),
            c => c.DrawRoundRect(between, 4, 4, texturedSmall),
            c => c.DrawVertices(bare, SKBlendMode.Modulate, texturedSmall),
            c => c.DrawRect(between, figure),
            c => c.DrawRect(between, smallFigure),
            c => Turned(c).DrawRect(between, figure),
            c => Turned(c).DrawRect(between, smallFigure),
            c => c.DrawPath(wedge, flat),
            c => c.DrawPath(wedge, textured),
            c => c.DrawPath(wedge, texturedSmall),
            c => Turned(c).DrawRoundRect(between, 4, 4, textured),
            c => Turned(c).DrawImage(clear, between, smooth, half),
            c => Turned(c).DrawImageNinePatch(clear, new(4, 4, 12, 12), whole, SKFilterMode.Linear, opaque),
            c => Leaning(c).DrawImage(clear, between, smooth, opaque),
            c => Leaning(c).DrawImage(clear, between, smooth, half),
            .. new[] { 100, 180, 300 }.Select<int, Action<SKCanvas>>(degrees => c => c.DrawArc(new(4, 4, 14, 14), 90, -degrees, false, band)),
            c => Joined(c, () => c.DrawVertices(bare, SKBlendMode.Modulate, textured)),
            c => Joined(c, () => c.DrawVertices(colored, SKBlendMode.Modulate, tinted)),
        ];
        foreach (var draw in inLists.Concat(others)) yield return draw;
        foreach (var paint in (SKPaint[])[opaque, half])
        {
            yield return c => DrawCopy(c, between, paint);
            yield return c => InPixels(c, () => DrawCopy(c, whole, paint));
        }
        foreach (var draw in inLists)
            yield return c =>
            {
                c.ClipRect(new(0, 0, Side, Side / 2 + 0.3f), SKClipOperation.Difference, true);
                draw(c);
            };
    }

    static SKPaint Paint(byte alpha, SKColorFilter? filter = null, SKShader? shader = null) =>
        new() { IsAntialias = true, Color = SKColors.White.WithAlpha(alpha), ColorFilter = filter, Shader = shader };

    static SKCanvas Turned(SKCanvas canvas)
    {
        canvas.RotateDegrees(10);
        return canvas;
    }

    /// <summary>As a card that turns over.</summary>
    static SKCanvas Leaning(SKCanvas canvas)
    {
        canvas.Skew(0.3f, 0);
        return canvas;
    }

    /// <summary>Neighbours in different places are drawn as one, by yet another program.</summary>
    static void Joined(SKCanvas canvas, Action draw)
    {
        draw();
        canvas.Translate(1, 0);
        draw();
    }

    static void InPixels(SKCanvas canvas, Action draw)
    {
        canvas.ResetMatrix();
        draw();
    }

    /// <summary>Draws as <see cref="Capture.Still"/> does, and the visual that shows its picture.</summary>
    static void DrawCopy(SKCanvas canvas, SKRect place, SKPaint paint)
    {
        using var copy = canvas.Surface?.Snapshot(SKRectI.Create((int)Side, (int)Side));
        if (copy is not null) canvas.DrawImage(copy, place, smooth, paint);
    }

    static void DrawText(SKCanvas canvas, TextLayout letters)
    {
        canvas.Scale(1, -1);
        letters.Draw(canvas, new(Color.Black.WithAlpha(0.004f)));
    }
}
