namespace Quendrix.Models.Tasks;

/// <summary>
/// The traffic game: a line of text is a road, its words are the cars. "[GOD] is [good|doog]" asks for the words in
/// brackets, mixed by chance or as the author wrote them.
/// </summary>
public sealed partial class TaskUnjumble
{
    public wordGroup[] wordGroups = [];

    void BuildTraffic()
    {
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        if (wordGroups.Length == 0) throw new FormatException("The traffic game has no \"word_groups\"");
        if (lines.Length != wordGroups.Length)
        {
            Dbg.LogWarning($"There are {wordGroups.Length} \"word_groups\" for {lines.Length} lines of \"text\"");
            return;
        }
        int asked = 0;
        for (int i = 0; i < lines.Length; i++)
        {
            var group = wordGroups[i];
            group.words = lines[i].Replace(" | ", "|").Split(' ', StringSplitOptions.RemoveEmptyEntries);
            group.wordsUnjuble = new string[group.words.Length];
            group.wordsResult = new string[group.words.Length];
            for (int j = 0; j < group.words.Length; j++)
            {
                (group.words[j], group.wordsUnjuble[j]) = Divide(group.words[j]);
                group.wordsResult[j] = "";
                if (group.wordsUnjuble[j] != "") asked++;
            }
        }
        AnswerStarsCount = asked;
    }

    /// <summary>The word, and its mixed form when it is asked for.</summary>
    static (string Word, string Mixed) Divide(string word)
    {
        int start = word.IndexOf('[') + 1;
        if (start == 0) return (word, "");
        int end = word.IndexOf(']', start);
        if (end < 0) throw new FormatException($"\"{word}\" has no closing bracket");
        var parts = word[start..end].ToUpperS().Split('|');
        if (parts.Length < 2) return (parts[0], TextUtils.Shuffle(parts[0]));
        // The letters are mixed by chance then.
        if (parts[0].Length != parts[1].Length)
            Dbg.LogWarning("TaskUnjumble: The length of the question word is not equal to the length of the answer word !!!");
        else if (!parts[0].Order().SequenceEqual(parts[1].Order()))
            Dbg.LogWarning($"TaskUnjumble: \"{parts[1]}\" has other letters than \"{parts[0]}\"");
        return (parts[0], parts[1]);
    }
}
