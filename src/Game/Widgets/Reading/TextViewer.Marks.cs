namespace Quendrix;

public partial class TextViewer
{
    static readonly Color usualColor = Color.Parse("FFE699");

    Color definedMarkColor, markColor;

    /// <summary>The default colour of marks.</summary>
    public Color MarkColor { set => definedMarkColor = value; }

    /// <summary>Marks the words from one index to the other, inclusive. Indexes outside the paragraph mark nothing.</summary>
    /// <param name="tmp">Only for now: the next ones take its place.</param>
    /// <param name="c">Clear: the usual one.</param>
    public void SelectWords(Paragraph p, int from, int to, bool tmp, Color c = default) =>
        SelectWords(p, from, to, tmp, c, isSelect: true, MarksToKeep(p));

    /// <summary>How many of those that are there now will stay.</summary>
    int MarksToKeep(Paragraph p) => _flags.HasFlag(Flag.MultiSearch) ? p.markSelections.Count : 0;

    void SelectWords(Paragraph p, int from, int to, bool tmp, Color c, bool isSelect, int marksToKeep)
    {
        var words = p.words;
        if (from < 0 || to < 0 || from >= words.Count || to >= words.Count) return;
        markColor = c.Or(definedMarkColor).Or(usualColor);
        if (from > to) (from, to) = (to, from);
        for (int i = 0; i < words.Count; i++)
        {
            bool isMeant = from <= i && i <= to;
            if (tmp) words[i].tmpSel = isMeant ? isSelect : words[i].selected;
            else if (isMeant) words[i].selected = isSelect;
        }
        RemoveMarks(p, marksToKeep);
        DrawMarks(p, tmp);
    }

    /// <summary>One for each run of marked words on a line.</summary>
    void DrawMarks(Paragraph p, bool tmp)
    {
        var words = p.words;
        int first = -1;
        for (int i = 0; i <= words.Count; i++)
        {
            bool isMarked = i < words.Count && (tmp ? words[i].tmpSel : words[i].selected);
            bool isWrapped = isMarked && words[i].boundsList.Count > 1;
            if (first >= 0 && (!isMarked || isWrapped || words[i].boundsList[0].Center.Y != words[first].boundsList[0].Center.Y))
            {
                DrawMark(p, first, i - 1);
                first = -1;
            }
            if (isWrapped)
                foreach (var box in words[i].boundsList) DrawMark(p, i, i, box);
            else if (isMarked && first < 0) first = i;
        }
    }

    void DrawMark(Paragraph p, int first, int last)
    {
        int end = p.words[last].endIdx;
        bool hasSpace = _flags.HasFlag(Flag.WithSpaces) && end + 1 < p.text.Length;
        DrawMark(p, first, last, p.label!.GetPhraseBounds(p.words[first].startIdx, hasSpace ? end + 1 : end), hasSpace);
    }

    void DrawMark(Paragraph p, int first, int last, Box place, bool hasSpace = false)
    {
        // Its ends are as far from its words as from the next ones.
        float left = place.Min.X - 0.25f * padding, right = place.Max.X + (hasSpace ? -0.2f : 0.25f) * padding;
        var mark = TaskUtils.CreatePanel(content, new((left + right) / 2, place.Center.Y, -0.1f), new(right - left, place.Size.Y * 1.35f), 0.5f);
        mark.Object.Name = "mark";
        mark.Color = markColor;
        mark.Object.Get<BoxCollider>()!.Destroy();
        p.markSelections.Add(new(first, last, mark));
    }

    /// <param name="tmp">Only what was marked for now.</param>
    public void ClearParapgraphSelection(Paragraph p, bool tmp)
    {
        // A paragraph whose words were not laid out yet has no marks.
        if (p.HasWords)
            foreach (var word in p.words)
            {
                word.tmpSel = false;
                word.selected &= tmp;
            }
        ClearParapgraphMarks(p);
    }

    public void ClearParapgraphMarks(Paragraph p) => RemoveMarks(p, 0);

    static void RemoveMarks(Paragraph p, int kept)
    {
        foreach (var mark in p.markSelections.Skip(kept)) mark.markSprite.Object.Destroy();
        if (p.markSelections.Count > kept) p.markSelections.RemoveRange(kept, p.markSelections.Count - kept);
    }
}
