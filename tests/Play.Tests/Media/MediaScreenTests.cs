using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The way through the shop to songs, audio stories and films.</summary>
public class MediaScreenTests : PlayedTask
{
    const int MusicLesson = 901, Songs = 1, Stories = 2, Shop = 3, Films = 4;

    static MediaIcon Card(int index) => TaskScreen.Object.GetAllBelow<MediaIcon>()[index];
    static string? Playing => backgroundAudio.IsPlaying() ? Storage.GetFileName(backgroundAudio.audioSource!.Url!) : null;

    void Enter(string offer, int taskId, int diamonds)
    {
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = diamonds;
        LoadStore();
        WaitForTask(Shop);
        Shot("shop");
        Tap(offer);
        WaitForTask(taskId);
    }

    static void BackToShop()
    {
        Tap("Back");
        WaitForTask(Shop);
    }

    [Fact]
    public void A_song_is_tried_bought_once_and_found_again_after_a_restart()
    {
        Enter("Offer 1", Songs, diamonds: 50);
        Shot("songs");
        Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(i => Card(i).isPurchased));
        Tap("icon_1");
        Shot("songs-offer");
        Assert.Equal("joy-to-the-world.mp3", Playing);
        Seconds(21);
        Assert.Null(Playing);

        Tap(Localization.Translate("Open"));
        Shot("songs-bought");
        Assert.Equal((10, "joy-to-the-world.mp3"), (Scores.TotalAdditionalScores, Playing));
        Tap(Card(1).Object.Find("UnlistenedMarker")!);
        Assert.Equal("joy-to-the-world.mp3", Playing);
        BackToShop();
        Assert.Equal("joy-to-the-world.mp3", Playing);

        Restart();
        OpenTask(Songs, MusicLesson);
        Shot("songs-again");
        Assert.Equal((true, false, 10), (Card(1).isPurchased, Card(2).isPurchased, Scores.TotalAdditionalScores));
        Assert.Equal((MediaIcon.StatusA.Play, "joy-to-the-world.mp3"), (Card(1).Status, Playing));
        Assert.Empty(Exceptions);
    }

    [Theory, InlineData("English", "Español"), InlineData("Español", "English")]
    public void A_song_that_was_bought_in_one_language_is_not_sold_again_in_another(string first, string second)
    {
        UseMainEdition();
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 50;
        OpenSongsIn(first);
        Tap("icon_1");
        Tap(Localization.Translate("Open"));
        LeaveLesson();
        Restart();
        OpenSongsIn(second);
        Shot("songs-" + second);
        Assert.Equal((true, false, 10), (Card(1).isPurchased, Card(2).isPurchased, Scores.TotalAdditionalScores));

        void OpenSongsIn(string language)
        {
            LoadLangScene();
            Seconds(1);
            Tap(language);
            Until(language == "English" ? "Settings" : "Ajustes");
            OpenTask(Songs, MusicLesson);
        }
    }

    [Fact]
    public void The_last_song_can_be_stopped_while_it_is_offered()
    {
        Enter("Offer 1", Songs, diamonds: 50);
        Drag(ScreenMiddle, ScreenMiddle + new Vec2(0, 400));
        Seconds(2);
        Tap("icon_2");
        Seconds(1);
        Assert.Equal("silent-night.mp3", Playing);
        Tap(Card(2).Object.Find("Status")!);
        Shot("songs-last-offer");
        Assert.Equal((null, true), (Playing, Sees(Localization.Translate("Open"))));
    }

    [Theory]
    [InlineData("jesus-loves-me.mp3")]
    [InlineData("joy-to-the-world.mp3")]
    public void The_song_of_the_home_screen_plays_on_in_the_shop(string song)
    {
        StartGame();
        backgrdMusicController.SetBackgroundMusicForPlay("/lessons/audios/901/gb/" + song);
        backgroundAudio.StopAudio();
        backgrdMusicController.PlayBackgrdMusic();
        Until(() => Playing == song);
        var track = backgroundAudio.audioSource!;
        LoadStore();
        WaitForTask(Shop);
        Tap("Offer 1");
        WaitForTask(Songs);
        Seconds(1);
        Assert.Same(track, backgroundAudio.audioSource);
        Assert.True(track.isPlaying);
    }

    [Fact]
    public void A_bought_song_stays_bought_while_the_list_changes_and_hides_it()
    {
        Enter("Offer 1", Songs, diamonds: 40);
        Tap("icon_1");
        Tap(Localization.Translate("Open"));
        foreach (string language in (string[])["de", "en"])
        {
            ChangeTask(Songs, task => task["data"]["answers"].Items.ElementAt(1)["languages"] = Json.Array([language]));
            OpenTask(Songs, MusicLesson);
            Assert.Equal((false, language == "en"), (DialogM.isShown(), Card(1).isPurchased));
        }
    }

    [Fact]
    public void Reminders_offer_a_new_song_until_the_child_has_them_all()
    {
        Enter("Offer 1", Songs, diamonds: 500);
        foreach (int number in (int[])[1, 2]) Main.LessonStarted(Lesson.GetLessonByNumber(number)!);
        string[] offers = [.. Enumerable.Range(0, Localization.GetKeyCount("pn_music_")).Select(i => Localization.Translate($"pn_music_{i}"))];
        foreach (int song in (int[])[1, 2])
        {
            Assert.Contains(Reminder(), offers);
            Tap($"icon_{song}");
            Tap(Localization.Translate("Open"));
        }
        Assert.DoesNotContain(Reminder(), offers);
        BackToShop();
        // As an earlier version left it.
        Installation.Preferences.Delete(Settings.OwnsAllSongs);
        Assert.DoesNotContain(Reminder(), offers);

        static string Reminder()
        {
            Main.userListeningMusic = false;
            return Main.PnPersonalizedMessage(0);
        }
    }

    [Fact]
    public void The_font_colour_of_the_list_draws_a_line_below_it()
    {
        ChangeTask(Songs, task => task["data"]["areas"][1]["font_color"] = "#FF0000FF");
        OpenTask(Songs, MusicLesson);
        Shot("songs-line");
        Assert.Equal(new Color(1, 0, 0), Scene.Find("BottomLine")!.Get<Sprite>()!.Color);
    }

    [Fact]
    public void Without_enough_diamonds_nothing_is_bought_and_the_former_music_returns()
    {
        Enter("Offer 1", Songs, diamonds: 39);
        Tap("icon_1");
        Assert.True(Sees(Localization.Translate("NotEnoughPoints")));
        BackToShop();
        Assert.Equal((39, "jesus-loves-me.mp3"), (Scores.TotalAdditionalScores, Playing));
    }

    [Fact]
    public void Bought_songs_follow_each_other_in_the_mode_all()
    {
        Enter("Offer 1", Songs, diamonds: 40);
        Tap("icon_1");
        Tap(Localization.Translate("Open"));
        while (backgrdMusicController.PlayingListMode != BackgrdMusicController.PlayMode.All && Clock.Time < 60) Tap("PlayMode");
        backgroundAudio.audioSource!.time = backgroundAudio.FixedDur - 1;
        Seconds(2);
        Assert.Equal(("jesus-loves-me.mp3", MediaIcon.StatusA.Play, MediaIcon.StatusA.Stop), (Playing, Card(0).Status, Card(1).Status));
        Tap("Music");
        Assert.Equal((null, false), (Playing, Settings.MusicOn));
    }

    [Fact]
    public void A_song_that_is_played_in_another_language_is_followed_by_one_of_that_language()
    {
        UseMainEdition();
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 40;
        OpenTask(Songs, MusicLesson);
        Tap("icon_1");
        Tap(Localization.Translate("Open"));
        Tap("PlayMode");
        LeaveLesson();
        LoadLangScene();
        Seconds(1);
        Tap("Español");
        Until("Ajustes");
        OpenTask(Songs, MusicLesson);
        Tap("icon_1");
        backgroundAudio.audioSource!.time = backgroundAudio.FixedDur - 1;
        Seconds(2);
        Assert.Equal(("jesus-loves-me.mp3", MediaIcon.StatusA.Play), (Playing, Card(0).Status));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_song_of_a_lesson_that_was_left_in_silence_does_not_come_back_in_another(bool wasHeard)
    {
        const string music = "btn3";
        OpenTask(1, lesson: 1);
        if (!wasHeard) Tap(music);
        OpenTask(1);
        Assert.Equal(wasHeard ? "song.mp3" : null, Playing);
        if (wasHeard) Tap(music);
        OpenTask(1, lesson: 1);
        Assert.Null(Playing);
        Tap(music);
        Assert.Equal("jesus-loves-me.mp3", Playing);
    }

    [Fact]
    public void A_story_goes_on_where_it_was_left_and_does_not_become_the_music()
    {
        Enter("Audio stories", Stories, diamonds: 60);
        Tap("icon_0");
        Tap(Localization.Translate("Open"));
        Tap("RewindUp");
        Tap("RewindUp");
        Shot("stories");
        float left = backgroundAudio.audioSource!.time;
        Assert.True(left > 10);
        BackToShop();
        Assert.Equal("jesus-loves-me.mp3", Playing);
        Tap("Audio stories");
        WaitForTask(Stories);
        Tap("icon_0", then: 5);
        Assert.InRange(backgroundAudio.audioSource!.time, left - 0.1f, left + 0.5f);
    }

    [Fact]
    public void Closing_the_window_during_a_story_keeps_its_position_and_leaves_the_music_off()
    {
        Enter("Audio stories", Stories, diamonds: 60);
        BackToShop();
        Tap("Music");
        Tap("Audio stories");
        WaitForTask(Stories);
        Tap("icon_0");
        Tap(Localization.Translate("Open"));
        Seconds(8);
        float left = backgroundAudio.audioSource!.time;
        Assert.True(left > 8);

        Restart();
        Assert.False(Settings.MusicOn);
        OpenTask(Stories, MusicLesson);
        Tap("icon_0", then: 5);
        Assert.InRange(backgroundAudio.audioSource!.time, left - 0.1f, left + 0.5f);
    }

    [Fact]
    public void A_bought_film_plays_is_counted_and_gives_back_the_list_and_the_music()
    {
        NeedsFfmpeg();
        Enter("Films", Films, diamonds: 80);
        Assert.Null(Playing);
        Tap("icon_0");
        Tap(Localization.Translate("Open"));
        Until(() => VideoScreen.Instance is { IsPlaying: true });
        Shot("films-playing");
        VideoScreen.Instance!.Seek(0.8f);
        Until(() => VideoScreen.Instance.Percent > 85);
        Assert.Equal((1, 0), (PlayCounts.GetPlayCount("two-by-two.mp4"), Scores.TotalAdditionalScores));
        // The film runs by the wall clock, and must not end by itself on a slow computer.
        VideoScreen.Instance.Seek(0);
        Tap(ScreenMiddle, then: 40);
        Tap("btn0");
        Shot("films");
        Assert.True(VideoScreen.Instance is null && Screen.Aspect < 1);
        Assert.InRange(StarScorePanel.Instance.Object.Position.X, -QuendrixController.ScreenWidth / 2, 0);
        BackToShop();
        Assert.NotNull(Playing);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void The_back_key_closes_the_info_and_then_the_film_before_it_leaves()
    {
        NeedsFfmpeg();
        Enter("Films", Films, diamonds: 80);
        Tap("Info");
        Key("Escape");
        Seconds(1);
        Assert.False(MessageBox.IsPanelOpen);
        Tap("icon_0");
        Tap(Localization.Translate("Open"));
        Until(() => VideoScreen.Instance is { IsPlaying: true });
        Key("Escape");
        Seconds(1);
        Assert.True(VideoScreen.Instance is null && Sees("icon_0"));
        Key("Escape");
        Until(() => !_LessonScene);
    }

    [Theory]
    [InlineData("See www.example.org now", "See {https://example.org} now")]
    [InlineData("http://a.org http://b.org", "{http://a.org} http://b.org")]
    [InlineData("{Luke 2} www.example.org", "{Luke 2} www.example.org")]
    public void The_first_web_address_of_the_info_text_becomes_a_link(string text, string shown) =>
        Assert.Equal(shown, MediaBaseScene.WithLinkMarked(text));

    [Theory, InlineData("83.50", 83.5f), InlineData("83,50", 83.5f), InlineData("1.083,50", 1083.5f), InlineData("-1,083.50", -1083.5f)]
    [InlineData("NaN", 0)]
    public void Stored_numbers_are_read_in_any_language(string text, float number) => Assert.Equal(number, StoredNumbers.Read(text));
}
