using Quendrix.Models.Tasks;

namespace Quendrix.Packing;

/// <summary>Crosswords, word searches and words to read from pictures that don't work out.</summary>
sealed partial class LessonCheck
{
    static readonly string[] directions = [.. Enum.GetNames<FwWord.Direction>().Select(name => name.ToLowerInvariant())];

    void CheckCrossword(TaskCrossword crossword, int line)
    {
        var cells = new Dictionary<(float Column, float Row), char>();
        foreach (var word in crossword.hcwData) Place(word, 1, 0);
        foreach (var word in crossword.vcwData) Place(word, 0, 1);
        CwData[] words = [.. crossword.hcwData, .. crossword.vcwData];
        if (words.Any(word => word.word == "") || words.All(word => word.shown || word.presetLettersIdxs.Length == word.word.Length))
            mistakes.Add(file, line, "The crossword has an empty word, or no word that is left to the child");

        foreach (var word in words.Where(word => word.description == ""))
            mistakes.Add(file, line, $"\"{word.word}\" has no \"description\", the clue that the child reads");
        foreach (var same in words.GroupBy(word => word.number).Where(same => same.DistinctBy(word => (word.iCol, word.iRow)).Count() > 1))
            mistakes.Add(file, line, $"The number {same.Key} stands at two places: {string.Join(", ", same.Select(word => word.word))}");

        void Place(CwData word, int right, int down)
        {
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

    void CheckWordSearch(TaskFindWords grid, Json words, int line)
    {
        var field = new LetterField(grid.letters, grid.fieldRowNum);
        if (field.Cells.Length != grid.fieldRowNum * grid.fieldColNum || grid.letters != grid.letters.ToUpperS())
            mistakes.Add(file, line, "The \"letters\" have to be capitals, and as many as the \"geometry\" has cells");
        var bracketed = grid.wordsDescription.Split('[').Skip(1).Select(part => part.Split(']')[0]);
        if (grid.words is [] || !bracketed.SequenceEqual(grid.words.Select(word => word.word)))
            mistakes.Add(file, line, "\"words_description\" needs the \"words\" in square brackets, all of them and in their order, as in [NOAH]");
        foreach (var (i, word) in grid.words.Index())
        {
            string letters = word.word.Replace("'", ""), way = words[i]["direction"].AsText();
            if (grid.view == TaskFindWords.View.FindWordsAngled)
            {
                if (field.FindAngled(letters) is null) mistakes.Add(file, line, $"\"{word.word}\" is not in the letters along rows and columns");
            }
            else if (!directions.Contains(way))
                mistakes.Add(file, lines.Of(words[i], "direction"), $"\"{word.word}\" needs a \"direction\" like on a map: \"e\" runs to the right, "
                    + "\"s\" down, \"se\" down to the right");
            else if (!IsAtItsPlace(field, word, letters))
                mistakes.Add(file, lines.Of(words, i),
                    $"\"{word.word}\" is not in the letters at row {word.posRow}, column {word.posCol}, direction \"{way}\"");
        }
    }

    /// <summary>Each letter shows one of its pictures. Where it has a number, too, the game takes the letter of that number.</summary>
    void CheckFirstLetters(Json chars, int line)
    {
        string pictures = $"\"assets/lessons/alphabet/{Path.GetFileName(file)}\"";
        if (alphabet == null)
        {
            mistakes.Add(file, line, $"The letters have no pictures in this language: write them into {pictures}, as in \"en-gb.json\" there");
            return;
        }
        foreach (var item in chars.Items.Where(item => item["kind"].AsText() is not ("newline" or "space" or "hyphen")))
        {
            string letter = item["letter"].AsText().ToUpperS();
            int number = item["letter_id"].AsInt(), right = 1 + Array.IndexOf(alphabet, letter);
            string? numbered = alphabet.ElementAtOrDefault(number - 1);
            if (item["kind"].AsText() is not ("" or "letter") and var kind)
                mistakes.Add(file, lines.Of(item, "kind"), $"There is no \"kind\" named \"{kind}\", only letter, newline, space, hyphen");
            else if (letter == "")
                mistakes.Add(file, lines.Of(item, "id"), "Each of the \"chars\" needs its \"letter\""
                    + (numbered == null ? ", or the \"kind\" newline, space or hyphen" : $", here \"{numbered}\""));
            else if (right == 0)
                mistakes.Add(file, lines.Of(item, "letter"), $"There is no picture for the letter \"{letter}\": add one to {pictures}");
            else if (item.Has("letter_id") && number != right)
                mistakes.Add(file, lines.Of(item, "letter_id"), (numbered == null ? $"There is no letter {number}" : $"The letter {number} is \"{numbered}\"")
                    + $" in {pictures}. For \"{letter}\" write \"letter_id\": {right}, or leave it out");
        }
    }

    static bool IsAtItsPlace(LetterField field, FwWord word, string letters)
    {
        string way = $"{word.direction}";
        int start = field.CellAt(word.posCol - 1, word.posRow - 1);
        return start >= 0 && field.Read(field.Line(start, Step('W', 'E'), Step('N', 'S'), Math.Max(0, letters.Length - 1))) == letters;

        int Step(char back, char ahead) => way.Contains(back) ? -1 : way.Contains(ahead) ? 1 : 0;
    }
}
