using Quendrix.TaskScripts;

namespace Quendrix;

/// <summary>
/// A solved task goes on by itself when nobody touches it, and a touch begins that wait anew. A child may go on painting,
/// drawing or writing as long as it likes: there the hand only shows the arrow after a rest.
/// </summary>
/// <param name="screen">A solved screen that was told to go forward by itself.</param>
sealed class UntouchedTask(TaskScript screen)
{
    const float SecondsToHand = 20;

    readonly bool isOpenEnded = screen.currentTask is { AutoForwardWhenDone: false, type: "colorize_image" or "input_text" };
    bool wasHeldUp;
    float rested;

    /// <summary>A touch doesn't hold up the quick step that the task itself asks for.</summary>
    bool IsHeldUp => screen.IsPaused || screen.IsPlayingAgain || screen.currentTask is { AutoForwardWhenDone: false }
        && (InputS.IsTouched || BibleHintPanel.IsInstance && !BibleHintPanel.Instance.IsPanelHidden);

    public void Update()
    {
        if (!screen || screen.isLeavingTask) return;
        if (IsHeldUp)
        {
            screen.StopForwardNextTask();
            (wasHeldUp, rested) = (true, 0);
        }
        else if (wasHeldUp && !isOpenEnded)
        {
            wasHeldUp = false;
            screen.TryForwardNextTask();
        }
        else if (wasHeldUp && (rested += Clock.Delta) >= SecondsToHand)
        {
            rested = 0;
            QuendrixController._LessonNavigation?.AnimHelperToFwd(0);
        }
    }
}
