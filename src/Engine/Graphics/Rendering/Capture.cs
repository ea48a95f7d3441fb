using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Draws the scene into a texture, with as many pixels as the display has there. Best called after
/// <see cref="Wait.EndOfFrame"/>, when everything has its place.
/// </summary>
public static class Capture
{
    /// <summary>Draws a picture of at most the window's size that stays on the graphics card. Null without a window, or when it has no card.</summary>
    internal static Func<int, int, Action<SKCanvas>, SKImage?>? DrawOnCard { get; set; }

    /// <summary>The whole picture, of all cameras.</summary>
    public static Texture Screen(bool keepPixels = false)
    {
        var (width, height) = ScreenPixels;
        return Draw(width, height, keepPixels, canvas => new Renderer().Draw(canvas, width, height));
    }

    /// <summary>
    /// The whole picture, only to be shown again. A window with OpenGL draws and keeps it on the graphics card, which is several
    /// times quicker; such a texture can't be read, and has to be freed.
    /// </summary>
    public static Texture Still()
    {
        var (width, height) = ScreenPixels;
        return DrawStill(width, height, canvas => new Renderer().Draw(canvas, width, height));
    }

    /// <summary>Like <see cref="Still"/>, but only what the main camera sees behind a depth.</summary>
    public static Texture StillBehind(float z)
    {
        var (camera, (width, height)) = (Camera.Main, ScreenPixels);
        var area = Rect.FromCenter(camera.Object.Position, new Vec2(Engine.Screen.Width, Engine.Screen.Height) * camera.UnitsPerPixel);
        var visuals = Behind(z);
        return DrawStill(width, height, canvas => DrawArea(canvas, width, height, area, visuals, camera.Clear));
    }

    /// <summary>A rectangle of the world as the main camera sees it.</summary>
    public static Texture World(Rect area, bool keepPixels = false) => Of(area, SceneVisuals.All, Camera.Main.Clear, keepPixels);

    /// <summary>Like <see cref="World"/>, but only what lies behind a depth.</summary>
    public static Texture WorldBehind(Rect area, float z) => Of(area, Behind(z), Camera.Main.Clear, keepPixels: false);

    /// <summary>Only these objects with all below them, on a transparent ground.</summary>
    public static Texture Objects(Rect area, IEnumerable<SceneObject> objects, bool keepPixels = false)
    {
        var visuals = new List<Visual>();
        foreach (var o in objects) SceneVisuals.Collect(o, visuals);
        return Of(area, visuals, null, keepPixels);
    }

    static List<Visual> Behind(float z) => SceneVisuals.All.FindAll(visual => visual.Object.Position.Z > z);

    static (int Width, int Height) ScreenPixels =>
        ((int)MathF.Round(Engine.Screen.Width * Engine.Screen.Density), (int)MathF.Round(Engine.Screen.Height * Engine.Screen.Density));

    static Texture Of(Rect area, List<Visual> visuals, Color? ground, bool keepPixels)
    {
        var density = Engine.Screen.Density / Camera.Main.UnitsPerPixel;
        int width = Math.Max(1, (int)MathF.Round(area.Width * density)), height = Math.Max(1, (int)MathF.Round(area.Height * density));
        return Draw(width, height, keepPixels, canvas => DrawArea(canvas, width, height, area, visuals, ground));
    }

    static void DrawArea(SKCanvas canvas, int width, int height, Rect area, List<Visual> visuals, Color? ground)
    {
        if (ground is { } color) canvas.Clear(color.ToSkia());
        var list = new DrawList();
        list.Collect(visuals, area, Camera.Main);
        float scaleX = width / area.Width, scaleY = height / area.Height;
        list.Draw(canvas, new SKMatrix(scaleX, 0, -area.Left * scaleX, 0, -scaleY, area.Top * scaleY, 0, 0, 1));
    }

    static Texture DrawStill(int width, int height, Action<SKCanvas> draw) => DrawOnCard?.Invoke(width, height, draw) is { } image
        ? Texture.FromImage(image, Engine.Screen.Density, keepPixels: false)
        : Draw(width, height, keepPixels: false, draw);

    static Texture Draw(int width, int height, bool keepPixels, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        return Texture.FromImage(surface.Snapshot(), Engine.Screen.Density, keepPixels);
    }
}
