using Quendrix.Scenes;

namespace Quendrix.Tests;

/// <summary>A child with both hands and the keyboard: whatever it does, everything works afterwards.</summary>
public class RandomTouchTests : GameTest
{
    const int Touches = 500;

    [Theory]
    [InlineData("buttons", 1)]
    [InlineData("controls", 2)]
    [InlineData("texts", 3)]
    [InlineData("badges", 4)]
    [InlineData("colorpicker", 5)]
    [InlineData("timers", 6)]
    public void NothingGetsStuck(string scene, int seed)
    {
        Camera.CreateMain();
        DemoScene.All[scene].Build();
        Frames(2);
        Lines.Clear();
        var buttons = Scene.All.Select(o => o.Get<ButtonS>()).OfType<ButtonS>().ToList();
        var scales = buttons.ToDictionary(b => b, b => b.Object.LocalScale);

        var random = new Random(seed);
        for (var i = 0; i < Touches; i++)
        {
            var at = new Vec2(random.Next(540), random.Next(960));
            switch (random.Next(5))
            {
                case 0:
                    DeviceInput.TextTyped("a");
                    break;
                case 1:
                    DeviceInput.PointerMoved(at);
                    DeviceInput.PointerPressed();
                    DeviceInput.PointerMoved(new(random.Next(540), random.Next(960)));
                    DeviceInput.PointerReleased();
                    break;
                default:
                    DeviceInput.PointerMoved(at);
                    DeviceInput.PointerPressed();
                    DeviceInput.PointerReleased();
                    break;
            }
            Frames(random.Next(1, 12));
        }
        Frames(120);
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
        Assert.All(buttons, b => Assert.Equal(scales[b], b.Object.LocalScale));
        Assert.All(buttons, IsStillClicked);
    }

    static void IsStillClicked(ButtonS button)
    {
        if (!button.Enabled) return;
        _ = button.IsUpCheckOnce;
        button.SetMouseUpAsButton();
        Assert.True(button.IsUpCheckOnce);
    }
}
