using Quendrix.Scenes;
using SkiaSharp;

namespace Quendrix.Tests;

/// <summary>Every scene that shows something alone opens, runs and draws without a complaint.</summary>
public class SceneTests : GameTest
{
    public static TheoryData<string> Names => new(DemoScene.All.Keys);

    [Theory]
    [MemberData(nameof(Names))]
    public void It_opens_and_draws(string name)
    {
        Camera.CreateMain();
        DemoScene.All[name].Build();
        var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        for (var i = 0; i < 90; i++) GameLoop.Step(1 / 60f, () => renderer.Draw(surface.Canvas, 540, 960));
        Assert.DoesNotContain(Lines, l => l.Kind is LogKind.Error or LogKind.Exception);
        using var picture = SKBitmap.FromImage(surface.Snapshot());
        var ground = picture.GetPixel(0, 0);
        Assert.Contains(picture.Pixels, p => p != ground);
    }
}
