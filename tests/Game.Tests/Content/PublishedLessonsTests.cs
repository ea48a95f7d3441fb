using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>What we promise of the lessons that a family gets, in the partner edition.</summary>
public class PublishedLessonsTests : GameTest
{
    const int Sampler = 1000, Music = 901;

    static Lesson[] Stories => [.. Lesson.lessons.Where(lesson => lesson is { published: true, IsVisible: true, isStickersScene: false })
        .Where(lesson => TasksOf(lesson) is not [] && !lesson.quizMode)];

    public PublishedLessonsTests() => ReadLessons();

    static void ReadLessons()
    {
        Assert.True(Storage.UnpackPreloaded());
        Features.Init(Assets.Text("texts/additional_data")!);
        string catalogue = Storage.ReadString(Storage.GetLessonsJsonPath(Settings.Language, 1))!;
        Assert.True(Lesson.InitializeLessonsFromJson(catalogue, forceLessonRefresh: true));
        Settings.LevelOfDifficulty = 0;
    }

    /// <summary>The main edition speaks other languages too.</summary>
    void Speak(string language)
    {
        Open("""{ "edition": "main" }""");
        Settings.Language = language;
        ReadLessons();
    }

    static Task[] TasksOf(Lesson lesson)
    {
        Assert.True(lesson.UpdateFromJson(Lesson.GetLocalLessonJson(lesson), Lesson.TaskParsing.FullTaskParsing));
        return lesson.tasks!;
    }

    [Fact]
    public void A_child_who_cannot_read_gets_every_counted_task_and_a_way_to_the_sticker()
    {
        Settings.SetFlag("cant_read", true);
        Assert.True(Stories.Length >= firstEdition.Count);
        Assert.All(Stories, lesson =>
        {
            var tasks = TasksOf(lesson);
            Assert.True(tasks[0].isAnimatedStory, $"{lesson.title} begins with a story");
            Assert.Equal(lesson.keyVerses!.Length + lesson.bibleTexts!.Length, lesson.biblVersesCount);
            Assert.Empty(from task in tasks where task is { isHiddenByCantRead: true, isOptional: false } select task.taskId);
            Assert.InRange(tasks.Count(task => task.isBouns), 1, 4);
            Assert.Contains(tasks, task => task is { isBouns: true, isOptional: true, isVisible: true });
            var extras = tasks.Where(task => task.isBouns).ToList();
            Assert.Equal(extras.OrderByDescending(task => task.isVisible), extras);
        });
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void After_the_story_an_older_child_gets_a_task_that_is_an_extra_for_the_youngest(int level)
    {
        Settings.LevelOfDifficulty = level;
        Assert.All(Stories, lesson => Assert.True(TasksOf(lesson).Skip(1).First(task => task.isVisible).isBouns, lesson.title));
    }

    /// <summary>It shows for two and a half seconds.</summary>
    [Theory]
    [InlineData("gb")]
    [InlineData("es")]
    public void The_hint_that_comes_by_itself_is_one_short_sentence(string language)
    {
        Speak(language);
        var hints = Stories.SelectMany(TasksOf).Select(task => task.simpleTextHint).Where(hint => hint != "").ToList();
        Assert.DoesNotContain(hints, hint => hint.Split(' ').Length > 8 || hint.TrimEnd('.', '!', '…').IndexOfAny(['.', '!', '?']) >= 0);
    }

    [Fact]
    public void A_hint_from_the_Bible_is_free_and_only_its_own_verse_is_read_aloud()
    {
        var hints = from lesson in Stories
                    from hint in TasksOf(lesson).SelectMany(task => task.hintsProp)
                    where hint.bibleReference != ""
                    let passage = BibleText.GetTextForSeach(hint.text)
                    select (hint, verse: lesson.keyVerses!.Concat(lesson.bibleTexts!).FirstOrDefault(verse => verse.text.Contains(passage)));
        Assert.All(hints, found =>
        {
            var (hint, verse) = found;
            Assert.Equal(0, hint.score);
            Assert.True(verse is { audioPath: not "" }, $"{hint.bibleReference} is mute");
            bool isWholeReading = BibleText.Normalize(verse.reference) == hint.bibleReference;
            Assert.True(isWholeReading || hint.voEnd > hint.voStart, $"{hint.bibleReference} lies inside {verse.reference}: it needs vo_start and vo_end");
        });
    }

    /// <summary>The tasks that counted at each level when the lessons first came out, by lesson.</summary>
    static readonly Dictionary<int, string[]> firstEdition = new()
    {
        [1] = ["20 1 7 8 9 6", "20 1 7 8 9 6 10 2", "20 1 7 8 9 6 10 2 3", "20 1 7 8 9 6 10 2 3 5"],
        [2] = ["20 1 7 8 9 6", "20 1 7 8 9 6 10 11", "20 1 7 8 9 6 10 11 12", "20 1 7 8 9 6 10 11 12 4"],
        [3] = ["20 7 1 8 9 6", "20 7 1 8 9 6 50 10", "20 7 1 8 9 6 50 10 11", "20 7 1 8 9 6 50 10 11 12"],
        [4] = ["1 2 3 4 5 6", "1 2 3 4 5 6 7 8 9", "1 2 3 4 5 6 7 8 9 10", "1 2 3 4 5 6 7 8 9 10"],
        [5] = ["20 1 2 3 4 5", "20 1 2 3 4 5 6 7", "20 1 2 3 4 5 6 7 9", "20 1 2 3 4 5 6 7 8 9"],
        [6] = ["1 2 5 6 7", "1 2 5 6 7 8 9", "1 2 5 6 7 8 9 10", "1 2 5 6 7 8 9 10 11"],
        [7] = ["1 2 3 4 5 6", "1 2 3 4 5 6 7 8", "1 2 3 4 5 6 7 8 9", "1 2 3 4 5 6 7 8 9 10"],
        [8] = ["1 3 4 5 6", "1 3 4 5 6 7 8", "1 3 4 5 6 7 8 9", "1 3 4 5 6 7 8 9 10"],
        [9] = ["1 3 4 5", "1 3 4 5 6 7 8", "1 3 4 5 6 7 8 9", "1 3 4 5 6 7 8 9"],
    };

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_lesson_that_was_finished_when_it_came_out_stays_finished(int level)
    {
        Settings.LevelOfDifficulty = level;
        foreach (var (number, counted) in firstEdition)
        {
            var done = counted[level].Split(' ').Select(id => $$"""{"task_id":{{id}},"type":"any","status":2}""");
            Storage.WriteString(LessonResult.GetStorageResultPath(number),
                $$"""{"number":{{number}},"is_done":true,"progress":100000,"level":{{level}},"task_results":[{{string.Join(',', done)}}]}""");
            TasksOf(Lesson.GetLessonByNumber(number)!);
            Assert.True(LessonResult.ReadFromLocalByLesson(number));
            LessonResult.currentLessonResult!.SaveToLocal();
            Assert.True(LessonResult.IsDoneOrEmpty(number), $"lesson {number}");
        }
    }

    [Theory]
    [InlineData("gb")]
    [InlineData("es")]
    public void The_hidden_badges_are_those_that_these_lessons_cannot_earn(string language)
    {
        Speak(language);
        Task[] tasks = [.. Lesson.CountedLessons.SelectMany(TasksOf).Where(task => task.isVisible)];
        (ShopScene.MusicListNew, ShopScene.StoryListNew) = ([], []);
        TasksOf(Lesson.GetLessonByNumber(Music)!);
        int stories = tasks.Count(task => task.type == "animated_story");
        string[] hidden = Features.GetString("hiddenAchievements", "").Split(',');
        var handler = AchievementsHandler.InitAchievements();
        // From ImproveTask on there are no badges.
        var badges = Enum.GetValues<AchievementsIds>().Where(id => id < AchievementsIds.ImproveTask && id != AchievementsIds.Stars500)
            .Select(id => handler[id]);
        int stars = tasks.Sum(task => task.points) + badges.Where(badge => !hidden.Contains(badge.Id)).Sum(badge => badge.Reward);
        (string Badge, int Has, int Needs)[] needs =
        [
            ("500stars", stars, 500), ("professional", tasks.Length, 25), ("expert", tasks.Length, 70),
            ("viewer", stories, 5), ("seriesViewer", stories, 20),
            ("crosswordMaster", tasks.Count(task => task.type == "crossword"), 20),
            ("sectionIntro", Lesson.IntroLessons.Count, 1),
            ("sectionEaster", Lesson.EasterLessons.Count + Lesson.LessonsByNumbers("sectionEasterLessons").Count, 1),
            ("sectionChristmas", Lesson.ChristmasLessons.Count + Lesson.LessonsByNumbers("sectionChristmasLessons").Count, 1),
            ("anotherSong", ShopScene.MusicListNew.Count, 1), ("goodMusicList", ShopScene.MusicListNew.Count, 5),
            ("musicLover", ShopScene.MusicListNew.Count, 1),
            ("audioStory", ShopScene.StoryListNew.Count, 1), ("goodListener", ShopScene.StoryListNew.Count, 5),
            ("storyCollection", ShopScene.StoryListNew.Count, 1),
        ];
        Assert.Equal(from need in needs where need.Has < need.Needs orderby need.Badge select need.Badge, hidden.Order());
    }

    [Fact]
    public void Together_they_reach_every_view_of_the_sampler_but_the_film()
    {
        var reached = Lesson.lessons.Where(lesson => lesson.published).SelectMany(TasksOf).Where(task => task.isVisible).Select(ViewOf);
        // The type "map" is another way to write a story with that view.
        var all = TasksOf(Lesson.GetLessonByNumber(Sampler)!).Where(task => task is not (TaskVideo or TaskMap)).Select(ViewOf);
        Assert.Equal("", string.Join(", ", all.Except(reached)));

        static string ViewOf(Task task) => $"{task.type} {task.GetType().GetField("view")?.GetValue(task) ?? task.viewStr}";
    }
}
