using Quendrix.Models.Tasks;
using static Quendrix.BackgrdMusicController;

namespace Quendrix;

/// <summary>
/// The list of songs, or of audio stories. Both play on the music channel; a bought song that plays when the child leaves
/// stays as the game's music.
/// </summary>
public sealed partial class MusicScene : MediaBaseScene
{
    ButtonS_UI? playModeBtn;
    MusicButtonController? musicBtnCtrl;
    bool musicBtnOnLastState;

    bool isStory => task.view == TaskChooseAnswers.View.AudioStory;
    protected override string mediaType => isStory ? "story" : "music";

    static BackgrdMusicController Controller => backgrdMusicController;

    IEnumerable<string> PurchasedPaths => from icon in mediaList where icon.isPurchased select Storage.GetPathWoTs(icon.mediaPath);

    protected override void OnStart() => (Controller.isAudioStory, musicBtnOnLastState) = (isStory, Settings.MusicOn);

    protected override void InitScene()
    {
        foreach (var icon in mediaList) (icon.OnReplayClick, icon.OnRewindClick) = (Replay, RewindAudio);
        KeepMusicTime();
        if (isStory)
        {
            AddButtonRow();
            return;
        }
        AddButtonRow(at => playModeBtn = AddButton(at, IconOf(Controller.PlayingListMode), "PlayMode", OnSwitchPlayModeButton),
            at => musicBtnCtrl = MusicButtonController.CreateInstance(naviArea, ButtonSize, at));
        NoteWhetherAllAreOwned();
        playModeBtn!.EnableButtonUI(false);
        musicBtnCtrl!.SubscribeOnSwitchState(OnSwitchMusicButton);
        if (Features.HasFlag("enableBgMusicCheckBox")) CreateBgMusicCheckBox(isMusicScene: true);
        backgroundAudio.SubscribeOnEndPlay(path => PlayAndSelectIconByPath(path, isPausing: false, isNewClip: true));
        PlayAndSelectIconByPath(Controller.backgrdAudioPath, isPausing: !Settings.MusicOn, isNewClip: !Settings.MusicOn);
    }

    /// <summary>Reminders offer a new song only when there is one.</summary>
    void NoteWhetherAllAreOwned() => Settings.SetFlag(Settings.OwnsAllSongs, mediaList.All(icon => icon.isPurchased));

    /// <summary>A piece that has no card here is left to the controller.</summary>
    void PlayAndSelectIconByPath(string audioPath, bool isPausing, bool isNewClip)
    {
        if (mediaList.Find(icon => icon.isPurchased && IsSameFile(icon.mediaPath, audioPath)) is not { } found) return;
        PlayNewMusic(found, isPausing, isNewClip);
        UpdateScrollPosition(found);
    }

    static ButtonTypes IconOf(PlayMode mode) =>
        mode switch { PlayMode.One => ButtonTypes.LoopOne, PlayMode.All => ButtonTypes.Loop, _ => ButtonTypes.Shuffle };

    /// <summary>One, all, shuffled, and one again. A single song can only be repeated.</summary>
    void OnSwitchPlayModeButton()
    {
        var mode = PurchasedPaths.Count() < 2 ? PlayMode.One
            : Controller.PlayingListMode switch { PlayMode.One => PlayMode.All, PlayMode.All => PlayMode.Shuffle, _ => PlayMode.One };
        (Controller.PlayingListMode, playModeBtn!.ButtonType) = (mode, IconOf(mode));
        SetPlayList();
        Track?.loop = mode == PlayMode.One;
    }

    void SetPlayList()
    {
        if (isStory) return;
        Controller.SaveToPlayList(Controller.PlayingListMode == PlayMode.One ? [] : PurchasedPaths);
        if (Controller.PlayingListMode == PlayMode.Shuffle) Controller.ShufflePlayList();
    }

    void OnSwitchMusicButton(bool isSwOn)
    {
        if (played is null) SwitchMusicPlayback(isSwOn, false);
        else if (isSwOn != (played.Status == MediaIcon.StatusA.Play)) OnIconBtnsClick(played);
    }

    protected override void OnMediaAlreadyBeenPaid(MediaIcon icon)
    {
        Controller.SetMusicOpen();
        Controller.StoreWWWBytesIntoFile();
        if (icon.Status == MediaIcon.StatusA.Pause) UnPauseAudio();
        else ShowStatus(icon.Status);
        if (!isStory)
        {
            Controller.SetBackgroundMusicForPlay(Storage.GetPathWoTs(icon.mediaPath));
            NoteWhetherAllAreOwned();
        }
        playModeBtn?.EnableButtonUI(true);
        SetPlayList();
        Main.userListeningMusic = true;
    }

    /// <summary>The result is also saved while a story plays, as when the window closes.</summary>
    protected override float PositionOf(MediaIcon icon) =>
        isStory && icon.Status == MediaIcon.StatusA.Play && Track is { HasEnded: false } track && !isLeavingTask ? track.time : icon.pausedAt;

    protected override void CompleteResult(TaskChooseAnswersResult newResult)
    {
        if (played is { isPurchased: true } && (Track?.time ?? played.pausedAt) is > 0 and var time)
            (newResult.playTime, newResult.playAudioPath) = (time, played.mediaPath);
    }

    protected override void OnBeforeLeavingTask()
    {
        StopListening();
        if (played is null) return;
        bool isNewMusic = !isStory && played.isPurchased;
        if (isNewMusic) Controller.SetBackgroundMusicForPlay(Storage.GetPathWoTs(played.mediaPath));
        if (isNewMusic && backgroundAudio.IsPlaying()) return;
        ReleaseTrack();
        if (isNewMusic) Settings.BackgroundAudioTime = played.pausedAt;
        else Settings.MusicOn = musicBtnOnLastState;
    }

    /// <summary>A story or a preview switches the music on only for itself.</summary>
    protected override void OnQuit()
    {
        if (played is not null && (isStory || !played.isPurchased)) Settings.MusicOn = musicBtnOnLastState;
    }

    protected override void OnDestroyTask()
    {
        if (!isLeavingTask && backgroundAudio && Controller) StopListening();
    }

    static void StopListening()
    {
        backgroundAudio.UnsubscribeOnEndPlay();
        Controller.SubscribeOnPlayStreamEvents();
        Controller.isAudioStory = false;
    }
}
