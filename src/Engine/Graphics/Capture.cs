using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws the scene into a texture, with as many pixels as the display has there. Best called after
/// <see cref="Wait.EndOfFrame"/>, when everything has its place.
/// </summary>
public static class Capture
{
    /// <summary>The whole picture, of all cameras.</summary>
    public static Texture Screen(bool keepPixels = false)
    {
        int width = (int)MathF.Round(Engine.Screen.Width * Engine.Screen.Density), height = (int)MathF.Round(Engine.Screen.Height * Engine.Screen.Density);
        return Draw(width, height, keepPixels, canvas => new Renderer().Draw(canvas, width, height));
    }

    /// <summary>A rectangle of the world as the main camera sees it.</summary>
    public static Texture World(Rect area, bool keepPixels = false) => Of(area, SceneVisuals.All, Camera.Main.Clear, keepPixels);

    /// <summary>Only these objects with all below them, on a transparent ground.</summary>
    public static Texture Objects(Rect area, IEnumerable<SceneObject> objects, bool keepPixels = false)
    {
        var visuals = new List<Visual>();
        foreach (var o in objects) SceneVisuals.Collect(o, visuals);
        return Of(area, visuals, null, keepPixels);
    }

    static Texture Of(Rect area, List<Visual> visuals, Color? ground, bool keepPixels)
    {
        var camera = Camera.Main;
        var density = Engine.Screen.Density / camera.UnitsPerPixel;
        int width = Math.Max(1, (int)MathF.Round(area.Width * density)), height = Math.Max(1, (int)MathF.Round(area.Height * density));
        return Draw(width, height, keepPixels, canvas =>
        {
            if (ground is { } color) canvas.Clear(color.ToSkia());
            var list = new DrawList();
            list.Collect(visuals, area, camera, Signature.Start);
            list.Draw(canvas, new SKMatrix(width / area.Width, 0, -area.Left * width / area.Width, 0, -height / area.Height, area.Top * height / area.Height, 0, 0, 1));
        });
    }

    static Texture Draw(int width, int height, bool keepPixels, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        return Texture.FromImage(surface.Snapshot(), Engine.Screen.Density, keepPixels);
    }
}
