using SkiaSharp;

namespace Quendrix.Engine.Tests;

/// <summary>A scene with the main camera, drawn into memory: one pixel a unit, and a white ground.</summary>
public abstract class DrawnTest : SceneTest
{
    protected const int Width = 540, Height = 960;

    readonly SKBitmap bitmap = new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
    readonly SKCanvas canvas;

    protected Renderer Renderer { get; } = new();
    protected Camera Camera { get; }

    protected DrawnTest()
    {
        canvas = new(bitmap);
        Camera = Camera.CreateMain();
        Camera.Clear = Color.White;
    }

    protected bool Draw() => Renderer.Draw(canvas, Width, Height);

    /// <summary>What shows at a point of the world, as "RRGGBB".</summary>
    protected string At(float x, float y)
    {
        var c = bitmap.GetPixel((int)(x + Width / 2f), (int)(Height / 2f - y));
        return $"{c.Red:X2}{c.Green:X2}{c.Blue:X2}";
    }

    /// <summary>A square of one colour, 40 units wide.</summary>
    protected static Sprite Square(string color, Vec3 at = default, SceneObject? parent = null)
    {
        var sprite = Sprite.Create(color, parent, Texture.Solid(Color.Parse(color), 40, 40));
        sprite.Object.LocalPosition = at;
        return sprite;
    }

    /// <summary>For looking at while a test is written.</summary>
    protected void Save(string file)
    {
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }

    public override void Dispose()
    {
        canvas.Dispose();
        bitmap.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
