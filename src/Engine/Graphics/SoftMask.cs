using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>Shows what is drawn between Begin and End in part, with a soft edge.</summary>
static class SoftMask
{
    /// <summary>How wide the edge is, as a part of the whole.</summary>
    const float Softness = 0.08f;

    static readonly SKPaint cut = new() { BlendMode = SKBlendMode.DstIn };

    public static void Begin(SKCanvas canvas, Rect area)
    {
        canvas.SaveLayer(area.ToSkia(), null);
        canvas.Save();
    }

    public static void End(DrawContext to, Rect area, float shown, Picture? mask)
    {
        var canvas = to.Canvas;
        canvas.Restore();
        using var shader = mask is null ? FromLeft(area, shown) : FromMask(to, area, shown, mask);
        cut.Shader = shader;
        canvas.DrawRect(area.ToSkia(), cut);
        cut.Shader = null;
        canvas.Restore();
    }

    static SKShader FromLeft(Rect area, float shown)
    {
        var edge = shown * (1 + Softness);
        return SKShader.CreateLinearGradient(new(area.Left, 0), new(area.Right, 0), [SKColors.White, SKColors.Transparent],
            [Math.Max(0, edge - Softness), Math.Min(edge, 1)], SKShaderTileMode.Clamp);
    }

    static SKShader? FromMask(DrawContext to, Rect area, float shown, Picture mask)
    {
        if (mask.ImageFor(to.PixelsPerUnit * area.Width / mask.Size.X) is not { } image) return null;
        var solid = new byte[256];
        for (var i = 0; i < 256; i++)
            solid[i] = (byte)(Math.Clamp((i / 255f - 1 + shown * (1 + Softness)) / Softness, 0, 1) * 255);
        solid[0] = 0;
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, mask.Sampling(1),
            new SKMatrix(area.Width / image.Width, 0, area.Left, 0, -area.Height / image.Height, area.Top, 0, 0, 1));
        using var filter = SKColorFilter.CreateTable(solid, Same, Same, Same);
        return shader.WithColorFilter(filter);
    }

    static readonly byte[] Same = [.. Enumerable.Range(0, 256).Select(i => (byte)i)];
}
