namespace Quendrix.TaskScripts;

/// <summary>
/// Finds passages in a text after it was laid out. Fitting adds line breaks and link tags, so indexes don't survive it;
/// two characters without width around each passage do.
/// </summary>
static class TextSpans
{
    const char Open = '\u0014', Close = '\u0011';

    public static string Enclose(string passage) => Open + passage + Close;

    /// <summary>For each enclosed passage, the indexes of its characters in the shown text, without those of tags.</summary>
    public static List<List<int>> Find(IQenText label)
    {
        string shown = label.text;
        List<List<int>> spans = [];
        bool isInside = false;
        for (int i = 0; i < shown.Length; i++)
        {
            if (shown[i] == Open) spans.Add([]);
            if (shown[i] is Open or Close) isInside = shown[i] == Open;
            else if (shown[i] == '<' && shown.IndexOf('>', i) is > 0 and var tagEnd) i = tagEnd;
            else if (isInside) spans[^1].Add(i);
        }
        return spans;
    }

    /// <summary>The box of one character, in the space of the label's parent.</summary>
    public static Rect BoxOf(IQenText label, int character) => label.GetPhraseBounds(character, character).Rect;

    /// <summary>One box for each line that a passage stands on.</summary>
    public static Rect[] Lines(IQenText label, IEnumerable<int> span) =>
    [
        .. span.Where(i => label.text[i] is not (' ' or '\n')).Select(i => BoxOf(label, i))
            .GroupBy(box => MathF.Round(box.Center.Y)).Select(line => line.Aggregate((all, box) => all.Union(box))),
    ];
}
