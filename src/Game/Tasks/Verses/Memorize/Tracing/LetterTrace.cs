namespace Quendrix.TaskScripts;

/// <summary>The cells of a grid that a finger has passed, along rows and columns. Cells are numbered row by row.</summary>
/// <param name="isOpen">Whether a cell can be part of a trace.</param>
public sealed class LetterTrace(int columns, Func<int, bool> isOpen)
{
    readonly List<int> cells = [];

    public IReadOnlyList<int> Cells => cells;

    /// <summary>
    /// Begins the trace, or adds all cells on the straight way to this one. Going back removes cells; a diagonal move is ignored.
    /// </summary>
    /// <returns>Whether the trace has changed.</returns>
    public bool MoveTo(int cell)
    {
        int[] way = cells is [] ? [cell] : Way(cells[^1], cell);
        if (way is [] || !way.All(isOpen)) return false;
        foreach (int next in way)
        {
            int known = cells.IndexOf(next);
            if (known < 0) cells.Add(next);
            else cells.RemoveRange(known + 1, cells.Count - known - 1);
        }
        return true;
    }

    public void Clear() => cells.Clear();

    int[] Way(int from, int to)
    {
        int step = from % columns == to % columns ? columns : from / columns == to / columns ? 1 : 0;
        return step == 0 ? [] : [.. Enumerable.Range(1, Math.Abs(to - from) / step).Select(i => from + i * step * Math.Sign(to - from))];
    }

    /// <summary>The first and last cell of a path, and those at which it turns.</summary>
    public static int[] Corners(IReadOnlyList<int> path) =>
        [.. path.Where((cell, i) => i == 0 || i == path.Count - 1 || cell - path[i - 1] != path[i + 1] - cell)];
}
