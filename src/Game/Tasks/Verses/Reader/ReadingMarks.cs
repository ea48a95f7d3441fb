namespace Quendrix.TaskScripts;

/// <summary>The stored form of a reader's marks: "3:(0-4)(9-9)" marks words 0 to 4 and word 9 of paragraph 3.</summary>
public static class ReadingMarks
{
    /// <summary>Null for a paragraph without marks.</summary>
    public static string? Write(int paragraph, IReadOnlyList<bool> isMarked)
    {
        string ranges = "";
        for (int i = 0; i < isMarked.Count; i++)
        {
            if (!isMarked[i]) continue;
            int first = i;
            while (i + 1 < isMarked.Count && isMarked[i + 1]) i++;
            ranges += $"({first}-{i})";
        }
        return ranges == "" ? null : $"{paragraph}:{ranges}";
    }

    /// <summary>Skips what can't be read.</summary>
    public static IEnumerable<(int Paragraph, int First, int Last)> Read(string? fill)
    {
        if (fill?.Split(':') is not [var number, var ranges] || !int.TryParse(number, out int paragraph) || paragraph < 0) yield break;
        foreach (string range in ranges.Split(['(', ')'], StringSplitOptions.RemoveEmptyEntries))
            if (range.Split('-') is [var from, var to] && int.TryParse(from, out int first) && int.TryParse(to, out int last))
                yield return (paragraph, first, last);
    }
}
