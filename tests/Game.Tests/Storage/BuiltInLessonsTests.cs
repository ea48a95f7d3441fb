namespace Quendrix.Tests;

public sealed class BuiltInLessonsTests : GameTest
{
    static readonly int[] published = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 800, 801, 802];

    static string Catalogue => Storage.GetLessonsJsonPath("gb", 1);

    static void LoadCatalogue() => Assert.True(Lesson.InitializeLessonsFromJson(Storage.ReadString(Catalogue)!, forceLessonRefresh: true));

    static IEnumerable<int> Downloaded => from lesson in Lesson.lessons where lesson.IsDownloaded select lesson.number;

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void A_first_start_finds_all_lessons_on_the_device(string edition)
    {
        Open($$"""{ "edition": "{{edition}}" }""");
        Assert.True(Storage.UnpackPreloaded());
        LoadCatalogue();
        Assert.Equal(published, from lesson in Lesson.lessons where lesson.published && lesson.IsVisible select lesson.number);
        Assert.Equal(Lesson.lessons.Select(lesson => lesson.number), Downloaded);
        Assert.All(Lesson.lessons, lesson =>
        {
            Assert.False(lesson.NeedJsonUpdate || lesson.NeedAssetsUpdate || lesson.NeedIconUpdate);
            Assert.True(Storage.FileExists(lesson.iconPath.Replace("/128/", "/512/")));
        });
        Assert.Empty(Warnings);
    }

    [Fact]
    public void What_ships_in_one_width_serves_every_computer()
    {
        // Also when it was unpacked before.
        Assert.True(Storage.UnpackPreloaded());
        Open("""{ "pictureWidth": 1536 }""");
        Assert.True(Storage.UnpackPreloaded());
        LoadCatalogue();
        Assert.Equal(Lesson.lessons.Select(lesson => lesson.number), Downloaded);
        Assert.True(TaskUtils.GetLangFlagTexture("gb").Size.X > 1);
        var alphabet = Alphabet.GetByLanguage("gb");
        alphabet.UpdateFromJson(Storage.ReadString(Storage.GetAlphabetJsonPath("gb"))!);
        Assert.True(alphabet.ImagesDownloaded);
        Assert.Empty(Warnings);
    }

    [Fact]
    public void Only_older_copies_are_replaced_and_no_downloaded_lesson_is_forgotten()
    {
        Storage.UnpackPreloaded();
        LoadCatalogue();
        Lesson newer = Lesson.GetLessonByNumber(1)!, older = Lesson.GetLessonByNumber(2)!;
        Fetch(newer, +100);
        Fetch(older, -100);
        Storage.SerealizeListInResult(Storage.assetsDnldListFileName, "gb", [77, 1]);
        Lesson.assetsDownloadedForLessonList = [];

        Assert.True(Storage.UnpackPreloaded());
        Assert.Equal("{}", Storage.ReadString(older.jsonPath));
        Installation.Preferences.SetText("built-in-content", "of an older game");
        Assert.True(Storage.UnpackPreloaded());
        Assert.Equal("{}", Storage.ReadString(newer.jsonPath));
        Assert.NotEqual("{}", Storage.ReadString(older.jsonPath));
        Assert.Superset(new HashSet<int> { 77, 1, 2, 3 }, Lesson.assetsDownloadedForLessonList.ToHashSet());

        static void Fetch(Lesson lesson, int seconds)
        {
            Storage.WriteString(lesson.jsonPath, "{}");
            lesson.StoreCachedTimestamp(Lesson.AssetType.jsonFile, (ulong)((long)lesson.Asset(Lesson.AssetType.jsonFile).remoteTs + seconds));
        }
    }

    [Fact]
    public void Another_language_brings_its_own_lessons()
    {
        SettingsTests.InstallLanguages("gb/en-gb", "de/de-de");
        Settings.Language = "de";
        Assert.True(Storage.UnpackPreloaded());
        Assert.False(Storage.FileExists(Catalogue));
        Settings.switchToLanguage("gb", false);
        Assert.True(Storage.FileExists(Catalogue));
    }

    [Fact]
    public void A_lesson_that_was_cleared_away_comes_back()
    {
        Storage.UnpackPreloaded();
        LoadCatalogue();
        var lesson = Lesson.GetLessonByNumber(2)!;
        Storage.Clear("/lessons/images/raster/2");
        Assert.False(lesson.IsDownloaded);
        Assert.True(Storage.UnpackPreloadedLesson(2));
        Assert.True(lesson.IsDownloaded);
        Assert.False(Storage.UnpackPreloadedLesson(5000));
    }

    [Fact]
    public void A_data_folder_that_was_wiped_is_filled_again()
    {
        Storage.UnpackPreloaded();
        Storage.Clear();
        Assert.True(Storage.UnpackPreloaded());
        LoadCatalogue();
        Assert.Superset(published.ToHashSet(), Downloaded.ToHashSet());
    }

    [Fact]
    public void A_full_disk_is_told_and_the_next_start_goes_on()
    {
        using var disk = new SmallDisk();
        Installation.Open(disk.Folder);
        Settings.Forget();
        Assert.Equal(FileProblem.DiskFull, Storage.UnpackPreloaded().Problem);
        Assert.False(Settings.PreloadedAssetsUnpacked);

        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
        DownloadLessonAssetsController.InitializeDownload(new() { number = 2, language = "gb", jsonPath = "/2.json" },
            isBackground: false, isUpdate: false, null);
        Assert.True(DialogM.isShown());

        disk.MakeRoom();
        Assert.True(Storage.UnpackPreloaded());
        LoadCatalogue();
        Assert.Superset(published.ToHashSet(), Downloaded.ToHashSet());
    }
}
