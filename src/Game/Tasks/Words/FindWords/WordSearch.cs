namespace Quendrix.TaskScripts;

/// <summary>The hidden words of a text, and which of them are found.</summary>
public sealed class WordSearch(GridWord[] words)
{
    readonly HashSet<string> found = [];

    /// <summary>The words that are still to be found, in the order of the text.</summary>
    public IEnumerable<GridWord> Open => words.Where(hidden => !found.Contains(hidden.word));

    public int FoundCount => words.Length - Open.Count();
    public bool IsSolved => !Open.Any();

    /// <summary>Takes letters that were selected from either end of a word.</summary>
    /// <returns>The blanks of the text that they fill: none for what is no word or was found before.</returns>
    public int[] Offer(string selection)
    {
        if (!words.Any(hidden => hidden.word == selection)) selection = TextUtils.InverseString(selection);
        int[] blanks = [.. Enumerable.Range(0, words.Length).Where(i => words[i].word == selection)];
        return blanks is not [] && found.Add(selection) ? blanks : [];
    }
}
