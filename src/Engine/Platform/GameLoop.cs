namespace Quendrix.Engine;

/// <summary>One frame after the other, always in the same order. The hosts decide when a frame comes and where it is drawn.</summary>
public static class GameLoop
{
    /// <summary>After a long pause the missed fixed steps are not all made up for.</summary>
    const int MostFixedSteps = 17;

    static float fixedTimeLeft;

    /// <summary>Called when the program was asked to close, by the window or by the game.</summary>
    public static bool IsQuitting { get; private set; }

    public static void Quit() => IsQuitting = true;

    /// <summary>The thread that calls this runs the game from now on. Nothing is left of tweens, input and messages from before.</summary>
    public static void Begin()
    {
        MainThread.Claim();
        IsQuitting = false;
        fixedTimeLeft = 0;
        TweenRunner.Clear();
        DeviceInput.Reset();
        PointerMessages.Clear();
        OverlapMessages.Clear();
        Sound.Mixer.IsHeld = false;
    }

    public static void Step(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        DeviceInput.BeginFrame();
        MainThread.RunPosted();
        Sound.Advance(seconds);
        Scene.RunFirstFrames();
        PointerMessages.Send();
        RunFixedSteps();
        OverlapMessages.Send();
        Scene.RunFrames();
        SequenceRunner.Advance(Wait.Moment.Sequences);
        TweenRunner.Advance();
        Scene.RunPoses();
        Scene.RunLateFrames();
        TweenRunner.BeginNew();
        draw?.Invoke();
        SequenceRunner.Advance(Wait.Moment.EndOfFrame);
        Scene.EndDestroyed();
    }

    public static void TellFocus(bool focused) => Scene.TellAll(b => b.OnFocus(focused));

    /// <summary>The window was minimised, or is back. Meanwhile game time and all sounds rest; requests and real time go on.</summary>
    public static void TellPause(bool paused)
    {
        Clock.IsHeld = Sound.Mixer.IsHeld = paused;
        Scene.TellAll(b => b.OnPause(paused));
    }

    public static void TellQuit() => Scene.TellAll(static b => b.OnQuit());

    static void RunFixedSteps()
    {
        fixedTimeLeft = Math.Min(fixedTimeLeft + Clock.Delta, MostFixedSteps * Clock.FixedStep);
        for (; fixedTimeLeft >= Clock.FixedStep; fixedTimeLeft -= Clock.FixedStep)
        {
            Scene.RunFixedSteps();
            SequenceRunner.Advance(Wait.Moment.FixedStep);
        }
    }
}
