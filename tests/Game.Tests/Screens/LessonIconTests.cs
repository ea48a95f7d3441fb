using Quendrix.Testing;

namespace Quendrix.Tests;

public class LessonIconTests : HomeTest
{
    [Fact]
    public void Lessons_open_one_after_the_other_and_stay_open_when_the_one_before_is_played_again()
    {
        StartGame();
        Catalogue([[1, 11, 2, 3], [12, 13]], (number, entry) => entry["published"] = number != 11 && number < 1000);
        Assert.Equal([IconStatus.Available, IconStatus.Soon, IconStatus.Locked, IconStatus.Locked, IconStatus.NeedDownload, IconStatus.Locked],
            ((int[])[1, 11, 2, 3, 12, 13]).Select(number => Icon(number).Status));

        Tap(Icon(3).Object, then: 60);
        Assert.Null(OpenLesson);
        Assert.True(Sees("Lesson 1"));

        Finish(1);
        Assert.True(Sees("Lesson 2") && Sees("Avatar"));
        Assert.Equal((IconStatus.Done, true, IconStatus.Locked), (Icon(1).Status, Icon(2).IsNext, Icon(3).Status));

        // The disk took no list of opened lessons when the lesson was done, and doesn't give it out later.
        string opened = LessonResult.GetStoragePath() + "/OpenedLessons.bytes";
        foreach (string list in (string[])[opened, opened + ".copy"]) Storage.DeleteFile(list);
        Restart();
        LessonResult.ReadFromLocalByLesson(1);
        LessonResult.RemoveLessonResult(saveBestResults: false);
        LessonResult.currentLessonResult!.UpdateScoreAndIsDone(loadLesson: true);
        LessonResult.currentLessonResult.SaveToLocal();
        using var failing = new FailingFile(Storage.GetAbsolutePath(opened)!);
        Restart();
        Assert.Equal((false, true), (LessonResult.IsDoneOrEmpty(1), LessonLocks.IsOpen(Lesson.GetLessonByNumber(2)!)));
    }

    [Theory]
    [InlineData(2, "[]")]
    [InlineData(12, "[12]")]
    public void A_lesson_for_a_newer_game_neither_bars_the_way_nor_opens_it(int newer, string behindLesson2)
    {
        StartGame();
        Catalogue([[1, 2, 3], [12]], (number, entry) => (entry["min_app_version"], entry["grouped_lessons"]) =
            (number == newer ? "99.0.0" : "", Json.Parse(number == 2 ? behindLesson2 : "[]")));
        Assert.Equal(IconStatus.Locked, Icon(3).Status);
        Finish(1);
        Assert.Equal((false, true), (Icon(2).IsNext, Icon(3).IsNext));
        Tap(Icon(3).Object);
        Until("LessonInfo");
    }

    [Fact]
    public void A_finished_group_stays_done_when_its_lessons_wait_for_a_newer_game()
    {
        StartGame();
        Offer(minAppVersion: "");
        Finish(1);
        Offer(minAppVersion: "99.0.0");
        Assert.True(LessonLocks.IsDone(Lesson.GetLessonByNumber(11)!));

        static void Offer(string minAppVersion) => Catalogue([[11, 3], [1]], (number, entry) => (entry["min_app_version"], entry["grouped_lessons"]) =
            (number == 1 ? minAppVersion : "", Json.Parse(number == 11 ? "[1]" : "[]")));
    }

    [Fact]
    public void A_lesson_is_bought_once_and_only_with_enough_diamonds()
    {
        Begin(MainEdition);
        Tap(Icon(3).Object, then: 60);
        Assert.True(Sees("a few more diamonds"));
        Key("Escape");
        Seconds(1);

        Scores.currLangScores.CurrentLangTotalAdditionalScore = 250;
        Tap(Icon(3).Object, then: 60);
        var open = At("Open");
        Tap(open);
        Tap(open, then: 60);
        Assert.Equal(165, Scores.TotalAdditionalScores);
        Restart();
        Assert.Equal((165, true), (Scores.TotalAdditionalScores, Lesson.GetLessonByNumber(3)!.IsPurchased));
    }

    [Fact]
    public void A_bought_lesson_is_not_paid_again_when_its_list_can_be_read_only_after_the_price_was_asked()
    {
        Begin(MainEdition);
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 250;
        Lesson.AddPurchasedLesson(Lesson.GetLessonByNumber(3)!);
        string list = Storage.GetAbsolutePath(Storage.PurchasedLessonsFilePath)!;
        using (new FailingFile(list))
        using (new FailingFile(list + ".copy"))
        {
            Restart();
            Seconds(1);
            Tap(Icon(3).Object, then: 60);
        }
        Tap("Open", then: 60);
        Assert.Equal((250, false), (Scores.TotalAdditionalScores, Icon(3).Status is IconStatus.Locked or IconStatus.LockedNeedDownload));
    }

    /// <summary>A purchase writes the list of lessons and then the scores. Folders in the place of its copies make the first write fail.</summary>
    [Theory]
    [InlineData("list fails", false, 250)]
    [InlineData("killed after the list", true, 250)]
    [InlineData("killed after the scores", true, 165)]
    public void An_interrupted_purchase_leaves_the_lesson_or_the_diamonds(string trouble, bool hasLesson, int diamonds)
    {
        Begin(MainEdition);
        Scores.currLangScores.CurrentLangTotalAdditionalScore = 250;
        string list = Storage.GetAbsolutePath(Storage.PurchasedLessonsFilePath)!;
        var scoreFiles = Directory.GetFiles(Storage.GetAbsolutePath(Storage.GetResultPathByLanguage(Settings.Language))!)
            .ToDictionary(file => file, File.ReadAllBytes);
        bool isRefused = trouble == "list fails";
        foreach (string copy in isRefused ? [list, list + ".copy"] : (string[])[]) Directory.CreateDirectory(copy);
        Tap(Icon(3).Object, then: 60);
        Tap("Open", then: 0);
        if (isRefused) Until("This lesson can’t be bought just now");
        if (trouble == "killed after the list")
            foreach (var (file, bytes) in scoreFiles) File.WriteAllBytes(file, bytes);
        Kill();
        Assert.Equal((hasLesson, diamonds), (Lesson.GetLessonByNumber(3)!.IsPurchased, Scores.TotalAdditionalScores));
    }

    [Fact]
    public void A_wish_for_a_coming_lesson_is_kept_and_a_lesson_for_a_newer_game_stays_closed()
    {
        Open(MainEdition);
        StartGame();
        Catalogue([[1, 11]], (number, entry) => (entry["published"], entry["min_app_version"]) = (number != 11, number == 1 ? "99.0.0" : ""));
        Tap(Icon(11).Object, then: 60);
        Tap("Yes", then: 60);
        Assert.Equal(IconStatus.Bell, Icon(11).Status);
        Assert.Equal("futureLesson", Events.Single(e => e.Name == "engagementResponse").Properties["request"]);

        Tap(Icon(1).Object, then: 60);
        Assert.Equal((true, null), (DialogM.isShown(), OpenLesson));
    }

    [Fact]
    public void A_download_is_cancelled_from_its_icon()
    {
        using var lessons = new LessonServer();
        lessons.Server.Repeat(1, 2);
        lessons.Server.Fail("/lessons/json/en-gb/lesson-200*", Testing.Trouble.Silence);
        Open(lessons.Settings);
        Settings.SetFlag(Settings.UnlockAllLessons, true);
        StartGame();
        UntilReally(() => List.PlaceOf(2001) is not null);
        Seconds(1);
        if (!Icon(2001).IsBeingDownloaded()) Tap(Icon(2001).Object, then: 30);
        Assert.Equal(IconStatus.BeingDownloaded, Icon(2001).Status);
        Tap(Icon(2001).Object, then: 60);
        Shot("cancel-download");
        Tap("Yes", then: 60);
        Assert.Equal((IconStatus.NeedDownload, false), (Icon(2001).Status, DialogM.isShown()));
    }

    [Fact]
    public void Icons_on_a_slow_line_come_small_first()
    {
        const string icons = "/lessons/icons/level1/raster";
        using var lessons = new LessonServer();
        lessons.Change("/api/vornelia/v6/lessons/en-gb/level1.json", catalogue =>
        {
            foreach (var (_, entries) in catalogue.Members.Where(member => member.Key.StartsWith("lessons")))
                foreach (var entry in entries.Items.Where(entry => entry["number"].AsInt() < 10))
                {
                    string name = $"new{entry["number"].AsInt()}.png";
                    entry["icon"]["raster"] = name;
                    foreach (int size in (int[])[128, 512])
                        lessons.Offer($"{icons}/{size}/{name}", Texture.Solid(new(0, 1, 0), size, size).ToPng());
                }
        });
        lessons.Server.Fail("*/512/new*", Testing.Trouble.Slow);
        Open(lessons.Settings);
        StartGame();
        UntilReally(() => Lesson.GetLessonByNumber(9)!.iconPath.Contains("new"));
        UntilReally(() => Shown().All(icon => icon.Picture is not null), atMost: 8);
        Assert.Contains(Shown(), icon => icon.Picture!.Size.X == 128);
        UntilReally(() => Shown().All(icon => icon.Picture!.Size.X == 512), atMost: 40);

        static List<IconPicture> Shown() => HomeScene.isSceneObject!.GetAllBelow<IconPicture>();
    }

    [Fact]
    public void A_damaged_lesson_of_the_game_itself_says_so_and_keeps_no_other_away()
    {
        string folder = CreateFolder(), archives = Path.Combine(folder, "Preloaded/lessons/images/raster/1/1024");
        Directory.CreateDirectory(archives);
        File.WriteAllText(Path.Combine(archives, "images.zip"), "damaged");
        // So that the game unpacks its lessons itself.
        Storage.WriteString("/api/started", "");
        Assets.AddFolder(folder);
        try
        {
            StartGame();
            Assert.Equal((false, true, true), (Lesson.GetLessonByNumber(1)!.IsDownloaded, Lesson.GetLessonByNumber(2)!.IsDownloaded,
                Lesson.GetLessonByNumber(3)!.IsDownloaded));
            Seconds(1);
            Tap(Icon(1).Object, then: 60);
            Shot("damaged-lesson");
            Assert.True(Sees("This lesson is damaged."));
        }
        finally { Assets.RemoveFolder(folder); }
        // As if it was installed again.
        Restart();
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
    }

    [Fact]
    public void A_group_shows_its_pattern_behind_its_icons()
    {
        Open(MainEdition);
        StartGame();
        Lesson.tagsProp[0].bgTexUrl = LessonIconController.GetIconPathForLesson(Lesson.GetLessonByNumber(2)!);
        HomeScene.RefreshIconsUponLevelChanged();
        Until("Pattern");
        Seconds(1);
        Shot("group-pattern");
        Tap(Icon(1).Object);
        Assert.Equal(1, OpenLesson);
    }

    [Fact]
    public void The_pattern_behind_a_group_is_fetched_again_only_when_its_stamp_changes()
    {
        const string path = "/lessons/lesson_tags/waves.png";
        using var lessons = new LessonServer();
        Open(lessons.Settings.Replace("{ \"hosts\"", "{ \"edition\": \"main\", \"hosts\""));
        foreach (var (stamp, width, isOffline) in ((int, int, bool)[])[(5, 64, false), (5, 64, false), (6, 32, false), (6, 32, true), (7, 32, true)])
        {
            lessons.Offer(path, Texture.Solid(new(0, 0, 1), width, width).ToPng());
            lessons.Server.Fail(path, isOffline ? Testing.Trouble.NotFound : Testing.Trouble.None);
            StartGame();
            Lesson.tagsProp[0].bgTexUrl = $"{path}?file_ts={stamp}";
            HomeScene.RefreshIconsUponLevelChanged();
            UntilReally(() => Scene.Find("Pattern")?.Get<MeshVisual>()?.Picture?.Size.X == width);
            GameLoop.TellQuit();
            NewProcess();
            Open(File.ReadAllText(SettingsFile));
        }
        Assert.Equal(["?file_ts=5", "?file_ts=6", "?file_ts=7"],
            lessons.Server.Requests.Where(request => request.Path == path).Select(request => request.Query));
    }

    [Fact]
    public void Grouped_lessons_are_a_sequence_of_their_own()
    {
        StartGame();
        Catalogue([[11]], (number, entry) => entry["grouped_lessons"] = Json.Parse(number == 11 ? "[2,3]" : "[]"));
        Tap(Icon(11).Object, then: 60);
        Tap("Lesson 3");
        Assert.Equal((true, null), (LessonsGroup.IsInstance, OpenLesson));
        Key("Escape");
        Assert.Equal((false, false), (LessonsGroup.IsInstance, DialogM.isShown()));
        Tap("Lesson 11", then: 60);
        Tap("Lesson 2");
        Assert.Equal(2, OpenLesson);
    }

    [Fact]
    public void An_album_is_never_locked_and_opens_at_its_stickers()
    {
        StartGame();
        Seconds(1);
        var album = Lesson.GetLessonByNumber(1001)!;
        (album.published, Lesson.tagsProp[0].lessonIds) = (true, [1, 1001]);
        Lesson.AddStickersLesson(album);
        HomeScene.RefreshIconsUponLevelChanged();
        Tap(Icon(1001).Object);
        Until(() => album.currentTaskIdx >= 0);
        Assert.Equal("stickers_scene", album.GetTaskByIndex(album.currentTaskIdx)!.viewStr);
    }

    [Fact]
    public void The_info_screen_offers_the_played_lesson_that_a_new_one_replaced()
    {
        Begin(MainEdition);
        Finish(1);
        Catalogue([[1, 2]], (number, entry) => entry["updated_lesson_id"] = number == 1 ? 2 : -1);
        Tap(Icon(2).Object);
        Seconds(4);
        Shot("older-lesson");
        foreach (string part in (string[])["Circle", "panelText"])
        {
            var (at, away) = (At(part), new Vec2(150, 0));
            Tap(at, then: 60);
            Drag(at, at + away, then: 60);
            Shot("older-lesson-away");
            Drag(At("Circle"), At("Circle") - away, then: 60);
            Assert.True(Sees("LessonInfo"));
        }
        Tap("Lesson 1");
        Assert.Equal(1, OpenLesson);
    }

    [Theory]
    [InlineData(MainEdition)]
    [InlineData(PartnerEdition)]
    public void Of_2000_lessons_only_those_near_the_screen_exist_and_the_list_keeps_its_place(string edition)
    {
        Open(edition);
        StartGame();
        Catalogue([.. Enumerable.Range(3001, 2000).Chunk(500)]);
        int atTop = Scene.All.Count();
        for (int number = 3001; number <= 5000; number += 97) Assert.NotNull(Icon(number));
        Assert.InRange(Scene.All.Count(), 0, 2 * atTop);

        Drag(ScreenMiddle, ScreenMiddle + new Vec2(0, 300), then: 200);
        Assert.Null(OpenLesson);
        float position = List.Position;
        Restart();
        Assert.Equal(position, List.Position, 1f);
    }
}
