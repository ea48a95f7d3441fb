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
    [InlineData("scrolling", 7)]
    [InlineData("panels", 8)]
    [InlineData("input", 9)]
    [InlineData("windows", 10)]
    [InlineData("hand", 11)]
    [InlineData("verse", 12)]
    [InlineData("keyboards", 13)]
    [InlineData("blanks", 14)]
    [InlineData("reading", 11)]
    [InlineData("wheel", 15)]
    [InlineData("pieces", 16)]
    [InlineData("versebubbles", 15)]
    [InlineData("channels", 17)]
    [InlineData("clouds", 18)]
    [InlineData("picturebubbles", 19)]
    [InlineData("effects", 20)]
    [InlineData("gate", 21)]
    [InlineData("zoom", 22)]
    [InlineData("chapter", 23)]
    public void NothingGetsStuck(string scene, int seed)
    {
        Camera.CreateMain();
        DemoScene.All[scene].Build();
        Frames(2);
        Lines.Clear();
        var buttons = Scene.All.Select(o => o.Get<ButtonS>()).OfType<ButtonS>().ToList();
        var scales = buttons.ToDictionary(b => b, b => b.Object.LocalScale);

        TouchEverything(seed);
        Frames(120);
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
        Assert.All(buttons, b => Assert.Equal(scales[b], b.Object.LocalScale));
        Assert.All(buttons, IsStillClicked);
    }

    /// <summary>Dialogs over dialogs, answered, left and replaced: in the end all can go, and the screen behind them works.</summary>
    [Theory]
    [InlineData("dialogs", 6)]
    [InlineData("dialogs", 7)]
    [InlineData("dialogs", 8)]
    [InlineData("messages", 9)]
    public void NoDialogStaysBehind(string scene, int seed)
    {
        Camera.CreateMain();
        DemoScene.All[scene].Build();
        Frames(2);
        Lines.Clear();
        var opened = new HashSet<string>();
        var buttons = Scene.All.Select(o => o.Get<ButtonS_UI>()).OfType<ButtonS_UI>().ToList();
        foreach (var button in buttons) button.SubscribeOnDown(name => opened.Add(name));
        // Now and then the game itself has something to ask, whatever is up.
        TouchEverything(seed, random => buttons[random.Next(buttons.Count)].SetMouseUpAsButton());
        Assert.InRange(opened.Count, 5, buttons.Count);
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);

        for (var i = 0; i < 3; i++)
        {
            DeviceInput.KeyPressed("Escape");
            DeviceInput.KeyReleased("Escape");
            Frames(60);
        }
        Assert.DoesNotContain(Scene.All, o => o.Name is "Overlay" or "DialogM" or "Popup" or "CheckboxDialog" or "Ratings" or "CustomDialog");
        Assert.Equal((false, false, 0), (DialogM.isShown(), CustomDialog.isInstance, MessageBox.isInstances()));
        Assert.All(buttons, button =>
        {
            opened.Clear();
            DeviceInput.PointerMoved(Camera.Main.ToScreen(button.Object.Position));
            DeviceInput.PointerPressed();
            Frames(1);
            DeviceInput.PointerReleased();
            Frames(2);
            Assert.Equal([button.Object.Name], opened);
            DeviceInput.KeyPressed("Escape");
            DeviceInput.KeyReleased("Escape");
            Frames(60);
        });
    }

    static void TouchEverything(int seed, Action<Random>? meanwhile = null)
    {
        var random = new Random(seed);
        for (var i = 0; i < Touches; i++)
        {
            var at = new Vec2(random.Next(540), random.Next(960));
            switch (random.Next(12))
            {
                case 0:
                    DeviceInput.KeyPressed("Escape");
                    DeviceInput.KeyReleased("Escape");
                    break;
                case 1:
                    DeviceInput.TextTyped("a");
                    break;
                case 2 when meanwhile is not null:
                    meanwhile(random);
                    break;
                case 2 or 3:
                    Drag(at, new(random.Next(540), random.Next(960)), random.Next(8), then: 0);
                    break;
                default:
                    DeviceInput.PointerMoved(at);
                    DeviceInput.PointerPressed();
                    DeviceInput.PointerReleased();
                    break;
            }
            Frames(random.Next(1, 12));
        }
    }

    static void IsStillClicked(ButtonS button)
    {
        if (!button.Enabled) return;
        _ = button.IsUpCheckOnce;
        button.SetMouseUpAsButton();
        Assert.True(button.IsUpCheckOnce);
    }
}
