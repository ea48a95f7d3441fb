namespace Quendrix.Tests;

public class MenuTests : HomeTest
{
    readonly RecordedOutside outside = new();

    public MenuTests() => PlatformAPIs.Outside = outside;

    /// <summary>Each screen on the way is left by its button, and the second time by the back key.</summary>
    [Theory]
    [InlineData(PartnerEdition, "Settings,HowToPlay", "Tap a picture", "Back,GoHome")]
    [InlineData(PartnerEdition, "Settings,HowToPlay,AboutButton", "This game takes", "Back,GoHome")]
    [InlineData(PartnerEdition, "Settings,SupportUs", "our partner", "Back,GoHome")]
    [InlineData(PartnerEdition, "Shop", "Songs and stories", "GoHome")]
    [InlineData(MainEdition, "diamond_score", "Songs and stories", "GoHome")]
    [InlineData(MainEdition, "Settings,Language", "English", "Back,GoHome")]
    [InlineData(MainEdition, "Info,About", "This game takes", "Back,Back")]
    [InlineData(MainEdition, "ListSearch", "Luke 2", "Back")]
    [InlineData(MainEdition, "Level 2", "From 8 to 9 years", "ChooseLevel")]
    public void Every_screen_has_a_way_in_and_two_ways_back(string edition, string wayIn, string seen, string wayBack)
    {
        Begin(edition);
        foreach (bool byKey in (bool[])[false, true])
        {
            foreach (string button in wayIn.Split(',')) Tap(button, then: 60);
            Assert.True(Sees(seen));
            foreach (string button in wayBack.Split(','))
            {
                if (byKey) Key("Escape");
                else Tap(button);
                Seconds(1);
            }
            Assert.Equal(("HomeScene", false, false, false), (Main.lastActiveScene, HomeScene.IsHidden, Sees(seen), DialogM.isShown()));
        }
        Assert.Empty(Warnings);
    }

    [Theory]
    [InlineData(PartnerEdition, Settings.UnlockAllLessons)]
    [InlineData(MainEdition, Settings.TeacherMode)]
    [InlineData("""{"edition":"main","hosts":{"production":["localhost:9"]}}""", Settings.TeacherMode)]
    public void Only_a_grown_up_opens_all_lessons(string edition, string flag)
    {
        Begin(edition);
        Tap("Settings");
        Tap(flag, then: 60);
        Key("Escape");
        Seconds(1);
        Assert.False(Settings.HasFlag(flag));
        Tap(flag, then: 60);
        PassGate();
        Tap("GoHome");
        Shot("all-lessons");
        // Without a server there is nothing to fetch.
        Assert.Equal(edition.Contains("hosts"), Sees("Download"));
        Assert.Equal(IconStatus.Available, Icon(3).Status);
    }

    [Theory]
    [InlineData(PartnerEdition, Settings.UnlockAllLessons, "hidePartnerCheckboxInSettings")]
    [InlineData(MainEdition, Settings.TeacherMode, "disableTeacherMode")]
    public void A_ticked_box_that_is_hidden_now_can_be_unticked_and_goes_with_the_next_visit(string edition, string flag, string hiding)
    {
        Begin(edition);
        Features.flags.Add(hiding);
        Settings.SetFlag(flag, true);
        QuendrixController.InitMode();
        Tap("Settings");
        Tap(flag, then: 60);
        Assert.Equal((false, true), (Settings.HasFlag(flag), Sees(flag)));
        Tap("GoHome");
        Tap("Settings");
        Assert.False(Sees(flag));
    }

    [Fact]
    public void Music_and_sound_switch_on_a_tap_and_a_long_press_leads_grown_ups_to_the_developer_tools()
    {
        Begin(PartnerEdition);
        Tap("Settings");
        Tap("Music");
        Tap("Sound");
        Assert.Equal((false, false), (Settings.MusicOn, Settings.SoundOn));
        foreach (string button in (string[])["Music", "Sound"])
        {
            Hold(button);
            Key("Escape");
            Seconds(1);
            Assert.False(Settings.isDeveloperMode || Settings.isAutoTest || Sees("btnSpr"));
        }
        foreach (string button in (string[])["Music", "Sound"])
        {
            Hold(button);
            PassGate();
        }
        Assert.Equal((false, false, true, true), (Settings.MusicOn, Settings.SoundOn, Settings.isDeveloperMode, Settings.isAutoTest));
        Assert.True(Sees("Developer settings") && Sees("btnSpr"));
        foreach (string button in (string[])["Music", "Sound"]) Hold(button);
        Assert.False(Settings.isDeveloperMode || Settings.isAutoTest || Sees("btnSpr"));

        static void Hold(string button)
        {
            Press(At(button));
            Seconds(3.2);
            Release();
            Seconds(1);
        }
    }

    /// <summary>A text that fits on its page grows to fill it, but not beyond it.</summary>
    [Theory]
    [InlineData(9 / 16f)]
    [InlineData(16 / 9f)]
    public void Only_a_long_text_has_to_be_scrolled(float aspect)
    {
        Screen.Shape(aspect, 1);
        Begin(PartnerEdition);
        Tap("Settings", then: 60);
        Tap("HowToPlay", then: 60);
        Assert.True(IsLong());
        Tap("AboutButton", then: 60);
        Assert.False(IsLong());

        static bool IsLong() => MenuScreen.Top!.Object.GetBelow<ScrollingHelper>()!.Object.Find("ListFade") is not null;
    }

    [Fact]
    public void The_full_screen_and_the_shape_of_the_picture_are_remembered()
    {
        Begin(PartnerEdition);
        Tap("Settings");
        Assert.Equal((false, false, false), (DisplayChoice.IsFullscreen, DisplayChoice.IsWide, Sees("next start")));
        Tap("FullScreen");
        Tap("PictureWide");
        Assert.True(Sees("next start"));
        Restart();
        Assert.Equal((true, true), (DisplayChoice.IsFullscreen, DisplayChoice.IsWide));
        Until("Settings");
        Seconds(1);
        Tap("Settings");
        Tap("PictureTall");
        Tap("FullScreen");
        Assert.Equal((false, false, false), (DisplayChoice.IsFullscreen, DisplayChoice.IsWide, Sees("next start")));
    }

    [Fact]
    public void The_donation_page_and_the_address_of_the_lab_open_only_behind_the_gate()
    {
        Begin(PartnerEdition);
        foreach (string button in (string[])["Settings", "SupportUs", "SupportUsButton"]) Tap(button, then: 60);
        Assert.Empty(outside.Opened);
        PassGate();

        string path = Lesson.systemScene2LessonsMap[QuendrixController.SystemLesson.LabScene].jsonPath;
        var lesson = Json.Parse(Storage.ReadString(path)!);
        lesson["tasks"].Items[1]["data"]["images"].Add(
            Json.Parse("""{"key":"URL","position":{"x":-5},"text":{"content":"https://example.org/lab"}}"""));
        Storage.WriteString(path, lesson.ToString());
        Restart();
        PlatformAPIs.Outside = outside;
        QuendrixController.LoadLabScene();
        Until("Forward");
        Seconds(1);
        Assert.True(Sees("Picture 0"));
        Tap("Forward", then: 60);
        PassGate();
        Assert.Equal(["https://example.org/give", "https://example.org/lab"], outside.Opened);
        Assert.False(HomeScene.IsHidden);
    }

    [Fact]
    public void A_social_page_needs_an_address_and_a_grown_up()
    {
        Begin("""{"edition":"main","socialPages":{"Forum":"https://example.org/forum"}}""");
        Features.strings["socialPagesList"] = "Forum, Blog";
        Tap("Info");
        Assert.False(Sees("Blog"));
        Tap("Forum", then: 60);
        Assert.Empty(outside.Opened);
        PassGate();
        Assert.Equal(["https://example.org/forum"], outside.Opened);
    }

    [Fact]
    public void A_language_in_development_can_be_wished_for_but_not_chosen()
    {
        Begin(MainEdition);
        Localization.UpdateLangugesJson("""
            {"languages":[
              {"name":"en","localized_full_name":"English","locales":[{"name":"en-gb","client_short_name":"gb"}]},
              {"name":"de","localized_full_name":"Deutsch","locales":[{"name":"de-de","dev_only":true}]}]}
            """, false);
        foreach (string button in (string[])["Settings", "Language", "Deutsch", "Yes"]) Tap(button, then: 60);
        Shot("coming-language");
        Assert.Equal(("gb", Localization.Coming[0].shortCode + ";"), (Settings.Language, Installation.Preferences.GetText("lang_notif")));
        Tap("Deutsch", then: 60);
        Key("Escape");
        Assert.Equal("", Installation.Preferences.GetText("lang_notif"));
    }

    [Fact]
    public void After_a_new_language_the_settings_open_its_screens()
    {
        Begin(MainEdition);
        foreach (string button in (string[])["Settings", "Language"]) Tap(button, then: 60);
        Tap("Español");
        UntilReally(() => Sees("Ajustes"));
        Seconds(1);
        Tap("Avisos", then: 60);
        Until("Avísame");
        Assert.Equal("es", Settings.Language);
        Key("Escape");
        Until("Ajustes");
        Tap("GoHome");
        Until("El arca de Noé");
        Assert.DoesNotContain(Lesson.lessons, lesson => lesson.HasArrived);
    }

    [Theory]
    [InlineData(PartnerEdition)]
    [InlineData(MainEdition)]
    public void Random_taps_drags_and_back_keys_pass_no_gate_and_always_leave_a_way_home(string edition)
    {
        Begin(edition);
        var random = new Random(11);
        for (int step = 1; step <= 2000; step++)
        {
            // The question about leaving the game is always answered with the back key.
            int kind = Sees("Shall we stop") ? 0 : random.Next(12);
            if (kind == 0) Key("Escape");
            else if (kind < 3) Drag(Anywhere(), Anywhere(), frames: 3);
            else Tap(kind < 6 ? Anywhere().WithY(random.Next(20, 100)) : Anywhere());
            Frames(random.Next(8));
            if (step % 100 != 0) continue;
            for (int presses = 0; presses < 12 && HomeScene.IsHidden; presses++)
            {
                UntilReally(() => !QuendrixController.isLoadingProcess);
                Key("Escape");
                Seconds(1);
            }
            Assert.False(HomeScene.IsHidden, $"No way home from {Main.lastActiveScene} after step {step}");
        }
        Assert.Equal((false, false, 0), (Settings.HasFlag(Settings.TeacherMode), Settings.HasFlag(Settings.UnlockAllLessons), outside.Opened.Count));
        Assert.DoesNotContain(Warnings, line => line.Contains("Exception"));

        Vec2 Anywhere() => new(random.Next((int)Screen.Width), random.Next((int)Screen.Height));
    }
}
