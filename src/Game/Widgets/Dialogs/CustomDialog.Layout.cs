namespace Quendrix;

public partial class CustomDialog
{
    const float ButtonHeight = 60;

    /// <summary>The dialog's y when no keyboard is shown.</summary>
    protected float restingY;
    protected Vec2 createdSize;

    /// <summary>Creates the content between the title and the buttons.</summary>
    protected virtual void SetCustomObjects(Vec2 size) { }

    /// <summary>Positions the content; called whenever the panel's size changes.</summary>
    /// <param name="offset">From the upper edge to where the title ends.</param>
    protected virtual void ArrangeCustomObjects(Vec2 panelSize, float offset, float dialogUpperPosyY) { }

    /// <summary>The height that the buttons take at the lower edge.</summary>
    protected static float ButtonRow => ButtonHeight + 3.5f * padding;

    protected void ArrangeDialogObjs()
    {
        if (!dialogPanel) return;
        var (width, height) = (dialogPanel.Size.X, dialogPanel.Size.Y);
        float top = height / 2, offset = 2 * padding;
        if (title.text != "")
        {
            title.gameObj.LocalPosition = new(0, top - offset - title.preferredHeight / 2, -1);
            offset += title.preferredHeight + padding;
        }
        ArrangeCustomObjects(new(width, height), offset, top);

        float row = 2 * padding + ButtonHeight / 2 - top;
        if (buttonCancel.ButtonType == ButtonTypes.Close)
        {
            buttonOk.Object.LocalPosition = new(0, row, -1);
            var corner = buttonCancel.Size / 5;
            buttonCancel.Object.LocalPosition = new(width / 2 - corner.X, top - corner.Y, -1);
            return;
        }
        float x = width / 2 - 2 * padding - buttonOk.Size.X / 2;
        buttonOk.Object.LocalPosition = new(x, row, -1);
        buttonCancel.Object.LocalPosition = new(-x, row, -1);
    }
}
