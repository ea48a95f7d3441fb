namespace Quendrix.Models.Tasks;

/// <summary>Whether a task counts, how many stars its answers give, and what its screen shows of them.</summary>
public partial class Task
{
    const int answCountMax = 20;

    int answerStarsCount = 1;

    /// <summary>At most twenty; the coefficient tells how many answers one star then stands for.</summary>
    public int AnswerStarsCount
    {
        get => answerStarsCount;
        set
        {
            answerStarsCount = Math.Min(value, answCountMax);
            AnswCountCoef = value > answCountMax ? (float)value / answCountMax : 1;
        }
    }

    public float AnswCountCoef { get; private set; } = 1;

    public bool IsNeedToResolve => needsResolve || AnswerStarsCount > 0;

    public bool isNeedCheckResult => isVisible && Counts;
    /// <summary>Counts, or would if the child could read.</summary>
    public bool isInvisibleInCantReadMode => (isVisible || isHiddenByCantRead) && Counts;
    bool Counts => !isOptional && HasResult && !isResultHidden && (belongsToGroupId == -1 || belongsToGroupId == taskId);

    public bool HasStar => isNeedCheckResult && isHasThumbnail;
    public bool HasStarWithCantReadInvisible => isInvisibleInCantReadMode && points > 0;

    /// <summary>The places of the tasks with a star in the lesson that is open.</summary>
    public static int[] GetTaskHasStarIdxs(bool withCantReadHidden)
    {
        var tasks = QuendrixController._LessonScene?.lesson?.tasks ?? [];
        return [.. Enumerable.Range(0, tasks.Length)
            .Where(i => withCantReadHidden ? tasks[i].HasStarWithCantReadInvisible : tasks[i].HasStar)];
    }

    public bool isAnswerItemsHidden, isShowCheckMarkButton;
    /// <summary>In seconds.</summary>
    public float donePanelShowDelayDef = 0.9f;

    public void SetVisibilityAnswerItems()
    {
        bool isMemorize = type.Contains("memorize");
        isAnswerItemsHidden = AnswerStarsCount <= 1 || answType == AnswType.MultiAnyCorrect || isMemorize
            || TaskTypeView == "choose_answers_toggle"
            || type is "slideshow" or "unjumble" or "fill_blanks" or "first_letter" or "match" or "find_words" or "classify" or "crossword";

        bool finalize = AppConfig.forceFinalizingTask;
        isShowCheckMarkButton = type switch
        {
            _ when TaskTypeView == "animated_story_map" => true,
            "mark_words" or "mini_game" => true,
            "colorize_image" => viewStr == "default",
            "match" => finalize || viewStr is "stickers" or "images",
            "choose_answers" => finalize || viewStr is not ("sort" or "snake" or "drop"),
            "classify" or "input_text" or "unjumble" or "crossword" or "fill_blanks" or "find_words" or "first_letter" => finalize,
            _ => isMemorize ? finalize : isShowCheckMarkButton,
        };

        donePanelShowDelayDef = type switch
        {
            "choose_answers" => answType switch { AnswType.MultyLimitCorrect => 10, AnswType.MultiAnyCorrect => 7, _ => 3 },
            "classify" or "input_text" => 1.5f,
            "mark_words" => 3,
            _ when isMemorize => 1.5f,
            _ when TaskTypeView == "unjumble_words" => 1.6f,
            _ => donePanelShowDelayDef,
        };
    }
}
