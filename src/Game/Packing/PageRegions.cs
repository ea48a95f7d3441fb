namespace Quendrix.Packing;

/// <summary>The areas that the lines of a drawing enclose. Pixels that touch at a side belong together.</summary>
sealed class PageRegions
{
    /// <summary>Pixels side by side in a row, counted from the start of the picture.</summary>
    public readonly record struct Run(int Start, int Length);

    readonly List<Run> runs = [];

    /// <summary>For each run another one of its area; following them ends at the area's first.</summary>
    readonly List<int> links = [];

    /// <param name="isLine">One flag a pixel.</param>
    /// <returns>The runs of each area.</returns>
    public static List<Run[]> Find(bool[] isLine, int width)
    {
        var found = new PageRegions();
        for (int rowStart = 0, below = 0; rowStart < isLine.Length; rowStart += width)
        {
            int first = found.runs.Count;
            found.AddRuns(isLine.AsSpan(rowStart, width), rowStart);
            found.JoinRows(below, first, width);
            below = first;
        }
        return [.. Enumerable.Range(0, found.runs.Count).GroupBy(found.Root, i => found.runs[i]).Select(area => area.ToArray())];
    }

    void AddRuns(ReadOnlySpan<bool> row, int rowStart)
    {
        for (int x = 0; row[x..].IndexOf(false) is >= 0 and var gap;)
        {
            x += gap;
            int length = row[x..].IndexOf(true) is >= 0 and var end ? end : row.Length - x;
            links.Add(runs.Count);
            runs.Add(new(rowStart + x, length));
            x += length;
        }
    }

    void JoinRows(int firstBelow, int first, int width)
    {
        for (int i = first; i < runs.Count; i++)
            for (int below = firstBelow; below < first; below++)
            {
                int start = runs[below].Start + width;
                if (start >= runs[i].Start + runs[i].Length || runs[i].Start >= start + runs[below].Length) continue;
                int a = Root(i), b = Root(below);
                links[Math.Max(a, b)] = Math.Min(a, b);
            }
    }

    int Root(int run)
    {
        while (links[run] != run) run = links[run] = links[links[run]];
        return run;
    }
}
