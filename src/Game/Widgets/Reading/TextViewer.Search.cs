using System.Text.RegularExpressions;

namespace Quendrix;

// Passages are quoted from memory, from other editions, with and without verse numbers: most of their words are enough.
public partial class TextViewer
{
    const int ShortestSearch = 5;

    /// <summary>How far some letters reach below their line, relative to its height.</summary>
    const float Tail = 0.25f;

    /// <summary>Words of a paragraph that belong to what was looked for.</summary>
    readonly record struct Find(Paragraph Paragraph, int From, int To);

    [GeneratedRegex(@"\d*[:\u2010\u2013-]?\d+")]
    private static partial Regex VerseNumber();

    string missingWords = "";
    Find? found;

    /// <summary>The words that the last search didn't find, each followed by ";".</summary>
    public string MissingWords => missingWords;

    /// <summary>Clears all marks and shows the passage found. Each line of the search text is looked for separately.</summary>
    /// <returns>False when more than half of it isn't there.</returns>
    public bool Search(string search, bool highlight = true)
    {
        missingWords = "";
        found = null;
        search ??= "";
        if (search.Length < ShortestSearch)
        {
            Dbg.Log($"Search: pattern: '{search}' is too short");
            return false;
        }
        foreach (var paragraph in ParagraphsList) ClearParapgraphSelection(paragraph, false);

        var finds = new List<Find>();
        int length = 0;
        foreach (var line in search.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var passage = VerseNumber().Replace(TypographTextProc(line), "").TrimStart(TextUtils.ellipsisHorizontal);
            length += passage.Length;
            FindPassage(Plain(passage).Trim(), finds);
        }
        if (finds.Count == 0 || missingWords.Length >= 0.5f * length) return false;
        found = finds[0];
        ScrollPosition = PlaceOf(finds[0]);
        if (highlight)
            foreach (var find in finds) SelectWords(find.Paragraph, find.From, find.To, true);
        return true;
    }

    /// <summary>Goes through the words one by one. One that is written otherwise is passed over if the next one follows.</summary>
    void FindPassage(string passage, List<Find> finds)
    {
        var words = passage.Split(' ').Select(TrimMarks).Where(w => w != "").ToArray();
        var (paragraph, at) = FindBeginning(passage);
        if (paragraph is null)
        {
            missingWords += string.Concat(words.Select(w => w + ";"));
            return;
        }
        Find? find = null;
        for (int i = 0; i < words.Length; i++)
        {
            int found = IndexOf(paragraph, words[i], at);
            if (found < 0 && i + 1 < words.Length && IndexOf(paragraph, words[i + 1], at) is >= 0 and var next) (found, i) = (next, i + 1);
            if (found < 0 && FindParagraph(words[i], paragraph.id + 1) is { } later)
            {
                if (find is { } done) finds.Add(done);
                find = null;
                (paragraph, found) = (later, IndexOf(later, words[i], 0));
            }
            if (found < 0)
            {
                missingWords += words[i] + ";";
                continue;
            }
            int word = paragraph.words.FindIndex(w => w.startIdx <= found && found <= w.endIdx);
            find = new(paragraph, find?.From ?? word, word);
            at = found + words[i].Length;
        }
        if (find is { } last) finds.Add(last);
    }

    /// <summary>Where the passage stands, or as much of its beginning as stands anywhere; else at the first text.</summary>
    (Paragraph?, int) FindBeginning(string passage)
    {
        for (var part = passage; part.Length >= ShortestSearch;)
        {
            if (FindParagraph(part, 0) is { } found) return (found, IndexOf(found, part, 0));
            int half = part.Length / 2, space = part.IndexOf(' ', half);
            part = part[..(space < 0 ? half : space)];
        }
        return (paragraphsList.Find(p => p.type == ParagraphType.Text), 0);
    }

    Paragraph? FindParagraph(string part, int from)
    {
        for (int i = from; i < paragraphsList.Count; i++)
            if (IndexOf(paragraphsList[i], part, 0) >= 0) return paragraphsList[i];
        return null;
    }

    /// <summary>Preferably where a word begins: "ark" is not in "dark".</summary>
    static int IndexOf(Paragraph paragraph, string part, int from)
    {
        var text = paragraph.plainText;
        int first = -1;
        for (int at = from; at < text.Length && (at = text.IndexOf(part, at, StringComparison.OrdinalIgnoreCase)) >= 0; at++)
        {
            if (at == 0 || !char.IsLetter(text[at - 1])) return at;
            if (first < 0) first = at;
        }
        return first;
    }

    /// <summary>Equally long, with one kind of space and one kind of apostrophe.</summary>
    static string Plain(string text) => string.Create(text.Length, text, static (plain, text) =>
    {
        for (int i = 0; i < text.Length; i++)
            plain[i] = char.IsWhiteSpace(text[i]) ? ' ' : text[i] is '\u2019' or '\u02BC' ? '\'' : text[i];
    });

    /// <summary>Without what stands around a word.</summary>
    static string TrimMarks(string word)
    {
        int start = 0, end = word.Length;
        while (start < end && !IsPartOfWord(word[start])) start++;
        while (end > start && !IsPartOfWord(word[end - 1])) end--;
        return word[start..end];

        static bool IsPartOfWord(char c) =>
            char.IsLetter(c) || TextUtils.IsAccent(c) || char.GetUnicodeCategory(c) == System.Globalization.UnicodeCategory.SpacingCombiningMark;
    }

    /// <summary>True while the beginning of the passage that was found is in view.</summary>
    public bool IsFoundInView => found is { } passage && -TopOf(passage) is var top && top >= ScrollPosition && top < ScrollPosition + _viewSize.Y;

    /// <summary>Jumps to the passage that was found.</summary>
    public void ShowFound()
    {
        if (found is { } passage) SetScrollPos = PlaceOf(passage);
    }

    static float TopOf(Find find) => find.Paragraph.words[find.From].boundsList[0].Max.Y;

    /// <summary>Into the middle of the view, or its beginning to the top when it is longer.</summary>
    float PlaceOf(Find find)
    {
        float top = TopOf(find), bottom = find.Paragraph.words[find.To].boundsList[^1].Min.Y;
        return BetweenLines(top - bottom > 0.95f * _viewSize.Y ? -top - padding : -(top + bottom) / 2 - _viewSize.Y / 2);
    }

    /// <summary>The nearest scroll position at which the upper edge of the view cuts no line.</summary>
    float BetweenLines(float position)
    {
        position = Within(position);
        foreach (var (top, bottom) in LinesAround(-position))
        {
            if (top <= -position || bottom >= -position) continue;
            float below = -bottom, above = Math.Max(0, -top);
            return below - position < position - above && below <= Overflow ? below : above;
        }
        return position;
    }

    /// <summary>The upper and lower edges of the lines of the text that stands at a height.</summary>
    IEnumerable<(float Top, float Bottom)> LinesAround(float height)
    {
        foreach (var heading in headersList)
            if (heading.gameObj.LocalPosition.Y is var top) yield return (top, top - heading.TextContainerSize.Y);
        foreach (var paragraph in paragraphsList)
            if (paragraph.label is { } text && paragraph.obj.LocalPosition.Y is var top && top > height && top - text.TextContainerSize.Y < height)
                foreach (var box in paragraph.words.SelectMany(word => word.boundsList)) yield return (box.Max.Y, box.Min.Y - Tail * box.Size.Y);
    }
}
