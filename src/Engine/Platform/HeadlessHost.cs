using System.Threading;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The whole game without a window: frames of a sixtieth of a second, as fast as they can be made, and drawn only on request.</summary>
public sealed class HeadlessHost : Host
{
    readonly Renderer renderer = new();
    readonly SpareMemory spareMemory = new();
    long lastPicture;

    public HeadlessHost(HostOptions options)
    {
        Clock.FollowSteps();
        Screen.Shape(options.Aspect ?? DisplayChoice.Upright, 1);
    }

    protected override void Frame()
    {
        GameLoop.Step(1 / 60f);
        spareMemory.Watch(wasDrawn: Scene.PictureVersion != lastPicture, wasWhole: false, surface: null);
        lastPicture = Scene.PictureVersion;
        // Time limits count frames: while the network works, they take as long as they would on a screen.
        if (BackgroundWork.IsPending) Thread.Sleep(16);
    }

    public override void ReturnMemory() => spareMemory.ReturnSoon();

    public override void Capture(string file)
    {
        int width = (int)MathF.Round(Screen.Width), height = (int)Screen.Height;
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        renderer.Forget();
        renderer.Draw(surface.Canvas, width, height);
        using var picture = surface.Snapshot();
        Save(picture, file);
    }

    internal static void Save(SKImage picture, string file)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(file, png.ToArray());
    }
}
