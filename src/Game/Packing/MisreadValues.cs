namespace Quendrix.Packing;

/// <summary>Notes values that are read as another kind than they are, such as "one" as a number, until it is disposed.</summary>
sealed class MisreadValues : IDisposable
{
    readonly List<(Json Value, JsonKind Wanted, (Json Group, string Key) Asked)> found = [];
    (Json Group, string Key) last;

    public MisreadValues()
    {
        Json.Asked += Remember;
        Json.Misread += Add;
    }

    public void Dispose()
    {
        Json.Asked -= Remember;
        Json.Misread -= Add;
    }

    void Remember(Json group, string key) => last = (group, key);
    void Add(Json value, JsonKind wanted) => found.Add((value, wanted, last));

    /// <summary>Reports the misread values that stand in this file, with their lines.</summary>
    public void Report(JsonLines lines, Action<int, string> report)
    {
        foreach (var (value, wanted, asked) in found)
        {
            // Some values are read long after they were asked for. Numbers and switches are shared, and can't be searched for.
            bool isShared = !value.IsText && !value.IsObject && !value.IsArray;
            var places = lines.Members.Where(member => isShared ? member.Member == asked : Holds(member.Member, value));
            foreach (var ((_, key), line) in places.Take(1)) report(line, $"\"{key}\" has to be {NameOf(wanted)}, and not {Shorten(value)}");
        }
    }

    static bool Holds((Json Group, string Key) member, Json value) =>
        member.Group[member.Key] is var held && (held == value || held.Items.Contains(value));

    static string NameOf(JsonKind kind) => kind switch
    {
        JsonKind.Number => "a number",
        JsonKind.Bool => "true or false, without quotes",
        _ => "a text in quotes",
    };

    static string Shorten(Json value) => value.ToString() is { Length: > 60 } text ? text[..60] + " …" : value.ToString();
}
