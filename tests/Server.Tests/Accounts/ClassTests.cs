using Quendrix.Scenes;
using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class ClassTests : SchoolTest
{
    [Theory]
    [InlineData("partner")]
    [InlineData("main")]
    public void A_class_code_leads_to_a_pupils_uploaded_result(string edition)
    {
        Server.Classes.SetPassword("DEMO", Password);
        StartOn("school", edition);
        Tap("Settings");
        Shot(edition + "-settings");
        Tap("ClassCode");
        PassGate();
        Seconds(0.8);
        Type("DEM");
        Shot(edition + "-code");
        Type("\n");
        Until("There is no class with the code DEM");
        Seconds(1);
        Assert.False(User.IsClassUser);
        // Enter closes the message, and sends nothing.
        Type("\n");
        Seconds(1);
        Assert.Empty(MessageBox.instances);
        Shot(edition + "-code-again");
        Type("\b\b\bdemo\n");
        Until("PasswordField");
        Assert.Equal("DEMO", Settings.UserCode);
        Type("guess\n");
        Until("This password isn’t right");
        Shot(edition + "-password");
        Type(Password);
        Tap("ButtonOk");
        Until("Lambs");
        Tap("Lambs");
        Shot(edition + "-classes");
        Tap("ButtonOk");
        Until("Ben");
        Tap("Ben");
        Shot(edition + "-pupils");
        SitDown("Ann");
        Seconds(1);
        Shot(edition + "-home");
        Assert.True(Sees("UserNamePanel") && Sees("Ann"));

        Play(1, 1, 2);

        Assert.Equal(4, Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "all")!)["tot_score"].AsInt());
        Assert.Equal(2, Json.Parse(Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1")!)["task_results"].Count);
        Assert.Empty(User.lessonsToUpload);
        Assert.DoesNotContain(Lines, line => ((string[])[Password, "guess", "DEMO", Settings.SessionKey!]).Any(line.Text.Contains));
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void The_real_program_hands_in_a_pupils_result_and_a_report_and_logs_no_secret()
    {
        Server.Classes.SetPassword("DEMO", Password);
        using var road = new Road(SettingsOf("partner"));
        road.Change(preferences =>
        {
            preferences.SetInt("wizard_shown", 1);
            preferences.SetText("age", "7");
            preferences.SetText("user_code", "DEMO");
        });
        string log = road.Play("class");
        Assert.NotNull(Server.Classes.ResultOf("DEMO_5", "gb", "lesson-1000"));
        Assert.NotNull(Assert.Single(Server.Reports.All(ReportService.Feedback)).File);
        log += string.Concat(Directory.GetFiles(Path.Combine(road.Folder, "files", "logs")).Select(File.ReadAllText));
        Assert.DoesNotContain(Password, log);
        road.Change(preferences => Assert.DoesNotContain(preferences.GetText("session-key"), log));
    }

    [Fact]
    public void Only_the_teacher_gets_teacher_mode_and_can_leave_the_class()
    {
        Server.Classes.SetPassword("DEMO", Password);
        StartOn("school");
        SitDown("Daniel");
        Assert.Equal(2, Settings.LevelOfDifficulty);
        Tap("User");
        OpenClass();
        Tap("ButtonCancel");
        Tap("ButtonCancel");
        Assert.True(User.IsClassUser && !DialogM.isShown());
        Tap("ButtonOk");
        ChooseTeacher();

        Assert.True(CanOpenAllLessons());
        Tap("User");
        SitDown("Ann");
        Assert.False(IsTeacherMode || CanOpenAllLessons());

        Tap("User");
        OpenClass();
        ChooseTeacher();
        Tap("User");
        OpenClass();
        Tap("ButtonCancel");
        Tap("ButtonCancel");
        Seconds(1);
        Tap("Yes");
        Assert.Equal((false, false, false, "default"), (User.IsClassUser, IsTeacherMode, User.IsPasswordConfirmed, User.GetIdentifier()));
        Assert.True(Sees("Lesson 1"));

        static bool CanOpenAllLessons()
        {
            LoadSettings(false);
            Frames(5);
            bool isOffered = Sees(Settings.UnlockAllLessons);
            LoadHome(forceNotLoadSysScene: true);
            Seconds(0.5);
            return isOffered;
        }

        static void ChooseTeacher()
        {
            Tap("Teacher");
            Tap("ButtonOk");
            Assert.False(IsTeacherMode);
            Type(Password + "\n");
            Until(() => !UsersScreen.IsInstance);
            Assert.True(IsTeacherMode && User.IsTeacher);
            Seconds(0.5);
        }
    }

    [Fact]
    public void Grown_ups_can_leave_a_class_without_a_server_but_not_when_it_is_missing_for_some_days()
    {
        StartOn("school");
        SitDown("Ann");
        Server.Fail("*", Trouble.GatewayTimeout);
        StartOn("school");
        AssertLeaving(isOpen: false);
        StartOn("school", prepare: () => Clock.UtcNow = () => DateTime.UtcNow.AddDays(13));
        AssertLeaving(isOpen: false);
        StartOn("school", prepare: () => Clock.UtcNow = () => DateTime.UtcNow.AddDays(15));
        AssertLeaving(isOpen: true);
        Shot("leave");

        Server.Recover();
        Server.Fail("*students.json.zip", Trouble.NotFound);
        Server.Reply("/api/codes/DEMO/students.json", _ => """{"classes":[]}""");
        StartOn("school");
        AssertLeaving(isOpen: true);
        Tap("ButtonCancel");
        Seconds(1);
        Shot("leave-gate");
        Assert.True(User.IsClassUser && !DialogM.isShown());
        PassGate();
        Seconds(1);
        Shot("leave-question");
        Tap("Yes");
        Seconds(1);
        Assert.True(!User.IsClassUser && Sees("Lesson 1"));

        static void AssertLeaving(bool isOpen)
        {
            OpenClass();
            Tap("ButtonCancel");
            Assert.Equal(isOpen, Scene.Find("ButtonCancel")!.Get<ButtonS_UI>()!.Enabled);
        }
    }

    [Fact]
    public void Each_pupil_has_badges_and_counts_of_their_own()
    {
        StartOn("school", "main");
        SitDown("Ann");
        Play(1, 1);
        achievementHandler!.UnlockAchievement(AchievementsIds.Painter, quiet: true);
        Assert.Equal((true, 10), (HasBadge(AchievementsIds.PieceOfCake), Scores.RewardScores));

        ShopScene.musicListCurrent = [.. Enumerable.Range(1, 8).Select(i => $"/lessons/audios/901/gb/song-{i}.mp3")];
        foreach (string song in ShopScene.musicListCurrent.Take(5)) HearMostOf(song);
        Assert.True(HasBadge(AchievementsIds.AnotherSong) && HasBadge(AchievementsIds.GoodMusicList));

        UsersScreen.Open("DEMO");
        SitDown("Ben");
        Assert.Equal((false, false, 0), (HasBadge(AchievementsIds.Painter), HasBadge(AchievementsIds.PieceOfCake), Scores.RewardScores));
        achievementHandler.ShowAchievements();
        Seconds(1);
        Shot("pupils-badges");
        Assert.True(Sees("0 of 21"));
        Key("Escape");
        HearMostOf(ShopScene.musicListCurrent[0]);
        Assert.Equal((true, false, 2), (HasBadge(AchievementsIds.AnotherSong), HasBadge(AchievementsIds.GoodMusicList),
            PlayCounts.GetPlayCount("song-1.mp3")));
        Assert.Empty(Main.totalTaskTypeDone);

        StartOn("school", "main");
        SitDown("Ann");
        Assert.Equal((true, 40, 1), (HasBadge(AchievementsIds.Painter), Scores.RewardScores, Main.totalTaskTypeDone.Values.Sum()));
        Assert.Equal(100, Installation.Preferences.GetFloat("DEMO_5_painter"));
        Assert.Equal(0, Installation.Preferences.GetFloat("painter"));

        static bool HasBadge(AchievementsIds id) => achievementHandler![id].IsUnlocked;

        static void HearMostOf(string song)
        {
            backgroundAudio.StopAudio();
            var track = backgroundAudio.audioSource = new(song, backgroundAudio.Object) { clip = AudioClip.Silent(100) };
            backgroundAudio.PlayAudio(true);
            track.time = 72;
            Seconds(5);
        }
    }

    [Fact]
    public void Results_by_e_mail_go_only_to_the_family_of_the_pupil_who_won_them()
    {
        const string computer = "office@example.org", anns = "ann@example.org";
        StartOn("school", prepare: () => Installation.Preferences.SetText("email-results-to", computer));
        foreach (string pupil in (string[])["Ben", "Ann", "Chloe"])
        {
            SitDown(pupil);
            ResultsMailDialog.Open();
            Seconds(1);
            Shot(pupil + "-mail");
            Assert.False(Sees(computer) || Sees(anns));
            if (pupil == "Ann") Type($"Ann\n{anns}\n");
            else CustomDialog.DestroyInstance();
            Seconds(1);
            OpenAt("/1");
            for (int i = 0; i < 3; i++) SolveAndGoOn();
            Until(() => _LessonScene!.ShowingResult());
            LoadHome(forceNotLoadSysScene: true);
            UntilSynced();
        }
        UntilReally(() => Mails.Length > 0);
        Assert.Equal([anns], Mails);

        SitDown("Ann");
        Assert.Equal(anns, AccountScene.ResultsAddress);
        User.SetUserActivCode("");
        Assert.Equal(computer, AccountScene.ResultsAddress);
    }

    [Fact]
    public void Results_that_cannot_be_mailed_wait_for_the_network_and_go_to_the_address_that_stands_then()
    {
        StartOn("school");
        Server.Fail("*/email/send", Trouble.GatewayTimeout);
        foreach (string pupil in (string[])["Ann", "Ben"])
        {
            SitDown(pupil);
            WantMails("old@example.org");
            OpenAt("/1");
            for (int i = 0; i < 3; i++) SolveAndGoOn();
            Until(() => _LessonScene!.ShowingResult());
            LoadHome(forceNotLoadSysScene: true);
            WantMails(pupil == "Ann" ? "ann@example.org" : "");
            UntilSynced();
        }
        // The server must not take a mail that is still on its way to the old address.
        UntilReally(() => !BackgroundWork.IsPending);
        Server.Recover();
        StartOn("school");
        foreach (string pupil in (string[])["Ben", "Ann"])
        {
            SitDown(pupil);
            UntilReally(() => Installation.Data.List($"/results/DEMO_{User.UserID}", "mail-*").Count == 0);
        }
        Assert.Equal(["ann@example.org"], Mails);
        Assert.True(Server.Reports.All(ReportService.Mail)[0].Fields["result"]["is_done"].AsBool());
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("I liked it", 2)]
    public void A_newer_result_is_mailed_although_the_older_one_is_still_on_its_way(string feedback, int mails)
    {
        StartOn("school");
        WantMails("ann@example.org");
        Server.Fail("*/email/send", Trouble.Slow);
        var result = new LessonResult(1);
        ResultMails.Send(result);
        result.feedback = feedback;
        ResultMails.Send(result);
        UntilReally(() => Installation.Data.List("/results", "mail-*").Count == 0);
        Assert.Equal((mails, feedback), (Mails.Length, Server.Reports.All(ReportService.Mail)[^1].Fields["result"]["feedback"].AsText()));
    }

    [Fact]
    public void A_mail_that_the_disk_does_not_give_out_waits_and_holds_up_no_other()
    {
        StartOn("school");
        Server.Fail("*/email/send", Trouble.GatewayTimeout);
        WantMails("ann@example.org");
        foreach (int lesson in (int[])[1, 2]) ResultMails.Send(new LessonResult(lesson));
        UntilReally(() => !BackgroundWork.IsPending);
        Server.Recover();
        List<string> Waiting() => Installation.Data.List("/results", "mail-*");
        using (new FailingFile(Storage.GetAbsolutePath(Waiting()[0])!))
        {
            UntilReally(() => Left() == 1);
        }
        Assert.Single(Mails);
        UntilReally(() => Left() == 0);
        Assert.Equal(2, Mails.Length);

        // The first try may still end while the server is well again.
        int Left()
        {
            ResultMails.SendWaiting();
            return Waiting().Count;
        }
    }

    static void WantMails(string address) => AccountScene.ParseJavascript("email=" + Uri.EscapeDataString(address));

    string[] Mails => [.. Server.Reports.All(ReportService.Mail).Select(mail => mail.Fields["email"].AsText())];

    [Fact]
    public void Without_a_network_the_stored_list_serves_and_a_class_sees_only_its_lessons()
    {
        StartOn("school");
        SitDown("Ann");
        Server.Fail("*", Trouble.GatewayTimeout);
        StartOn("school");
        OpenClass();
        Key("Escape");
        Assert.True(UsersScreen.IsInstance);
        Tap("ButtonCancel");
        Tap("Doves");
        Tap("ButtonOk");
        Tap("Esther");
        Tap("ButtonOk");
        Until(() => !UsersScreen.IsInstance);
        Assert.Equal("DEMO_11", User.GetIdentifier());
        Assert.Equal([1, 2], Lesson.lessons.Where(lesson => lesson.IsVisible && lesson.published).Select(lesson => lesson.number).Order());
    }

    [Fact]
    public void A_late_class_list_keeps_the_teachers_password_page_and_the_choice()
    {
        Server.Classes.SetPassword("DEMO", Password);
        StartOn("school");
        SitDown("Ann");
        using var release = new System.Threading.ManualResetEventSlim();
        Server.Fail("*students.json.zip", Trouble.NotFound);
        Server.Reply("/api/codes/DEMO/students.json", _ =>
        {
            release.Wait(TimeSpan.FromSeconds(60));
            return """{"classes":[{"id":1,"name":"Lambs","students":[{"id":5,"name":"Ann"},{"id":9,"name":"Zoe"}]}]}""";
        });
        Tap("User");
        OpenClass();
        Tap("Teacher");
        Tap("ButtonOk");
        Type("green ");

        release.Set();
        UntilReally(() => User.usersNamesDict.ContainsKey(9));
        Type("pastures\n");

        Until(() => !UsersScreen.IsInstance);
        Assert.True(User.IsTeacher);
    }

    [Fact]
    public void A_teacher_hears_once_that_the_class_list_does_not_arrive()
    {
        StartOn("home");
        Server.Fail("*students.json*", Trouble.Silence);
        int answers = 0;
        User.TryDnldUsersList("DEMO", () => answers++, () => true);
        Seconds(User.LongestWait - 1);
        Assert.Equal((0, false), (answers, Sees("No list yet")));
        Seconds(2);
        Assert.Equal((1, true), (answers, Sees("No list yet")));
    }

    [Fact]
    public void A_silent_server_leaves_neither_clock_nor_message_behind_when_somebody_goes_on()
    {
        StartOn("school");
        SitDown("Ann");
        Tap("User");
        OpenClass();
        Server.Fail("*", Trouble.Silence);
        Tap("Teacher");
        Tap("ButtonOk");
        Type("guess\n");
        Assert.True(Sees("WaitingIndicator"));
        Tap("ButtonCancel");
        Assert.False(Sees("WaitingIndicator"));

        Key("Escape");
        Tap("User");
        Key("Escape");
        Seconds(User.LongestWait + 1);
        Assert.Empty(MessageBox.instances);
        Tap("User");
        Seconds(User.LongestWait + 1);
        Assert.True(Sees("The newest list of your class"));
    }

    [Fact]
    public void On_a_class_computer_the_pupil_is_asked_for_in_place_of_the_age_and_before_a_link_is_followed()
    {
        StartOn("school", "main");
        SitDown("Ann");
        StartOn("school", "main", prepare: () =>
        {
            Installation.Preferences.SetInt("wizard_shown", 0);
            Installation.Preferences.SetInt(LangSelectionScene.ConfirmedKey, 1);
        });
        Game.deepLinkCtrl.Goto("#///1/1", withoutDialogs: false);
        Seconds(2);
        Assert.True(UsersScreen.IsInstance && !DialogM.isShown() && OpenLesson is null);

        SitDown("Ben");

        Until(() => DialogM.isShown() || OpenLesson == 1);
        Assert.Equal("DEMO_6", User.GetIdentifier());
    }

    [Fact]
    public void A_class_computer_asks_for_the_pupil_as_soon_as_its_preferences_can_be_read()
    {
        StartOn("school");
        SitDown("Ann");
        GameLoop.TellQuit();
        Installation.Save();
        string preferences = Path.Combine(FolderOf("school"), "preferences.json");
        using (new FailingFile(preferences))
        using (new FailingFile(preferences + ".copy"))
        {
            NewProcess();
            StartOn("school");
            OpenAt("/1");
            Assert.False(UsersScreen.IsInstance);
        }
        UntilReally(() => UsersScreen.IsInstance);
        SitDown("Ben");
        Assert.Equal("DEMO_6", User.GetIdentifier());
    }

    [Fact]
    public void Without_hosts_nothing_is_offered_that_needs_one()
    {
        Begin("partner", [Quiz(1)]);
        OpenAt("/1");
        Solve();
        Assert.False(Sees("ReportProblem"));
        Push(Forward);
        Seconds(1);
        Assert.False(Sees("RateButton"));
        LoadSettings(false);
        Frames(5);
        Assert.False(Sees("ClassCode") || Sees("ReportBug"));
    }
}
