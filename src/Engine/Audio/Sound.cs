namespace Quendrix.Engine;

/// <summary>
/// The game's one mixer. A sound device pulls its samples; where there is none, the frames do, so that every position
/// moves on and every sound ends just the same.
/// </summary>
public static class Sound
{
    static SoundDevice? device;

    public static Mixer Mixer { get; } = new();

    public static bool HasDevice => device != null;

    /// <summary>For hosts that are to be heard.</summary>
    public static void OpenDevice() => device ??= SoundDevice.Open(Mixer);

    public static void CloseDevice()
    {
        device?.Dispose();
        device = null;
    }

    /// <summary>
    /// While somebody holds the title bar, Windows doesn't come back from reading the window's events. All sounds but music rest then:
    /// they would run ahead of the picture. A long frame leaves no gap in them.
    /// </summary>
    public static bool IsReadingEvents { set => device?.IsReadingEvents = value; }

    /// <summary>Runs something that stops all our threads, such as a full collection. What sounds is mixed ahead, so it has no gap.</summary>
    public static void PlayThrough(Action pause)
    {
        if (device is null) pause();
        else device.PlayThrough(pause);
    }

    internal static void Advance(float seconds)
    {
        if (device == null) Mixer.Skip(seconds, wait: Clock.IsStepped);
        Mixer.Update(seconds);
    }
}
