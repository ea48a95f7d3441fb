namespace Quendrix.Tests;

/// <summary>What of a lesson is on the device, and what the game remembers of it.</summary>
public sealed class DeviceTests : LessonTest
{
    const string Raster = "/lessons/images/raster/1/1024/", Audios = "/lessons/audios/1/";

    static Lesson First => Lesson.GetLessonByNumber(1)!;

    static void Download(string version = "1.0.0")
    {
        Storage.WriteString(PathOf(1), """
            {"image":{"raster":"Ark.png"},"tasks":[{"type":"final_screen","data":{"a":"Ark.png","b":"rain.MP3"}}],
            "multimedia":{"images":{"raster":{"paths":{"1024":"/lessons/images/raster/1/1024/"}}},"audio":{"path":"/lessons/audios/1/"}}}
            """);
        Storage.WriteString(Raster + "Ark.png", "picture");
        Storage.WriteString(Audios + "rain.mp3", "sound");
        Catalogue($$"""{"number":1,"version":"{{version}}"}""");
        First.WasDownloaded = true;
        Settings.SaveVersionForLesson(1, "gb", "1.0.0");
    }

    [Fact]
    public void An_older_lesson_can_be_played_until_the_new_one_is_there()
    {
        Download(version: "2.0.0");
        Assert.Equal((true, true, true), (First.IsDownloaded, First.NeedJsonUpdate, First.NeedAssetsUpdate));
        Settings.SaveVersionForLesson(1, "gb", "2.0.0");
        Assert.Equal((true, false, false), (First.IsDownloaded, First.NeedJsonUpdate, First.NeedAssetsUpdate));
    }

    [Fact]
    public void A_lesson_that_lost_a_file_is_offered_again()
    {
        Download();
        Storage.DeleteFile(Audios + "rain.mp3");
        Assert.False(First.IsDownloaded);
        Assert.False(First.WasDownloaded);
        Assert.Empty(Lesson.assetsDownloadedForLessonList);

        // The server doesn't have it either.
        Settings.SetHttpErrorForAsset(Raster + "rain.MP3", 0, "404");
        First.WasDownloaded = true;
        Assert.True(First.IsDownloaded);
    }

    [Fact]
    public void Clearing_a_lesson_leaves_nothing_of_it_and_all_of_the_others()
    {
        Download();
        Assert.True(First.IsDownloaded);
        Storage.WriteString("/lessons/audios/12/song.mp3", "another");
        Assert.Equal((12L, 7L), (Lesson.GetLessonSizeFromDict(1), Lesson.GetLessonSizeFromDict(12)));

        Lesson.ClearLessonAssets(1, saveDictionary: true);
        Assert.Equal((false, false, 7L), (First.WasDownloaded, Installation.Data.FolderExists(Raster), Lesson.GetAllLessonsSizeFromDict(false)));
        Assert.True(Storage.FileExists("/lessons/audios/12/song.mp3"));
        Assert.Equal([12, 0, 7, 0, 0, 0], Installation.Data.ReadBytes("/lessons/lessonsSizes.bytes")!);
    }

    [Fact]
    public void A_damaged_list_of_sizes_keeps_what_can_be_read()
    {
        Installation.Data.Write("/lessonsSizes.byte", [13, 0, 0xE8, 3, 0, 0, 12, 0, 0x70, 0x11, 1, 0, 9, 9, 9]);
        Assert.True(Lesson.LoadLessonsSizesDict());
        Assert.Equal((1000L, 71000L), (Lesson.GetLessonSizeFromDict(13), Lesson.GetAllLessonsSizeFromDict(false)));
        Assert.False(Storage.FileExists("/lessonsSizes.byte"));
        Assert.True(Storage.FileExists("/lessons/lessonsSizes.bytes"));
    }

    [Fact]
    public void Lessons_are_cleared_a_few_in_each_frame()
    {
        Catalogue(string.Join(',', Enumerable.Range(11, 50).Select(number => $$"""{"number":{{number}}}""")));
        for (int number = 11; number <= 35; number++) Lesson.SetLessonSizeToDict(number, 1024 * 1024);
        Lesson.currentNumber = 35;
        var shares = new List<float>();
        long freed = 0;
        var cleaner = new SceneObject("cleaner").Add<QuendrixController>();
        cleaner.StartSequence(Lesson.ClearAllLessonsAssetsIE(shares.Add, bytes => freed = bytes, onlyCompleted: false, exceptCurrent: true));
        Frames(8);
        Assert.Equal([0, 10 / 24f, 20 / 24f], shares);
        Assert.Equal((24L * 1024 * 1024, 1024L * 1024), (freed, Lesson.GetAllLessonsSizeFromDict(false)));
        Assert.Equal(("24", "24.00"), (Events[^1].Properties["count"], Events[^1].Properties["erased_MB"]));
        Lesson.currentNumber = 0;
    }

    [Fact]
    public void Each_language_has_its_own_list_of_lessons_on_the_device()
    {
        Catalogue("""{"number":1}""");
        Lesson.SetAndSaveAssetsDownloadedForLang(1, "gb", true);
        Lesson.SetAndSaveAssetsDownloadedForLang(2, "de", true);
        Lesson.SetAndSaveAssetsDownloadedForLang(2, "de", true);
        Assert.Equal([1], Lesson.assetsDownloadedForLessonList);
        Lesson.SetAndSaveAssetsDownloadedForLang(2, "de", false);
        Lesson.SetAndSaveAssetsDownloadedForLang(3, "de", true);

        Storage.DeSerealizeListInResult(Storage.assetsDnldListFileName, "de", out List<int> german);
        Assert.Equal([3], german);
        Catalogue("""{"number":1}""");
        Assert.Equal([1], Lesson.assetsDownloadedForLessonList);
    }

    [Fact]
    public void The_games_own_screens_open_from_the_copy_on_the_device()
    {
        const string system = """ "lessons_vsys_partner":[{"number":8,"tags":["system"],"ts":5},{"number":9,"tags":["system"]}] """;
        Storage.WriteString(PathOf(8), """{"ts":1,"tasks":[{"id":3,"type":"dummy","additional_data":{"type":"welcome_scene"},"data":{}}]}""");
        Catalogue("", system);
        Assert.False(Lesson.IsSystemSceneExist(QuendrixController.SystemLesson.WelcomeScene));
        Lesson.SetAndSaveAssetsDownloadedForLang(8, "gb", true);
        Catalogue("", system);
        Assert.True(Lesson.IsSystemSceneReady(QuendrixController.SystemLesson.WelcomeScene));
        Assert.Equal("8/3", Lesson.systemTaskDic[QuendrixController.SystemLesson.WelcomeScene]);
    }

    [Fact]
    public void The_alphabet_shows_only_pictures_that_are_there()
    {
        var alphabet = Alphabet.GetByLanguage("gb");
        Assert.Same(alphabet, Alphabet.GetByLanguage("en"));
        alphabet.UpdateFromJson("""
            {"multimedia":{"images":{"zip_name":"abc.zip","zip_sizes":{"1024":1},"zip":{"created_ts":{"1024":"77"},
            "created_ts_localized":{"1024":0}}}},
            "letters":[{"id":1,"letter":"A","images":[{"id":1,"image":{"raster":"ark.png"}}]},{"id":2,"letter":"B"}]}
            """);
        Assert.Equal((77ul, 1024L * 1024, true), (Alphabet.getRemoteZipTs(), alphabet.imagesZipSize, alphabet.NeedAssetsUpdate));
        Assert.Null(Alphabet.WithPictures());

        string picture = alphabet.GetRandomTexturePathForLetter("A")!;
        Storage.WriteString(picture, "picture");
        Assert.False(alphabet.NeedAssetsUpdate);
        var letter = new FlChar(1, Alphabet.WithPictures());
        Assert.Equal(("A", picture), (letter.letter, letter.imagePaths[0]));
        Assert.Null(alphabet.GetRandomTexturePathForLetter("B"));
        Alphabet.ResetAllAlphabets();
    }
}
