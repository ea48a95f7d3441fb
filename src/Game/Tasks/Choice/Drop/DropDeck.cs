namespace Quendrix.TaskScripts;

/// <summary>Decides which answers of a drop task lie on the table. While a correct one is left, one is always among them.</summary>
public sealed class DropDeck
{
    const int UsualTableSize = 2;

    readonly bool[] isCorrect;

    /// <summary>The answers that are not dropped, by their places in the task; the correct ones first.</summary>
    readonly List<int> left;

    /// <summary>In the easy game, those that have not been on the table yet.</summary>
    Queue<int> waiting = [];

    public DropDeck(IEnumerable<bool> isCorrect, int answersToShow, bool isEasy)
    {
        this.isCorrect = [.. isCorrect];
        left = [.. Enumerable.Range(0, this.isCorrect.Length).OrderBy(i => !this.isCorrect[i])];
        (TableSize, IsEasy) = (answersToShow < 1 ? UsualTableSize : answersToShow, isEasy);
    }

    public int TableSize { get; }

    /// <summary>The table stays as it is after a drop, and only the free place is filled.</summary>
    public bool IsEasy { get; }

    public int CorrectCount => isCorrect.Count(correct => correct);
    public int CorrectLeft => left.Count(i => isCorrect[i]);
    public int Dropped => CorrectCount - CorrectLeft;

    /// <summary>A whole table, from the top.</summary>
    public int[] Deal()
    {
        List<int> pile = [.. left];
        if (!IsEasy) TaskUtils.MixInPlace(pile);
        int[] table = [.. pile.Take(TableSize)];
        waiting = new(pile.Skip(TableSize));
        if (CorrectLeft > 0 && !table.Any(i => isCorrect[i])) table[^1] = pile.First(i => isCorrect[i]);
        TaskUtils.MixInPlace(table);
        return table;
    }

    /// <summary>The answer for a place that became free in the easy game; null when all have been dealt.</summary>
    public int? Next() => waiting.TryDequeue(out int answer) ? answer : null;

    /// <summary>False for a wrong answer, and for one that was dropped before.</summary>
    public bool Drop(int answer) => isCorrect[answer] && left.Remove(answer);

    /// <summary>In multiple choice fewer drops than all can solve the task.</summary>
    public bool IsEnough(int minCorrectAnswers, bool allAnswersCorrect) =>
        allAnswersCorrect || minCorrectAnswers >= 1 && Dropped >= minCorrectAnswers && CorrectLeft > 0;
}
