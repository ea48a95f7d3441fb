/*
 * Checks the two letter puzzles of a lesson against the letters that they are laid out in, and
 * notes each contradiction at the task's line. CheckCrossword writes the words into one table of
 * cells, so that words that cross have to agree. CheckWordSearch builds a LetterField and looks
 * for each word in it, either by an angled search or, through IsAtItsPlace, from the start and
 * direction that the word states.
 */
using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>Crosswords and word searches that don't work out.</summary>
sealed partial class LessonCheck
{
    void CheckCrossword(TaskCrossword crossword, int line)
    {
        var cells = new Dictionary<(float Column, float Row), char>();
        foreach (var word in crossword.hcwData) Place(word, 1, 0);
        foreach (var word in crossword.vcwData) Place(word, 0, 1);
        CwData[] words = [.. crossword.hcwData, .. crossword.vcwData];
        // A word counts as given away when it is shown or has as many preset letters as letters.
        // All is true for an empty list, so a crossword without words is reported too.
        if (words.Any(word => word.word == "") || words.All(word => word.shown || word.presetLettersIdxs.Length == word.word.Length))
            mistakes.Add(file, line, "The crossword has an empty word, or no word that is left to the child");

        foreach (var word in words.Where(word => word.description == ""))
            mistakes.Add(file, line, $"\"{word.word}\" has no \"description\", the clue that the child reads");
        // A word across and a word down may share a number if they start in the same cell; only
        // different starting cells are a mistake.
        foreach (var same in words.GroupBy(word => word.number).Where(same => same.DistinctBy(word => (word.iCol, word.iRow)).Count() > 1))
            mistakes.Add(file, line, $"The number {same.Key} stands at two places: {string.Join(", ", same.Select(word => word.word))}");

        void Place(CwData word, int right, int down)
        {
            // The offset of the last letter: 5 letters from column 3 end in column 3 + 4 = 7. For
            // an empty word it is -1, and the loop below does nothing.
            int length = word.word.Length - 1;
            if (word.iCol < 1 || word.iRow < 1 || word.iCol + right * length > crossword.width || word.iRow + down * length > crossword.height)
                mistakes.Add(file, line, $"\"{word.word}\" leaves the crossword; its first column and row are 1");
            for (int i = 0; i <= length; i++)
            {
                var cell = (word.iCol + right * i, word.iRow + down * i);
                if (!cells.TryAdd(cell, word.word[i]) && cells[cell] != word.word[i])
                    mistakes.Add(file, line, $"\"{word.word}\" meets another word at column {cell.Item1}, row {cell.Item2} with another letter");
            }
        }
    }

    void CheckWordSearch(TaskFindWords grid, int line)
    {
        var field = new LetterField(grid.letters, grid.fieldRowNum);
        if (field.Cells.Length != grid.fieldRowNum * grid.fieldColNum || grid.letters != grid.letters.ToUpperS())
            mistakes.Add(file, line, "The \"letters\" have to be capitals, and as many as the \"geometry\" has cells");
        // What stands before the first '[' is dropped: "Find [ARK] and [DOVE]" gives ARK and DOVE,
        // to be compared in this order.
        var bracketed = grid.wordsDescription.Split('[').Skip(1).Select(part => part.Split(']')[0]);
        if (grid.words is [] || !bracketed.SequenceEqual(grid.words.Select(word => word.word)))
            mistakes.Add(file, line, "The words in brackets in \"words_description\" are not the \"words\", or in another order");
        foreach (var word in grid.words)
        {
            // The letters hold no apostrophes to find: "DON'T" is looked up as DONT, though the
            // comparison above keeps the sign.
            string letters = word.word.Replace("'", "");
            if (grid.view == TaskFindWords.View.FindWordsAngled)
            {
                if (field.FindAngled(letters) is null) mistakes.Add(file, line, $"\"{word.word}\" is not in the letters along rows and columns");
            }
            else if (!IsAtItsPlace(field, word, letters))
                mistakes.Add(file, line,
                    $"\"{word.word}\" is not in the letters at row {word.posRow}, column {word.posCol}, direction {word.direction}");
        }
    }

    static bool IsAtItsPlace(LetterField field, FwWord word, string letters)
    {
        // The direction is read by the letters of its name: NW has a W and an N, so both steps are
        // -1, while E gives 1 and 0.
        string way = $"{word.direction}";
        // The lesson counts columns and rows from 1, the field from 0. A negative start means that
        // the word is not at its place.
        int start = field.CellAt(word.posCol - 1, word.posRow - 1);
        return start >= 0 && field.Read(field.Line(start, Step('W', 'E'), Step('N', 'S'), Math.Max(0, letters.Length - 1))) == letters;

        int Step(char back, char ahead) => way.Contains(back) ? -1 : way.Contains(ahead) ? 1 : 0;
    }
}
