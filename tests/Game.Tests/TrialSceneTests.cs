using Quendrix.Scenes;

namespace Quendrix.Tests;

/// <summary>Presses the buttons of the trial scenes. <see cref="SceneTests"/> only opens them.</summary>
public sealed class TrialSceneTests : GameTest
{
    static SceneObject Named(string name) => QuendrixController.objectsTrf.GetAllBelow<Behaviour>().First(b => b.Object.Name == name).Object;

    static void Show(string scene)
    {
        Camera.CreateMain();
        DemoScene.All[scene].Build();
        Frames(5);
    }

    [Fact]
    public void The_account_scene_reports_failed_calls_and_clears_the_session()
    {
        Show("accountcalls");
        Tap("LogOut");
        Assert.Contains("No session key is saved locally, cannot log out.", Warnings);
        Tap("LogIn");
        Until(() => Warnings.Contains("Some error occurred while trying to log in."));
        Assert.True(Sees("Session key: NONE."));

        (Settings.SessionKey, Settings.BackendAccountId) = ("0123456789abcdef", 7);
        Tap("ClearData");
        Assert.True(Sees("Cleaned locally saved data."));
        Assert.Equal((true, 0), (string.IsNullOrEmpty(Settings.SessionKey), Settings.BackendAccountId));
    }

    [Fact]
    public void The_brush_paints_along_the_drag_and_spares_opaque_pixels()
    {
        Show("brush");
        var picture = Named("goPic");
        var texture = (Texture)picture.Get<Sprite>()!.Picture!;
        int x = texture.Width / 2;
        var before = Column();
        Drag(At(picture.ToWorld(new Vec2(0, texture.Size.Y / 2 - 5))), At(picture.ToWorld(new Vec2(0, 5 - texture.Size.Y / 2))));
        Shot("brush");
        Assert.Contains(before, pixel => pixel.A < 1);
        Assert.Equal(before.Select(pixel => pixel.A < 1 ? new Color(0, 1, 0) : pixel), Column());
        Assert.Equal(0, texture.GetPixel(0, texture.Height - 1).A);

        Color[] Column() => [.. Enumerable.Range(0, texture.Height).Select(y => texture.GetPixel(x, y))];
    }

    [Fact]
    public void The_snapshot_scene_saves_a_picture_and_its_screenshot_fades_away()
    {
        Show("snapshot");
        Tap("Progress");
        Tap("Save figure");
        Assert.False(Texture.Decode(Storage.ReadBytes("/SavedRT.jpg")!).HasFailed);
        Tap("Whole screen", then: 10);
        var screenshot = Named("Screenshot");
        Shot("snapshot");
        Seconds(1.5);
        Assert.False(screenshot);
    }

    [Theory]
    [InlineData("measuring", "Two lines")]
    [InlineData("streaming", "Play or stop", "Play or stop")]
    [InlineData("svg", "Restart", "Restart")]
    [InlineData("sweep", "Again")]
    [InlineData("tweeneffects", "0", "Disappear", "2", "Disappear", "5", "Disappear", "7", "8", "Disappear")]
    public void Its_buttons_work_without_an_error(string scene, params string[] buttons)
    {
        Show(scene);
        foreach (string button in buttons) Tap(button, then: 150);
        Shot(scene);
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void The_picture_row_follows_a_drag()
    {
        Show("picturerow");
        float before = Named("picture1").Position.X;
        Drag(ScreenMiddle + new Vec2(200, 0), ScreenMiddle - new Vec2(200, 0), then: 90);
        Shot("picturerow");
        Assert.True(Named("picture1").Position.X < before - 200);
    }
}
