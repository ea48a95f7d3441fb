namespace Quendrix.Models.Tasks;

/// <summary>All types of tasks. A new one is a row here and a class.</summary>
public static class TaskTypes
{
    static readonly Dictionary<string, Func<Task>> models = new()
    {
        // Choices and games
        ["choose_answers"] = () => new TaskChooseAnswers(),
        ["classify"] = () => new TaskClassify(),
        ["sort"] = () => new TaskSort(),
        ["match"] = () => new TaskMatch(),
        ["bubble"] = () => new TaskBubble(),
        ["dummy"] = () => new TaskDummy(),
        ["mini_game"] = () => new TaskMiniGame(),
        // Words and letters
        ["crossword"] = () => new TaskCrossword(),
        ["find_words"] = () => new TaskFindWords(),
        ["unjumble"] = () => new TaskUnjumble(),
        ["first_letter"] = () => new TaskFirstLetter(),
        ["write_first_letter"] = () => new TaskWriteFirstLetter(),
        // Verses and texts
        ["memorize_key_verse"] = () => new TaskMemorizeKeyVerse(),
        ["key_phrase"] = () => new TaskKeyPhrase(),
        ["fill_blanks"] = () => new TaskFillBlanks(),
        ["mark_words"] = () => new TaskMarkWords(),
        ["input_text"] = () => new TaskInputText(),
        ["sea_battle"] = () => new TaskSeaBattle(),
        // Stories, media and screens
        ["animated_story"] = () => new TaskAnimatedStory(),
        ["map"] = () => new TaskMap(),
        ["slideshow"] = () => new TaskSlideshow(),
        ["video"] = () => new TaskVideo(),
        ["image"] = () => new TaskImage(),
        ["texts_map"] = () => new TaskTextsMap(),
        ["colorize_image"] = () => new TaskColorizeImage(),
        ["colorize_phrase"] = () => new TaskColorizePhrase(),
        ["draw_image"] = () => new TaskDrawImage(),
        ["animation"] = () => new TaskAnimation(),
        ["audio"] = () => new TaskAudio(),
        ["final_screen"] = () => new TaskFinalScreen(),
        ["error"] = () => new TaskError(),
    };

    static readonly string[] typesWithoutReading = ["animated_story", "colorize_image", "slideshow"];

    public static IEnumerable<string> All => models.Keys;
    public static bool Exists(string type) => models.ContainsKey(type);
    public static Task? Create(string type) => models.TryGetValue(type, out var create) ? create() : null;

    /// <summary>Today's name of a type.</summary>
    public static string Current(string type) => type switch
    {
        "unjumble_letters" => "unjumble",
        "fill_blanks_with_images" => "fill_blanks",
        _ => type,
    };

    /// <summary>A child who can't read can play it.</summary>
    public static bool NeedsNoReading(string type) =>
        typesWithoutReading.Contains(type) || QuendrixController.CantReadTaskTypes.Contains(type);
}
