namespace Quendrix.Cloud;

/// <summary>
/// The cloud's database: one JSON tree, addressed by paths with slashes. Every call sees the writes that were asked for before it.
/// Callbacks come on the main thread.
/// </summary>
public interface ICloudTree
{
    /// <param name="done">Gets null when the read failed, and a JSON null when nothing is stored there.</param>
    void Read(string path, Action<Json?> done, TreeQuery? query = null);

    /// <summary>Sets several paths, all or none. A JSON null removes what is there.</summary>
    /// <param name="changes">Values by their paths below <paramref name="path"/>, which is empty for the root.</param>
    void Update(string path, Json changes, Action<bool>? done = null);

    /// <summary>Reports the children that fit the query as added, and then every change of a child, until it is disposed.</summary>
    IDisposable Listen(string path, TreeQuery? query, Action<ChildEvent, string, Json> onChild);

    /// <param name="onChange">Gets whether the server answers, and its clock minus ours in milliseconds.</param>
    IDisposable WatchConnection(Action<bool, long> onChange);

    /// <summary>A new key that is unique and sorts by time.</summary>
    string PushKey();
}

/// <summary>Ready comes without a child, after all children that existed when the listening began.</summary>
public enum ChildEvent { Added, Changed, Removed, Ready }

/// <summary>Children in the order of one of their fields. Both bounds are inclusive.</summary>
public sealed record TreeQuery(string OrderBy, Json? StartAt = null, Json? EndAt = null, int? Last = null)
{
    public Json ToJson() => new()
    {
        ["orderBy"] = OrderBy,
        ["startAt"] = StartAt ?? Json.Missing,
        ["endAt"] = EndAt ?? Json.Missing,
        ["last"] = Last is { } last ? last : Json.Missing,
    };
}
