/*
 * Binds the chat to the cloud's tree and translates between its JSON nodes and the chat's records.
 * Read, ReadAll and Write cope with an unbound database and log failures under the operation's
 * name, while listening goes to BaseRoot directly. The parsing methods give null for a node that
 * is no object, so that lists can drop it. The current user and language are part of some paths,
 * so both must be set before such a path is built.
 */
using Quendrix.Cloud;

namespace Quendrix;

/// <summary>
/// The chat's users, rooms and messages in the cloud's database (docs/cloud.md). Until <see cref="InitDBChat"/> has bound it, and
/// when the server fails, reads give their empty result and writes do nothing. Times are ticks of the server's clock.
/// </summary>
public static partial class DBChat
{
    public const int defaultMessagesLimit = 25, maxMessageLength = 1000;

    /// <summary>
    /// Under groups_members the user comes before the room, as in groups_members/u7/12, and the
    /// value there is a time.
    /// </summary>
    const string UsersRoot = "users/", GroupsRoot = "groups/", GroupsMembersRoot = "groups_members/", MessagesRoot = "messages/";

    public static DBUser? currentUser;

    /// <summary>The room that is open.</summary>
    public static DBChatRoom? currentRoom;

    public static ICloudTree? BaseRoot { get; private set; }

    /// <summary>The chat is switched on and has its database.</summary>
    public static bool IsAvailable => BaseRoot is not null && QuendrixController.enableChat;

    /// <summary>
    /// Becomes part of database paths, so its form must stay the same: en-US gives en-us, and a
    /// missing or empty name gives en.
    /// </summary>
    public static string CurrentLocale => Localization.currentCultureInfo?.Name.ToLowerInvariant() is { Length: > 0 } name ? name : "en";

    public static void InitDBChat()
    {
        if (QuendrixController.cloudReady) BaseRoot = CloudClient.Default;
    }

    public static void ShowWaitingSprite() => QuendrixController.ShowWaitingIndicator();
    public static void HideWaitingSprite(bool soft = true) => QuendrixController.HideWaitingIndicator(soft);

    /// <summary>The room of a lesson's chat tasks.</summary>
    public static string ChatRoomId(int lessonNum) => $"{lessonNum}{((int)Settings.ApiServer == 1 ? "stage" : "")}";

    /// <summary>
    /// For room 12, user u7 and locale en-us a task room gives messages/12/u7/en-us, a private one
    /// messages/12/u7 and any other messages/12. The switch binds tighter than the plus signs, so
    /// it makes just the ending.
    /// </summary>
    public static string PathToMessages(DBChatRoom room) => MessagesRoot + room.Id + room.type switch
    {
        DBChatRoom.ChatRoomType.Task => $"/{currentUser?.Id}/{CurrentLocale}",
        DBChatRoom.ChatRoomType.Private => $"/{currentUser?.Id}",
        _ => "",
    };

    public static DBUser? PareseUser(string id, Json? node)
    {
        if (node is not { IsObject: true }) return null;
        var user = new DBUser(id, node["name"].AsText(), node["icon_path"].AsText(), (DBUser.UserType)node["type"].AsInt())
        {
            reg_date = node["reg_date"].AsLong(),
            verified = node["verified"].AsBool(),
        };
        // A visit that is no number still counts as joined, with time 0.
        foreach (var (room, visit) in node["groups"].Members) user.groups[room] = visit.IsNumber ? visit.AsLong() : 0;
        return user;
    }

    public static DBChatRoom? ParseGroup(string id, Json? node)
    {
        if (node is not { IsObject: true }) return null;
        var room = new DBChatRoom(id) { icon_path = node["icon_path"].AsText(), owner = node["owner"].AsText(), hidden = node["hidden"].AsBool() };
        // A record without a type keeps the one the room was made with. This is settled before
        // IsPublic decides how the rest is read.
        room.type = (DBChatRoom.ChatRoomType)node["type"].AsInt((int)room.type);
        (room.title, room.description) = (Localized("title"), Localized("description"));
        if (!room.IsPublic) return room;
        room.last_update = node["last_update"].AsLong();
        room.members.UnionWith(node["members"].Members.Select(member => member.Key));
        return room;

        // Public rooms store one plain text, others a text for each locale, just as UpdateChatRoom
        // writes them.
        string Localized(string key) => (room.IsPublic ? node[key] : node[key][CurrentLocale]).AsText();
    }

    public static DBMessage? ParseDBMessage(string id, Json node, string roomId) => !node.IsObject ? null : new(roomId, id)
    {
        type = (DBMessage.MessageType)node["type"].AsInt(),
        text = node["text"].AsText(),
        created_at = node["created_at"].AsLong(),
        updated_at = node["updated_at"].AsLong(),
        from = node["from"].AsText(),
        edited = node["edited"].AsInt(),
        is_viewed = node["is_viewed"].AsBool(),
        task_id = node["task_id"].AsInt(),
        path_to_media = node.Has("path_to_media") ? node["path_to_media"].AsText() : null,
    };

    /// <param name="done">Gets null when there is no database or the read failed.</param>
    static void Read(string operation, string path, Action<Json?> done, TreeQuery? query = null)
    {
        if (BaseRoot is null) done(null);
        else BaseRoot.Read(path, node => done(Checked(operation, node is not null) ? node : null), query);
    }

    /// <summary>Reads several paths side by side. The result is null when one of them failed.</summary>
    static void ReadAll(string operation, string[] paths, Action<Json[]?> done)
    {
        var nodes = new Json?[paths.Length];
        // Holds the full count before the first read, because without a database each Read answers
        // at once, inside the loop. Counting up as reads start would then finish after the first.
        int open = paths.Length;
        // Without paths there is no reply that could count down to zero.
        if (open == 0) done([]);
        foreach (var (i, path) in paths.Index())
            Read(operation, path, node =>
            {
                // Stored by index, so the result has the order of the paths whatever order the
                // replies come in. GetRoomsForUser relies on it when it pairs nodes with ids and
                // takes the last.
                nodes[i] = node;
                if (--open == 0) done(nodes.Any(read => read is null) ? null : [.. nodes.OfType<Json>()]);
            });
    }

    static void Write(string operation, string path, Json changes, Action<bool>? done = null)
    {
        if (BaseRoot is null) done?.Invoke(false);
        else
            BaseRoot.Update(path, changes, isWritten =>
            {
                Checked(operation, isWritten);
                done?.Invoke(isWritten);
            });
    }

    static bool Checked(string operation, bool hasWorked)
    {
        if (!hasWorked) Dbg.Log($"CLOUD.DATABASE {operation} Error: Faulted");
        return hasWorked;
    }

    /// <summary>
    /// Missing leaves the stored value alone, while Json.Null would remove it.
    /// </summary>
    static Json UnlessEmpty(string text) => text == "" ? Json.Missing : text;
}
