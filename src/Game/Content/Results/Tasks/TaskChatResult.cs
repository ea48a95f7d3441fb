/*
 * Saves the messages of a chat task under "messages" and builds them again when the result is
 * read. Write and Read mirror each other key by key, so a key changed in one must change in the
 * other.
 */
using System.Globalization;

namespace Quendrix.Models.Results;

/// <summary>The talk of any task whose view is "chat".</summary>
public sealed class TaskChatResult(int taskId_ = 0) : TaskResult(taskId_)
{
    /// <summary>The sender of the child's own messages, and of all others once they are read back.</summary>
    public const string Self = "default", Wizard = "taskwizard";

    public DBMessage[] msgs = [];

    /// <summary>
    /// A message without an id is left out of the save.
    /// </summary>
    protected override void WriteResult(Json result) =>
        result["messages"] = Json.Array(msgs.Where(message => !string.IsNullOrEmpty(message.Id)).Select(Write));

    protected override void ReadResult(Json result)
    {
        // Needs the task id, which UpdateFromJson sets before it calls this. With id 0 the list
        // stays as it was.
        if (taskId != 0) msgs = result["messages"].Each(Read);
    }

    /// <summary>
    /// Default values leave their keys out. The date is written in hexadecimal: 255 becomes "FF".
    /// </summary>
    static Json Write(DBMessage message) => new()
    {
        ["id"] = message.Id,
        ["text"] = message.text,
        ["date"] = message.updated_at != 0 ? message.updated_at.ToString("X", CultureInfo.InvariantCulture) : Json.Missing,
        ["in"] = message.from != Self ? Json.True : Json.Missing,
        ["mod"] = message.edited > 0 ? message.edited : Json.Missing,
        ["type"] = message.type > 0 ? (int)message.type : Json.Missing,
        ["media_path"] = UnlessEmpty(message.path_to_media),
    };

    DBMessage Read(Json o)
    {
        // A date that is missing or can't be parsed becomes 0, which Write leaves out again.
        long date = long.TryParse(o["date"].AsText(), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out long ticks) ? ticks : 0;
        // Only the time of the last update was stored, so it serves as the time of creation too.
        return new("", o["id"].AsText())
        {
            task_id = taskId,
            text = o["text"].AsText(),
            created_at = date,
            updated_at = date,
            from = o["in"].AsBool() ? Wizard : Self,
            edited = o["mod"].AsInt(),
            type = (DBMessage.MessageType)o["type"].AsInt(),
            path_to_media = o["media_path"].AsTextIfGiven(),
        };
    }
}
