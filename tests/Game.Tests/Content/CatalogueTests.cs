namespace Quendrix.Tests;

public sealed class CatalogueTests : LessonTest
{
    static string Numbers(IEnumerable<Lesson> lessons) => string.Join(' ', lessons.Select(lesson => lesson.number));

    [Fact]
    public void Published_lessons_come_first_and_the_games_own_screens_last()
    {
        Assert.True(Catalogue("""
            {"number":1,"published":false},{"number":2,"title":"Noah","ts":"1700000000","icon":{"ts":"5","raster":"2.png"},
            "version":"1.4.0","download_method":"files"},
            {"number":3,"max_app_version":"new"},{"number":4,"min_app_version":"99.0"},{"title":"no number"},{"number":2,"title":"twice"}
            """, """
            "icons":{"paths":{"raster":{"128":"/icons/"}}},"lessons_vsys_partner":[{"number":9,"tags":["system"]},
            {"number":10,"tags":["system"],"min_app_version":"99.0"}]
            """));
        Assert.Equal("2 4 1 9", Numbers(Lesson.lessons));
        Assert.All(Lesson.lessons, lesson => Assert.Same(lesson, Lesson.GetLessonByIndex(lesson.index)));
        var noah = Lesson.GetLessonByNumber(2)!;
        Assert.Equal(("Noah", "/icons/2.png", "1.4.0", Lesson.DownloadMethod.files, 1700000000ul),
            (noah.title, noah.iconPath, noah.version.ToString(), noah.downloadMethod, noah.RemoteIconVersion));
        Assert.Equal("2", Numbers(Lesson.AllBasicLessons().Where(Lesson.isLessonAvailable)));
    }

    [Theory, InlineData(false, "1"), InlineData(true, "1 2")]
    public void A_teacher_can_fetch_lessons_that_were_not_bought(bool isTeacher, string available)
    {
        (QuendrixController.IsLessonLockedMode, QuendrixController.IsTeacherMode) = (false, isTeacher);
        Assert.True(Catalogue("""{"number":1},{"number":2,"price":50}"""));
        Assert.Equal(available, Numbers(Lesson.lessons.Where(Lesson.isLessonAvailable)));
    }

    [Theory]
    [InlineData("""{"number":1,"published":false},{"number":3,"price":85},{"number":5,"price":70},{"number":802}""", "3 802")]
    [InlineData("""{"number":3,"price":85},{"number":5,"price":70},{"number":8}""", "8")]
    public void Where_every_lesson_has_a_price_the_first_one_is_free(string lessons, string free)
    {
        QuendrixController.IsLessonLockedMode = false; // prices count
        Catalogue(lessons, """ "tags":[{"name":"a","lesson_ids":[1]},{"name":"b","lesson_ids":[3,8,802]},{"name":"c","lesson_ids":[5]}] """);
        Assert.Equal(free, Numbers(Lesson.lessons.Where(lesson => lesson is { published: true, IsPurchased: true })));
    }

    [Fact]
    public void The_main_edition_leaves_out_groups_of_older_versions()
    {
        Open("""{"edition":"main"}""");
        Assert.True(Lesson.InitializeLessonsFromJson(Json.Parse("""
            {"tags":[{"name":"old","max_api_version":"6.0"},{"name":"new","max_api_version":"6.00"}],
            "lessons":[{"number":1,"url":"a","tags":["old"]},{"number":2,"url":"b","tags":["new"]}],"lessons_v6.1":[{"number":3,"url":"c"}],
            "lessons_v6.2":[{"number":4,"url":"d"}],"lessons_v6.3":[{"number":5,"url":"e"}],"lessons_vpartner":[{"number":6,"url":"f"}]}
            """)));
        Assert.Equal("2 3 5", Numbers(Lesson.lessons));
        Assert.Equal(["new", "synthetic"], Lesson.tagsProp.Select(tag => tag.name));
    }

    [Fact]
    public void An_index_without_lessons_leaves_the_old_catalogue()
    {
        Catalogue("""{"number":1}""");
        Assert.True(Lesson.InitializeLessonsFromJson("no JSON", false));
        Assert.False(Lesson.InitializeLessonsFromJson("no JSON", true));
        Assert.False(Lesson.InitializeLessonsFromJson("""{"tags":[]}""", true));
        Assert.Equal(1, Lesson.Count);
        Assert.False(Lesson.VerifyLessonsJson("""{"lessons":[],"additional_data":{},"icons":{"paths":{"raster":{"128":"/short"}}}}""", out _));
    }

    [Fact]
    public void The_next_lesson_is_in_the_same_group_or_in_those_after_it()
    {
        QuendrixController.IsLessonLockedMode = false; // prices count
        Catalogue(
            """{"number":1},{"number":2,"published":false},{"number":3,"price":50},{"number":4},{"number":5},{"number":6,"grouped_lessons":[4]}""",
            """
            "tags":[{"name":"a","title_key":"regular_tag","lesson_ids":[1,77,2,3,4]},{"name":"b"},{"name":"c","lesson_ids":[6,5]}]
            """);
        Assert.Equal((1, 4, 5, null), (Next(-1), Next(1), Next(4), Next(5)));
        Assert.Equal(("a", "c"),
            (Lesson.GetLessonByNumber(4)!.groupNameWhenLessonFoundAsNext, Lesson.GetLessonByNumber(5)!.groupNameWhenLessonFoundAsNext));

        Lesson.AddPurchasedLesson(Lesson.GetLessonByNumber(3)!);
        Assert.Equal(3, Next(1));
        Lesson.SetAssetsDownloaded(3, true);
        Assert.Equal(4, Lesson.GetNextAvailableLesson(0, notDownloaded: true)!.number);
        Assert.Equal("1 3 4", Numbers(Lesson.RegularLessons));

        static int? Next(int after) => Lesson.GetNextAvailableLesson(Lesson.GetLessonByNumber(after)?.index ?? -1, false)?.number;
    }

    [Fact]
    public void Groups_without_anything_to_play_go_to_the_end()
    {
        Catalogue("""{"number":1,"published":false},{"number":2}""",
            """ "tags":[{"name":"a","lesson_ids":[1]},{"name":"b","lesson_ids":[2,3]},{"name":"c"}] """);
        Assert.Equal(["b", "a"], Lesson.GetSortedTagsProp().Select(tag => tag.name));
        Assert.Equal([0, -1], Lesson.tagsProp[1].lessonIdxs);
    }

    [Fact]
    public void A_lesson_is_for_its_levels_and_a_class_for_its_teachers_choice()
    {
        const string lessons = """{"number":1,"tags":["level-1","level-2"]},{"number":2},{"number":3,"updated_lesson_id":12}""";
        Catalogue(lessons);
        Assert.Equal([1, 2, 2, 1], Enumerable.Range(0, 4).Select(Lesson.GetPublishedCountByLevel));
        Settings.DeveloperMode = true;
        Assert.Equal([1, 2], Enumerable.Range(3, 2).Select(Lesson.GetPublishedCountByLevel));

        Settings.UserCode = "ark7";
        (User.classId, User.classVisibleLessons) = (5, new() { [5] = [1] });
        Catalogue(lessons);
        Assert.Equal([0, 1], Enumerable.Range(0, 2).Select(Lesson.GetPublishedCountByLevel));
        User.classVisibleLessons = null;
    }

    [Fact]
    public void Developers_get_a_lesson_for_each_kind_of_task()
    {
        Settings.DeveloperMode = Settings.ShowSyntheticLessons = true;
        Storage.WriteString(PathOf(1), """
            {"tasks":[{"id":1,"type":"sort","data":{"view":"a","thumbnail":{"raster":"t.png"},
            "items":[{"text":"Rain","image":{"raster":"rain.png"}}]}},{"id":2,"type":"bubble"}]}
            """);
        Storage.WriteString(PathOf(2), """{"tasks":[{"id":3,"type":"bubble","additional_data":{"task_type":"sort"},"data":{"view":"a"}}]}""");
        Catalogue("""{"number":1},{"number":2},{"number":1000}""");
        var sort = Lesson.GetLessonByNumber(1001)!;
        Assert.Equal(("All sort-a tasks", "/lessons/images/raster/1/320/t.png"), (sort.iconTitle, LessonIconController.GetIconPathForLesson(sort)));
        Assert.Equal([1001, 1002], Lesson.tagsProp.SelectMany(tag => tag.lessonIds));
        Assert.True(sort.IsDownloaded && sort.UpdateFromJson(sort.jsonString, Lesson.TaskParsing.FullTaskParsing));
        Assert.Equal([1, 2], sort.tasks!.Select(task => task.lesson.number));
    }

    [Fact]
    public void Developers_find_verses_that_nobody_can_tap()
    {
        Settings.DeveloperMode = true;
        var lesson = Read("""
            {"tasks":[{"id":1,"data":{"title":"Read John 3:16 today","subtitle":"{John 3:16}"}},
            {"id":2,"data":{"title":"Time: 10","subtitle":"Noah: see 6:22"}}]}
            """);
        Assert.Equal(["Read John 3:16 today   lesson 7, task 1"], BrokenReferences.In(lesson));

        Storage.WriteString(PathOf(1), lesson.jsonString);
        Catalogue("""{"number":1}""");
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
        new SceneObject("developer").Add<QuendrixController>().StartSequence(BrokenReferences.FindBrokenBiblRefIe());
        Frames(60);
        Assert.True(Sees("Wrong ref in title, subtitles"));
    }
}
