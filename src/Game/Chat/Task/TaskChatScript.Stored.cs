using static Quendrix.TaskScripts.ChatQuestions;

namespace Quendrix.TaskScripts;

/// <summary>
/// Messages from the result. In a class others can write into it, too: what the lesson doesn't say itself is not shown in its
/// name, nor a picture that it doesn't have. All of it stays in the result.
/// </summary>
public sealed partial class TaskChatScript
{
    readonly List<DBMessage> untrusted = [];

    /// <summary>By the message's id.</summary>
    readonly Dictionary<string, (DBMessage.MessageType Type, string? Path)> untrustedPictures = [];

    DBMessage[] Trusted(IEnumerable<DBMessage> stored)
    {
        string[] ownTexts = [task.title, .. questions.Select(asked => asked.question),
            Localization.Translate("correct_answer"), Localization.Translate("wrong_answer")];
        var known = stored.ToLookup(message => message.from != TaskChatResult.Wizard || ownTexts.Any(message.Says));
        untrusted.AddRange(known[false]);
        return [.. known[true].Select(WithoutStrangePicture)];
    }

    DBMessage WithoutStrangePicture(DBMessage message)
    {
        bool isLessons = message.from == TaskChatResult.Wizard;
        bool isPlain = message.type == DBMessage.MessageType.Text || message.type == DBMessage.MessageType.Sticker && !isLessons;
        if (message.Id is null || isPlain || !isLessons && chooseItems.Any(item => item.ImagePath == message.path_to_media)) return message;
        untrustedPictures[message.Id] = (message.type, message.path_to_media);
        var plain = message.Copy(message.from);
        (plain.type, plain.path_to_media) = (DBMessage.MessageType.Text, null);
        return plain;
    }

    /// <summary>The message as the result keeps it: its sender is the lesson or the child, without the name of the chat user.</summary>
    DBMessage AsStored(DBMessage message)
    {
        var stored = message.Copy(message.from == TaskChatResult.Wizard ? TaskChatResult.Wizard : TaskChatResult.Self);
        if (message.Id is { } id && untrustedPictures.TryGetValue(id, out var picture)) (stored.type, stored.path_to_media) = picture;
        return stored;
    }
}
