using static Quendrix.MediaIcon;

namespace Quendrix;

/// <summary>Plays, pauses and winds the chosen piece, and keeps its card in step with the music channel.</summary>
public sealed partial class MusicScene
{
    const float PreviewSeconds = 21, PreviewFadeSeconds = 1, WindSeconds = 5, FirstSecond = 0.01f, EndMargin = 0.05f;

    static StreamingAudioSourceInterop? Track => backgroundAudio.audioSource;

    protected override void OnIconBtnsClick(MediaIcon icon)
    {
        if (icon == played && icon.Status == StatusA.Play) PauseAudio();
        else if (icon == played && icon is { Status: StatusA.Pause, isPurchased: true } && Track is not null) UnPauseAudio();
        else
        {
            ReleaseTrack();
            PlayNewMusic(icon, isSetPause: false, isNewClip: true);
        }
    }

    /// <summary>A piece that isn't bought plays its beginning while it is offered.</summary>
    void PlayNewMusic(MediaIcon icon, bool isSetPause, bool isNewClip)
    {
        ShowStatus(StatusA.Stop);
        played = icon;
        MessageBox.HideAllPanel();
        if (!icon.isPurchased) OfferToBuy(icon);
        else if (!Controller.IsPlayListOf(PurchasedPaths)) SetPlayList();
        playModeBtn?.EnableButtonUI(icon.isPurchased);

        Controller.SubscribeOnPlayStreamEvents(forPlay: _ => OnTrackBegins(), forPause: () => PauseAudio(), onSetIconPlayStay: UnPauseAudio,
            onLoadProgress: OnLoadProgress, clipIsLoaded: OnLoadMedia);
        Controller.PlayStreamAudio(icon.mediaPath, isSetPause, isNewClip, isStory, icon.isPurchased, isLoop: false, notSetAsBackgrd: false,
            isFadeOut: false);
    }

    void OnTrackBegins()
    {
        if (played is { isPurchased: true } && Track is { } track && played.pausedAt < track.duration) track.time = played.pausedAt;
        UnPauseAudio();
    }

    /// <summary>A piece that did not arrive is not offered any longer.</summary>
    void OnLoadProgress(float percent)
    {
        played?.UpdateProgress(percent);
        if (percent < 0 && played is { isDownloded: false }) ShowPanel(Localization.Translate("AudioCannotPlay"));
    }

    void OnLoadMedia(bool isLoaded)
    {
        if (!isLoaded || played is null) return;
        played.isDownloded = true;
        AllowSharing(played);
        ShowStatus(played.Status);
    }

    void PauseAudio(float fadeSeconds = 0)
    {
        backgroundAudio.PauseAudio(fadeSeconds);
        played!.pausedAt = Track?.time ?? 0;
        ShowStatus(StatusA.Pause);
        musicBtnCtrl?.SetState(false);
    }

    void UnPauseAudio()
    {
        Settings.MusicOn = true;
        musicBtnCtrl?.SetState(true);
        backgroundAudio.UnPauseAudio();
        played!.pausedAt = 0;
        ShowStatus(StatusA.Play);
    }

    /// <summary>Ends the played piece, whose card keeps the place.</summary>
    void ReleaseTrack()
    {
        if (played is { isPurchased: true, Status: not StatusA.Stop } && Track is { HasEnded: false } track) played.pausedAt = track.time;
        Controller.StopPlayStreamAudioIe();
        backgroundAudio.StopAudio();
        played?.UpdateProgress(-1);
    }

    void Replay()
    {
        if (played is null || Track is not { } track) return;
        track.time = played.pausedAt = 0;
        played.UpdatePlayProgress(-1);
    }

    void RewindAudio(int direction)
    {
        if (played is null || Track is not { duration: > WindSeconds } track) return;
        track.time = Math.Clamp(track.time + direction * WindSeconds, FirstSecond, track.duration - EndMargin);
        if (played.Status == StatusA.Pause) played.pausedAt = track.time;
        played.UpdatePlayProgress(100 * track.time / track.duration);
    }

    protected override void OnSceneUpdate()
    {
        if (played is not { Status: StatusA.Play }) return;
        if (Track is not { isPlaying: true } track)
        {
            if (Track is not { isPausing: true }) ShowStatus(StatusA.Stop);
        }
        else if (!played.isPurchased && track.time > PreviewSeconds - PreviewFadeSeconds) PauseAudio(PreviewFadeSeconds);
        else
        {
            played.UpdatePlayProgress(backgroundAudio.playProgress);
            ReportPlayback(played, backgroundAudio.playProgress);
        }
    }

    void ShowStatus(StatusA status)
    {
        played?.Status = status;
        if (status == StatusA.Stop) played?.UpdatePlayProgress(-1);
    }
}
