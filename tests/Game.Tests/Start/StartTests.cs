using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>The start and the screens, seen from within.</summary>
public sealed class StartTests : PlayedGame
{
    IEnumerable<string> Told => Events.Select(e => e.Name == "loadScene" ? $"{e.Properties["scene"]}" : e.Name);

    [Fact]
    public void Analytics_hears_of_a_new_installation_once_and_of_each_new_version()
    {
        StartGame();
        Assert.Equal(["AppStart", "AppInstalled"], Told.Take(2));
        Assert.Equal("1", Events[1].Properties["isUpdate"]);
        Assert.Equal("AvatarsScene", Told.ElementAt(2));

        Installation.Preferences.SetText("app_version", "2.1.3");
        Settings.DeveloperMode = true;
        Events.Clear();
        Scene.Reset();
        StartGame();
        Assert.Equal(["AppStart", "AppUpdated", "HomeScene"], Told);
        Assert.Equal("2.1.3", Events[1].Properties["oldVersion"]);
        Assert.True(Settings.isDeveloperMode);

        // This one still kept the mode of its developers.
        Installation.Preferences.SetText("app_version", "2.0.80");
        Scene.Reset();
        StartGame();
        Assert.False(Settings.isDeveloperMode);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_newer_game_offers_its_own_languages_unless_a_server_said_which_there_are(bool isFromServer)
    {
        Open("""{"edition":"main"}""");
        StartGame();
        Storage.WriteString(Storage.GetLanguagesJsonPath(), """{"languages":[{"name":"en","locales":[{"name":"en-gb","client_short_name":"gb"}]}]}""");
        if (isFromServer) Installation.Preferences.SetText("languages_ts", "");
        Restart();
        Assert.Equal(!isFromServer, Localization.IsLanguageAcceptable("es"));
    }

    [Fact]
    public void Screens_lie_over_each_other_and_clean_up_behind_them()
    {
        StartGame();
        Events.Clear();
        QuendrixController.LoadHowToPlay();
        QuendrixController.LoadAbout();
        Frames(1);
        Assert.Null(Scene.Find("HowToPlayScene"));
        Assert.True(HomeScene.IsHidden);
        QuendrixController.UnloadTopScene();
        Assert.Equal(["HowToPlay", "HomeScene", "AboutScene", "HomeScene"], Told);

        foreach (var name in (string[])["TopBar", "TopBar2", "my_score_panel", "Other"]) _ = new SceneObject(name, QuendrixController.objectsTrf);
        Game.CleanScene();
        Frames(1);
        Assert.Equal(["TopBar", "my_score_panel"], QuendrixController.objectsTrf.Children.Select(child => child.Name)
            .Except(["Home", "HomeBackground", "BorderPartner"]));

        // The catalogue has no such screen.
        QuendrixController.LoadRateScene();
        Assert.Equal(("HomeScene", false, true), (Main.lastActiveScene, HomeScene.IsHidden, BackController.isNextExit));
    }

    [Fact]
    public void Whoever_left_in_the_middle_of_a_lesson_finds_it_open()
    {
        StartGame();
        (Settings.LastLessonId, Settings.LastTaskId) = (2, -1);
        Assert.False(Game.RestartLesson());
        Settings.LastTaskId = 3;
        Scene.Reset();
        StartGame();
        Assert.Equal(("LessonScene", 2), (Main.lastActiveScene, QuendrixController._LessonScene!.lesson!.number));
        BackController.DoBack();
        Assert.Equal("HomeScene", Main.lastActiveScene);
    }

    [Fact]
    public void A_lesson_that_was_bought_stays_open_after_a_new_start()
    {
        Open("""{"edition":"main"}""");
        var dear = new Lesson { number = 77, price = 50 };
        Lesson.AddPurchasedLesson(dear);
        Lesson.purchasedLessons = [];
        StartGame();
        Assert.True(dear.IsPurchased);
        Lesson.purchasedLessons = [];
    }

    [Theory]
    [InlineData("damaged!")]
    [InlineData("\0\0\0\0\0\0\0\0")]
    [InlineData("")]
    [InlineData(null)]
    public void A_damaged_list_of_bought_lessons_costs_the_child_none(string? damage)
    {
        Open("""{"edition":"main"}""");
        Lesson[] bought = [new() { number = 77, price = 50 }, new() { number = 78, price = 50 }];
        Assert.All(bought, lesson => Assert.True(Lesson.AddPurchasedLesson(lesson)));
        for (int start = 0; start < 2; start++)
        {
            if (damage is null) Storage.DeleteFile(Storage.PurchasedLessonsFilePath);
            else Storage.WriteString(Storage.PurchasedLessonsFilePath, damage);
            Lesson.purchasedLessons = [];
            Lesson.LoadPurchasedLessons();
            Assert.All(bought, lesson => Assert.True(lesson.IsPurchased));
            Assert.Equal(damage, Storage.ReadString(Storage.PurchasedLessonsFilePath + DataFolder.Damaged));
        }
        Lesson.purchasedLessons = [];
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_lesson_is_bought_over_lists_of_bought_lessons_that_the_disk_does_not_give_out(bool isFirstDamaged)
    {
        Open("""{"edition":"main"}""");
        Lesson old = new() { number = 77, price = 50 }, dear = new() { number = 78, price = 50 };
        Assert.True(Lesson.AddPurchasedLesson(old));
        string file = Storage.GetAbsolutePath(Storage.PurchasedLessonsFilePath)!;
        if (isFirstDamaged) File.WriteAllText(file, "damaged!");
        using (isFirstDamaged ? null : new FailingFile(file))
        using (new FailingFile(file + ".copy"))
        {
            Lesson.purchasedLessons = [];
            Lesson.LoadPurchasedLessons();
            Assert.Equal(isFirstDamaged, Lesson.AddPurchasedLesson(dear));
        }
        Lesson.purchasedLessons = [];
        Lesson.LoadPurchasedLessons();
        Assert.True(old.IsPurchased && Lesson.AddPurchasedLesson(dear));
    }

    [Fact]
    public void While_the_disk_gives_out_no_preferences_the_child_is_at_home_and_not_asked_anew()
    {
        StartGame();
        GameLoop.TellQuit();
        Installation.Save();
        string file = Path.Combine(Path.GetDirectoryName(SettingsFile)!, "preferences.json");
        using (new FailingFile(file))
        using (new FailingFile(file + ".copy"))
        {
            NewProcess();
            Open("{}");
            StartGame(skipWizard: false);
            Assert.False(Game.isShowingWizard);
        }
    }

    [Fact]
    public void Whoever_comes_home_sees_the_pictures_of_the_lessons_at_once()
    {
        StartGame();
        List<IconPicture> Cards() => HomeScene.isSceneObject!.GetAllBelow<IconPicture>();
        UntilReally(() => Cards().All(card => card.Picture != null));
        HomeScene.DestroyInstance();
        HomeScene.HideScene(false);
        Assert.NotEmpty(Cards());
        Assert.All(Cards(), card => Assert.NotNull(card.Picture));
    }

    [Fact]
    public void Damaged_icons_and_a_lost_list_of_albums_are_replaced()
    {
        StartGame();
        foreach (var lesson in Lesson.lessons) Storage.WriteString(LessonIconController.GetIconPathForLesson(lesson), "damaged");
        Storage.DeleteFile(Storage.StickersListPath);
        Restart();
        DownloadTest.UntilReally(() => HomeScene.isSceneObject!.GetAllBelow<IconPicture>().All(card => card.Picture != null));
        Assert.Equal([800, 801, 802], Lesson.stickersLessons.Order());
    }

    [Fact]
    public void Turning_away_is_told_once_however_the_system_says_it()
    {
        StartGame();
        Events.Clear();
        GameLoop.TellFocus(false);
        GameLoop.TellPause(true);
        GameLoop.TellPause(false);
        GameLoop.TellFocus(true);
        Assert.Equal(["appBackground", "appForeground"], Told);
        Assert.Equal("appFocus", Events[0].Properties["flavor"]);
        Frames(70);
        GameLoop.TellFocus(true);
        Assert.Equal(3, Events.Count);
    }
}
