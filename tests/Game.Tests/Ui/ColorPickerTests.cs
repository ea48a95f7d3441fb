namespace Quendrix.Tests;

public class ColorPickerTests : GameTest
{
    readonly List<Color> chosen = [];

    public ColorPickerTests()
    {
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
        ColorPicker.SubscribeToColorSelect(() => chosen.Add(ColorPicker.SelectedColor));
    }

    static void Open(Color color = default)
    {
        ColorPicker.Show(QuendrixController.objectsTrf, Vec2.Zero, color);
        Frames(70);
    }

    [Fact]
    public void TheWheelGivesHueAndSaturationTheLineBrightness()
    {
        Open(Color.White);
        Drag(At("ColorWheel"), At("ColorWheel") + new Vec2(0, 400), then: 60);
        Assert.Equal(new Color(1, 0, 0), ColorPicker.SelectedColor);
        Tap(At("GradientLine"), then: 60);
        Assert.Equal(new Color(0.5f, 0, 0), ColorPicker.SelectedColor);
        Tap(At("okBtn"), then: 60);
        Assert.Equal([new Color(0.5f, 0, 0)], chosen);

        Open();
        Assert.Equal(new Color(0.5f, 0, 0), ColorPicker.SelectedColor);
    }

    [Theory]
    [InlineData(0, 100)]
    [InlineData(-60, 20)]
    [InlineData(90, -80)]
    [InlineData(-10, -30)]
    public void TheWheelShowsWhatItGives(float x, float y)
    {
        Open(Color.White);
        Tap(At("ColorWheel") + new Vec2(x, y), then: 60);
        var wheel = (Texture)Scene.Find("ColorWheel")!.Get<Sprite>()!.Picture!;
        Color shown = wheel.GetPixel((int)(wheel.Width / 2 + x), (int)(wheel.Height / 2 + y)), given = ColorPicker.SelectedColor;
        Assert.InRange(Math.Abs(shown.R - given.R) + Math.Abs(shown.G - given.G) + Math.Abs(shown.B - given.B), 0, 0.04f);
    }

    [Fact]
    public void ThereIsOneAndItLeavesNothingBehind()
    {
        ColorPicker.Show(QuendrixController.objectsTrf, Vec2.Zero);
        Frames(5);
        ColorPicker.Show(QuendrixController.objectsTrf, Vec2.Zero);
        Frames(70);
        Assert.Single(Scene.All, o => o.Name == "ColorPicker");
        Tap(At("closeBtn"), then: 60);
        Assert.Empty(QuendrixController.objectsTrf.Children);
        Assert.Empty(chosen);
    }
}
