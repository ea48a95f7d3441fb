using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>Where the groups, their drop targets and the question lie, measured from the middle of the work area.</summary>
public sealed class GroupGrid
{
    const float WidestCell = 620;

    /// <summary>In a lower row, the cards of a small group beside a large one would be too small to recognise.</summary>
    const float LeastRowHeight = 110, LeastRowHeightWithNames = 150;

    readonly int rows, columns;

    /// <param name="question">The size of the question's card; zero for a screen without one.</param>
    /// <param name="titleBottom">A card above the groups stays below the title, as one below them stays above the bar.</param>
    public GroupGrid(TaskClassify task, Task.Area work, Vec2 question, float titleBottom = 0)
    {
        (rows, columns) = (RowsOf(task, work), task.cols);
        Vec2 room = work.rect.Size, gap = work.itemsSpacing * (ScreenHeight / 100), margin = work.itemsPadding * (ScreenHeight / 100);
        bool hasOwnSpaces = gap != Vec2.Zero || margin != Vec2.Zero;
        if (!hasOwnSpaces) gap = margin = new(padding, padding);
        float top = room.Y / 2 - margin.Y, bottom = -top;

        int side = task.questionAlignment switch { TaskUtils.Anchor.UpperCenter => 1, TaskUtils.Anchor.LowerCenter => -1, _ => 0 };
        QuestionY = room.Y * task.questionOffset.Y / 100 + side * ((room.Y + question.Y) / 2 + 2 * padding);
        if (side != 0 && question != Vec2.Zero)
        {
            // Where too little is free above or below the groups, they make room for the card. One that its offset puts among them lies over them.
            float middle = work.rect.Y - room.Y / 2, reach = question.Y / 2 + padding, wanted = QuestionY;
            float highest = Math.Max(titleBottom, work.rect.Y) - middle - reach, lowest = NaviBarTopYPos - middle + reach;
            QuestionY = Math.Max(Math.Min(wanted, highest), lowest);
            if (side > 0 && wanted > highest) top = Math.Min(top, QuestionY - reach);
            if (side < 0 && wanted < lowest) bottom = Math.Max(bottom, QuestionY + reach);
        }

        // Unless the task has made room for the question itself, a strip stays free for it below the first row, or above a single one.
        bool needsStrip = question != Vec2.Zero && !hasOwnSpaces && task.questionOffset.Y == 0 && side == 0;
        float strip = needsStrip ? question.Y + gap.Y : 0;
        int stripRow = rows == 1 ? 0 : 1;
        float width = (room.X - 2 * margin.X - gap.X * (columns - 1)) / columns, height = top - bottom - gap.Y * (rows - 1) - strip;
        width = columns > 1 ? Math.Min(width, WidestCell) : HasScrollers(task, rows) ? room.X : Math.Min(width, 2 * WidestCell);
        int[] shares = [.. Enumerable.Range(0, rows)
            .Select(row => columns == 1 && !task.isHScroll ? Math.Max(1, task.itemGroups[row].items.Length) : 1)];

        bool hasNames = task.itemGroups.Any(group => group.title != "");
        float[] heights = HeightsOf(shares, height, hasNames ? LeastRowHeightWithNames : LeastRowHeight);

        for (int row = 0; row < rows; row++)
        {
            if (needsStrip && row == stripRow) (QuestionY, top) = (top - question.Y / 2, top - strip);
            var size = new Vec2(Math.Max(1, width), Math.Max(1, heights[row]));
            for (int column = 0; column < columns; column++)
                Cells.Add(Rect.FromCenter(new((width + gap.X) * (column - (columns - 1) / 2f), top - size.Y / 2), size));
            top -= size.Y + gap.Y;
        }
        // The middle of three or more rows is taken, so the question moves up between the first two.
        if (!needsStrip && side == 0 && rows > 2 && columns == 1) QuestionY += Cells[0].Bottom - gap.Y / 2;
    }

    public List<Rect> Cells { get; } = [];
    public float QuestionY { get; }

    public static int RowsOf(TaskClassify task, Task.Area? work) => work is { itemsGridRows: > 0 } ? work.itemsGridRows : task.rows;

    public static bool HasCellForEachGroup(TaskClassify task, Task.Area? work) => RowsOf(task, work) * task.cols == task.itemGroups.Length;

    public static bool HasScrollers(TaskClassify task, int rows) => task.IsScrollMode && (task.cols == 1 || rows * task.cols == 2);

    /// <summary>The group that takes a card which is let go here; -1 for none.</summary>
    public int GroupAt(Vec2 point) => Enumerable.Range(0, Cells.Count).FirstOrDefault(i => TargetOf(i).Contains(point), -1);

    /// <summary>Targets reach out to the screen's sides, and leave a band free between two groups.</summary>
    Rect TargetOf(int group)
    {
        var cell = Cells[group];
        if (Cells.Count == 1) return cell;
        int column = group % columns;
        float beyond = rows == 1 ? ScreenHeight : 0, band = 2.5f * padding;
        return Rect.FromEdges(column == 0 ? -ScreenWidth : cell.Left + band, cell.Bottom - beyond,
            column == columns - 1 ? ScreenWidth : cell.Right - band, cell.Top + beyond);
    }

    /// <summary>In proportion to the shares, but no row is lower than the least height while there is room for that.</summary>
    static float[] HeightsOf(int[] shares, float room, float least)
    {
        least = Math.Min(least, room / shares.Length);
        float free = room;
        var low = new bool[shares.Length];
        float PartOf(int row) => free * shares[row] / shares.Where((_, other) => !low[other]).Sum();
        while (Enumerable.Range(0, shares.Length).FirstOrDefault(row => !low[row] && PartOf(row) < least, -1) is >= 0 and var row)
        {
            low[row] = true;
            free -= least;
        }
        return [.. shares.Select((_, row) => low[row] ? least : PartOf(row))];
    }
}
