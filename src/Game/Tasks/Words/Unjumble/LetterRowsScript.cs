using Quendrix.TaskScripts.UnjumbleLetters;

namespace Quendrix.TaskScripts;

/// <summary>A screen of words whose letters are dragged into order. The views lay the rows out and answer a drop.</summary>
public abstract class LetterRowsScript : UnjumbleScript
{
    protected const float LargestScale = 2;

    const float RowDepth = -10;
    const string HandScript = "move1(1.0);down(0.5);move2(1.0);upreal(0.5);move1(1.0);upfake(0.5);move3(0.2)";

    /// <summary>One row for each word, in the order of the text.</summary>
    protected readonly List<WordRowScript2> rows = [];

    SceneObject? letterObj;
    WordRowScript2? dragged;

    /// <param name="stored">The word's letters in the stored result, if any.</param>
    protected WordRowScript2 CreateRow(SceneObject parent, JumbledWord word, string? stored, Vec2 place, float scale, Color? color = null)
    {
        letterObj ??= TaskUtils.CreateRotatingLetterTemplate();
        bool isSolved = word.IsGiven || word.TryShow(stored) && word.IsRight;
        var row = new SceneObject($"h_word_{rows.Count}", parent) { LocalPosition = new(place.X, place.Y, RowDepth) }.Add<WordRowScript2>();
        row.CreateLetters(letterObj, word, rows.Count, scale, isSolved, color);
        rows.Add(row);
        return row;
    }

    /// <summary>Call it when all rows stand.</summary>
    protected void FinishRows(bool isRestored)
    {
        letterObj?.Destroy();
        if (isRestored) CheckAllCorrect(isLoad: true);
    }

    /// <summary>A tile of this row was dropped.</summary>
    protected abstract void OnDropped(WordRowScript2 row, bool isRight);

    protected override void OnFrame()
    {
        isCanAnimHelper = dragged is null;
        if (!InitBaseTaskUpdate()) return;
        if (dragged is null && InputS.GetMouseButtonDown(0)) Pick();
        if (dragged is null) return;
        InputS.HoldPointer();
        dragged.DragTo(posDrag);
        if (InputS.GetMouseButton(0)) return;
        Play(soundControl?.buttonClickUp);
        Drop();
    }

    void Pick()
    {
        if (Touched is not { } tile || tile.GetAbove<WordRowScript2>() is not { } row || !row.Pick(tile)) return;
        dragged = row;
        Play(soundControl?.buttonClickDown);
    }

    void Drop()
    {
        if (dragged is not { } row) return;
        dragged = null;
        row.Drop();
        bool isRight = row.CheckCorrect();
        OnDropped(row, isRight);
        CheckAllCorrect(isLoad: false);
        if (!isRight) return;
        StopHintHelper();
        SaveProgress();
    }

    void CheckAllCorrect(bool isLoad) =>
        Report(rows.Count(row => row.Word is { IsGiven: false, IsRight: true }), rows.All(row => row.Word.IsRight), isLoad);

    /// <summary>What the hand only showed is no answer.</summary>
    protected override void OnInterruptHelper()
    {
        dragged?.TakeBack();
        Drop();
    }

    public override bool AnimHelper()
    {
        if (!base.AnimHelper()) return false;
        // A word of one letter is right already, and only waits for a touch.
        var row = rows.Find(row => !row.Word.IsRight) ?? rows.First(row => !row.isCorrect);
        var (from, to) = row.Word.NextMove() ?? (0, 0);
        var start = row.SlotPosition(from);
        HandHelper.Instance.AnimHelper(start, row.SlotPosition(to), start - new Vec3(0, HandHelper.size.Y / 2), HandScript);
        return true;
    }
}
