namespace Quendrix;

/// <summary>Asks for a text. The field has the keyboard from the beginning, and makes room for one that covers the screen.</summary>
public class InputDialog : CustomDialog
{
    const float MoveSeconds = 0.22f;

    bool pen, isKeyboardSimulated;
    float fontSize;
    QenInputText.Flag flags;

    protected QenInputText? qenInputText;

    public string Text
    {
        get => qenInputText?.allText1 ?? "";
        set
        {
            if (qenInputText) qenInputText.Text = value;
        }
    }

    /// <summary>The placeholder of the empty field.</summary>
    public string InputDummyText
    {
        set
        {
            if (qenInputText) qenInputText.DummyText = value;
        }
    }

    /// <param name="pen">A pencil writes in place of a cursor.</param>
    public InputDialog CreateObj(SceneObject? parentTrf, Vec2 size, Vec3 lpos, string titleString, string buttonOkText, string buttonCancelText,
        bool pen = true, float fontSize = 30, QenInputText.Flag flags = QenInputText.Flag.Multiline | QenInputText.Flag.Insert)
    {
        (this.pen, this.fontSize, this.flags) = (pen, fontSize, flags);
        isDestroyOnClean = true;
        base.CreateObj(parentTrf, size, lpos, titleString, buttonOkText, buttonCancelText);
        if (qenInputText) qenInputText.Select();
        return this;
    }

    protected override void SetCustomObjects(Vec2 size)
    {
        qenInputText = QenInputText.CreateNewObj("QenInputText", dialogPanel!.Object, new(size.X - 4 * padding, 100), new(0, 0, -padding / 3),
            TextAlignment.UpperLeft, pen, fontSize, flags);
        qenInputText.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], ColorUtils.Sand);
        qenInputText.OnKeybStatus = OnKeybStatus;
        qenInputText.SetCursorIdlePos(Vec3.Zero);
    }

    protected override void ArrangeCustomObjects(Vec2 panelSize, float offset, float dialogUpperPosyY)
    {
        if (!qenInputText) return;
        qenInputText.Object.LocalPosition = new(0, dialogUpperPosyY - offset, -padding / 3);
        qenInputText.Size = new(panelSize.X - 4 * padding, panelSize.Y - offset - ButtonRow);
        qenInputText.UpdateMask(qenInputText.Size);
    }

    protected override void OnUpdate()
    {
        if (qenInputText) qenInputText.UpdateInputText();
        if (!flags.HasFlag(QenInputText.Flag.Multiline)) UpdateLine();
        if (!Settings.isDeveloperMode || !DeviceInput.KeyWentDown("F5")) return;
        OnKeybStatus(50, isKeyboardSimulated);
        isKeyboardSimulated = !isKeyboardSimulated;
    }

    /// <summary>Enter ends the writing. When the text was refused, the field gets its cursor back as soon as the message is gone.</summary>
    void UpdateLine()
    {
        if (DeviceInput.EnterWentDown && !MessageBox.CloseBox() && Text != "") callbackOk?.Invoke();
        if (!IsLeaving && qenInputText is { IsSelected: false } && !MessageBox.IsBoxOpen) qenInputText.Select();
    }

    /// <param name="posY">The upper edge of the keyboard, in the world.</param>
    void OnKeybStatus(float posY, bool isClose)
    {
        if (!dialogPanel) return;
        float bottom = Object.Position.Y - dialogPanel.Size.Y / 2;
        Tween move;
        if (isClose)
        {
            if (dialogPanel.Size == createdSize) return;
            dialogPanel.Size = createdSize;
            move = Object.MoveLocallyTo(Axis.Y, restingY, MoveSeconds);
        }
        else
        {
            if (posY <= bottom) return;
            // All of the screen above the keyboard.
            dialogPanel.Size = dialogPanel.Size.WithY(ScreenHeight / 2 - posY);
            move = Object.MoveTo(Axis.Y, posY - 0.7f * padding + dialogPanel.Size.Y / 2, MoveSeconds);
        }
        ArrangeDialogObjs();
        move.Then(ArrangeDialogObjs);
    }
}
