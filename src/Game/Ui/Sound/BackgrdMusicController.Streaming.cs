namespace Quendrix;

/// <summary>
/// Plays a file of the device, or one of the server while it arrives. A piece that the family owns is kept; of one that is
/// only tried the bytes wait in memory until it is bought.
/// </summary>
public partial class BackgrdMusicController
{
    const float EnoughToStart = 0.12f, SecondsToStart = 0.5f;

    /// <summary>A smaller download, in bytes, is no music but an error page of the server.</summary>
    const int SmallestTrack = 15000;

    const int ShortestPath = 10;

    /// <summary>The time in seconds at which the next track starts. Set by the music screen.</summary>
    public float playTime;

    /// <summary>Streams the file because the stored copy is out of date.</summary>
    bool forceStreamingPlayback;

    /// <summary>The request whose track the channel has; null once its download broke off.</summary>
    Request? playing;
    WebRequest? download;
    byte[]? lastDownloadedBytes;
    string lastDownloadedPath = "";
    bool isOpen, isAboutToPlay;

    /// <summary>A track was requested and can't be heard yet.</summary>
    bool IsAboutToPlay => PlayStreamAudioCo != null && isAboutToPlay;

    /// <summary>The sequence that fetches a track; null when none runs.</summary>
    public Sequence? PlayStreamAudioCo { get; private set; }

    sealed record Request(string Path, bool IsSetPause, bool IsNewClip, bool IsStory, bool IsOpen, bool IsLoop, bool IsChosen, bool FadesIn)
    {
        public string File => Storage.GetPathWoTs(Path);
    }

    // Callbacks of the screen that shows what plays.
    Action<bool>? ForPlay, OnPlayProgress, clipIsLoaded, isSetStop;
    Action? ForPause, OnSetIconPlayStay, musicButtonSetEnable;
    Action<float>? OnLoadProgress;

    /// <summary>Sets the only listeners. An event that isn't named has none from then on.</summary>
    /// <param name="forPlay">A new track began; true when it comes from the device.</param>
    /// <param name="forPause">The track is to be paused at once.</param>
    /// <param name="onSetIconPlayStay">The track that played before goes on.</param>
    /// <param name="musicButtonSetEnable">The track is to be paused, and music is on.</param>
    /// <param name="onLoadProgress">In percent; -1 at the end.</param>
    /// <param name="onPlayProgress">True at the start, false when it is to be paused.</param>
    /// <param name="clipIsLoaded">False when the request begins, true when the whole track is there.</param>
    /// <param name="isSetStop">Called with false when the track plays.</param>
    public void SubscribeOnPlayStreamEvents(Action<bool>? forPlay = null, Action? forPause = null, Action? onSetIconPlayStay = null,
        Action? musicButtonSetEnable = null, Action<float>? onLoadProgress = null, Action<bool>? onPlayProgress = null,
        Action<bool>? clipIsLoaded = null, Action<bool>? isSetStop = null)
    {
        (ForPlay, ForPause, OnSetIconPlayStay, this.musicButtonSetEnable) = (forPlay, forPause, onSetIconPlayStay, musicButtonSetEnable);
        (OnLoadProgress, OnPlayProgress, this.clipIsLoaded, this.isSetStop) = (onLoadProgress, onPlayProgress, clipIsLoaded, isSetStop);
    }

    /// <summary>Switches music on and plays the track, replacing an earlier request.</summary>
    /// <param name="isSetPause">The listening screen pauses it where it begins.</param>
    /// <param name="isNewClip">False: the track goes on if it plays already.</param>
    /// <param name="isMusicOpen">The family owns the track.</param>
    /// <param name="notSetAsBackgrd">The track doesn't become the music of the game.</param>
    /// <param name="isFadeOut">The track fades in, although the name says the opposite.</param>
    public Sequence? PlayStreamAudio(string path, bool isSetPause, bool isNewClip, bool isStory, bool isMusicOpen, bool isLoop,
        bool notSetAsBackgrd, bool isFadeOut) =>
        PlayStreamAudio(new(path.Length < ShortestPath ? DEFAULT_MUSIC_PATH : path, isSetPause, isNewClip, isStory, isMusicOpen, isLoop,
            !isStory && !notSetAsBackgrd, isFadeOut));

    Sequence? PlayStreamAudio(Request request)
    {
        PlayStreamAudioCo?.Stop();
        PlayStreamAudioCo = null;
        var steps = StartSequence(Play(request));
        return PlayStreamAudioCo = steps.IsRunning ? steps : null;
    }

    /// <summary>Stops fetching the track; what has arrived plays to its end.</summary>
    public void StopPlayStreamAudioIe()
    {
        if (PlayStreamAudioCo == null) return;
        PlayStreamAudioCo.Stop();
        PlayStreamAudioCo = null;
        EndDownload();
    }

    IEnumerator<Wait> Play(Request request)
    {
        bool goesOn = !request.IsNewClip && playing?.File == request.File && backgroundAudio.audioSource is { isCanPlay: true };
        isOpen = request.IsOpen;
        isAboutToPlay = !goesOn;
        clipIsLoaded?.Invoke(false);
        if (goesOn) playing = request;
        else
        {
            EndDownload();
            backgroundAudio.StopAudio();
        }
        // Screens subscribe after this call, so the events come a frame later.
        yield return Wait.Frame;

        if (!goesOn)
        {
            var clip = ClipOnDevice(request.File);
            bool isLocal = clip != null;
            if (!isLocal)
            {
                if (!BeginDownload(request.File)) yield break;
                while (!download!.IsDone && download.Progress <= EnoughToStart) yield return Loading();
                clip = AudioClip.FromDownload(Storage.GetFileName(request.File), download.Body);
                while (!download.IsDone && clip.State == AudioClipState.Loading) yield return Loading();
                if (download.Error != null || clip.State != AudioClipState.Loaded)
                {
                    Fail();
                    yield break;
                }
            }
            Begin(request, clip!, isLocal);
        }
        else OnSetIconPlayStay?.Invoke();
        TellStart(request.IsSetPause);

        while (download is { IsDone: false }) yield return Loading();
        if (download is { Error: not null })
        {
            Fail();
            yield break;
        }
        if (download != null) KeepDownload(request.File);
        clipIsLoaded?.Invoke(true);
        if (request.IsChosen && isOpen) SetBackgroundMusicForPlay(request.File);
        End();
    }

    Wait Loading()
    {
        OnLoadProgress?.Invoke(download!.Progress * 100);
        return Wait.Frame;
    }

    AudioClip? ClipOnDevice(string file)
    {
        bool isOutdated = forceStreamingPlayback && !Storage.LeadsNowhere(Storage.GetUrlFromPath(file));
        if (isOutdated || !IsOnDevice(file)) return null;
        var clip = AudioClip.FromFile(Storage.GetAbsolutePath(file)!);
        return clip.State == AudioClipState.Loaded ? clip : null;
    }

    /// <summary>False without a server, which is nothing to talk about.</summary>
    bool BeginDownload(string file)
    {
        forceStreamingPlayback = false;
        ulong stamp = 0;
        bool isKnown = _LessonScene?.lesson?.musicSceneAudiosTs.TryGetValue(Storage.GetFileName(file), out stamp) == true;
        string url = isKnown ? Storage.GetUrlFromPathWithFileTimestamp(file, stamp) : Storage.GetUrlFromPathNoCache(file);
        if (Storage.LeadsNowhere(url))
        {
            Dbg.Log($"Music: {file} is not on this device, and there is no server to fetch it from");
            End();
            return false;
        }
        download = WebRequest.GetUpTo(url, DownloadScript.LargestSound);
        return true;
    }

    void EndDownload()
    {
        download?.Dispose();
        download = null;
        lastDownloadedBytes = null;
    }

    void Begin(Request request, AudioClip clip, bool isLocal)
    {
        string? url = isLocal ? Storage.GetUrlPathFromPath(request.File) : download!.Url;
        Dbg.Log($"Music: plays {request.File}, from {(isLocal ? "this device" : url)}");
        var track = backgroundAudio.audioSource = new(url, backgroundAudio.Object, streamModeForWebGl: true) { clip = clip };
        if (isLocal) clipIsLoaded?.Invoke(true);
        if (isLocal && request.IsSetPause && playTime < track.duration) track.time = playTime;
        playTime = 0;
        if (!request.IsStory)
        {
            track.outputGroup = soundControl?.musicGroup;
            isLoopLast = request.IsLoop;
        }
        playing = request;
        isAboutToPlay = false;
        Settings.MusicOn = true;
        backgroundAudio.PlayAudio(null, request.IsLoop, AudioControlBase.AudioKind.Music, request.FadesIn ? 0.05f : 1);
        if (request.FadesIn) track.DoFade(1, SecondsToStart);
        ForPlay?.Invoke(isLocal);
    }

    void TellStart(bool isSetPause)
    {
        if (backgroundAudio.IsPlaying()) isSetStop?.Invoke(false);
        OnPlayProgress?.Invoke(true);
        if (!isSetPause) return;
        backgroundAudio.UpdateProgress();
        OnPlayProgress?.Invoke(false);
        ForPause?.Invoke();
        if (Settings.MusicOn) musicButtonSetEnable?.Invoke();
    }

    void KeepDownload(string file)
    {
        bool isTrack = download!.BytesReceived > SmallestTrack;
        if (isTrack) (lastDownloadedBytes, lastDownloadedPath) = (download.Bytes, file);
        if (!isTrack || !isOpen) Dbg.Log($"Music: {file} is not kept, since it {(isTrack ? "was not bought yet" : $"has only {download.BytesReceived} bytes")}");
        download = null;
        if (isOpen) StoreWWWBytesIntoFile();
    }

    void Fail()
    {
        DownloadScript.ReportWebErrorIfNeeded(download!.Url, download.Error, "audio");
        DownloadScript.DownloadFailedCheckNetworkMessage("music download error", false);
        // What came so far is heard once, and not fetched again and again.
        if (backgroundAudio.audioSource is { } track) track.loop = false;
        playing = null;
        EndDownload();
        End();
    }

    void End()
    {
        PlayStreamAudioCo = null;
        OnLoadProgress?.Invoke(-1);
    }

    public void SetMusicOpen() => isOpen = true;

    /// <summary>Stores the track that was fetched last, after it was bought.</summary>
    public void StoreWWWBytesIntoFile()
    {
        if (lastDownloadedBytes == null) return;
        if (!Storage.WriteServed(lastDownloadedPath, lastDownloadedBytes)) return;
        lastDownloadedBytes = null;
        // Before the check for room, which deletes the tracks that were not played for the longest time.
        PlayCounts.RefreshLastPlayTime(Storage.GetFileName(lastDownloadedPath));
        if (!Lesson.systemScene2LessonsMap.TryGetValue(SystemLesson.MusicScene, out var music)) return;
        Lesson.SetLessonSizeToDict(music.number, Lesson.LessonAssetsSize(music.number));
        Lesson.SaveLessonsSizesDict();
        ClearAssets.CheckAfterDownload();
    }
}
