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

    /// <summary>The screen has no row of stars for the answers.</summary>
    protected virtual bool HidesAnswerStars => false;

    /// <summary>
    /// After an answer the forward button becomes a check mark, with which the child asks whether all is right. A solved task
    /// ends without it. A screen may have set it itself.
    /// </summary>
    protected virtual bool WantsCheckMark => isShowCheckMarkButton;

    /// <summary>Seconds from the last answer to the done panel.</summary>
    protected virtual float PraiseDelay => donePanelShowDelayDef;

    public void SetVisibilityAnswerItems()
    {
        isAnswerItemsHidden = AnswerStarsCount <= 1 || answType == AnswType.MultiAnyCorrect || HidesAnswerStars;
        isShowCheckMarkButton = WantsCheckMark;
        donePanelShowDelayDef = PraiseDelay;
    }
}
