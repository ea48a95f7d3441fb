namespace Quendrix.TaskBehaviours;

/// <summary>One behaviour for each type of task. They add nothing, so a new type needs none: it gets the last one.</summary>
public partial class TaskBehaviour
{
    static TaskBehaviour OfType(string type) => type switch
    {
        "animated_story" => new TaskAnimatedStoryBehaviour(),
        "bubble" => new TaskBubbleBehaviour(),
        "choose_answers" => new TaskChooseAnswersBehaviour(),
        "classify" => new TaskClassifyBehaviour(),
        "colorize_image" => new TaskColorizeImageBehaviour(),
        "crossword" => new TaskCrosswordBehaviour(),
        "dummy" => new TaskDummyBehaviour(),
        "fill_blanks" => new TaskFillBlanksBehaviour(),
        "find_words" => new TaskFindWordsBehaviour(),
        "first_letter" => new TaskFirstLetterBehaviour(),
        "image" => new TaskImageBehaviour(),
        "input_text" => new TaskInputTextBehaviour(),
        "key_phrase" => new TaskKeyPhraseBehaviour(),
        "map" => new TaskMapBehaviour(),
        "mark_words" => new TaskMarkWordsBehaviour(),
        "match" => new TaskMatchBehaviour(),
        "memorize_key_verse" => new TaskMemorizeKeyVerseBehaviour(),
        "mini_game" => new TaskMiniGameBehaviour(),
        "slideshow" => new TaskSlideshowBehaviour(),
        "sort" => new TaskSortBehaviour(),
        "texts_map" => new TaskTextsMapBehaviour(),
        "unjumble" => new TaskUnjumbleBehaviour(),
        "video" => new TaskVideoBehaviour(),
        "write_first_letter" => new TaskWriteFirstLetterBehaviour(),
        "animation" => new TaskAnimationBehaviour(),
        "audio" => new TaskAudioBehaviour(),
        "colorize_phrase" => new TaskColorizePhraseBehaviour(),
        "draw_image" => new TaskDrawImageBehaviour(),
        _ => new TaskErrorBehaviour(),
    };
}

public sealed class TaskAnimatedStoryBehaviour : TaskBehaviour;
public sealed class TaskBubbleBehaviour : TaskBehaviour;
public sealed class TaskChooseAnswersBehaviour : TaskBehaviour;
public sealed class TaskClassifyBehaviour : TaskBehaviour;
public sealed class TaskColorizeImageBehaviour : TaskBehaviour;
public sealed class TaskCrosswordBehaviour : TaskBehaviour;
public sealed class TaskDummyBehaviour : TaskBehaviour;
public sealed class TaskFillBlanksBehaviour : TaskBehaviour;
public sealed class TaskFindWordsBehaviour : TaskBehaviour;
public sealed class TaskFirstLetterBehaviour : TaskBehaviour;
public sealed class TaskImageBehaviour : TaskBehaviour;
public sealed class TaskInputTextBehaviour : TaskBehaviour;
public sealed class TaskKeyPhraseBehaviour : TaskBehaviour;
public sealed class TaskMapBehaviour : TaskBehaviour;
public sealed class TaskMarkWordsBehaviour : TaskBehaviour;
public sealed class TaskMatchBehaviour : TaskBehaviour;
public sealed class TaskMemorizeKeyVerseBehaviour : TaskBehaviour;
public sealed class TaskMiniGameBehaviour : TaskBehaviour;
public sealed class TaskSlideshowBehaviour : TaskBehaviour;
public sealed class TaskSortBehaviour : TaskBehaviour;
public sealed class TaskTextsMapBehaviour : TaskBehaviour;
public sealed class TaskUnjumbleBehaviour : TaskBehaviour;
public sealed class TaskVideoBehaviour : TaskBehaviour;
public sealed class TaskWriteFirstLetterBehaviour : TaskBehaviour;
public sealed class TaskErrorBehaviour : TaskBehaviour;

public sealed class TaskAnimationBehaviour : TaskWebViewBehaviour;
public sealed class TaskAudioBehaviour : TaskWebViewBehaviour;
public sealed class TaskColorizePhraseBehaviour : TaskWebViewBehaviour;
public sealed class TaskDrawImageBehaviour : TaskWebViewBehaviour;
