using System.Globalization;

namespace Quendrix;

/// <summary>The game is minimised or ends. On phones a player of the system may take the music over.</summary>
public partial class BackgrdMusicController
{
    const float LittleLater = 0.05f;

    bool isPlayingNativeMusic, isLoopLast;

    protected override void OnPause(bool paused) => OnAppStateChangeEvent(paused, "appPause");

    protected override void OnQuit()
    {
        if (backgroundAudio.IsPlaying()) KeepTime();
    }

    void KeepTime()
    {
        if (!isAudioStory && backgroundAudio.audioSource is { time: > 0 } track) Settings.BackgroundAudioTime = track.time;
    }

    public void OnAppStateChangeEvent(bool isBackground, string flavor)
    {
        if (!isBackground || flavor != "appPause" || !Settings.MusicOn || backgroundAudio.audioSource is not { isPausing: false } track) return;
        KeepTime();
        isLoopLast = track.loop;
        if (!isEnableNativeMusic || isPlayingNativeMusic) return;
        PlatformAPIs.PlayNativeBgdMusic(Settings.BackgroundAudioPath, track.time, "");
        isPlayingNativeMusic = true;
    }

    /// <summary>Called when the system's background player has stopped, so that the game's own music resumes.</summary>
    /// <param name="report">Its milliseconds, and whether it was playing: "83500;true".</param>
    public void OnStopPlayBgrAudio(string report)
    {
        if (!isEnableNativeMusic || !isPlayingNativeMusic || backgroundAudio.audioSource is not { } track) return;
        isPlayingNativeMusic = false;
        track.Stop();
        var fields = report.Split(';');
        int.TryParse(fields[0], CultureInfo.InvariantCulture, out int milliseconds);
        float time = milliseconds / 1000f;
        if (time > 0) Settings.BackgroundAudioTime = time;
        if (time > 0 && time < track.duration) track.time = time + LittleLater;
        if (fields is [_, "true"]) backgroundAudio.PlayAudio(isLoopLast);
        else Settings.MusicOn = false;
    }
}
