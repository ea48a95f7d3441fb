using static Quendrix.Models.Results.TaskResult;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;

namespace Quendrix.TaskScripts;

/// <summary>
/// A wrong choice looks like a right one until the check mark is pressed. Who has chosen, and waits for something to happen, is
/// shown that button; but not when a hint has shown another answer since.
/// </summary>
public abstract partial class TaskChooseAnswersScript
{
    const float SecondsToCheckMark = 4;

    float waited;

    bool IsAnsweredByChoosing =>
        task.view is View.Default or View.Images or View.Quiz or View.Opposites or View.Carousel or View.Toggle or View.PositionedButtons;

    bool WaitsForCheckMark => IsAnsweredByChoosing && currStatus != Status.Done
        && selectedAnswCount >= (choiceSingle ? 1 : Math.Max(1, task.minCorrectAnswers))
        && _NavigationBar?.FwdButtonScrt is ButtonS_UI { ButtonType: ButtonTypes.CheckMark, Enabled: true }
        && !(isHandHint && !KeepsHandSteps) && !InputS.IsTouched && !HandHelper.isAnimation && !IsAnyPanelOpen
        && !voiceOverAudio.IsPlaying() && !isAnswerPlaying && !isEncouragePlaying;

    void ShowCheckMarkIfForgotten()
    {
        waited = WaitsForCheckMark ? waited + Clock.Delta : 0;
        if (waited < SecondsToCheckMark) return;
        waited = 0;
        Navigation?.AnimHelperToFwd(0);
    }
}
