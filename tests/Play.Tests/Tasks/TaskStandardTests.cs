namespace Quendrix.Tests;

/// <summary>What holds for every task screen. The variable TASKS ("12,13") runs only these rows.</summary>
public partial class TaskStandardTests : PlayedTask
{
    /// <summary>One task of the sampler for each view.</summary>
    static readonly View[] views =
    [
        // Quizzes
        new(1, "choose_answers default"),
        new(4, "choose_answers quiz"),
        new(2, "choose_answers images"),
        new(11, "choose_answers round images"),
        new(261, "choose_answers figures"),
        new(9, "choose_answers toggle"),
        new(6, "choose_answers opposites"),
        new(3, "choose_answers sort"),
        new(23, "sort"),
        new(5, "choose_answers positioned_buttons"),
        new(12, "choose_answers drop"),
        new(10, "choose_answers image_pairs", KeepsAnswers: false),
        new(262, "choose_answers image_pairs with words", KeepsAnswers: false),
        new(7, "choose_answers carousel"),
        new(8, "choose_answers carousel_3d"),

        // Sorting, matching and games
        new(25, "match stickers"),
        new(26, "match images"),
        new(27, "match puzzle"),
        new(21, "classify"),
        new(121, "classify pictures"),
        new(122, "classify scrolling"),
        new(22, "classify smileys"),
        new(13, "choose_answers snake", KeepsAnswers: false),

        // Words and letters
        new(28, "crossword"),
        new(281, "crossword with turning tiles and the real keyboard"),
        new(29, "find_words"),
        new(30, "find_words angled"),
        new(31, "find_words reveal_text"),
        new(282, "find_words reveal_text vertical"),
        new(33, "unjumble letters"),
        new(34, "unjumble words"),
        new(35, "unjumble images"),
        new(36, "unjumble traffic"),
        new(37, "unjumble codelock"),
        new(38, "unjumble jigsaw"),

        // Verses and texts
        new(41, "memorize_key_verse default"),
        new(42, "memorize_key_verse sea_battle"),
        new(43, "memorize_key_verse arrows"),
        new(44, "memorize_key_verse gems"),
        new(50, "input_text", NeedsContent: false),
        new(46, "fill_blanks pictures"),
        new(341, "fill_blanks words"),
        new(47, "fill_blanks text_reader read aloud", KeepsAnswers: false, HasPraise: false),
        new(342, "fill_blanks text_reader"),
        new(48, "mark_words"),
        new(343, "mark_words with a wheel"),
        new(344, "mark_words strike_out"),
        new(49, "mark_words colorize"),
        new(39, "first_letter"),
        new(24, "match letters"),
        new(68, "texts_map", NeedsContent: false),

        // Stories, slides and films
        new(54, "animated_story"),
        new(53, "animated_story anim_story"),
        new(63, "animated_story map"),
        new(64, "map"),
        new(65, "slideshow", HasPraise: false),
        new(651, "slideshow with a figure", HasPraise: false),
        new(66, "video", NeedsContent: false),
        new(671, "image"),
        new(75, "bubble"),

        // Painting
        new(69, "colorize_image default"),
        new(142, "colorize_image drawing"),
        new(70, "colorize_image dot by dot"),
        new(141, "colorize_image draw_by_dots"),

        // Chat and the mini world. A chat posts its title and its open question anew at each visit; ChatTaskTests checks the rest.
        new(14, "choose_answers chat"),
        new(32, "find_words chat", KeepsAnswers: false),
        new(51, "input_text chat", KeepsAnswers: false, NeedsContent: false),
        new(77, "mini_game"),
    ];

    /// <param name="KeepsAnswers">False for a game that begins anew at each visit.</param>
    /// <param name="NeedsContent">False for a view that can be finished although the task gives it no data.</param>
    /// <param name="HasPraise">False for a view that is only looked at.</param>
    sealed record View(int TaskId, string Name, bool KeepsAnswers = true, bool NeedsContent = true, bool HasPraise = true);

    public static TheoryData<int, string> Views => [.. views.Where(IsChosen).Select(view => (view.TaskId, view.Name))];

    static bool IsChosen(View view) => Environment.GetEnvironmentVariable("TASKS")?.Split(',').Contains($"{view.TaskId}") ?? true;

    static View Row(int taskId) => views.Single(row => row.TaskId == taskId);

    [Fact]
    public void Each_view_of_the_sampler_has_a_row()
    {
        OpenTask(views[0].TaskId);
        var tasks = TaskModel.lesson.tasks!.Where(TaskScreens.HasScreen).ToLookup(task => task.TaskTypeView, task => task.taskId);
        Assert.Empty(tasks.Where(ids => !ids.Intersect(views.Select(view => view.TaskId)).Any()).Select(ids => $"{ids.Key} {ids.First()}"));
    }
}
