using Quendrix.Handlers;

namespace Quendrix;

/// <summary>Keeps a room's view in step with the database: live events, edits, deletions and older pages. It ends with the view.</summary>
sealed class RoomLink : Behaviour
{
    ChatRoom chat = null!;
    DBChatRoom? room;

    /// <summary>Ids of the messages that were removed here. Where the server could not delete them, it reports them again.</summary>
    readonly HashSet<string?> removed = [];

    bool fetchedAllMessages, isFetching;

    /// <summary>Makes the room the current one.</summary>
    public static RoomLink Open(ChatRoom chat, DBChatRoom room)
    {
        DBChat.UnsubscribeRoomEvents(DBChat.currentRoom);
        var link = chat.Object.Add<RoomLink>();
        (link.chat, link.room, DBChat.currentRoom) = (chat, room, room);
        chat.chatRoomType = room.IsPublic ? ChatRoom.ChatRoomType.Public : ChatRoom.ChatRoomType.Private;
        chat.OnRemoveMessage = message =>
        {
            link.removed.Add(message.Id);
            DBChat.DeleteMessages(room, [message]);
        };
        chat.SubscribeOnScrollToEdges(link.OnScrollToEdge);
        return link;
    }

    /// <summary>Shows the newest page, without what is shown already or older than that, and then all that happens.</summary>
    public void Subscribe(Action? ready = null)
    {
        if (room is null) return;
        long oldestShown = DBChat.onNewMessageEndAt == long.MaxValue ? 0 : DBChat.onNewMessageEndAt;
        DBChat.OnRemoveMessage(room, message => chat.RemoveMessage(message.Id, invokeCallback: false));
        DBChat.OnChangeMessage(room, message => chat.EditMessage(message.Id, message.text));
        DBChat.OnNewMessage(room, DBChat.defaultMessagesLimit, long.MaxValue, message =>
        {
            if (DBChat.onNewMessageEndAt == long.MaxValue) DBChat.onNewMessageEndAt = message.created_at;
            if (message.created_at >= oldestShown && !removed.Contains(message.Id)) chat.OnNewDBMessageHandler(message);
        }, ready);
        if (room.IsPublic) DBChat.OnNewMember(room, chat.AddMember);
    }

    /// <summary>Ends the events and stores the time of the visit.</summary>
    public void Close()
    {
        if (room is null) return;
        DBChat.UpdateRoomLastVisitTime(room);
        // The next screen may have opened its room already.
        if (DBChat.currentRoom == room)
        {
            DBChat.UnsubscribeRoomEvents(room);
            DBChat.currentRoom = null;
        }
        room = null;
    }

    protected override void OnDestroy() => Close();

    void OnScrollToEdge(bool isTop)
    {
        if (!isTop || fetchedAllMessages || isFetching || room is null) return;
        isFetching = true;
        DBChat.GetMessages(room, DBChat.defaultMessagesLimit, DBChat.onNewMessageEndAt, page =>
        {
            isFetching = false;
            // A page ends with the oldest message shown, so an empty one is a failed read, which may be tried again.
            if (room is null || page is []) return;
            fetchedAllMessages = page.Length < DBChat.defaultMessagesLimit;
            DBChat.onNewMessageEndAt = page[0].created_at;
            for (int i = page.Length - 1; i >= 0; i--) chat.InsertOnTop(page[i]);
        });
    }
}
