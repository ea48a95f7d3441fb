namespace Quendrix.Testing;

/// <summary>What one signed-in user may read and write. docs/cloud.md states the same in words.</summary>
sealed class CloudRules(CloudTree tree, string user)
{
    public const int PublicRoom = 2;

    const string Wizard = "taskwizard";
    const int TaskRoom = 0, PrivateRoom = 1, Sticker = 1, TaskMedia = 3, Anonymous = 1, LongestText = 1000, LongestName = 100;

    /// <summary>How far a time that others see may be from the server's clock.</summary>
    const long ClockTolerance = 5 * TimeSpan.TicksPerMinute;

    public static bool IsLessonRoom(string id) => id.Replace("stage", "").All(char.IsAsciiDigit);

    public bool MayRead(string path) => IsWellFormed(path) && path.Split('/') switch
    {
        ["groups", ..] or ["users", _] => true,
        ["users" or "groups_members", var owner, ..] => owner == user,
        ["messages", var room, .. var rest] => TypeOf(room) == PublicRoom || rest is [var owner, ..] && owner == user,
        _ => false,
    };

    public bool MayListen(string path) => MayRead(path) && path.Split('/') is ["messages", ..] or ["groups", _, "members"];

    /// <summary>The part of a value that this user gets to see.</summary>
    public Json Visible(string path, Json value) => path.Split('/') switch
    {
        // A record also tells which lessons a child has played, and when.
        ["users", var owner] when owner != user => Only(value, (key, _) => key is "name" or "icon_path"),
        ["groups"] => Only(value, (_, room) => !room["hidden"].AsBool() && room["type"].AsInt() == PublicRoom),
        _ => value,
    };

    /// <summary>Games name the rooms of lessons. Each user has their own copy, so that nobody puts a title into another's list.</summary>
    public string StoredAt(string path) =>
        path.Split('/') is ["groups", var room, ..] && TypeOf(room) == TaskRoom ? $"task_rooms/{user}/{path["groups/".Length..]}" : path;

    public bool MayWrite(string path, Json value) => IsWellFormed(path) && HasPlainKeys(value) && path.Split('/') switch
    {
        ["users", var owner, ..] => owner == user && CloudTree.Flatten(path, value).All(leaf => FitsUser(leaf.Path, Json.Parse(leaf.Value))),
        ["groups_members", var owner, _] => (owner == user || owner == Wizard) && value.IsNumber,
        ["groups", var room, .. var field] => MayChangeRoom(room, field, value) || value.ToString() == tree.Get(StoredAt(path)).ToString(),
        ["messages", var room, .. var rest] when TypeOf(room) == PublicRoom => MayChangePublic(room, rest, value),
        ["messages", var room, var owner, ..] => owner == user && (TypeOf(room) == PrivateRoom || IsLessonRoom(room))
            && CloudTree.Flatten(path, value).All(leaf => FitsMessage(leaf.Path.Split('/')[^1], Json.Parse(leaf.Value), isPublic: false)),
        _ => false,
    };

    /// <summary>A room that the server's owner has not set up is a lesson's.</summary>
    int TypeOf(string room) => tree.Get($"groups/{room}/type").AsInt(TaskRoom);

    /// <summary>No room ever changes its type, which would open its threads to all.</summary>
    bool MayChangeRoom(string room, string[] field, Json value) => (TypeOf(room), field) switch
    {
        (TaskRoom, ["type"]) => value.IsNumber && value.AsInt() == TaskRoom,
        (TaskRoom, ["title" or "description", _] or ["icon_path"]) => IsText(value, LongestText),
        (PublicRoom, ["last_update"]) => IsNow(value),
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
            [_] => !stored.Exists && value.Has("from") && value.Has("created_at")
                && value.Members.All(field => FitsMessage(field.Key, field.Value, isPublic: true)),
            [_, "text" or "updated_at" or "edited"] => isAuthor && FitsMessage(rest[1], value, isPublic: true),
            _ => false,
        };
    }

    /// <summary>A false time would pin a public message below all later ones, or hide it among old ones.</summary>
    bool FitsMessage(string field, Json value, bool isPublic) => field switch
    {
        "from" => value.AsText() == user || !isPublic && value.AsText() == Wizard,
        "type" => value.IsNumber && value.AsInt() >= 0 && value.AsInt() <= (isPublic ? Sticker : TaskMedia),
        "text" => IsText(value, LongestText),
        "path_to_media" => !isPublic && IsText(value, LongestText),
        "created_at" or "updated_at" => isPublic ? IsNow(value) : value.IsNumber,
        "edited" or "task_id" => value.IsNumber,
        "is_viewed" => value.IsBool,
        _ => false,
    };

    bool FitsUser(string leaf, Json value) => leaf.Split('/')[2..] switch
    {
        ["name" or "icon_path"] => IsText(value, LongestName),
        // Nobody makes themselves a teacher or an administrator.
        ["type"] => value.IsNumber && (value.AsInt() <= Anonymous || value.AsInt() == tree.Get(leaf).AsInt()),
        ["verified"] => value.IsBool,
        ["reg_date"] or ["groups", _] => value.IsNumber,
        _ => false,
    };

    static Json Only(Json node, Func<string, Json, bool> isKept)
    {
        if (!node.Exists) return node;
        var kept = new Json();
        foreach (var (key, value) in node.Members.Where(member => isKept(member.Key, member.Value))) kept[key] = value;
        return kept;
    }

    static bool IsText(Json value, int longest) => value.IsText && value.AsText().Length <= longest;

    static bool IsNow(Json time) => time.IsNumber && Math.Abs((double)time.AsLong() - DateTime.UtcNow.Ticks) <= ClockTolerance;

    static bool IsWellFormed(string path) => path.Split('/').All(IsKey);

    static bool HasPlainKeys(Json value) => !value.IsArray && value.Members.All(member => IsKey(member.Key) && HasPlainKeys(member.Value));

    static bool IsKey(string key) => key != "" && key.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');
}
