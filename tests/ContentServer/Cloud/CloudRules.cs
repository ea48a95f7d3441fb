namespace Quendrix.Testing;

/// <summary>What one signed-in user may read and write. docs/cloud.md states the same in words.</summary>
sealed class CloudRules(CloudTree tree, string user)
{
    const string Wizard = "taskwizard";
    const int TaskRoom = 0, PublicRoom = 2, Sticker = 1, Anonymous = 1, LongestText = 1000;

    public bool MayRead(string path) => IsWellFormed(path) && path.Split('/') switch
    {
        ["groups", ..] or ["users", _, ..] => true,
        ["groups_members", var owner, ..] => owner == user,
        ["messages", var room, .. var rest] => TypeOf(room) == PublicRoom || rest is [var owner, ..] && owner == user,
        _ => false,
    };

    public bool MayWrite(string path, Json value) => IsWellFormed(path) && HasPlainKeys(value) && path.Split('/') switch
    {
        ["users", var owner, ..] => owner == user && KeepsRank(path, value),
        ["groups_members", var owner, _] => owner == user || owner == Wizard,
        ["groups", var room, .. var field] => MayChangeRoom(room, field, value) || value.ToString() == tree.Get(path).ToString(),
        ["messages", var room, .. var rest] => HasShortTexts(path, value)
            && (TypeOf(room) == PublicRoom ? MayChangePublic(room, rest, value) : rest is [var owner, ..] && owner == user && IsOwnVoice(path, value)),
        _ => false,
    };

    /// <summary>Null for a room that doesn't exist.</summary>
    int? TypeOf(string room) => tree.Get($"groups/{room}/type") is { Exists: true } type ? type.AsInt() : null;

    /// <summary>Users create and name the rooms of lessons. No room ever changes its type, which would open its threads to all.</summary>
    bool MayChangeRoom(string room, string[] field, Json value) => (TypeOf(room), field) switch
    {
        (null, ["type"]) => value.IsNumber && value.AsInt() == TaskRoom,
        (null or TaskRoom, ["title" or "description", _] or ["icon_path"]) => value.IsText,
        (PublicRoom, ["last_update"]) => value.IsNumber,
        (PublicRoom, ["members", var member]) => member == user && value.IsBool,
        _ => false,
    };

    bool MayChangePublic(string room, string[] rest, Json value)
    {
        if (rest is []) return false;
        var stored = tree.Get($"messages/{room}/{rest[0]}");
        bool isAuthor = stored["from"].AsText() == user;
        return rest switch
        {
            [_] when value.IsNull => isAuthor || !stored.Exists,
            [_] => (isAuthor || !stored.Exists) && value["from"].AsText() == user && value["type"].AsInt() <= Sticker,
            [_, "text" or "updated_at" or "edited"] => isAuthor,
            _ => false,
        };
    }

    bool IsOwnVoice(string path, Json value) => Fields(path, value, "from").All(from => from.AsText() == user || from.AsText() == Wizard);

    static bool HasShortTexts(string path, Json value) => Fields(path, value, "text").All(text => text.AsText().Length <= LongestText);

    /// <summary>Nobody makes themselves a teacher or an administrator.</summary>
    bool KeepsRank(string path, Json value) =>
        Fields(path, value, "type").All(type => type.AsInt() <= Anonymous || type.AsInt() == tree.Get($"users/{user}/type").AsInt());

    static IEnumerable<Json> Fields(string path, Json value, string name) =>
        CloudTree.Flatten(path, value).Where(leaf => leaf.Path.EndsWith("/" + name, StringComparison.Ordinal)).Select(leaf => Json.Parse(leaf.Value));

    static bool IsWellFormed(string path) => path.Split('/').All(IsKey);

    static bool HasPlainKeys(Json value) => !value.IsArray && value.Members.All(member => IsKey(member.Key) && HasPlainKeys(member.Value));

    static bool IsKey(string key) => key != "" && key.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');
}
