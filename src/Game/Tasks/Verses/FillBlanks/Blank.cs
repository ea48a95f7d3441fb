using System.Text.RegularExpressions;

namespace Quendrix.TaskScripts;

/// <summary>A gap in a text. It is written "[bread]", or "[(b)read]" to show the b as a hint.</summary>
public sealed partial class Blank
{
    /// <summary>The text between the blank before, or the start, and this one.</summary>
    public readonly string textFromLeft;

    public readonly string correctText;

    /// <summary>The word that lies in the blank; null while it is open.</summary>
    public string? currentText;

    /// <summary>The answer that lies in the blank; -1 for none.</summary>
    public int iconIdx = -1;

    /// <summary>The diamonds that the blank still pays.</summary>
    public int score;
    public bool isDone;

    Blank(string textFromLeft, string content)
    {
        this.textFromLeft = textFromLeft;
        content = content.Replace(' ', TextUtils.spaceNoBreake).Replace($"{TextUtils.hyphenSoft}", "");
        bool isPaired = content.Count('(') == content.Count(')');
        if (!isPaired) Dbg.LogWarning($"Unpaired brackets into '{content}' - remove all brackets here");
        bool hasHints = isPaired && content.IndexOf('(') < content.IndexOf(')');
        correctText = hasHints ? content.Replace("(", "").Replace(")", "") : content;
        IsHint = hasHints ? [.. Hints(content)] : new bool[content.Length];
    }

    /// <summary>For each character of the right text, whether the open blank shows it.</summary>
    public bool[] IsHint { get; }

    /// <summary>Empty pairs and brackets without a partner are plain text.</summary>
    /// <param name="tail">The text behind the last blank.</param>
    public static Blank[] Scan(string text, out string tail)
    {
        List<Blank> blanks = [];
        int end = 0;
        foreach (Match match in Pattern().Matches(text))
        {
            blanks.Add(new(text[end..match.Index], match.Value[1..^1]));
            end = match.Index + match.Length;
        }
        tail = text[end..] == " " ? "" : text[end..];
        return [.. blanks];
    }

    static IEnumerable<bool> Hints(string content)
    {
        bool isHint = false;
        foreach (char c in content)
        {
            if (c is '(' or ')') isHint = c == '(';
            else yield return isHint;
        }
    }

    [GeneratedRegex(@"\[[^\[\]]+\]")]
    private static partial Regex Pattern();
}
