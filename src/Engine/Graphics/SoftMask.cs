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

    public static void End(SKCanvas canvas, Rect area, float shown)
    {
        canvas.Restore();
        using var shader = FromLeft(area, shown);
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
}
