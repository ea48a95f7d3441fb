using SkiaSharp;

namespace Quendrix.Tests;

/// <summary>Drawing only the part that changed gives the same picture as drawing everything.</summary>
public class PartialDrawingTests : PlayedTask
{
    const int Width = 270, Height = 480;

    /// <summary>Skia smooths an edge a little differently when the clip cuts its shape.</summary>
    const int Tolerance = 40;

    readonly Renderer renderer = new();
    readonly SKSurface shown = SKSurface.Create(new SKImageInfo(Width, Height)), whole = SKSurface.Create(new SKImageInfo(Width, Height));
    int partialPictures;

    [Fact]
    public void On_the_home_screen()
    {
        StartGame();
        Seconds(2);
        EachFrame = DrawAndCompare;
        Seconds(4);
        Drag(new(270, 300), new(270, 500), then: 120);
        Assert.True(partialPictures > 60, $"{partialPictures} pictures were drawn in part");
    }

    // Texts and stars, cards that turn over, lines, a keyboard, figures. TASKS=22,28 tries other tasks of the sampler.
    public static TheoryData<int> Tasks => [.. (Environment.GetEnvironmentVariable("TASKS") ?? "1,10,70,41,36").Split(',').Select(int.Parse)];

    [Theory, MemberData(nameof(Tasks))]
    public void While_the_hand_plays(int task)
    {
        OpenTask(task);
        EachFrame = DrawAndCompare;
        PlayHalfWay();
        Seconds(1);
        Assert.Empty(Exceptions);
        Assert.True(partialPictures > 0, "no picture was drawn in part");
    }

    void DrawAndCompare()
    {
        if (!renderer.Draw(shown.Canvas, Width, Height) || renderer.DrewAll) return;
        if (partialPictures++ % 4 != 0) return;
        new Renderer().Draw(whole.Canvas, Width, Height);
        using SKPixmap actual = shown.PeekPixels(), expected = whole.PeekPixels();
        ReadOnlySpan<byte> a = actual.GetPixelSpan(), b = expected.GetPixelSpan();
        if (a.SequenceEqual(b)) return;
        for (int i = 0; i < a.Length; i++)
            if (Math.Abs(a[i] - b[i]) > Tolerance)
                Assert.Fail($"Pixel {i / 4 % Width}, {i / 4 / Width} is {a[i]} instead of {b[i]}; {renderer.DrawnPart} was drawn");
    }

    public override void Dispose()
    {
        shown.Dispose();
        whole.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
