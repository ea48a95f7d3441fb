namespace Quendrix;

public partial class QenInputText
{
    const float BlinkSeconds = 0.5f, MoveSeconds = 0.1f, CursorPosZ = -1, PenPosZ = -2;

    /// <summary>The pencil writes from below, so that it covers nothing that was written.</summary>
    static readonly Vec3 writingAngles = new(0, 0, -90);

    bool isPen;
    SceneObject cursorObj = null!;
    Vec3 cursorIdelPos;
    int shownCaret;

    /// <summary>The letter at the cursor, as the text's parent sees it.</summary>
    Rect cursorBox;

    void CreateCursor(bool pen)
    {
        isPen = pen;
        if (pen)
        {
            cursorObj = Templates.Instantiate("Templates/Tasks/Common/prefPen", Object)!;
            cursorObj.LocalPosition = new(0, 0, PenPosZ);
        }
        else
        {
            var bar = QenSprite.CreateSpriteFromCollection("cursor", TextParent, new(3, fontSize), "ButtonIconCollection", "square16x16");
            cursorObj = bar.Object;
            cursorObj.LocalPosition = new(0, 0, CursorPosZ);
        }
        cursorObj.Name = "cursor";
        cursorObj.Active = pen;
    }

    SceneObject TextParent => allTextMesh.gameObj.Parent!;

    void ShowCursor()
    {
        PlaceCursor();
        if (!isPen) cursorObj.Active = true;
    }

    void HideCursor()
    {
        if (isPen) AnimCursorToIdlePos();
        else cursorObj.Active = false;
    }

    /// <summary>Puts the cursor at the end of the text.</summary>
    public void InitCursor()
    {
        if (IsTyping) TouchScreenKeyb.Caret = allText1.Length;
        PlaceCursor();
    }

    /// <param name="toIdlePos">Shows the beginning of the text, and takes the pencil away.</param>
    /// <param name="toCharNumIdx">Behind this letter; -1 is the last one.</param>
    public void SetCursorStatus(bool toIdlePos = false, float forcePosY = 0, int toCharNumIdx = -1)
    {
        if (IsTyping) TouchScreenKeyb.Caret = toCharNumIdx < 0 || toCharNumIdx >= allText1.Length ? allText1.Length : toCharNumIdx + 1;
        PlaceCursor();
        if (!toIdlePos) return;
        if (scrollingHelper) scrollingHelper.Position = Vec2.Zero;
        AnimCursorToIdlePos();
    }

    /// <summary>Sets the world position where the pencil rests while nobody writes; zero hides it.</summary>
    public void SetCursorIdlePos(Vec3 customPos)
    {
        bool isAway = customPos == Vec3.Zero;
        cursorIdelPos = new(isAway ? -Math.Max(_size.X, ScreenWidth / 2 + fontSize * 3) : customPos.X, customPos.Y, cursorObj.Position.Z);
        if (isPen && !IsSelected) cursorObj.Position = cursorIdelPos;
    }

    public void AnimCursorToIdlePos()
    {
        if (!isPen) return;
        cursorObj.MoveTo(cursorIdelPos, MoveSeconds);
        cursorObj.TurnLocallyTo(Vec3.Zero, MoveSeconds);
    }

    void PlaceCursor()
    {
        if (!IsSelected) return;
        shownCaret = IsTyping ? Math.Min(TouchScreenKeyb.Caret, allText1.Length) : allText1.Length;
        var letter = cursorBox = LetterBox(shownCaret);
        ScrollTo(letter);
        if (isPen)
        {
            var tip = Object.ToLocal(TextParent.ToWorld(new Vec2(letter.Left, letter.Center.Y - 0.2f * letter.Height)));
            cursorObj.MoveLocallyTo(tip.WithZ(PenPosZ), MoveSeconds);
            cursorObj.TurnLocallyTo(writingAngles, MoveSeconds);
            return;
        }
        cursorObj.LocalPosition = new(letter.Left, letter.Center.Y, CursorPosZ);
        var bar = cursorObj.Get<QenSprite>()!;
        bar.Size = new(Math.Max(2, 0.09f * letter.Height), letter.Height);
        // Right after a letter it can be seen.
        bar.SprRenderer.KillTweens();
        bar.Color = _textColor;
        bar.SprRenderer.FadeTo(0, BlinkSeconds).Ease(Ease.InExpo).Repeat(Loop.ThereAndBack);
    }

    void ShowPlace()
    {
        float left = Object.ToWorld(new Vec3(-_size.X / 2, 0)).X, right = Object.ToWorld(new Vec3(_size.X / 2, 0)).X;
        Vec2 caret = TextParent.ToWorld(new Vec3(cursorBox.Left, cursorBox.Bottom));
        TouchScreenKeyb.ShowPlace(new(left, caret.Y, right - left, cursorBox.Height), caret.X - left);
    }

    /// <summary>Of the letter at the caret, or the place for the next one, beside the text.</summary>
    Rect LetterBox(int caret)
    {
        var label = allTextMesh.gameObj.Get<Label>()!;
        bool isEmpty = allText1 == "";
        if (isEmpty) allTextMesh.text = ".";
        var box = label.CharacterBox(caret);
        float scale = allTextMesh.fontSize / 60;
        Vec2 place = allTextMesh.gameObj.LocalPosition;
        if (isEmpty) allTextMesh.text = _dummyText;
        return new(place.X + box.X * scale, place.Y + box.Y * scale, box.Width * scale, box.Height * scale);
    }

    void ScrollTo(Rect letter)
    {
        if (!scrollingHelper) return;
        float place = scrollingHelper.Position.Y, above = -letter.Top - Inset, below = Inset - letter.Bottom - _size.Y;
        // A single line may stand lower than the first of several, so an emptied field begins anew.
        float wanted = allText1 == "" ? 0 : Math.Max(0, below > place ? below : Math.Min(above, place));
        if (wanted != place) scrollingHelper.Position = new(0, wanted);
    }

    void MoveCaretTo(Vec2 point)
    {
        if (allText1 == "") return;
        Vec2 at = TextParent.ToLocal(point);
        int nearest = Enumerable.Range(0, allText1.Length + 1).MinBy(i =>
        {
            var box = LetterBox(i);
            // The line counts first.
            return Math.Abs(box.Center.Y - at.Y) * 100 + Math.Abs(box.Left - at.X);
        });
        TouchScreenKeyb.Caret = nearest;
        PlaceCursor();
    }
}
