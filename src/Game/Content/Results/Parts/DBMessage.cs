namespace Quendrix;

/// <summary>One message of a chat, as the database and the result of a chat task keep it.</summary>
public sealed class DBMessage(string charRoomId, string? messageId)
{
    public enum MessageType { Text, Sticker, Media, TaskMedia }

    public string? Id { get; } = string.IsNullOrEmpty(messageId) ? null : messageId;

    /// <summary>The id of its room; empty when it comes from a task result.</summary>
    public string PathToMessage { get; } = charRoomId;

    public string text = "", from = "";
    public string? path_to_media;
    /// <summary>In ticks of the server's clock.</summary>
    public long created_at, updated_at;
    public bool is_viewed;
    public int edited, task_id;
    public MessageType type;

    public DBMessage Copy(string sender)
    {
        var copy = (DBMessage)MemberwiseClone();
        copy.from = sender;
        return copy;
    }
}
