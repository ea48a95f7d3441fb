using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

public sealed class LessonJsonTests : LessonTest
{
    [Fact]
    public void Every_type_of_task_gets_its_model()
    {
        var lesson = Read(EveryTask);
        Assert.Empty(lesson.tasks!.OfType<TaskError>().Select(task => task.description));
        Assert.Equal(TaskTypes.All.Except(["error"]).Order(), lesson.tasks!.Select(task => task.type).Distinct().Order());
        Assert.All(lesson.tasks!, task => Assert.Equal("Task" + TextUtils.ToCamelCase(task.type), task.GetType().Name));
        Assert.Empty(Warnings);
    }

    [Fact]
    public void The_lesson_knows_its_media()
    {
        var lesson = Read(EveryTask);
        Assert.Equal(("Every task", "For tests", Lesson.InfoStyle.Dark, 90, true),
            (lesson.title, lesson.subtitle, lesson.textStyle, lesson.timerDefault, lesson.allowTaskInRowReward));
        Assert.Equal("/lessons/images/raster/7/1024/lesson.png", lesson.imagePath);
        Assert.Equal("/lessons/audios/7/hello.mp3", lesson.voiceoverAudioPath);
        Assert.Equal(1700000005ul, lesson.musicSceneAudiosTs["song.mp3"]);
        Assert.Equal("0 0, 1700000001 900 i.zip, 1700000002 90 il.zip, 1700000003 800 a.zip, 1700000004 80 al.zip, 1700000006 70 s.zip",
            string.Join(", ", Enumerable.Range(0, 6).Select(type => lesson.Asset((Lesson.AssetType)type))
                .Select(meta => $"{meta.remoteTs} {meta.size} {meta.name}".Trim())));
        Assert.Equal("1700000000", Installation.Preferences.GetText("lesson_7gb_ts_jsonFile"));

        Assert.Equal("Thus did Noah; according to all that God commanded him, so did he.", lesson.keyVerses[0].text);
        Assert.Equal(("Genesis 7:1", "", 2), (lesson.bibleTexts![0].reference, lesson.bibleTexts[0].audioPath, lesson.ForceShowBibleTextId));
    }

    [Fact]
    public void A_task_reads_what_all_tasks_have()
    {
        Features.Init("""{"data":{"flags":["enableBibleHints"],"hints_cost":{"hand":[20]}}}""");
        var task = Read(EveryTask).tasks![0];
        Assert.Equal(("Who built the ark? [Genesis 6]", "The ark", 1, 2, 2),
            (task.title, task.thumbnailTitle, task.points, task.additionalPoints, task.autoHandHintOffForLevel));
        Assert.Equal("/lessons/audios/7/who.mp3", task.voiceoverAudioPath);
        Assert.Equal(("/lessons/images/raster/7/1024/sky.png", "height"), (task.backgroundImage!.bgPath, task.backgroundImage.fit));
        Assert.Equal(task.backgroundImage.bgPath, task.lesson.sharedBgImagePath);
        Assert.Equal("His name has four letters.", task.simpleTextHint);
        Assert.Equal([("HelpText", 5), ("BibleHint", 0), ("HelpHand", 20)], task.hintsProp.Select(hint => (hint.name.ToString(), hint.score)));
        Assert.Equal("He had three sons.\n{Genesis 6:10}", task.hintsProp[1].text);

        var work = task.areas[1];
        Assert.Equal((80f, 0f, Task.AreaType.Work, TaskUtils.Anchor.MiddleCenter, new Vec2(30, 10)),
            (task.areas[0].areaWidth, work.areaWidth, work.areaType, work.itemsAlignment, work.itemsSize));
        Assert.True(work.selectedItemsFontColor == Color.FromBytes(204, 102, 0));

        var handler = task.eventHandlers["task_started"].handlers[0];
        Assert.Equal("/lessons/audios/7/ding.mp3", Assert.IsType<TEventObjectAudio>(handler.tObject).audioPath);
        Assert.Equal(32, task.jsonHash.Length);
    }

    [Theory]
    [InlineData("""{ "default": true }, {}, {}, {}""", "one")]
    [InlineData("""{}, { "default": true }, {}, {}""", "two")]
    [InlineData("""{}, { "show_on_start": true }, { "default": true }, { "show_on_start": true }""", "two")]
    [InlineData("""{}, {}, {}, { "show_on_start": true }""", "four")]
    public void A_marked_hint_comes_by_itself_wherever_it_stands(string properties, string hint) => Assert.Equal(hint, Read<TaskSlideshow>(
        $$"""{"id":1,"type":"slideshow","data":{"hints":["one","two","three","four"],"hint_properties":[{{properties}}] } }""").simpleTextHint);

    [Fact]
    public void A_film_is_found_beside_the_pictures_whichever_width_came()
    {
        Storage.WriteString("/pic/ark.mp4", "film");
        foreach (var (named, found) in new[] { ("/768/ark.mp4", "/pic/ark.mp4"), ("/768/dove.mp4", "/768/dove.mp4") })
            Assert.Equal(found, Read<TaskVideo>($$"""{"id":1,"type":"video","video_url":"{{named}}"}""").videoPath);
    }

    [Fact]
    public void A_broken_task_leaves_the_others_alone()
    {
        var lesson = Read("""
            {"tasks":[{"id":1,"type":"crossword","data":{}},{"id":2,"type":"no_such"},{"id":3,"type":"sort","original_lesson_id":99},
            {"id":4,"type":"choose_answers","data":{"answers":[{"text_anchor":"left"}]}},{"id":5,"type":"final_screen","data":{"text":"End"}}]}
            """);
        Assert.Equal([1, 2, 3, 4], lesson.tasks!.OfType<TaskError>().Select(task => task.taskId));
        Assert.Equal("Lesson.UpdateFromJson(): Task “NoSuch” cannot be displayed", lesson.tasks![1].title);
        Assert.Equal("End", Assert.IsType<TaskFinalScreen>(lesson.tasks[4]).text);
    }

    [Fact]
    public void Text_that_is_no_JSON_changes_nothing()
    {
        var lesson = Read(EveryTask);
        lesson.AreAllFilesPresentReturnedTrue = true;
        Assert.False(lesson.UpdateFromJson("{\"title\":", Lesson.TaskParsing.FullTaskParsing));
        Assert.False(lesson.UpdateFromJson("404", Lesson.TaskParsing.FullTaskParsing));
        Assert.Equal(("Every task", true), (lesson.title, lesson.AreAllFilesPresentReturnedTrue));
        Assert.True(lesson.UpdateFromJson("""{"title":null,"text_style":"Dark"}""", Lesson.TaskParsing.NoTaskParsing));
        Assert.Equal(("", Lesson.InfoStyle.Dark, false), (lesson.title, lesson.textStyle, lesson.AreAllFilesPresentReturnedTrue));
    }

    [Theory]
    // The lesson has tasks for the levels 1 and 3.
    [InlineData(0, "1 3 4")]
    [InlineData(1, "1 3 4")]
    [InlineData(2, "4")]
    [InlineData(3, "2 4")]
    public void A_child_sees_the_tasks_of_the_nearest_level(int level, string visible)
    {
        Features.showBonusPanel = true;
        Settings.LevelOfDifficulty = level;
        var tasks = Read("""
            {"tasks":[{"id":1,"type":"audio","tags":["level-1"]},{"id":2,"type":"audio","tags":["level-3"]},
            {"id":3,"type":"audio","tags":["level-1-opt"]},
            {"id":4,"type":"audio"},{"id":5,"type":"audio","tags":[]},{"id":6,"type":"audio","min_app_version":"99.0"},
            {"id":7,"type":"audio","max_app_version":"new"}]}
            """).tasks!;
        Assert.Equal(visible, string.Join(' ', tasks.Where(task => task.isVisible).Select(task => task.taskId)));
        Assert.Equal(level < 2, tasks[2].isOptional);
        Assert.Equal(["1;", "3;", "1;", "0;1;2;3;", "", "", ""], tasks.Select(task => task.taskLvls));
    }

    [Fact]
    public void What_needs_reading_is_hidden_from_those_who_cant()
    {
        const string lesson =
            """{"tasks":[{"id":1,"type":"crossword"},{"id":2,"type":"slideshow"},{"id":3,"type":"sort","additional_data":{"cant_read":true}}]}""";
        Settings.LevelOfDifficulty = 0;
        Assert.Equal([true, true, true], Read(lesson).somePropertiesOfTasks.Select(task => task.isVisible));
        Settings.SetFlag("cant_read", true);
        Assert.Equal([(false, true), (true, false), (true, false)],
            Read(lesson).somePropertiesOfTasks.Select(task => (task.isVisible, task.hiddenByCantRead)));
    }

    /// <summary>Keys dropped, types changed, numbers out of range: whatever a server sends, the child gets a lesson.</summary>
    [Fact]
    public void Damaged_lessons_are_read_without_an_exception()
    {
        var whole = Json.Parse(EveryTask);
        var entries = whole["tasks"].Items.Select(entry => entry.ToString()).ToList();
        var random = new Random(7);
        Json[] wrong = [Json.Null, true, "", "text", "-1", -1, 0, int.MaxValue, long.MinValue, 1e300, new Json(),
            Json.Array(), Json.Array(1, "a", Json.Null)];
        for (int variant = 0; variant < 2000; variant++)
        {
            var damaged = whole.Clone();
            for (int i = 0; i < 12; i++) Damage(damaged);
            var lesson = Read(damaged.ToString());
            foreach (var task in lesson.tasks ?? []) _ = task.areas;
            for (int i = 0; i < damaged["tasks"].Count; i++)
                if (lesson.tasks![i] is TaskError error) Assert.True(damaged["tasks"][i].ToString() != entries[i], error.description);
            Lines.Clear();
            Events.Clear();
        }

        void Damage(Json node)
        {
            if (node.Count == 0) return;
            int i = random.Next(node.Count);
            var inner = node.IsObject ? node.Members[i].Value : node[i];
            var instead = wrong[random.Next(wrong.Length)].Clone();
            if (inner.Count > 0 && random.Next(8) > 0) Damage(inner);
            else if (node.IsArray) node[i] = instead;
            else if (random.Next(3) == 0) node.Remove(node.Members[i].Key);
            else node[node.Members[i].Key] = instead;
        }
    }
}
