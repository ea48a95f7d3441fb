using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>
/// For screens that end without an answer: the hand shows the arrow when all was seen or heard, and whenever the child has rested.
/// </summary>
sealed class ArrowReminder
{
    const float LookSeconds = 1.5f, RestSeconds = 10;

    bool hasShownEnd;
    float rested;

    /// <summary>Called each frame while the hand may come.</summary>
    /// <param name="isEnd">The task has nothing more to show or say.</param>
    public void Update(bool isEnd)
    {
        if (_NavigationBar is not { } bar || !bar.IsFwdButtonEnabled() || InputS.IsTouched || HandHelper.isAnimation)
        {
            rested = 0;
            return;
        }
        rested += Clock.Delta;
        if (rested < (isEnd && !hasShownEnd ? LookSeconds : RestSeconds)) return;
        (hasShownEnd, rested) = (isEnd, 0);
        _LessonNavigation?.AnimHelperToFwd(0);
    }
}
