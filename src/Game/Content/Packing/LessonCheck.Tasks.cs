/*
 * Looks for contradictions inside one task that was read without complaint: in its sorting,
 * answers, key verse, crossword or word search. Check asks SortingMistake first and then chooses a
 * case by the kind of task, which reports by itself or calls CheckCrossword, IsInBible or
 * IsInGrid. Findings go to the shared mistakes with the line that the caller gives for the task.
 */
using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>What can be wrong in a task though the game reads it well.</summary>
sealed partial class LessonCheck
{
    void Check(Task task, int line)
    {
        if (SortingMistake(task) is { } mistake) mistakes.Add(file, line, mistake);
        // Only the first case that fits runs. A single choice without a correct answer is reported
        // as that, and not again for its count or its areas.
        switch (task)
        {
            case TaskChooseAnswers { choice: TaskChooseAnswers.Choice.Single } quiz when !quiz.answers.Any(answer => answer.isCorrect):
                mistakes.Add(file, line, "No answer is correct");
                break;
            // No answers at all is asked for separately: with a minimum of 0, the count alone
            // would pass, as 0 < 0 is false.
            case TaskChooseAnswers { view: TaskChooseAnswers.View.Default or TaskChooseAnswers.View.Quiz } quiz
                when quiz.answers is [] || quiz.answers.Count(answer => answer.isCorrect) < quiz.minCorrectAnswers:
                mistakes.Add(file, line, "There are fewer correct answers than \"min_correct_answers\" asks for, or no answers at all");
                break;
            // An empty list of areas fits this pattern too, as it has no first one named "blank".
            case TaskChooseAnswers { view: TaskChooseAnswers.View.Quiz, areas: not [{ name: "blank" }, ..] }:
                mistakes.Add(file, line, "The first of the \"areas\" of a quiz against the clock has to be \"blank\"");
                break;
            case TaskUnjumble unjumble when TaskScripts.UnjumbleCheck.ProblemOf(unjumble) is { } problem:
                mistakes.Add(file, line, problem);
                break;
            case TaskMemorizeKeyVerse { verse: var verse } when !IsInBible(verse):
                mistakes.Add(file, line, $"\"{verse}\" is not among the lesson's verses, word for word");
                break;
            case TaskCrossword crossword:
                CheckCrossword(crossword, line);
                break;
            case TaskFindWords { view: TaskFindWords.View.FindWords } grid:
                if (!BracketedWords(grid.wordsDescription).SequenceEqual(grid.words.Select(word => word.word)))
                    mistakes.Add(file, line, "The words in brackets in \"words_description\" are not the \"words\", or in another order");
                foreach (var word in grid.words.Where(word => !IsInGrid(grid, word)))
                    mistakes.Add(file, line, $"\"{word.word}\" is not in the letters at row {word.posRow}, column {word.posCol}, direction {word.direction}");
                break;
        }
    }

    // What is in brackets is the reference.
    bool IsInBible(string verse)
    {
        // Removes the first pair of brackets with its content: "Jesus wept. [John 11:35]" becomes
        // "Jesus wept. ". If the ']' comes before the '[', the verse stays whole.
        int start = verse.IndexOf('['), end = verse.IndexOf(']');
        if (start >= 0 && end > start) verse = verse.Remove(start, end - start + 1);
        // Only letters are compared, so spaces, digits and punctuation may differ, but capitals
        // may not. A part of a known verse is enough. A verse without letters has to be refused
        // first, because any text contains the empty string.
        return Letters(verse) != "" && lesson.keyVerses.Concat(lesson.bibleTexts ?? []).Any(known => Letters(known.text).Contains(Letters(verse)));

        static string Letters(string text) => string.Concat(text.Where(char.IsLetter));
    }

    static IEnumerable<string> BracketedWords(string text) => text.Split('[').Skip(1).Select(part => part.Split(']')[0]);

    void CheckCrossword(TaskCrossword crossword, int line)
    {
        // Filled by the words across and then those down, so a clash between the two is reported
        // for the word down.
        var cells = new Dictionary<(float Column, float Row), char>();
        foreach (var word in crossword.hcwData) Place(word, 1, 0);
        foreach (var word in crossword.vcwData) Place(word, 0, 1);

        void Place(CwData word, int right, int down)
        {
            // One less than the word's length, as the first letter stands on the starting cell: 4
            // letters down from row 2 end in row 5.
            int length = word.word.Length - 1;
            if (word.iCol < 1 || word.iRow < 1 || word.iCol + right * length > crossword.width || word.iRow + down * length > crossword.height)
                mistakes.Add(file, line, $"\"{word.word}\" leaves the crossword; its first column and row are 1");
            for (int i = 0; i <= length; i++)
            {
                var cell = (word.iCol + right * i, word.iRow + down * i);
                // The letter that came first stays in the cell, and later words are measured
                // against it.
                if (!cells.TryAdd(cell, word.word[i]) && cells[cell] != word.word[i])
                    mistakes.Add(file, line, $"\"{word.word}\" meets another word at column {cell.Item1}, row {cell.Item2} with another letter");
            }
        }
    }

    static bool IsInGrid(TaskFindWords grid, FwWord word)
    {
        // Rows count downwards, so north is -1. A direction that is not listed is taken as
        // south-east.
        var (right, down) = word.direction switch
        {
            FwWord.Direction.N => (0, -1),
            FwWord.Direction.S => (0, 1),
            FwWord.Direction.W => (-1, 0),
            FwWord.Direction.E => (1, 0),
            FwWord.Direction.NW => (-1, -1),
            FwWord.Direction.NE => (1, -1),
            FwWord.Direction.SW => (-1, 1),
            _ => (1, 1),
        };
        for (int i = 0; i < word.word.Length; i++)
        {
            // The letters are one string, row after row. With 10 columns, column 3 of row 2
            // becomes column 2, row 1 and so index 12.
            int column = word.posCol - 1 + right * i, row = word.posRow - 1 + down * i;
            // Without this test a word that runs over the right edge would go on in the next row.
            if (column < 0 || row < 0 || column >= grid.fieldColNum || row >= grid.fieldRowNum) return false;
            // If there are fewer letters than cells, the default '\0' makes the word fail instead
            // of an exception.
            if (grid.letters.ElementAtOrDefault(row * grid.fieldColNum + column) != word.word[i]) return false;
        }
        return true;
    }
}
