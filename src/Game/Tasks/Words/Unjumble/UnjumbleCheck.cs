/*
 * Decides whether an unjumble task can be played and names the first obstacle found. ProblemOf
 * checks the number of work areas first and, only if that is enough, what the task's view needs.
 * UnjumbleScript asks it before it loads the areas, so the scripts of the views can rely on these
 * conditions.
 */
using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskUnjumble.View;

namespace Quendrix.TaskScripts;

/// <summary>Finds what keeps an unjumble task from being played. The packer refuses such a task, and its screen takes the error exit.</summary>
public static class UnjumbleCheck
{
    /// <summary>Null for a task that can be played.</summary>
    public static string? ProblemOf(TaskUnjumble task) => AreasProblem(task) ?? task.view switch
    {
        View.Words => new JumbledVerse(task.text).Order.All(word => word.IsGiven) ? "The \"text\" has no words to put in order" : null,
        View.Traffic => TrafficProblem(task),
        View.Codelock => new LockPuzzle(task).Problem,
        View.Jigsaw => task.imagePath == "" && task.areas.All(area => area.areaImagePath == "") ? "A jigsaw needs a \"jigsaw_image\"" : null,
        View.Images when task.fbImages.Any(image => image.word == "") => "Each of the \"images\" needs a \"word\"",
        _ => TaskUnjumbleLettersScript.ReadWords(task).SelectMany(line => line).All(word => word.IsGiven)
            ? "There is no word to put in order" : null,
    };

    static string? AreasProblem(TaskUnjumble task)
    {
        int needed = task.view is View.Codelock or View.Jigsaw ? 2 : 1;
        return AreaPlan.InUnits(task).Count(area => area.areaType == Task.AreaType.Work) < needed
            ? $"The \"areas\" need {needed} named \"work\"" : null;
    }

    static string? TrafficProblem(TaskUnjumble task)
    {
        // Comes first because All is true for an empty list: without groups the next test would
        // blame missing brackets.
        if (task.wordGroups is [] || task.wordGroups.Any(group => group.words is []))
            return "Each of the \"word_groups\" needs a line of the \"text\"";
        // One mixed word in any group is enough to pass.
        if (task.wordGroups.All(group => group.wordsUnjuble.All(mixed => mixed == ""))) return "No word of the \"text\" is in brackets";
        return task.taskObjects.OfType<TEventObjectSkel>().Any() ? null : "The \"objects\" hold no figure";
    }
}
