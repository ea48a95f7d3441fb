using static Quendrix.TextViewer.Flag;

namespace Quendrix;

// A finger that rests on a word begins to mark, and goes on from word to word. Two quick taps mark the verse.
public partial class TextViewer
{
    const float markSensetivityTime = 0.55f, DoubleTapSeconds = 0.5f;

    /// <summary>A finger that has moved the text so far pulls it, however slowly, and doesn't rest on a word.</summary>
    const float RestWay = 7;

    /// <summary>Between the lines, too, a finger means a word.</summary>
    const float NearWord = 12;

    /// <summary>A finger that marks near an edge pulls the text on: so near, and so many units a second.</summary>
    const float EdgeWay = 50, EdgeSpeed = 260;

    bool didScrolling, doMarking, tapOnParagraph, isSecondTap, isSelect;
    float tapTime, pressedAt;
    double lastTap = double.MinValue;
    Paragraph? paragraphToMark;
    int markFrom = -1, markTo = -1, marksToKeep;

    /// <summary>Handles input and scrolling; call it once a frame. True while the text moves.</summary>
    public bool UpdateTextViewer()
    {
        LayOut(Portion);
        didScrolling = !doMarking && Overflow > 0 && scrollingHelper.UpdateScrolling();
        if (didScrolling) tapOnParagraph = false;

        if (InputS.GetMouseButtonDown(0)) Press();
        else if (InputS.GetMouseButton(0)) Hold();
        else Release();
        if (doMarking) MarkOn();
        return didScrolling;
    }

    void Press()
    {
        doMarking = tapOnParagraph = false;
        markFrom = markTo = -1;
        var before = paragraphToMark;
        paragraphToMark = ParagraphUnderPointer();
        if (paragraphToMark is null) return;
        if (figures.TryGetValue(paragraphToMark, out var animation)) Tap(paragraphToMark, animation);
        if (_flags.HasFlag(DisableSelection)) return;

        markFrom = NearestWord(paragraphToMark, Pointer);
        if (markFrom < 0 || !paragraphToMark.words[markFrom].boundsList.Exists(b => b.Rect.Inflated(NearWord * scale).Contains(Pointer))) return;
        tapOnParagraph = true;
        (tapTime, pressedAt) = (0, InputS.mousePosition.Y);
        marksToKeep = MarksToKeep(paragraphToMark);
        isSelect = !paragraphToMark.words[markFrom].selected;
        isSecondTap = paragraphToMark == before && Clock.Time - lastTap < DoubleTapSeconds;
        lastTap = double.MinValue;
        if (isSecondTap && !_flags.HasFlag(SelectVerses)) doMarking = true;
    }

    void Hold()
    {
        if (!tapOnParagraph || doMarking) return;
        tapTime += Clock.Delta;
        bool isPulling = Overflow > 0 && Math.Abs(InputS.mousePosition.Y - pressedAt) >= RestWay;
        if (tapTime > markSensetivityTime && !isPulling) doMarking = true;
    }

    void Release()
    {
        if (!tapOnParagraph) return;
        if (doMarking) MarkWords(markFrom, markTo, false);
        else if (isSecondTap) MarkVerse();
        else lastTap = Clock.Time - tapTime;
        doMarking = tapOnParagraph = false;
    }

    void MarkVerse()
    {
        foreach (var verse in paragraphToMark!.verses)
            if (verse.startIdx <= markFrom && markFrom <= verse.endIdx) MarkWords(verse.startIdx, verse.endIdx, false);
    }

    void MarkOn()
    {
        PullAtEdges();
        int word = NearestWord(paragraphToMark!, Pointer);
        if (word == markTo) return;
        markTo = word;
        MarkWords(markFrom, markTo, true);
    }

    void MarkWords(int from, int to, bool tmp) => SelectWords(paragraphToMark!, from, to, tmp, Color.Clear, isSelect, marksToKeep);

    void PullAtEdges()
    {
        float fromTop = -sprite.Object.ToLocal(PointerInWorld).Y, fromBottom = _viewSize.Y - fromTop;
        float way = fromBottom < EdgeWay ? EdgeWay - fromBottom : fromTop < EdgeWay ? fromTop - EdgeWay : 0;
        if (way != 0 && Overflow > 0) SetScrollPos = ScrollPosition + Math.Clamp(way / EdgeWay, -1, 1) * EdgeSpeed * Clock.Delta;
    }

    void Tap(Paragraph paragraph, animNames animation)
    {
        if (paragraph.obj.GetBelow<SkeletonFigure>() is { } figure && Play(figure, animation.onTap, isLooped: false) is not null)
            figure.Tracks.Add(0, animation.onIdle, loop: true);
    }

    static Vec2 PointerInWorld => Camera.Main.ToWorld(InputS.mousePosition);

    Vec2 Pointer => content.ToLocal(PointerInWorld);

    /// <summary>Null where something else lies in front, or the text is hidden beyond the edges of the view.</summary>
    Paragraph? ParagraphUnderPointer()
    {
        var inView = new Rect(-_viewSize.X / 2, -_viewSize.Y, _viewSize.X, _viewSize.Y);
        if (!inView.Contains(sprite.Object.ToLocal(PointerInWorld))) return null;
        if (InputS.ObjectUnderPointer is { } solid && solid != sprite.Object && !IsWithin(solid, content)) return null;
        for (var o = Rays.Nearest2D(PointerInWorld)?.Object; o is not null; o = o.Parent)
            if (o.Name.Contains("contentItem") && paragraphsList.Find(p => p.obj == o) is { } found) return found;
        return null;
    }

    static bool IsWithin(SceneObject? o, SceneObject above)
    {
        while (o is not null && o != above) o = o.Parent;
        return o is not null;
    }

    /// <summary>-1 where there are no words. Beside a short line it is the last one of that line, not one of the longer line below.</summary>
    static int NearestWord(Paragraph paragraph, Vec2 point)
    {
        const float LineWeight = 100;
        int nearest = -1;
        float least = float.MaxValue;
        for (int i = 0; i < paragraph.words.Count; i++)
            foreach (var box in paragraph.words[i].boundsList)
            {
                float away = Away(point.X, box.Center.X, box.Size.X) + LineWeight * Away(point.Y, box.Center.Y, box.Size.Y);
                if (away < least) (least, nearest) = (away, i);
            }
        return nearest;

        static float Away(float at, float middle, float size) => Math.Max(0, Math.Abs(at - middle) - size / 2);
    }
}
