using Quendrix.Cloud;

namespace Quendrix;

public static partial class DBChat
{
    static int clearings;

    /// <summary>The messages of a replayed task are still being looked up for deletion.</summary>
    public static bool IsClearing => clearings > 0;

    /// <summary>Reads the last messages up to and including a time, oldest first.</summary>
    public static void GetMessages(DBChatRoom room, int limit, long endAt, Action<DBMessage[]> callback, bool silent = false)
    {
        if (!silent) ShowWaitingSprite();
        Read(nameof(GetMessages), PathToMessages(room), page =>
        {
            if (!silent) HideWaitingSprite();
            callback([.. (page?.Members ?? []).Select(child => ParseDBMessage(child.Key, child.Value, room.Id)).OfType<DBMessage>()]);
        }, PageQuery(limit, endAt));
    }

    /// <summary>Returns the message at once, before it is written; null without a database or a user.</summary>
    /// <param name="from">Empty for the current user.</param>
    /// <param name="callback">Gets the message when it is written, and null when that failed.</param>
    public static DBMessage? InsertMessage(DBChatRoom room, string text, int taskId = 0, string from = "",
        DBMessage.MessageType type = DBMessage.MessageType.Text, string? pathToMedia = null, Action<DBMessage?>? callback = null)
    {
        if (BaseRoot is null || currentUser is null) return null;
        var message = NewMessage(room.Id, BaseRoot.PushKey(), text, taskId, from == "" ? currentUser.Id : from, type, pathToMedia);
        var changes = ActivityIn(room, message.from, message.created_at);
        if (room.IsPublic) changes[$"{PathToMembers(room)}/{message.from}"] = true;
        changes[$"{PathToMessages(room)}/{message.Id}"] = new()
        {
            ["type"] = (int)type,
            ["text"] = message.text,
            ["from"] = message.from,
            ["created_at"] = message.created_at,
            ["updated_at"] = message.updated_at,
            ["is_viewed"] = false,
            ["edited"] = 0,
            ["task_id"] = taskId,
            ["path_to_media"] = UnlessEmpty(message.path_to_media ?? ""),
        };
        Write(nameof(InsertMessage), "", changes, isWritten => callback?.Invoke(isWritten ? message : null));
        return message;
    }

    /// <summary>A record with the current time, which is stored nowhere yet.</summary>
    public static DBMessage NewMessage(string roomId, string id, string text, int taskId, string from,
        DBMessage.MessageType type, string? pathToMedia)
    {
        long now = NextTime();
        return new(roomId, id)
        {
            type = type, text = Shortened(text), from = from, created_at = now, updated_at = now, task_id = taskId,
            path_to_media = type == DBMessage.MessageType.TaskMedia ? pathToMedia : null,
        };
    }

    /// <summary>Saves the text and the edit count of a message of the open room.</summary>
    public static void UpdateMessage(DBMessage msg, Action<bool>? callback = null)
    {
        if (currentRoom is not { } room) return;
        (msg.text, msg.updated_at) = (Shortened(msg.text), NextTime());
        string path = $"{PathToMessages(room)}/{msg.Id}";
        var changes = ActivityIn(room, msg.from, msg.updated_at);
        (changes[path + "/text"], changes[path + "/updated_at"], changes[path + "/edited"]) = (msg.text, msg.updated_at, msg.edited);
        Write(nameof(UpdateMessage), "", changes, callback);
    }

    public static void DeleteMessage(DBMessage msg, Action<bool>? callback = null)
    {
        if (currentRoom is { } room) DeleteMessages(room, [msg], callback);
    }

    public static void DeleteMessages(DBChatRoom room, IEnumerable<DBMessage> msgs, Action<bool>? callback = null) =>
        Delete(room, msgs.Select(message => $"{PathToMessages(room)}/{message.Id}"), callback);

    /// <summary>In a room that is not public, this is the current user's own thread.</summary>
    public static void DeleteAllMessages(DBChatRoom room) => Delete(room, [PathToMessages(room)]);

    /// <summary>Removes what was said in the chat tasks that are played again.</summary>
    /// <param name="taskIds">Null for the whole lesson.</param>
    public static void ClearLessonRoom(int lessonNum, int[]? taskIds = null)
    {
        if (BaseRoot is null || currentUser is null) return;
        var room = new DBChatRoom(ChatRoomId(lessonNum)) { type = DBChatRoom.ChatRoomType.Task };
        if (taskIds is null)
        {
            DeleteAllMessages(room);
            return;
        }
        clearings++;
        GetMessages(room, 2 * defaultMessagesLimit, long.MaxValue, page =>
        {
            DeleteMessages(room, page.Where(message => taskIds.Contains(message.task_id)));
            clearings--;
        }, silent: true);
    }

    /// <summary>Trims a text and cuts it to the longest that is stored, never within a character.</summary>
    public static string Shortened(string text)
    {
        text = text.Trim();
        if (text.Length <= maxMessageLength) return text;
        return text[..(char.IsHighSurrogate(text[maxMessageLength - 1]) ? maxMessageLength - 1 : maxMessageLength)];
    }

    static TreeQuery PageQuery(int limit, long endAt) => new("created_at", EndAt: endAt, Last: limit);

    static void Delete(DBChatRoom room, IEnumerable<string> paths, Action<bool>? callback = null)
    {
        var changes = room.IsPublic ? ActivityIn(room, "", NextTime()) : new();
        foreach (string path in paths) changes[path] = Json.Null;
        Write(nameof(DeleteMessages), "", changes, callback);
    }

    /// <summary>The change that lets the room list mark the room as having news.</summary>
    static Json ActivityIn(DBChatRoom room, string sender, long time) =>
        new() { [room.IsPublic ? $"{GroupsRoot}{room.Id}/last_update" : $"{GroupsMembersRoot}{sender}/{room.Id}"] = time };
}
