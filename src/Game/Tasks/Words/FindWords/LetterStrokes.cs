namespace Quendrix;

/// <summary>Which cells a finger selects in a field of letters, and how selections are written in a result.</summary>
public static class LetterStrokes
{
    /// <summary>The stroke after the finger has reached the target. A straight one is drawn anew; an angled one only grows.</summary>
    public static int[] Continue(LetterField field, SelectionMode mode, IReadOnlyList<int> stroke, int target) => mode == SelectionMode.Straight
        ? Snap(field, stroke[0], target)
        : [.. stroke, .. (Run(field, stroke[^1], target) ?? []).Skip(1).TakeWhile(cell => !stroke.Contains(cell))];

    /// <summary>The line towards the target that is nearest to it: along a row, along a column, or in case of doubt diagonal.</summary>
    public static int[] Snap(LetterField field, int start, int target)
    {
        var (dx, dy) = Way(field, start, target);
        int ax = Math.Abs(dx), ay = Math.Abs(dy), along = Math.Max(ax, ay), aside = Math.Min(ax, ay);
        var diagonal = field.Line(start, Math.Sign(dx), Math.Sign(dy), along);
        if (aside >= Math.Abs(diagonal.Length - 1 - aside)) return diagonal;
        return ay > ax ? field.Line(start, 0, Math.Sign(dy), ay) : field.Line(start, Math.Sign(dx), 0, ax);
    }

    /// <summary>Straight: "first,last". Angled: the first cell, the corners and the last cell, as "0-3-15".</summary>
    public static string Write(LetterField field, SelectionMode mode, int[] cells)
    {
        if (mode == SelectionMode.Straight) return $"{cells[0]},{cells[^1]}";
        var corners = Enumerable.Range(1, Math.Max(0, cells.Length - 2)).Where(i => IsInRow(i - 1) != IsInRow(i)).Select(i => cells[i]);
        return string.Join('-', [cells[0], .. corners, cells[^1]]);

        bool IsInRow(int step) => Way(field, cells[step], cells[step + 1]).Down == 0;
    }

    /// <summary>The cells of what <see cref="Write"/> wrote; null when it doesn't fit this field.</summary>
    public static int[]? Read(LetterField field, SelectionMode mode, string entry)
    {
        int[] marks = [.. entry.Split(mode == SelectionMode.Straight ? ',' : '-').Select(part => int.TryParse(part, out int cell) ? cell : -1)];
        if (marks.Length < 2 || !marks.All(field.Has)) return null;
        if (mode == SelectionMode.Straight) return Snap(field, marks[0], marks[1]);
        int[]?[] runs = [.. marks.Zip(marks.Skip(1), (from, to) => Run(field, from, to))];
        return runs.Contains(null) ? null : [.. runs.SelectMany(run => run!).Distinct()];
    }

    /// <summary>The cells from one to the other, both included; null unless they share a row or a column.</summary>
    static int[]? Run(LetterField field, int from, int to)
    {
        var (dx, dy) = Way(field, from, to);
        return dx != 0 && dy != 0 ? null : field.Line(from, Math.Sign(dx), Math.Sign(dy), Math.Abs(dx + dy));
    }

    static (int Right, int Down) Way(LetterField field, int from, int to) =>
        (field.PlaceOf(to).Column - field.PlaceOf(from).Column, field.PlaceOf(to).Row - field.PlaceOf(from).Row);
}
