namespace Quendrix;

/// <summary>A chat user: the record at "users/id".</summary>
public sealed class DBUser(string id, string name, string iconPath, DBUser.UserType type)
{
    public enum UserType { Default, Anonymous, Teacher, Admin }

    public string Id { get; } = id;

    public string name = name, icon_path = iconPath;
    public UserType type = type;
    public long reg_date;
    public bool verified;

    /// <summary>The user's rooms, each with the time of the last visit; 0 before the first.</summary>
    public readonly Dictionary<string, long> groups = [];

    public bool HasNewsIn(DBChatRoom room) => groups.TryGetValue(room.Id, out long visit) && visit < room.last_update;
}
