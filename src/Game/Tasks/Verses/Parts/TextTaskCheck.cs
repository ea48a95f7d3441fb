using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Tells an author why a task with blanks, marks or first letters can't be played.</summary>
public static class TextTaskCheck
{
    /// <summary>Null for a task that can be played, or is of another kind.</summary>
    public static string? ProblemOf(Task task) => task switch
    {
        TaskFillBlanks { textReader: true } reader => reader.text.Trim() == "" ? "There is no \"text\" to read" : null,
        TaskFillBlanks blanks => new BlankRules(blanks.text, blanks.fbImages) switch
        {
            { Blanks: [] } => "The \"text\" has no [blank]",
            { Unanswerable: { } blank } => $"No \"word\" among the \"images\" fits the blank [{blank.correctText}]",
            _ => null,
        },
        TaskMarkWords marks when !VersePart.Of(marks).Exists(part => part.IsPassage) => "The \"text\" has no [passage] to mark",
        TaskMarkWords { view: TaskMarkWords.View.Default } marks
            when TaskMarkWordsScript.CountModeOf(marks) == TaskMarkWordsScript.CountMode.ask && WorkAreas(task) < 2 =>
            "The counting wheel needs a second \"work\" area; without a wheel the \"mode\" is \"no_count\"",
        TaskFirstLetter spelled when !spelled.flChars.Any(c => c.kind == FlChar.Kind.Letter) => "There is no letter in \"chars\"",
        _ => null,
    };

    /// <summary>A task without areas gets two.</summary>
    static int WorkAreas(Task task) => task.areas is [] ? 2 : task.areas.Count(area => area.areaType == Task.AreaType.Work);
}
