using Quendrix.Models.Tasks;

namespace Quendrix.Tests;

public sealed class TaskModelTests : LessonTest
{
    /// <summary>How many stars the answers of each task in the large lesson give, and its view.</summary>
    [Theory]
    [InlineData(1, 1, "default", "tn_chooseanswers_basic")]
    [InlineData(2, 2, "images", "tn_chooseanswers")]
    [InlineData(4, 2, "toggle", "tn_chooseanswers")]
    [InlineData(6, 0, "music_scene_1", "tn_chooseanswers")]
    [InlineData(9, 3, "default", "tn_classify")]
    [InlineData(11, 2, "stickers", "tn_match")]
    [InlineData(15, 2, "", "tn_crossword")]
    [InlineData(16, 2, "", "tn_find")]
    [InlineData(17, 1, "", "tn_find")]
    [InlineData(18, 3, "letters", "tn_unjumble_letters")]
    [InlineData(20, 2, "traffic", "tn_unjumble_letters")]
    [InlineData(21, 1, "jigsaw", "tn_unjumble_jigsaw")]
    [InlineData(22, 2, "", "tn_unjumble_pic")]
    [InlineData(23, 7, "sea_battle", "tn_seabattle")]
    [InlineData(24, 4, "gems", "tn_memorize_phrase")]
    [InlineData(25, 1, "", "tn_fill_blanks")]
    [InlineData(26, 2, "colorize", "tn_mark")]
    [InlineData(27, 1, "chat", "tn_chat")]
    [InlineData(29, 0, "share_scene", "tn_anim_story")]
    [InlineData(30, 1, "map", "tn_map")]
    [InlineData(36, 1, "draw_by_dots", "tn_draw_by_dots")]
    public void Answers_are_counted(int id, int stars, string view, string thumbnail)
    {
        var task = Read(EveryTask).GetTaskById(id)!;
        Assert.Equal((stars, view, thumbnail), (task.AnswerStarsCount, task.viewStr, task.ThumbnailAlias));
    }

    [Theory]
    // The key "choice" and its options; then the type, the fewest answers, the stars, and the seconds until the done panel.
    [InlineData("single", 0, 0, Task.AnswType.Single, -1, 1, 3)]
    [InlineData("", 0, 0, Task.AnswType.MultiOnlyCorrect, 0, 0, 3)]
    [InlineData("", 0, 5, Task.AnswType.MultiAnyCorrect, 0, 3, 7)]
    [InlineData("", 2, 2, Task.AnswType.MultiOnlyCorrect, 2, 2, 3)]
    [InlineData("", 0, 2, Task.AnswType.MultyLimitCorrect, 1, 2, 10)]
    public void A_quiz_knows_when_the_answers_are_enough(string choice, int min, int max, Task.AnswType type, int fewest, int stars, float delay)
    {
        var task = Read<TaskChooseAnswers>($$$"""
            {"type":"choose_answers","data":{"choice":"{{{choice}}}","choice_options":{"min_correct_answers":{{{min}}},
            "max_correct_answers":{{{max}}} },"answers":[{},{},{}]}}
            """);
        Assert.Equal((type, fewest, stars), (task.answType, task.minAnswerCount, task.AnswerStarsCount));
        task.SetVisibilityAnswerItems();
        Assert.Equal(delay, task.donePanelShowDelayDef);
    }

    [Fact]
    public void Songs_of_one_screen_are_joined_and_offered()
    {
        var lesson = Read(EveryTask);
        var first = (TaskChooseAnswers)lesson.GetTaskById(6)!;
        Assert.Equal(TaskChooseAnswers.View.Music, first.view);
        Assert.Equal([("Choir", "Rainbow", "song.mp3?v=3"), ("Flute", "Rain", "rain.mp3")],
            first.answers.Select(song => (song.text, song.imageTexts[0], song.imageSoundPath)));
        Assert.Equal("7/6", Lesson.systemTaskDic[QuendrixController.SystemLesson.MusicScene]);
        Assert.Contains("song.mp3", ShopScene.musicListCurrent);
    }

    [Theory]
    [InlineData("#000000,,#FFFFFF")]
    [InlineData("#000000; #FFFFFF")]
    public void Colours_that_stay_may_be_parted_by_commas_or_semicolons(string colours) => Assert.Equal([Color.Black, Color.White],
        Read<TaskColorizeImage>($$"""{"type":"colorize_image","non_colorable_colors":"{{colours}}","data":{"images":[]} }""").nonColorableColors);

    [Fact]
    public void Answers_can_be_for_some_languages_only()
    {
        var task = Read<TaskChooseAnswers>("""{"type":"choose_answers","data":{"answers":[{"languages":["en"]},{"languages":["de"]},{}]}}""");
        Assert.Equal([true, false, true], Enumerable.Range(0, 3).Select(task.IsAnswRelevantByLang));
        task.shop_tag = "allButThisLg";
        Assert.Equal([false, true, false], Enumerable.Range(0, 3).Select(task.IsAnswRelevantByLang));
    }

    [Fact]
    public void Crossword_words_without_a_number_get_the_free_ones()
    {
        var task = Read<TaskCrossword>("""
            {"type":"crossword","data":{"words":{"vertical":[{"word":"{JE}SUS"},{"number":2},{"word_v2":"MO{S}ES"}],"horizontal":[{"number":1},{}]}}}
            """);
        Assert.Equal([3, 2, 4, 1, 5], task.vcwData.Concat(task.hcwData).Select(word => word.number));
        Assert.Equal(("JESUS", "MOSES"), (task.vcwData[0].word, task.vcwData[2].word));
        Assert.Equal([0, 1, 2], task.vcwData[0].presetLettersIdxs.Concat(task.vcwData[2].presetLettersIdxs));
    }

    [Fact]
    public void A_hidden_text_covers_its_letters_only()
    {
        var task = (TaskFindWords)Read(EveryTask).GetTaskById(17)!;
        Assert.Equal("XX.XXX.XXX..", string.Concat(task.matrix.Select(isCovered => isCovered ? 'X' : '.')));
        Assert.Equal((TaskFindWords.View.RevealText, HiddenBoxController.AnimationType.Wave), (task.view, task.animation));
        Assert.Empty(Read<TaskFindWords>(
            """{"type":"find_words","data":{"view":"reveal_text","letters":"AB","geometry":{"width":2000000000,"height":2000000000}}}""").matrix);
    }

    [Theory]
    [InlineData("memorize_key_verse", """ "data": { "random_letter": "false" } """, true)]
    [InlineData("memorize_key_verse", """ "data": {} """, false)]
    [InlineData("find_words", """ "data": {}, "additional_data": { "chat": false } """, true)]
    [InlineData("find_words", """ "data": { "chat": false } """, false)]
    public void Some_switches_are_on_whatever_they_say(string type, string keys, bool isOn)
    {
        Features.Init("""{"data":{"enableChat":true}}""");
        var task = Read($$"""{ "tasks": [{ "type": "{{type}}", {{keys}} }] }""").tasks![0];
        Assert.Equal(isOn, task is TaskMemorizeKeyVerse { addRandomLetter: true } or TaskFindWords { viewStr: "chat" });
    }

    [Fact]
    public void Bracketed_words_of_the_traffic_game_are_mixed()
    {
        var line = ((TaskUnjumble)Read(EveryTask).GetTaskById(20)!).wordGroups[0];
        Assert.Equal(["GOD", "is", "GOOD"], line.words);
        Assert.Equal(["", "DOOG"], line.wordsUnjuble[1..]);
        Assert.Equal("DGO", TextUtils.SortStringABC(line.wordsUnjuble[0]));
        Assert.NotEqual("GOD", line.wordsUnjuble[0]);
    }

    /// <summary>A million letters would hold the game for minutes wherever they are shown.</summary>
    [Fact]
    public void Titles_end_where_nobody_reads_on() =>
        Assert.Equal(1000, Read<TaskMarkWords>($$"""{"type":"mark_words","data":{"title":"{{new string('N', 1_000_000)}}","text":"[a]"} }""").title.Length);

    [Theory]
    [InlineData("", 300, 301)]
    [InlineData("music_scene", 1000, 1001)]
    public void Songs_may_be_more_than_the_answers_of_a_question(string type, int most, int tooMany)
    {
        Assert.Null(ProblemWith(most));
        Assert.NotNull(ProblemWith(tooMany));

        string? ProblemWith(int answers) => TaskScripts.LetterCheck.ProblemOf(Read<TaskChooseAnswers>(
            $$$"""{"type":"choose_answers","additional_data":{"type":"{{{type}}}"},"data":{"answers":[{{{string.Join(',', Enumerable.Repeat("{}", answers))}}}]}}"""));
    }

    [Fact]
    public void Marked_words_lie_in_their_sentences()
    {
        var task = (TaskMarkWords)Read(EveryTask).GetTaskById(26)!;
        Assert.Equal(("God [so loved] the world. {He gave} his Son. ", "<i>John 3:16</i>"), (task.verse, task.verseNum));
        var spans = new List<(string, int, int)>();
        task.CreateMarkWordsObj(task.verse, false, 9, (word, first, segment, _) => spans.Add((word, first, segment)));
        Assert.Equal([("[so loved", 4, 0), ("{He gave", 26, 1)], spans);

        Assert.Equal("a [b] {c}", Read<TaskMarkWords>("""{"type":"mark_words","data":{"text":"a [ b ] {c }"}}""").verse);
        Assert.Equal(3, Events.Count(e => Equals(e.Properties["key"], "MarkWords verse")));
    }

    [Fact]
    public void A_story_knows_its_moving_pictures()
    {
        var task = (TaskAnimatedStory)Read(EveryTask).GetTaskById(28)!;
        var dog = task.storyImages[0];
        Assert.Equal(("door", 2, 2, "#ffffff55"), (dog.animName, dog.bboxSkelId, dog.animSkelId, dog.textPhCorrectHex));
        Assert.Equal(["a", "b"], task.FramesData[0].frTags);
        Assert.Equal((0, 0), (task.animationsIdMap["dog"], task.visibylityIdMap["v1"]));
        Assert.True(task.isAnimatedStory);

        TaskAnimatedStory.GetSubTaskData(dog.dataArr[0], out string type, out string id, out string group);
        Assert.Equal(("answ", "12", "3"), (type, id, group));
        TaskAnimatedStory.GetSubTaskData("answ", out _, out id, out group);
        Assert.Equal(("", "0"), (id, group));
    }

    [Fact]
    public void The_hand_comes_by_itself_a_few_times_only()
    {
        Features.Init("""{"data":{"hint_show_count":{"default":2,"sort_":0}}}""");
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ => Task.isShowHandOrHintByTaskView("bubble_", true, true)));
        Assert.False(Task.isShowHandOrHintByTaskView("sort_", true, true));
        Task.LoadTasksViews();
        Assert.False(Task.isShowHandOrHintByTaskView("bubble_", true, false));
        Task.ClearTasksViews();
        Assert.True(Task.isShowHandOrHintByTaskView("bubble_", true, false));
    }
}
