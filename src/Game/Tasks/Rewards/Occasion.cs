using Quendrix.Models.Tasks;
using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>What an encouragement is about, with the tag that its sentences carry in the new and in the old form.</summary>
sealed record Occasion(string Tag, string OldTag)
{
    const float NearEndPercent = 75, ColouredPercent = 80;

    public static Occasion AnyAnswer => new("[any_answer]", "[ans]");
    static Occasion GoodStart => new("[need_answer]", "[ann]");
    public static Occasion Usual(bool isSad) => isSad ? new("[n_done]", "[sad]") : new("[done]", "[scs]");

    public static Occasion Of(bool isSad, TaskScript screen)
    {
        var (task, percent) = (screen.CurrentTask!, DonePercent());
        // In a finished lesson, too, a wrong answer to an extra task is no reason to praise.
        bool isLessonDone = percent >= 100 && !(_LessonNavigation && _LessonNavigation.isNextPostrollLastAndNotViewed());
        if (isLessonDone && !isSad) return new("[done-lesson]", "[don]");
        return task switch
        {
            // Not a map, on which the child searches, and may fail though the story is over.
            { isAnimatedStory: true } or { type: "slideshow" } => isSad ? new("[n_done-movie]", "[sad][mc]") : new("[done-movie]", "[mov]"),
            TaskChooseAnswers { choice: TaskChooseAnswers.Choice.Multiple, allAnswersCorrect: false } quiz
                when isSad && screen.SelectedAnswCount >= 1 && screen.SelectedAnswCount < quiz.minCorrectAnswers
                && screen is not TaskChooseAnswersScript { HasWrongPick: true } => GoodStart,
            // No feeling is wrong, and no colour of a letter; one is still missing.
            TaskClassify { view: TaskClassify.View.Smileys } or TaskMarkWords { view: TaskMarkWords.View.Colorize } when isSad => GoodStart,
            _ when isSad && (screen.IsWellBegun || screen.SelectedAnswCount >= 1 && KeepsOnlyRightAnswers(task)) => GoodStart,
            // Nor is a prayer or a picture; content without such sentences has the usual ones.
            TaskInputText when isSad => new("[n_done-text]", "[sad]"),
            TaskColorizeImage when isSad => new("[n_done-colorize]", "[sad]"),
            _ when isSad => Usual(isSad),
            TaskColorizeImage when screen.completionInPercent >= ColouredPercent => new("[done-colorize]", "[col]"),
            // What was painted, written or felt can't be right. What was written may even be sad or unkind: then no praise fits.
            TaskInputText => AnyAnswer,
            TaskColorizeImage when percent < NearEndPercent => new("[praise]", "[scs]"),
            TaskClassify { view: TaskClassify.View.Smileys } when percent < NearEndPercent => AnyAnswer,
            _ when percent >= NearEndPercent => new("[near_end]", "[end]"),
            TaskChooseAnswers { allAnswersCorrect: true } => AnyAnswer,
            _ => Usual(isSad),
        };
    }

    /// <summary>In these games nothing wrong is counted or stays: who has found something is on the way.</summary>
    static bool KeepsOnlyRightAnswers(Task task) => task
        is TaskFindWords or TaskCrossword or TaskUnjumble or TaskFirstLetter or TaskMemorizeKeyVerse or TaskClassify
        or TaskMatch { view: "puzzle" } or TaskChooseAnswers { view: TaskChooseAnswers.View.ImagePairs }
        or TaskFillBlanks { TakesOnlyRightAnswers: true };

    static float DonePercent() => _LessonScene && _LessonScene.DoneTasksCount(out int all) is var done && all > 0 ? 100f * done / all : 0;
}
