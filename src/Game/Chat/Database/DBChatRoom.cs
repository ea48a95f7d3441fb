namespace Quendrix;

/// <summary>A chat room: the record at "groups/id".</summary>
public sealed class DBChatRoom(string id)
{
    /// <summary>Task rooms have a thread for each user and language, private rooms one for each user, public rooms one for all.</summary>
    public enum ChatRoomType { Task, Private, Public }

    public string Id { get; } = id;

    public string owner = "", title = "", description = "", icon_path = "";
    public ChatRoomType type = ChatRoomType.Private;
    public long last_update;
    public bool hidden;
    public readonly HashSet<string> members = [];

    public bool IsPublic => type == ChatRoomType.Public;
}
