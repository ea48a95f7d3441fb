namespace Quendrix;

/// <summary>
/// Keeps one piece of music playing from screen to screen and from start to start. Lessons and the media screens may put another
/// one in its place for a while.
/// </summary>
public partial class BackgrdMusicController : QuendrixController
{
    const float SecondsToFadeIn = 2;

    /// <summary>The track that plays until another is chosen.</summary>
    public static string DEFAULT_MUSIC_PATH = "";

    /// <summary>The chosen piece, by its path in the data folder; "" before there is any.</summary>
    public string backgrdAudioPath = "";
    public string backgrdAudioPathPrev = "";

    /// <summary>True while the channel plays an audio story; no track follows a story.</summary>
    public bool isAudioStory;

    // The music of a lesson: what was started last, and what waits for the music to be switched on.
    string lastBackgrdMusicByPath = "", lastPlayedOnPause = "";

    static bool IsTrack(string path) => path.Contains("." + CommonUtils.GetAudioFormatExtension(), StringComparison.Ordinal);

    /// <summary>Called once at the end of the start. Music begins only with the home screen.</summary>
    /// <param name="isImportantJsonDownloaded">What the server tells about this version is known.</param>
    public void Init(bool isFreshAppUpdate, bool isImportantJsonDownloaded)
    {
        string chosen = Settings.BackgroundAudioPath;
        if (isImportantJsonDownloaded)
        {
            if (isFreshAppUpdate)
            {
                forceStreamingPlayback = true;
                ResetBackgroundMusic();
            }
            else if (chosen != "") ReplaceOldDefault(chosen);
            SetBackgroundMusicForPlay(Settings.BackgroundAudioPath);
            FixMusicOnState();
        }
        else if (Settings.MusicOn && !IsOnDevice(chosen))
        {
            Settings.MusicOn = false;
            Settings.isMusicForceOff = true;
        }
        if (IsOnDevice(Settings.BackgroundAudioPath)) backgrdAudioPath = Settings.BackgroundAudioPath;
        if (chosen == "") return;
        playingListMode = (PlayMode)Settings.BackgroundAudioListMode;
        if (playingListMode != PlayMode.One) GetFromPlayList();
    }

    static bool IsOnDevice(string path) => path != "" && Storage.FileExists(path);

    // The server has other default music by now: the old file goes, unless the child chose it. Then it is fetched anew.
    void ReplaceOldDefault(string chosen)
    {
        string old = Settings.BackgroundDefAudioForUpdate;
        if (old == "") return;
        if (old == chosen) forceStreamingPlayback = true;
        else if (IsTrack(old) && Storage.IsServed(old)) Storage.DeleteFile(old);
        Settings.BackgroundDefAudioForUpdate = "";
    }

    /// <param name="isUpdate">The music was fetched just now: it starts where there was none.</param>
    public void SetDefaultMusic(string defaultPath, ulong timestamp, bool isUpdate)
    {
        int stamp = unchecked((int)timestamp);
        if (stamp != Settings.BackgroundAudioTs)
        {
            Settings.BackgroundAudioTs = stamp;
            Settings.BackgroundDefAudioForUpdate = DEFAULT_MUSIC_PATH;
        }
        DEFAULT_MUSIC_PATH = defaultPath;
        // Without a network the music of the built-in lessons is all there is, and it is enough.
        if (IsOnDevice(defaultPath)) FixMusicOnState();
        if (backgrdAudioPath != "") return;
        // At the start this comes before Init, and must not replace the song that the child chose.
        SetBackgroundMusicForPlay(IsOnDevice(Settings.BackgroundAudioPath) ? Settings.BackgroundAudioPath : defaultPath);
        if (isUpdate) PlayBackgrdMusic();
    }

    /// <summary>Chooses a track and stores the choice. An invalid path selects the default.</summary>
    public void SetBackgroundMusicForPlay(string path, bool loop = true)
    {
        if (!IsTrack(path))
        {
            if (DEFAULT_MUSIC_PATH == "") return;
            path = backgrdAudioPathPrev = DEFAULT_MUSIC_PATH;
        }
        backgrdAudioPath = Settings.BackgroundAudioPath = path;
    }

    public void ResetBackgroundMusic()
    {
        backgrdAudioPath = backgrdAudioPathPrev = Settings.BackgroundAudioPath = "";
        if (Settings.MusicOn) backgroundAudio.StopAudio();
    }

    /// <summary>Starts the chosen piece, or lets it go on. The music of a lesson ends.</summary>
    public void PlayBackgrdMusic()
    {
        if (!Settings.MusicOn) return;
        ClearMusicByPath();
        // What is left of a track whose download failed is not started again.
        if (backgroundAudio.audioSource is { isCanPlay: true } sound && (playing != null || sound.isPlaying || sound.isPausing)) GoOn(sound);
        else if (backgrdAudioPath != "" && !IsAboutToPlay) PlayChosen(isFadeOut: true);
    }

    void GoOn(StreamingAudioSourceInterop sound)
    {
        if (!sound.isPausing && sound.time > 0) Settings.BackgroundAudioTime = sound.time;
        if (sound.isPausing) backgroundAudio.UnPauseAudio();
        else if (!sound.isPlaying)
        {
            if (!IsOnDevice(backgrdAudioPath))
            {
                PlayChosen();
                return;
            }
            float time = Settings.BackgroundAudioTime;
            if (time > 0 && time < sound.duration) sound.time = time;
            backgroundAudio.PlayAudio(loop: playingListMode == PlayMode.One);
        }
        if (sound.volume < backgroundAudio.musicVolume_) sound.DoFade(backgroundAudio.musicVolume_, SecondsToFadeIn);
    }

    void PlayChosen(bool isFadeOut = false) =>
        PlayStreamAudio(backgrdAudioPath, isSetPause: false, isNewClip: true, isStory: false, isMusicOpen: true,
            isLoop: playingListMode == PlayMode.One, notSetAsBackgrd: false, isFadeOut);

    /// <summary>Plays the music of a lesson, until the next <see cref="PlayBackgrdMusic"/>.</summary>
    public void PlayBackgrdMusicByPath(string path)
    {
        if (!Settings.MusicOn)
        {
            if (path != "") lastPlayedOnPause = path;
            return;
        }
        if (!IsTrack(path))
        {
            PlayBackgrdMusic();
            return;
        }
        if (path == lastBackgrdMusicByPath && backgroundAudio.IsPausing()) backgroundAudio.UnPauseAudio();
        else PlayStreamAudio(path, isSetPause: false, isNewClip: true, isStory: false, isMusicOpen: true, isLoop: true,
            notSetAsBackgrd: true, isFadeOut: false);
        lastBackgrdMusicByPath = path;
    }

    /// <summary>Drops the music of a lesson that is left, also while music is off.</summary>
    public void ClearMusicByPath()
    {
        if (lastBackgrdMusicByPath != "")
        {
            StopPlayStreamAudioIe();
            backgroundAudio.StopAudio();
        }
        lastBackgrdMusicByPath = lastPlayedOnPause = "";
    }

    /// <summary>Switches playback on or off. The caller changes the setting: before switching on, after switching off.</summary>
    /// <param name="fromLesson">The music of the lesson may play.</param>
    public void SwitchPlayback(bool isSwOn, bool fromLesson)
    {
        if (!isSwOn) SwitchOff();
        else if (lastPlayedOnPause != "" && fromLesson) PlayBackgrdMusicByPath(lastPlayedOnPause);
        else if (backgroundAudio.IsPausing() && (lastBackgrdMusicByPath == "" || fromLesson)) backgroundAudio.UnPauseAudio();
        else PlayBackgrdMusic();
        if (Settings.isMusicForceOff) Settings.isMusicForceOff = false;
    }

    void SwitchOff()
    {
        if (IsAboutToPlay)
        {
            StopPlayStreamAudioIe();
            lastPlayedOnPause = lastBackgrdMusicByPath;
        }
        backgroundAudio.PauseAudio();
    }

    /// <summary>Switches music back on when the game, not the child, had switched it off.</summary>
    public void FixMusicOnState()
    {
        if (!Settings.isMusicForceOff) return;
        Settings.MusicOn = true;
        Settings.isMusicForceOff = false;
    }
}
