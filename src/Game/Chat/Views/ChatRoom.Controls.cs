/*
 * Turns taps and typed text into sending, editing and deleting. A tap on a message opens buttons
 * over a dimming overlay; the bin removes the row, while the pen loads its text into the entry
 * field and keeps its id in editedId. The next confirmation reads that id to tell an edit from a
 * new message, changes the row at once and reports through OnConfirm.
 */
namespace Quendrix.Handlers;

/// <summary>Sending, and the buttons that edit or delete a tapped message.</summary>
public sealed partial class ChatRoom
{
    public enum ConfirmMode { Send, Edit }

    const float AnimDuration = 0.3f, ActionSide = 56;

    /// <summary>Gets the id of the edited message, the text as typed, and the mode.</summary>
    public Action<string, string, ConfirmMode>? OnConfirm;

    /// <summary>Gets the code of a sticker that was tapped.</summary>
    public Action<string>? OnSticker;

    /// <summary>
    /// Null while the entry field holds a new message.
    /// </summary>
    string? editedId;
    SceneObject? actionButtons;
    QenSprite? chatOverlay;

    /// <summary>Puts a text that could not be sent back into the entry field, unless something new stands there.</summary>
    public void RestoreInput(string text)
    {
        if (qenInputText.Text == "") qenInputText.Text = text;
    }

    protected override void OnConfirmClick()
    {
        // The edit ends before the blank check, so confirming a blank text abandons it and leaves
        // the message unchanged.
        var (text, id) = (qenInputText.Text, editedId);
        editedId = null;
        if (id is not null) confirmBtn.ButtonType = ButtonTypes.UpArrow;
        if (text.Trim() == "") return;
        if (id is not null) EditMessage(id, DBChat.Shortened(text));
        foreach (var row in Rows) row.Highlighted = false;
        // Emptied before the callback runs, because RestoreInput fills only an empty field.
        qenInputText.Text = "";
        OnConfirm?.Invoke(id ?? "", text, id is null ? ConfirmMode.Send : ConfirmMode.Edit);
    }

    protected override void OnStickerSelect(string unicode) => OnSticker?.Invoke(unicode);

    protected override void OnKeyboardStatus(float pos, bool hidden)
    {
        base.OnKeyboardStatus(pos, hidden);
        if (!hidden && settingsArea) ShowChatSettings(false);
    }

    void OnMessageClick(string messageId)
    {
        if (chooseMode || actionButtons || !IsTapInside(chatScroller) || GetMessage(messageId) is not { } row) return;
        List<ButtonTypes> actions = [];
        if (row is { Output: true, MessageType: ChatMessage.Type.Text } && IsInputShown) actions.Add(ButtonTypes.EditPen);
        // In a public room the messages of others get no button at all, and the tap ends below.
        if (row.Output || chatRoomType == ChatRoomType.Private) actions.Add(ButtonTypes.Bin);
        if (actions is []) return;

        // Reach is how far the group's centre may stand from the middle. A width of 600, a padding
        // of 20 and two buttons give a step of 66 and a reach of 224.
        float step = ActionSide + padding / 2, reach = (ChatSize.X - actions.Count * step - padding) / 2;
        // Just above the bubble, but lowered where the buttons would stick out over the top of the
        // scrolling area.
        float y = Math.Min(Object.ToLocal(row.Object.Position).Y + row.Size.Y / 2 + padding, chatScroller.Object.LocalPosition.Y - ActionSide / 2);
        actionButtons = new SceneObject("MessageButtons", Object) { LocalPosition = new(Math.Clamp(row.bubblePos.X, -reach, reach), y, ActionDepth) };
        foreach (var (i, action) in actions.Index())
            ButtonS_UI.CreateButtonS(actionButtons, new((i - (actions.Count - 1) / 2f) * step, 0), action, ActionSide * Vec2.One)
                .Named($"{action}", () => OnMessageUtilsButton(messageId, action));
        actionButtons.LocalScale = nearZeroVector;
        actionButtons.ScaleTo(1, AnimDuration).Ease(Ease.OutBack);

        // At depth -90 the overlay lies behind the buttons (-100) and before the header (-32), so
        // a tap beside the buttons reaches it and closes them.
        chatOverlay = TaskUtils.OverlayFadeIn(Object, ActionDepth + 10, 0.15f, AnimDuration);
        var dismiss = chatOverlay.Object.Add<ButtonS>().Named("Overlay", HideMessageButtons);
        (dismiss.SetNotScaleOnClick, dismiss.muteClickSound) = (true, true);
    }

    void OnMessageUtilsButton(string messageId, ButtonTypes action)
    {
        HideMessageButtons();
        // The row is looked up again by its id, as it may have been removed while the buttons were
        // open.
        if (action == ButtonTypes.Bin) RemoveMessage(messageId, invokeCallback: true);
        else if (GetMessage(messageId) is { } row) StartEditing(row);
    }

    void StartEditing(ChatMessage row)
    {
        (editedId, confirmBtn.ButtonType, qenInputText.Text) = (row.Id, ButtonTypes.CheckMark, row.Caption);
        if (!qenInputText.IsSelected) qenInputText.Select();
    }

    void HideMessageButtons()
    {
        if (!actionButtons) return;
        TaskUtils.OverlayFadeOut(chatOverlay, 0.6f * AnimDuration);
        // The delegate is bound to the object here, so clearing the field next doesn't stop the
        // old buttons from being destroyed after they shrink.
        actionButtons.ScaleTo(nearZeroVector, 0.6f * AnimDuration).Then(actionButtons.Destroy);
        actionButtons = null;
    }
}
