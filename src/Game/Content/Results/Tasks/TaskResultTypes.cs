namespace Quendrix.Models.Results;

/// <summary>Which class reads a stored result. A new type of task with answers of its own is a row here.</summary>
public static class TaskResultTypes
{
    static readonly Dictionary<string, Func<TaskResult>> results = new()
    {
        ["animated_story"] = () => new TaskAnimatedStoryResult(),
        ["bubble"] = () => new TaskBubbleResult(),
        ["chat"] = () => new TaskChatResult(),
        ["choose_answers"] = () => new TaskChooseAnswersResult(),
        ["classify"] = () => new TaskClassifyResult(),
        ["colorize_image"] = () => new TaskColorizeImageResult(),
        ["crossword"] = () => new TaskCrosswordResult(),
        ["dummy"] = () => new TaskDummyResult(),
        ["fill_blanks"] = () => new TaskFillBlanksResult(),
        ["find_words"] = () => new TaskFindWordsResult(),
        ["first_letter"] = () => new TaskFirstLetterResult(),
        ["image"] = () => new TaskImageResult(),
        ["input_text"] = () => new TaskInputTextResult(),
        ["map"] = () => new TaskMapResult(),
        ["mark_words"] = () => new TaskMarkWordsResult(),
        ["match"] = () => new TaskMatchResult(),
        ["memorize_key_verse"] = () => new TaskMemorizeKeyVerseResult(),
        ["mini_game"] = () => new TaskMiniGameResult(),
        ["slideshow"] = () => new TaskSlideshowResult(),
        ["sort"] = () => new TaskSortResult(),
        ["texts_map"] = () => new TaskTextsMapResult(),
        ["unjumble"] = () => new TaskUnjumbleResult(),
        ["video"] = () => new TaskVideoResult(),
    };

    /// <summary>A type without a class gets the plain result, which keeps that the task is done.</summary>
    public static TaskResult Create(string type, string viewType) =>
        results.TryGetValue(viewType == "chat" ? "chat" : type, out var create) ? create() : new();
}
