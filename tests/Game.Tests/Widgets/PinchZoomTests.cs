using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>A picture of 800 × 1200 in the middle of a screen of 540 × 960, with tools at the lower edge.</summary>
public class PinchZoomTests : WidgetTest
{
    readonly SceneObject picture;

    public PinchZoomTests()
    {
        picture = new SceneObject("goPic_1", objectsTrf);
        picture.Add<BoxCollider>().Size = new(800, 1200, 1);
        picture.Add<PinchZoom>().Init(-ScreenHeight / 2);
        Frames(40);
    }

    /// <summary>Two fingers, from and to their places in the world.</summary>
    static void Pinch(Vec2 a, Vec2 b, Vec2 toA, Vec2 toB, int framesAlone = 1)
    {
        DeviceInput.TouchBegan(1, Camera.Main.ToScreen(a));
        Frames(framesAlone);
        DeviceInput.TouchBegan(2, Camera.Main.ToScreen(b));
        Frames(1);
        for (int i = 1; i <= 20; i++)
        {
            DeviceInput.TouchMoved(1, Camera.Main.ToScreen(Vec2.Lerp(a, toA, i / 20f)));
            DeviceInput.TouchMoved(2, Camera.Main.ToScreen(Vec2.Lerp(b, toB, i / 20f)));
            Frames(1);
        }
        DeviceInput.TouchEnded(1, Camera.Main.ToScreen(toA));
        DeviceInput.TouchEnded(2, Camera.Main.ToScreen(toB));
        Frames(3);
    }

    [Fact]
    public void ThePictureStaysUnderTheFingers()
    {
        Vec2 nose = new(20, 30);
        Pinch(nose, new(-30, 30), new(60, 60), new(-60, 60));
        Assert.InRange(picture.LocalScale.X, 1.9f, 2.4f);
        Assert.True(Vec2.Distance(picture.ToWorld(nose), new(60, 60)) < 20);
        Pinch(new(60, 0), new(-60, 0), new(10, 0), new(-10, 0));
        Frames(30);
        Assert.Equal((1, Vec3.Zero), (picture.LocalScale.X, picture.LocalPosition));
    }

    [Fact]
    public void TheWholePictureIsAsLargeAsItWasMade()
    {
        var small = new SceneObject("goPic_2", objectsTrf) { LocalScale = new(0.5f, 0.5f, 1) };
        small.Add<PinchZoom>().Init(-ScreenHeight / 2);
        Frames(3);
        Assert.Equal(0.5f, small.LocalScale.X);
    }

    [Fact]
    public void AFingerThatPaintsDoesNotZoom()
    {
        Pinch(new(20, 0), new(-20, 0), new(100, 0), new(-100, 0), framesAlone: 60);
        Assert.Equal(1, picture.LocalScale.X);
    }

    [Fact]
    public void TheMouseZoomsAndMovesUpToTheMargins()
    {
        DeviceInput.PointerMoved(Camera.Main.ToScreen(new(100, 0)));
        for (int i = 0; i < 20; i++)
        {
            DeviceInput.Wheel(1);
            Frames(1);
        }
        Assert.Equal(3, picture.LocalScale.X);
        Assert.Equal(-200, picture.Position.X, 0.1f);

        for (int i = 0; i < 5; i++)
        {
            DeviceInput.PointerMoved(new(0, 300));
            DeviceInput.PointerPressed(1);
            Frames(1);
            DeviceInput.PointerMoved(new(540, 960));
            Frames(1);
            DeviceInput.PointerReleased(1);
            Frames(1);
        }
        var bounds = picture.Get<BoxCollider>()!.Bounds;
        Assert.Equal(padding - ScreenWidth / 2, bounds.Min.X, 0.1f);
        Assert.Equal(padding + 90 - ScreenHeight / 2, bounds.Min.Y, 0.1f);
    }
}
