using System.Buffers;
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>Every text that a child reads is prepared here: real line breaks, and the dashes and marks of its language.</summary>
public static partial class TextUtils
{
    static readonly SearchValues<char> marksToPrepare = SearchValues.Create("\\\r()-");

    /// <summary>Stands for a web address while the text around it changes.</summary>
    const char addressMark = '\uFFFF';

    [GeneratedRegex(@"https?://[^\s}]*")]
    private static partial Regex WebAddress();

    [GeneratedRegex(@"<[^<>]*>|[0-9]")]
    private static partial Regex TagOrDigit();

    public static string PreprocessText(string? text, string language = "")
    {
        if (string.IsNullOrEmpty(text)) return "";
        if (language == "") language = Settings.Language;
        bool hasOwnRules = language is "zh" or "hi" or "ar";
        if (!hasOwnRules && IsPrepared(text)) return text;

        text = text.Replace("\\r", "").Replace("\r", "").Replace("\\n", "\n").Replace("\\\"", "\"");
        return text.Contains("http") ? PrepareAroundAddresses(text, language) : PrepareMarks(text, language);
    }

    /// <summary>Prepares a text but for its web addresses, where a changed hyphen or colon would lead to another page.</summary>
    static string PrepareAroundAddresses(string text, string language)
    {
        var addresses = new Queue<string>();
        text = WebAddress().Replace(text.Replace(addressMark.ToString(), ""), m =>
        {
            addresses.Enqueue(m.Value);
            return addressMark.ToString();
        });
        var result = new StringBuilder();
        foreach (char c in PrepareMarks(text, language))
            if (c == addressMark) result.Append(addresses.Dequeue());
            else result.Append(c);
        return result.ToString();
    }

    /// <summary>True for a text without any mark to change. Most of a lesson's texts are such, and are done quickly.</summary>
    static bool IsPrepared(ReadOnlySpan<char> text) =>
        !text.ContainsAny(marksToPrepare) && !text.ContainsAnyInRange(hyphen, minusSign) && !text.Contains("...", StringComparison.Ordinal);

    static string PrepareMarks(string text, string language)
    {
        text = text.Replace("( ", " (").Replace(" )", ") ")
            .Replace(" ... ", " \u2026").Replace("...", "\u2026")
            .Replace(" - ", " \u2013 ").Replace(" -- ", " \u2014 ")
            .Replace(minusSign, hyphen).Replace(hyphenMinus, hyphen).Replace(" \u2010 ", " \u2013 ");
        text = language switch
        {
            "zh" => PrepareChinese(text),
            "hi" => text.Replace('_', spaceZeroWidth), // Letters are joined when they are drawn.
            "ar" => TagOrDigit().Replace(text, m => m.Length > 1 ? m.Value : ((char)('\u0660' + m.Value[0] - '0')).ToString()),
            _ => text,
        };
        text = JoinTouchingDashes(text);
        if (text.Length > 3 && text.StartsWith("\u2026 ", StringComparison.Ordinal)) text = text.Remove(1, 1);
        if (text.Length > 3 && text.EndsWith(" \u2026", StringComparison.Ordinal)) text = text.Remove(text.Length - 2, 1);
        return text;
    }

    static string PrepareChinese(string text)
    {
        text = text.Replace(':', '：').Replace(';', '；').Replace('!', '！').Replace('?', '？').Replace('_', spaceHair)
            .Replace("，", "， ").Replace("。", "。 ").Replace("、", "、 ")
            .Replace("（ ", " （").Replace(" ）", "） ").Replace("  ", " ").Trim()
            .Replace("（\u200A", "\u200A（").Replace("\u200A）", "）\u200A");
        foreach (char mark in "，。、：；！？") text = text.Replace("\u200A" + mark, mark.ToString());
        return text;
    }

    /// <summary>A dash belongs between spaces; one that touches a letter is a hyphen.</summary>
    static string JoinTouchingDashes(string text)
    {
        if (!text.AsSpan().ContainsAny(dashEn, dashEm)) return text;
        var chars = text.ToCharArray();
        for (int i = 0; i < chars.Length; i++)
        {
            if (chars[i] is not (dashEn or dashEm)) continue;
            bool touches = i > 0 && !IsSpaceMark(chars[i - 1]) || i + 1 < chars.Length && !IsSpaceMark(chars[i + 1]);
            if (touches) chars[i] = hyphen;
        }
        return new string(chars);
    }
}
