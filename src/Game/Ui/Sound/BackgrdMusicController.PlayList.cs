namespace Quendrix;

/// <summary>Which piece follows.</summary>
public partial class BackgrdMusicController
{
    /// <summary>Repeat the track, play the list in order, or shuffle it.</summary>
    public enum PlayMode { One, All, Shuffle }

    // A track that ended by itself is heard to here at least; a download that broke off is not.
    const float NearlyAll = 0.9f;

    PlayMode playingListMode;
    List<string> playList = [];

    public PlayMode PlayingListMode
    {
        get => playingListMode;
        set => Settings.BackgroundAudioListMode = (int)(playingListMode = value);
    }

    public int PlayListLength => playList.Count;

    /// <summary>In any order.</summary>
    public bool IsPlayListOf(IEnumerable<string> paths) => paths.ToHashSet().SetEquals(playList);

    public void SaveToPlayList(IEnumerable<string> paths)
    {
        playList = [.. paths];
        Settings.BackgroundAudioPlayList = string.Concat(playList.Select(path => path + ";"));
    }

    public void ResetPlayList() => SaveToPlayList([]);

    public void GetFromPlayList()
    {
        playList = [.. Settings.BackgroundAudioPlayList.Split(';', StringSplitOptions.RemoveEmptyEntries)];
        if (playingListMode == PlayMode.Shuffle) ShufflePlayList();
    }

    public void ShufflePlayList() => TaskUtils.MixInPlace(playList);

    /// <summary>The first one after the last; a path that isn't in the list is followed by itself.</summary>
    public string GetNextFromPlayList(string path) =>
        playList.IndexOf(path) is >= 0 and var place ? playList[(place + 1) % playList.Count] : path;

    /// <summary>Called in each frame in which the music channel has a track that came to its end.</summary>
    internal void FollowEndedTrack(StreamingAudioSourceInterop track)
    {
        if (!Settings.MusicOn || backgrdAudioPath == "" || PlayStreamAudioCo != null || track.time <= track.duration * NearlyAll) return;
        track.ForgetEnd();
        if (isAudioStory) return;
        bool isSame = playingListMode == PlayMode.One || lastBackgrdMusicByPath != "";
        if (!isSame)
        {
            SetBackgroundMusicForPlay(GetNextFromPlayList(backgrdAudioPath));
            backgroundAudio.OnEndPlay?.Invoke(backgrdAudioPath);
        }
        // A listener may have started the track already.
        if (PlayStreamAudioCo != null) return;
        if (!isSame) PlayChosen();
        else if (playing != null) PlayStreamAudio(playing with { IsNewClip = true, IsSetPause = false, IsLoop = true, FadesIn = false });
    }
}
