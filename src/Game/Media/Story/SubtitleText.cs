using System.Text.RegularExpressions;
using Quendrix.Models.Tasks;

namespace Quendrix.TaskScripts;

/// <summary>Follows the spoken words through the text of a mega-frame, which is cut into short paragraphs.</summary>
public sealed class SubtitleText(Task.VoiceoverData[] words)
{
    const int LongestTarget = 35, ShortestTarget = 20, TargetStep = 5, ShortestTail = 12;

    string text = "";
    List<string> paragraphs = [];
    int current;
    Task.VoiceoverData? lastWord;

    /// <summary>The story has jumped: the text begins with its first paragraph again.</summary>
    public void Reset() => (text, lastWord) = ("", null);

    /// <summary>The paragraph that is being spoken; empty without a text.</summary>
    public string At(float time, string phrase)
    {
        if (phrase == "") return "";
        if (phrase != text) (text, paragraphs, current) = (phrase, Cut(phrase), 0);
        if (Array.Find(words, word => word.startTime <= time && time <= word.endTime && word.endTime != lastWord?.endTime) is { } spoken)
            Follow((lastWord = spoken).word);
        return paragraphs[current = Math.Min(current, paragraphs.Count - 1)];
    }

    void Follow(string word)
    {
        var whole = new Regex($@"(^|\W){Regex.Escape(word.Trim().Replace(' ', TextUtils.spaceNoBreake).ToLowerInvariant())}(\W|$)");
        for (int i = current; i < paragraphs.Count; i++)
        {
            var written = paragraphs[i].ToLowerInvariant().Split(TextUtils.spaceChars, StringSplitOptions.RemoveEmptyEntries);
            if (Array.FindIndex(written, whole.IsMatch) is not (>= 0 and var found)) continue;
            current = found == written.Length - 1 ? i + 1 : i;
            return;
        }
    }

    /// <summary>Paragraphs of about twice the target length; a shorter target is tried while the last one comes out too short.</summary>
    public static List<string> Cut(string text)
    {
        for (int target = LongestTarget; ; target -= TargetStep)
            if (Cut(text, target, out bool isShort) is var cut && (!isShort || target == ShortestTarget)) return cut;
    }

    static List<string> Cut(string rest, int target, out bool isShort)
    {
        List<string> cut = [];
        isShort = false;
        while (rest.Length > 2 * target)
        {
            int at = FindCut(rest, target);
            if (at < 1 || rest.Length - at - 1 < ShortestTail) break;
            cut.Add(rest[..at]);
            rest = rest[(at + 1)..];
            isShort |= rest.Length < 0.95f * target;
        }
        return [.. cut, rest];
    }

    /// <summary>The line break, or the space after a punctuation mark, nearest to the window's middle; else the next space.</summary>
    static int FindCut(string text, int target)
    {
        int from = 2 * target - target / 5, to = Math.Min(2 * target + target / 2, text.Length - 1);
        return Enumerable.Range(from, to - from).Where(i => text[i] == '\n' || text[i] == ' ' && TextUtils.IsPunctuationMark(text[i - 1]))
            .OrderBy(i => Math.Abs(i - (from + to) / 2)).FirstOrDefault(text.IndexOf(' ', 2 * target));
    }
}
