using Quendrix.Models.Tasks;
using View = Quendrix.Models.Tasks.TaskChooseAnswers.View;
using VerseView = Quendrix.Models.Tasks.TaskMemorizeKeyVerse.View;

namespace Quendrix.TaskScripts;

/// <summary>
/// Boards of letters take as many as a child can still see. With more they would keep the game busy for minutes: the packer
/// refuses such a task, and its screen takes the error exit.
/// </summary>
public static class LetterCheck
{
    /// <summary>A verse scrolls.</summary>
    const int MostInVerse = 3000;

    /// <summary>A text to mark scrolls too. The longest psalm has 13,000.</summary>
    const int MostToMark = 20_000;

    const int MostOnBoard = 1000, MostOnGrid = 2500, LongestWord = 100;

    /// <summary>The board grows with its longest word, in both directions.</summary>
    const int LongestOnBoard = 70;

    /// <summary>Null for a task that can be shown.</summary>
    public static string? ProblemOf(Task task) => task switch
    {
        TaskChooseAnswers choice when choice.answers.Length > MostAnswersOf(choice.view) =>
            $"The screen can show {MostAnswersOf(choice.view)} answers, not {choice.answers.Length}",
        TaskMemorizeKeyVerse { view: VerseView.Phrase or VerseView.Seabattle } verse => ProblemOf(verse.verse, MostOnBoard, LongestOnBoard),
        TaskMemorizeKeyVerse verse => ProblemOf(verse.verse, MostInVerse),
        TaskMarkWords text => ProblemOf(text.verse, MostToMark),
        TaskUnjumble { view: TaskUnjumble.View.Jigsaw } => null,
        TaskUnjumble { view: TaskUnjumble.View.Words } verse => ProblemOf(verse.text, MostInVerse),
        TaskUnjumble mixed => ProblemOf(string.Join(' ', [mixed.text, .. mixed.words, .. mixed.fbImages.Select(image => image.word)]),
            MostOnBoard, LongestWord),
        TaskFindWords { view: not TaskFindWords.View.Chat } grid when (long)grid.fieldRowNum * grid.fieldColNum > MostOnGrid =>
            $"The screen can show {MostOnGrid} letters, not {grid.fieldRowNum} rows of {grid.fieldColNum}",
        _ => null,
    };

    /// <summary>The lists of all songs, stories, films and stickers grow with the lessons.</summary>
    static int MostAnswersOf(View view) => view is View.Music or View.AudioStory or View.Video or View.Stickers ? 1000 : 300;

    static string? ProblemOf(string text, int most, int longestWord = int.MaxValue)
    {
        if (text.Length > most) return $"The screen can show {most} letters, not {text.Length}";
        int longest = text.Split((char[]?)null).Max(word => word.Count(char.IsLetterOrDigit));
        return longest > longestWord ? $"The screen can show words of {longestWord} letters, not of {longest}" : null;
    }
}
