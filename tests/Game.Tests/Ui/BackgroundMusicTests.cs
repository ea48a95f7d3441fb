using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class BackgroundMusicTests : DownloadTest
{
    const string Chosen = "/lessons/audios/900/chosen.mp3", Next = "/lessons/audios/900/next.mp3", OfLesson = "/lessons/audios/12/lesson.mp3";

    // About two seconds.
    static readonly byte[] song = Assets.Bytes("Sounds/lessonFinishedClip", AssetKind.Sound)!;

    static BackgrdMusicController Music => backgrdMusicController;

    /// <summary>The file whose music can be heard; null in silence.</summary>
    static string? Playing => backgroundAudio.IsPlaying() ? Storage.GetFileName(backgroundAudio.audioSource!.Url!) : null;

    public BackgroundMusicTests()
    {
        BackgrdMusicController.DEFAULT_MUSIC_PATH = "";
        InitSound();
        foreach (var path in new[] { Chosen, Next, OfLesson }) Offer(path, song);
        Storage.WriteBytes(Chosen, song);
        Music.SetBackgroundMusicForPlay(Chosen);
    }

    static void Play(string path, bool isOpen = true, bool isStory = false) =>
        Music.PlayStreamAudio(path, isSetPause: false, isNewClip: true, isStory, isOpen, isLoop: false, notSetAsBackgrd: false, isFadeOut: false);

    [Fact]
    public void MusicComesBackAfterAStoryAndAfterALesson()
    {
        Music.PlayBackgrdMusic();
        Frames(60);
        Assert.Equal(("chosen.mp3", 1f), (Playing, backgroundAudio.audioSource!.volume));

        Music.isAudioStory = true;
        Play(Next, isStory: true);
        UntilReally(() => Playing == "next.mp3");
        UntilReally(() => Playing == null);
        Frames(30);
        Assert.Null(Playing);
        Music.isAudioStory = false;
        backgroundAudio.StopAudio();
        Music.PlayBackgrdMusic();
        Frames(2);
        Assert.Equal("chosen.mp3", Playing);

        // It is played again and again, and still doesn't become the child's choice.
        Music.PlayBackgrdMusicByPath(OfLesson);
        UntilReally(() => Playing == "lesson.mp3");
        UntilReally(() => Music.PlayStreamAudioCo == null);
        Frames(300);
        Assert.Equal("lesson.mp3", Playing);
        Music.PlayBackgrdMusic();
        Frames(2);
        Assert.Equal(("chosen.mp3", Chosen), (Playing, Settings.BackgroundAudioPath));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MusicThatIsSwitchedOffWhileItLoadsStaysOff(bool inLesson)
    {
        Server.Fail("*/lesson.mp3", Trouble.Slow);
        if (inLesson) Music.PlayBackgrdMusicByPath(OfLesson);
        else Play(OfLesson);
        RealSeconds(0.1);
        SwitchMusicPlayback(false, inLesson);
        Settings.MusicOn = false;
        Music.PlayBackgrdMusic();
        RealSeconds(2.5);
        Assert.Equal((null, false), (Playing, Settings.MusicOn));

        Settings.MusicOn = true;
        SwitchMusicPlayback(true, inLesson);
        UntilReally(() => Playing == (inLesson ? "lesson.mp3" : "chosen.mp3"));

        // And what plays is paused, and goes on.
        Frames(20);
        float time = backgroundAudio.audioSource!.time;
        SwitchMusicPlayback(false, inLesson);
        Frames(60);
        Assert.Null(Playing);
        SwitchMusicPlayback(true, inLesson);
        Frames(1);
        Assert.InRange(backgroundAudio.audioSource.time, time, time + 0.1f);
    }

    [Theory]
    [InlineData(Trouble.NotFound)]
    [InlineData(Trouble.CutOff)]
    public void AfterAFailureThereIsMusicAgain(Trouble trouble)
    {
        Offer(Next, Assets.Bytes("Sounds/mainTheme", AssetKind.Sound)!);
        Server.Fail("*/next.mp3", trouble, times: 1);
        Play(Next);
        UntilReally(() => Music.PlayStreamAudioCo == null);
        Frames(3000);
        Assert.Null(Playing);
        Music.PlayBackgrdMusic();
        UntilReally(() => Playing == "chosen.mp3");
        Assert.False(Storage.FileExists(Next));
    }

    [Fact]
    public void OnlyWhatTheFamilyOwnsIsKept()
    {
        Play(Next, isOpen: false);
        UntilReally(() => Music.PlayStreamAudioCo == null);
        Assert.False(Storage.FileExists(Next));
        Assert.Equal(Chosen, Settings.BackgroundAudioPath);
        Music.SetMusicOpen();
        Music.StoreWWWBytesIntoFile();
        Assert.Equal(song, Storage.ReadBytes(Next));

        Play(OfLesson);
        UntilReally(() => Music.PlayStreamAudioCo == null);
        Assert.Equal((true, OfLesson), (Storage.FileExists(OfLesson), Settings.BackgroundAudioPath));
    }

    [Fact]
    public void AListIsPlayedInItsOrderAndFromTheStartAgain()
    {
        Storage.WriteBytes(Next, song);
        Music.PlayingListMode = BackgrdMusicController.PlayMode.All;
        Music.SaveToPlayList([Chosen, Next]);
        var told = new List<string>();
        backgroundAudio.SubscribeOnEndPlay(told.Add);
        Music.PlayBackgrdMusic();
        Frames(900);
        Assert.Equal([Next, Chosen, Next], told.Take(3));

        // The next start knows the list.
        var restarted = new SceneObject("restarted").Add<BackgrdMusicController>();
        restarted.Init(false, true);
        Assert.Equal((BackgrdMusicController.PlayMode.All, 2, Chosen),
            (restarted.PlayingListMode, restarted.PlayListLength, restarted.GetNextFromPlayList(Next)));
        Assert.Equal(OfLesson, restarted.GetNextFromPlayList(OfLesson));
    }

    [Fact]
    public void WithoutANetworkTheBuiltInMusicPlays()
    {
        Open("{}");
        Music.ResetBackgroundMusic();
        Music.Init(isFreshAppUpdate: true, isImportantJsonDownloaded: false);
        Assert.False(Settings.MusicOn);
        Music.SetDefaultMusic(Chosen, 1, isUpdate: true);
        Frames(2);
        Assert.Equal(("chosen.mp3", false), (Playing, Settings.isMusicForceOff));

        // A file that is only on a server is no trouble to talk about.
        Play(OfLesson);
        Frames(2);
        Assert.Null(Music.PlayStreamAudioCo);
        Assert.Empty(Warnings);
    }
}
