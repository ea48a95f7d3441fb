namespace Quendrix.Testing;

/// <summary>
/// The cloud's JSON tree, stored as one row for each leaf. Changes of messages and members are also written to a log, from which
/// listeners read.
/// </summary>
public sealed class CloudTree
{
    // "0" is the character after "/".
    const string AtOrBelow = "(path = $1 or path > $1 || '/' and path < $1 || '0')";

    readonly Database database;

    public CloudTree(Database database)
    {
        this.database = database;
        database.Define("""
            create table if not exists cloud_leaves (path text primary key, value text not null) without rowid;
            create table if not exists cloud_changes (id integer primary key, parent text, key text, kind text);
            create index if not exists cloud_changes_by_parent on cloud_changes (parent, id);
            """);
    }

    public long LastChange => database.Value<long>("select max(id) from cloud_changes");

    /// <summary>Missing when nothing is stored there. Children come in the order of their keys.</summary>
    public Json Get(string path)
    {
        var root = new Json();
        foreach (var (leaf, value) in LeavesAt(path))
        {
            if (leaf == path) return Json.Parse(value);
            string[] keys = leaf[(path.Length + 1)..].Split('/');
            var node = root;
            foreach (string key in keys[..^1]) node = node.Has(key) ? node[key] : node[key] = new Json();
            node[keys[^1]] = Json.Parse(value);
        }
        return root.Count > 0 ? root : Json.Missing;
    }

    /// <summary>The children that fit a query, in its order.</summary>
    public Json Get(string path, Json query)
    {
        if (!query.IsObject) return Get(path);
        // Only the ordering field is read of children that are not wanted.
        string ending = "/" + query["orderBy"].AsText();
        var values = database.Rows(
            $"select path, value from cloud_leaves where {AtOrBelow} and substr(path, -length($2)) = $2 and path != $1 || $2",
            row => (Key: row.GetString(0)[(path.Length + 1)..^ending.Length], Value: Json.Parse(row.GetString(1))), path, ending);
        var wanted = values.Where(child => !child.Key.Contains('/')
                && (!query.Has("startAt") || Compare(child.Value, query["startAt"]) >= 0)
                && (!query.Has("endAt") || Compare(child.Value, query["endAt"]) <= 0))
            .OrderBy(child => child.Value, Comparer<Json>.Create(Compare)).ThenBy(child => child.Key, StringComparer.Ordinal);
        var children = new Json();
        foreach (var (key, _) in wanted.TakeLast(query["last"].AsInt(int.MaxValue))) children[key] = Get($"{path}/{key}");
        return children;
    }

    /// <summary>Replaces what is at a path; null and empty objects remove it. Call it inside a transaction.</summary>
    public void Set(string path, Json value)
    {
        var (before, after) = (LeavesAt(path), Flatten(path, value).ToList());
        var touched = before.Except(after).Concat(after.Except(before)).Select(leaf => WatchedNodeOf(leaf.Path)).OfType<string>()
            .Distinct().Select(node => (Path: node, Existed: Exists(node))).ToList();

        database.Run($"delete from cloud_leaves where {AtOrBelow}", path);
        for (string above = path; after.Count > 0 && above.Contains('/');)
            database.Run("delete from cloud_leaves where path = $1", above = ParentOf(above));
        foreach (var leaf in after) database.Run("insert into cloud_leaves values ($1, $2)", leaf.Path, leaf.Value);

        foreach (var (node, existed) in touched)
            database.Run("insert into cloud_changes (parent, key, kind) values ($1, $2, $3)", ParentOf(node), node[(node.LastIndexOf('/') + 1)..],
                !existed ? "added" : Exists(node) ? "changed" : "removed");
    }

    public List<(long Id, string Key, string Kind)> ChangesBelow(string parent, long after) => database.Rows(
        "select id, key, kind from cloud_changes where parent = $1 and id > $2 order by id",
        row => (row.GetInt64(0), row.GetString(1), row.GetString(2)), parent, after);

    public static IEnumerable<(string Path, string Value)> Flatten(string path, Json value) => value.IsObject
        ? value.Members.SelectMany(member => Flatten($"{path}/{member.Key}", member.Value))
        : value.Exists && !value.IsNull ? [(path, value.ToString())] : [];

    List<(string Path, string Value)> LeavesAt(string path) =>
        database.Rows($"select path, value from cloud_leaves where {AtOrBelow} order by path", row => (row.GetString(0), row.GetString(1)), path);

    bool Exists(string path) => database.Value<long>($"select 1 from cloud_leaves where {AtOrBelow} limit 1", path) == 1;

    static string ParentOf(string path) => path[..path.LastIndexOf('/')];

    /// <summary>The message or member that a leaf belongs to.</summary>
    static string? WatchedNodeOf(string leaf) => leaf.Split('/') switch
    {
        ["messages", _, _, _, ..] => ParentOf(leaf),
        ["groups", _, "members", _] => leaf,
        _ => null,
    };

    /// <summary>Numbers come before texts.</summary>
    static int Compare(Json a, Json b) => a.IsNumber && b.IsNumber ? a.AsLong().CompareTo(b.AsLong())
        : a.IsNumber != b.IsNumber ? b.IsNumber.CompareTo(a.IsNumber)
        : string.CompareOrdinal(a.AsText(), b.AsText());
}
