/*
 * Runs the chat as one window at a time, either the room list or a room, and ShowWindow removes
 * the old one before it makes the next. Picking a room shows an empty chat at once, then fetches
 * the room and its users, and only then opens the RoomLink and connects the handlers that write to
 * the server. The user may leave during each wait, so the callbacks first check that their chat
 * still exists.
 */
using Quendrix.Handlers;
using Quendrix.Utils;

namespace Quendrix;

/// <summary>The chat outside lessons: the list of rooms, and the room that is picked from it.</summary>
sealed class ChatScreens : QuendrixController
{
    const float Widest = 720, WindowDepth = -10;

    ChatView? window;

    public static void Open()
    {
        var screens = new SceneObject("Chat", objectsTrf).Add<ChatScreens>();
        AddLandscape(screens.Object);
        screens.ShowList();
    }

    T ShowWindow<T>(string id) where T : ChatView, new()
    {
        // The link is closed while its window still exists. On the first call there is no window,
        // and the list has no link if Get finds none, so both steps may be skipped.
        window?.Object.Get<RoomLink>()?.Close();
        window?.Object.DestroyNow();
        float margin = AppConfig.EnableHomeSceneBorder ? 4 * padding : 2 * padding;
        // The width stops at 720 on wide screens, while the height follows the screen.
        var size = new Vec2(Math.Min(ScreenWidth - margin, Widest), ScreenHeight - margin);
        return (T)(window = ChatView.Init<T>(id, size, Object, new(0, 0, WindowDepth)));
    }

    void ShowList()
    {
        var list = ShowWindow<ChatList>("");
        (list.onItemClick, list.onBack) = (ShowRoom, () => LoadHome());
        list.ShowList(Localization.Translate("ChatList"));
    }

    void ShowRoom(string roomId)
    {
        var chat = ShowWindow<ChatRoom>(roomId);
        chat.ShowChat(Localization.Translate("Loading"));
        chat.HideBottomArea(true);
        // Set before the request, so the user can go back to the list while the room is loading.
        chat.EnableBackButton(true, ShowList);
        DBChat.ShowWaitingSprite();
        DBChat.GetChatRoom(new(roomId), room =>
        {
            if (!chat) return;
            if (room is not null) DBChat.GetUsersForRoom(room, users => ShowChat(chat, room, users));
            else
            {
                DBChat.HideWaitingSprite();
                ShowNetworkHint();
            }
        });
    }

    static void ShowChat(ChatRoom chat, DBChatRoom room, DBUser[] users)
    {
        // Fetching the users was a second wait, in which the room may have been closed, so the
        // check in ShowRoom is not enough.
        if (!chat) return;
        foreach (var user in users) chat.AddMember(user);
        RoomLink.Open(chat, room).Subscribe(ready: () => DBChat.HideWaitingSprite());
        chat.ShowChat(room.title);
        // The picture arrives later, so the title is shown first without it and then again with
        // it.
        if (room.icon_path != "") ChatLook.LoadPicture(chat.Object, room.icon_path, icon => chat.ShowChat(room.title, icon));
        chat.EnableStickerPanel();
        WriteChangesOf(chat, room);
    }

    /// <summary>What the server has not taken is undone on the screen, so that nobody believes a message sent, changed or gone.</summary>
    static void WriteChangesOf(ChatRoom chat, DBChatRoom room)
    {
        chat.OnSticker = code => DBChat.InsertMessage(room, code, type: DBMessage.MessageType.Sticker, callback: sent => Check(sent is not null));
        chat.OnRemoveMessage = message => DBChat.DeleteMessage(message, isWritten => Check(isWritten, () => chat.RestoreMessage(message)));
        chat.OnConfirm = (id, text, mode) =>
        {
            // A message that fails to send goes back to the input as text. A failed edit is undone
            // in its row, which is looked up again because it may have gone while the server was
            // answering.
            if (mode == ChatRoom.ConfirmMode.Send)
                DBChat.InsertMessage(room, text, callback: sent => Check(sent is not null, () => chat.RestoreInput(text)));
            else if (chat.GetMessage(id) is { } row)
                DBChat.UpdateMessage(row.dbm, isWritten => Check(isWritten, () => chat.GetMessage(id)?.UndoEdit()));
        };

        void Check(bool isWritten, Action? undo = null)
        {
            // After the room is closed there is nothing left to undo, and the hint is left out
            // too.
            if (isWritten || !chat) return;
            undo?.Invoke();
            ShowNetworkHint();
        }
    }

    static void ShowNetworkHint() => CloudAuthUtils.ShowNotice(Localization.Translate("CheckNetworkHint"), 3);
}
