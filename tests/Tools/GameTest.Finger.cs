using System.Threading;

namespace Quendrix.Tests;

/// <summary>
/// The child's finger and eyes. All input goes through the device layer. Places are in screen units from the lower left corner;
/// <c>At</c> gives them for objects, texts and points of the world.
/// </summary>
public abstract partial class GameTest
{
    protected static Vec2 ScreenMiddle => new Vec2(Screen.Width, Screen.Height) / 2;

    protected static Vec2 At(Vec3 world) => Camera.Main.ToScreen(world);

    protected static Vec2 At(SceneObject o) => At(o.Position);

    /// <summary>The middle of the nearest object with this name or text, as in a play script. Fails when none is on the screen.</summary>
    protected static Vec2 At(string nameOrText) =>
        PlayTarget.Look(nameOrText) ?? throw new Xunit.Sdk.XunitException($"\"{nameOrText}\" is not on the screen");

    /// <summary>True when an object with this name, or a text that contains these words, is on the screen.</summary>
    protected static bool Sees(string nameOrText) => PlayTarget.Look(nameOrText) is not null;

    /// <summary>Keeps a picture of the screen in the folder that the variable SHOTS names; without it nothing happens.</summary>
    protected static void Shot(string name)
    {
        if (Environment.GetEnvironmentVariable("SHOTS") is not { Length: > 0 } folder) return;
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), Capture.Screen().ToPng());
    }

    /// <summary>A calm finger: it lets a new screen settle before it taps in the same place again.</summary>
    protected static void Press(Vec2 at)
    {
        while (TapFilter.WouldRefuse(at)) Frames(1);
        PressAtOnce(at);
    }

    protected static void PressAtOnce(Vec2 at)
    {
        DeviceInput.PointerMoved(at);
        DeviceInput.PointerPressed();
        Frames(1);
    }

    /// <summary>Moves the pointer in a straight line, a step each frame.</summary>
    protected static void MoveTo(Vec2 to, int frames = 1)
    {
        var from = DeviceInput.Position;
        for (var i = 1; i <= frames; i++)
        {
            DeviceInput.PointerMoved(Vec2.Lerp(from, to, (float)i / frames));
            Frames(1);
        }
    }

    /// <param name="at">Where the pointer is when null.</param>
    protected static void Release(Vec2? at = null)
    {
        if (at is { } place) DeviceInput.PointerMoved(place);
        DeviceInput.PointerReleased();
        Frames(1);
    }

    /// <param name="then">Frames to run after the release.</param>
    protected static void Tap(Vec2 at, int then = 1)
    {
        while (TapFilter.WouldRefuse(at)) Frames(1);
        TapAtOnce(at, then);
    }

    /// <summary>An impatient tap.</summary>
    protected static void TapAtOnce(Vec2 at, int then = 1)
    {
        PressAtOnce(at);
        Release();
        Frames(then);
    }

    protected static void Tap(SceneObject o, int then = 1) => Tap(At(o), then);

    /// <summary>By default waits as long as a dialog takes to open or close.</summary>
    protected static void Tap(string nameOrText, int then = 40) => Tap(At(nameOrText), then);

    /// <param name="frames">With 0 the finger moves and lifts within one frame, as on a busy computer.</param>
    /// <param name="rest">Frames without movement before the release; with 0 what is dragged keeps its speed.</param>
    protected static void Drag(Vec2 from, Vec2 to, int frames = 10, int rest = 0, int then = 1)
    {
        Press(from);
        MoveTo(to, frames);
        Frames(rest);
        Release(to);
        Frames(then);
    }

    /// <summary>A letter each frame; "\n" is the Return key.</summary>
    protected static void Type(string text)
    {
        foreach (char letter in text)
        {
            if (letter == '\n') Key("Return");
            else DeviceInput.TextTyped(letter.ToString());
            Frames(1);
        }
    }

    protected static void Key(string name)
    {
        DeviceInput.KeyPressed(name);
        DeviceInput.KeyReleased(name);
        Frames(2);
    }

    /// <summary>Runs frames until the condition holds: as fast as they come, and in real time while background work is pending.</summary>
    /// <param name="atMost">Seconds of the game's clock.</param>
    protected static void Until(Func<bool> condition, double atMost = 20,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (double start = Clock.RealTime; !condition(); Frames(1))
        {
            if (Clock.RealTime - start > atMost) Assert.Fail($"Not within {atMost} s: {what}");
            SpinWait.SpinUntil(() => !BackgroundWork.IsPending, 16);
        }
    }

    protected static void Until(string nameOrText, double atMost = 20) => Until(() => Sees(nameOrText), atMost, nameOrText);

    /// <summary>Runs all frames in real time, for what another thread or a server does; with longer steps, where nothing but silence is expected, in less.</summary>
    protected static void UntilReally(Func<bool> condition, double atMost = 20, float step = 1 / 60f)
    {
        for (double start = Clock.RealTime; !condition(); Frames(1, step))
        {
            if (Clock.RealTime - start > atMost) Assert.Fail($"Waited {atMost} s in vain");
            Thread.Sleep(16);
        }
    }

    protected static void RealSeconds(double seconds)
    {
        double end = Clock.RealTime + seconds;
        UntilReally(() => Clock.RealTime >= end, seconds + 1);
    }
}
