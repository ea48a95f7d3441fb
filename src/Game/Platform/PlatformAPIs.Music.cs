namespace Quendrix;

/// <summary>The system's own music player, where there is one.</summary>
public static partial class PlatformAPIs
{
    static AndroidExoPlayer? musicPlayer;

    public static void InitNativeBgdPlayback(AudioControlBase channel)
    {
        if (QuendrixController.isEnableNativeMusic) musicPlayer = channel.Object.Add<AndroidExoPlayer>();
    }

    public static void PlayNativeBgdMusic(string audioPath, float time, string artworkPath) =>
        musicPlayer?.PlayBackgroundMusic(audioPath, time, artworkPath);
}
