using System.Text.RegularExpressions;

namespace Quendrix;

public partial class TextByLetters
{
    /// <summary>Words in parentheses are asked. The places are those of its first and last letter, not counting parentheses.</summary>
    public record struct MissingWord(string word, int beginIdx, int endIdx);

    /// <summary>Letters to ask wherever they are, or the only ones not to ask; in capitals. Empty: the words decide.</summary>
    public string missingLetters = "", remainingLetters = "";

    public List<MissingWord> missingWords = [];

    /// <summary>The verse in capitals, with its brackets.</summary>
    public string VerseFormattedStr { get; set; } = "";

    /// <summary>What is shown in any case, mostly where the verse is from.</summary>
    [GeneratedRegex(@"\[[^\]]*\]?")]
    private static partial Regex Given();

    /// <summary>
    /// Writes a verse as it is shown, and finds out what is asked. "[John 11:35] Jesus (wept)." tells where it is from, and asks
    /// one word.
    /// </summary>
    public static string PreprossesVerseStr(string? text, string taskMissingLetters, string taskRemainingLetters, bool isViewDefault,
        out string missingLetters, out string remainingLetters, out List<MissingWord> missingWords)
    {
        string verse = MarkApostrophes(text ?? "");
        if (Settings.Language == "zh") verse = verse.Replace(TextUtils.spaceChar, TextUtils.spaceHair);
        verse = verse.Replace($"{TextUtils.hyphenSoft}", isViewDefault ? $"{TextUtils.hyphen}\n" : "")
            .Replace('<', TextUtils.quotationLeftAngle).Replace('>', TextUtils.quotationRightAngle).ToUpperS();
        if (isViewDefault && verse.StartsWith('[')) verse = verse.Replace("] ", "]\n");

        missingWords = FindMissingWords(verse);
        remainingLetters = taskRemainingLetters.ToUpperS();
        missingLetters = missingWords.Count > 0 ? string.Concat(missingWords.Select(word => word.word)) : taskMissingLetters.ToUpperS();
        if (missingWords.Count > 0)
            missingLetters = string.Concat(TextUtils.GetNotDuplicateLetters(missingLetters).Where(c => !TextUtils.IsApostropheMark(c)));
        else if (missingLetters == "" && isViewDefault)
            missingLetters = string.Concat(TextUtils.GetNotDuplicateLetters(Given().Replace(verse, "")).Except(remainingLetters));
        return verse;
    }

    /// <summary>Turns a right quotation mark inside a word into an apostrophe; at the end of a word it stays.</summary>
    static string MarkApostrophes(string text)
    {
        var letters = text.ToCharArray();
        for (int i = 1; i + 1 < letters.Length; i++)
            if (letters[i] == TextUtils.quotationRightSinglePaw && !TextUtils.IsSpaceMark(letters[i + 1])
                && !TextUtils.IsPunctuationMark(letters[i + 1]))
                letters[i] = TextUtils.apostropheModLetter;
        return new(letters);
    }

    static List<MissingWord> FindMissingWords(string verse)
    {
        var words = new List<MissingWord>();
        for (int i = 0, brackets = 0; i < verse.Length; i++)
        {
            if (TaskUtils.IsBracket(verse[i])) brackets++;
            if (verse[i] != '(' || i + 1 == verse.Length || TextUtils.IsPunctuationMark(verse[i + 1])) continue;
            int end = verse.IndexOf(')', i);
            // An unclosed parenthesis reaches to the end of the verse.
            if (end < 0) end = verse.Length;
            words.Add(new(verse[(i + 1)..end], i + 1 - brackets, end - brackets - 1));
        }
        return words;
    }

    /// <summary>For each tile whether it is shown in any case.</summary>
    public static bool[] FindGivenLetters(string verse)
    {
        var given = new List<bool>(verse.Length);
        bool isGiven = false;
        foreach (char c in verse)
        {
            if (c is '[' or ']') isGiven = c == '[';
            if (!TaskUtils.IsBracket(c)) given.Add(isGiven);
        }
        return [.. given];
    }
}
