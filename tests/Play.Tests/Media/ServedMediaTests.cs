using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Songs and films that are not on the device and come from a server.</summary>
public sealed class ServedMediaTests : PlayedTask
{
    const int MusicLesson = 901, Songs = 1, Films = 4, Film = 66;
    const string Song = "joy-to-the-world.mp3", FilmFile = "two-by-two.mp4";

    readonly ContentServer server = new(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"));

    public ServedMediaTests()
    {
        Open($$"""{ "hosts": { "production": ["{{server.Host}}"] } }""");
        StartGame();
        foreach (string file in Copies(Song).Concat(Copies(FilmFile))) Storage.DeleteFile(file);
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 50;
    }

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }

    static MediaIcon Card => TaskScreen.Object.GetAllBelow<MediaIcon>()[1];

    static string[] Copies(string name) => [.. Installation.Data.List("/lessons").Where(file => file.EndsWith(name))];

    /// <summary>Stepped frames don't wait for sound from a server, so these take real time.</summary>
    static void UntilStreamed(Func<bool> condition) => UntilReally(condition, atMost: 600, step: 0.2f);

    [Theory, InlineData(Trouble.None), InlineData(Trouble.Slow)]
    public void A_song_is_kept_only_when_it_is_bought_even_while_it_still_arrives(Trouble trouble)
    {
        server.Fail("*" + Song, trouble);
        OpenTask(Songs, MusicLesson);
        Tap("icon_1");
        Until(() => Card.Status == MediaIcon.StatusA.Play && (trouble == Trouble.Slow || Card.isDownloded));
        Assert.Empty(Copies(Song));
        Tap(Localization.Translate("Open"));
        UntilReally(() => Copies(Song) is [_]);

        server.Fail("*" + Song, Trouble.NotFound);
        Reopen();
        Until(() => Card.Status == MediaIcon.StatusA.Play);
        Assert.Equal((true, 10), (Card.isPurchased, Scores.TotalAdditionalScores));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_song_from_the_server_that_nobody_plays_goes_and_a_tap_brings_it_back()
    {
        OpenTask(Songs, MusicLesson);
        Tap("icon_1");
        Until(() => Card.isDownloded);
        Tap(Localization.Translate("Open"));
        UntilReally(() => Copies(Song) is [_]);
        string served = Copies(Song)[0].Replace(Song, "served.mp3");
        Storage.WriteBytes(served, [1]);
        foreach (string song in (string[])["served.mp3", Song]) PlayCounts.SetPlayCount(song, 1);
        var now = Clock.UtcNow();
        Clock.UtcNow = () => now.AddDays(3);
        // The other one ships with the game.
        Assert.Equal((1, false, 1), (Lesson.RemoveOldMediaFiles(48, saveDictionary: false), Storage.FileExists(served), Copies(Song).Length));

        // The next start doesn't fetch it: only a song that was never there is missing.
        var music = Lesson.GetLessonByNumber(MusicLesson)!;
        string json = music.jsonString;
        bool IsWholeWith(string song)
        {
            music.jsonString = json.Replace(Song, song);
            return music.DoAllFilesMatchAtPath(Lesson.regExAudio, [music.audiosPath], null, verbose: false);
        }
        Assert.Equal((true, false, true), (IsWholeWith("served.mp3"), IsWholeWith("new.mp3"), IsWholeWith(Song)));

        Storage.DeleteFile(Copies(Song)[0]);
        Reopen();
        Assert.True(Card.isPurchased);
        Tap("icon_1");
        UntilReally(() => Copies(Song) is [_]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_sound_that_does_not_arrive_whole_is_the_networks_fault(bool arrives)
    {
        const string path = "/lessons/audios/odd.mp3";
        if (arrives) server.Reply(path, _ => "no sound at all");
        int answers = 0;
        Storage.GetAudioSource(path, sound => answers += sound is null ? 1 : 100);
        UntilReally(() => answers == 1);
        Seconds(1);
        Assert.Equal(!arrives, MessageBox.IsBoxOpen);
    }

    [Fact]
    public void A_song_that_does_not_arrive_says_so_and_is_offered_only_when_it_does()
    {
        server.Fail("*" + Song, Trouble.NotFound);
        OpenTask(Songs, MusicLesson);
        Tap("icon_1");
        Until(Localization.Translate("AudioCannotPlay"));
        Seconds(2);
        Shot("song-failed");
        Assert.False(Sees(Localization.Translate("Open")));
        server.Recover();
        Tap("icon_1");
        Until(() => Card.isDownloded);
        Tap(Localization.Translate("Open"));
        Assert.Equal((1, 10), (Copies(Song).Length, Scores.TotalAdditionalScores));
    }

    [Fact]
    public void A_bought_film_is_kept()
    {
        NeedsFfmpeg();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 1000;
        OpenTask(Films, MusicLesson);
        Tap("icon_0");
        Assert.Empty(Copies(FilmFile));
        Tap(Localization.Translate("Open"));
        UntilReally(() => Copies(FilmFile) is [_]);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_film_is_streamed_and_wound_to_its_end()
    {
        NeedsFfmpeg();
        OpenTask(Film);
        Assert.True(VideoScreen.Instance!.IsPlaying);
        VideoScreen.Instance.Seek(0.8f);
        UntilStreamed(() => Stored?.status == TaskResult.Status.Done);
        Assert.False(Sees(Localization.Translate("VideoCannotPlay")));
        Assert.Empty(Copies(FilmFile));
    }

    [Fact]
    public void A_film_that_is_wound_further_than_it_has_arrived_shows_that_it_loads()
    {
        NeedsFfmpeg();
        server.Fail("*" + FilmFile, Trouble.Stall);
        OpenTask(Film);
        VideoScreen.Instance!.Seek(0.8f);
        UntilStreamed(() => IsLoadingIndicatorSimpleShown);
        Seconds(1);
        Shot("film-loads");
        LeaveLesson();
        Assert.False(IsLoadingIndicatorSimpleShown);
    }

    [Fact]
    public void A_film_that_breaks_off_says_so_and_lets_the_lesson_go_on()
    {
        NeedsFfmpeg();
        server.Fail("*" + FilmFile, Trouble.CutOff);
        OpenTask(Film);
        Assert.True(VideoScreen.Instance!.IsPlaying);
        UntilStreamed(() => Sees(Localization.Translate("VideoCannotPlay")));
        TapForward();
        WaitForTask(67);
        Assert.Empty(Exceptions);
    }
}
