namespace Quendrix.TaskScripts;

/// <summary>The order of the answers in a sorting task, from the top. It is right when they stand as in the task's list.</summary>
public sealed class SortOrder
{
    readonly int[] order;

    /// <param name="stored">Used only when it names each answer exactly once; otherwise the order is mixed.</param>
    public SortOrder(int count, int[]? stored) =>
        order = stored is not null && stored.Order().SequenceEqual(Enumerable.Range(0, count)) ? [.. stored] : TaskUtils.RandomInt(count);

    public IReadOnlyList<int> Answers => order;
    public bool IsSolved => FirstWrongSlot < 0;

    /// <summary>-1 when all are right.</summary>
    public int FirstWrongSlot => Enumerable.Range(0, order.Length).FirstOrDefault(slot => order[slot] != slot, -1);

    public int SlotOf(int answer) => Array.IndexOf(order, answer);

    public void Swap(int answer, int other)
    {
        int a = SlotOf(answer), b = SlotOf(other);
        (order[a], order[b]) = (order[b], order[a]);
    }
}
