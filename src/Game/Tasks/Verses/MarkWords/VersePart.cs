using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>A piece of a verse to mark: plain text, an [answer] or a {distractor}. A segment is a sentence or a line.</summary>
public sealed record VersePart(string Text, bool IsPassage = false, bool IsAnswer = false, int Segment = 0)
{
    /// <summary>The verse in its order, without brackets. An empty pair is no passage.</summary>
    public static List<VersePart> Of(TaskMarkWords task)
    {
        List<VersePart> parts = [];
        int end = 0;
        task.CreateMarkWordsObj(task.verse, false, task.verse.Length, (word, first, segment, _) =>
        {
            if (string.IsNullOrWhiteSpace(WithoutBrackets(word))) return;
            parts.Add(new(WithoutBrackets(task.verse[end..first])));
            parts.Add(new(WithoutBrackets(word), IsPassage: true, IsAnswer: word[0] == '[', segment));
            end = first + word.Length;
        });
        parts.Add(new(WithoutBrackets(task.verse[end..]).TrimEnd()));
        parts.RemoveAll(part => part.Text == "");
        return parts;
    }

    static string WithoutBrackets(string text) => string.Concat(text.Where(c => c is not ('[' or ']' or '{' or '}')));
}
