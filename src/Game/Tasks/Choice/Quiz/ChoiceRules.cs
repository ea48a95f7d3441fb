using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>When the picked answers solve a quiz.</summary>
public static class ChoiceRules
{
    /// <param name="picked">How many answers are picked.</param>
    /// <param name="correct">How many of those are correct.</param>
    public static bool IsSolved(TaskChooseAnswers task, int picked, int correct)
    {
        if (task.choice == TaskChooseAnswers.Choice.Single) return correct > 0;
        return picked >= task.minCorrectAnswers && task.answType switch
        {
            Task.AnswType.MultiOnlyCorrect => picked == correct,
            Task.AnswType.MultyLimitCorrect => picked == correct && correct <= task.maxCorrectAnswers,
            Task.AnswType.MultiAnyCorrect => correct > 0 || task.minCorrectAnswers < 1,
            _ => true,
        };
    }
}
