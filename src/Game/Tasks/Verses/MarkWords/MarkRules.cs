namespace Quendrix.TaskScripts;

/// <summary>
/// Which passages of a verse are marked. In a verse with distractors each segment is a choice: once the child has marked as many
/// passages as it has answers, the others are marked automatically, in the opposite style.
/// </summary>
public sealed class MarkRules(IEnumerable<VersePart> parts)
{
    readonly VersePart[] passages = [.. parts.Where(part => part.IsPassage)];
    readonly HashSet<int> marked = [];

    public int Count => passages.Length;
    public int AnswerCount => passages.Count(passage => passage.IsAnswer);
    public int MarkedCount => marked.Count;
    public bool IsSolved => NextToMark < 0;

    /// <summary>The first answer that is not marked, or else a passage of a segment where nothing is chosen; -1 for none.</summary>
    public int NextToMark => Enumerable.Range(0, Count).Where(i => !IsMarked(i) && (passages[i].IsAnswer || !IsAutoMarked(i)))
        .OrderBy(i => !passages[i].IsAnswer).FirstOrDefault(-1);

    public bool IsAnswer(int passage) => passages[passage].IsAnswer;

    /// <summary>The child has marked it.</summary>
    public bool IsMarked(int passage) => marked.Contains(passage);

    public bool IsAutoMarked(int passage) => !IsMarked(passage) && SegmentOf(passage).Count(IsMarked) >= Choices(passage);

    /// <summary>An automatic mark takes the place of a single choice, and clears a segment with several.</summary>
    public void Toggle(int passage)
    {
        if (marked.Remove(passage)) return;
        bool isAutomatic = IsAutoMarked(passage);
        if (isAutomatic) marked.ExceptWith(SegmentOf(passage));
        if (!isAutomatic || Choices(passage) == 1) marked.Add(passage);
    }

    IEnumerable<int> SegmentOf(int passage) => Enumerable.Range(0, Count).Where(i => passages[i].Segment == passages[passage].Segment);

    /// <summary>A segment without an answer is a free choice of one.</summary>
    int Choices(int passage) => Math.Max(1, SegmentOf(passage).Count(IsAnswer));
}
