using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>A lesson's key verses and Bible story as one text in the markup of <see cref="TextViewer"/>, divided into parts.</summary>
public sealed partial class BibleText
{
    /// <summary>One verse, or the added passage of a hint (id 0).</summary>
    /// <param name="paragraphIdx">The index of its first paragraph; headings and references don't count.</param>
    /// <param name="voiceoverPath">Below the lesson's audio folder; empty without a reading.</param>
    public readonly record struct BiblePart(int id, int paragraphIdx, string voiceoverPath, string reference);

    /// <summary>A passage counts as present when this share of its words is found.</summary>
    const float MostWords = 0.7f;

    readonly StringBuilder markup = new();
    readonly List<BiblePart> parts = [];
    int paragraphs;

    public string Markup => markup.ToString();
    public IReadOnlyList<BiblePart> Parts => parts;
    public int VerseCount { get; }

    public BibleText(IEnumerable<BibleVerse>? keyVerses, IEnumerable<BibleVerse>? story)
    {
        BibleVerse[] keys = WithText(keyVerses), verses = WithText(story);
        if (keys.Length > 0) AddHeading("KeyVerse");
        foreach (var verse in keys) Add(">##", verse.id, verse.reference, verse.text, verse.audioPath);
        if (keys.Length > 0 && verses.Length > 0) AddHeading("BibleStory2");
        foreach (var verse in verses) Add(">##", verse.id, verse.reference, verse.text, verse.audioPath);
        VerseCount = parts.Count;

        static BibleVerse[] WithText(IEnumerable<BibleVerse>? all) => [.. (all ?? []).Where(verse => !string.IsNullOrWhiteSpace(verse.text))];
    }

    void AddHeading(string key)
    {
        string color = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.TextDefault].ToHex()[..6];
        markup.Append($"***~{color}BF~{Localization.Translate(key)}:\n");
    }

    void Add(string referenceSigns, int id, string reference, string text, string audioPath)
    {
        if (reference != "") markup.Append($"{referenceSigns}{reference}\n");
        markup.Append(text).Append('\n');
        parts.Add(new(id, paragraphs, audioPath, reference));
        paragraphs += text.Split('\n').Count(line => !string.IsNullOrWhiteSpace(line));
    }

    /// <summary>Appends a hint's passage under its reference, unless the text has both already.</summary>
    public void Include(string passage, string reference)
    {
        string book = string.Concat(Normalize(reference).Where(c => char.IsLetter(c) || c == ' ')).Trim();
        bool hasBook = parts.Exists(part => part.reference != "" && Normalize(part.reference).Contains(book, StringComparison.Ordinal));
        if (passage != "" && !(hasBook && HasMostWordsOf(passage))) Add("##", 0, reference, passage, "");
    }

    bool HasMostWordsOf(string passage)
    {
        string text = Markup;
        int from = 0, found = 0;
        var words = Word().Matches(passage);
        foreach (Match word in words)
            if (text.IndexOf(word.Value, from, StringComparison.Ordinal) is >= 0 and var at) (from, found) = (at, found + 1);
        return found >= MostWords * words.Count;
    }

    /// <summary>The last part with a reference that begins at or before a paragraph; -1 when there is none.</summary>
    public int PartAt(int paragraph) => parts.FindLastIndex(part => part.paragraphIdx <= paragraph && part.reference != "");

    public int PartWithId(int id) => parts.FindIndex(part => part.id == id);

    /// <summary>The nearest part before it that has a reading; -1 when there is none.</summary>
    public int GetPrevVoiceoverIdx(int idx) => idx < 1 ? -1 : parts.FindLastIndex(idx - 1, part => part.voiceoverPath != "");

    /// <summary>The next part with a reading; after the last one 0.</summary>
    public int GetNextVoiceoverIdx(int idx) => Math.Max(0, parts.FindIndex(idx + 1, part => part.voiceoverPath != ""));

    /// <summary>What stands between the first braces of a hint's text.</summary>
    public static string ReferenceIn(string hintText) => Braces().Match(hintText).Groups[1].Value;

    /// <summary>What stands before the reference of a hint's text.</summary>
    public static string GetTextForSeach(string hintText) => TextUtils.PreprocessText(hintText).Split('{')[0].Trim();

    /// <summary>On one line, with plain spaces and hyphens, as references are compared.</summary>
    public static string Normalize(string reference) => reference.Replace('\u00A0', ' ').Replace('\n', ' ').Replace('\u2010', '-');

    [GeneratedRegex(@"\{(.*?)\}", RegexOptions.Singleline)]
    private static partial Regex Braces();

    [GeneratedRegex(@"[\p{L}\p{M}'\u2019]+")]
    private static partial Regex Word();
}
