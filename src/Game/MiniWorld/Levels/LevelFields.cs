/*
 * Reads typed values from one JSON object, and throws a LevelException with the author's entry
 * when a value doesn't fit. Values are fetched through the indexer, which notes the name, while
 * Has notes nothing. Group and Groups make readers for inner objects and remember them, so that
 * one CheckAllRead on the outermost reader covers them too. It has to come after the last read,
 * because a name that isn't noted by then counts as a mistake.
 */
namespace Quendrix.Brivo2d;

/// <summary>The values that a level gives one object or component. It notes what was read, so that misspelt names are found.</summary>
/// <param name="place">The object as its author wrote it, for messages.</param>
sealed class LevelFields(Json json, Json place, LevelBuilder level)
{
    readonly HashSet<string> read = [];
    readonly List<LevelFields> groups = [];

    public LevelBuilder Level => level;
    public IEnumerable<string> Names => json.Members.Select(member => member.Key);

    public Json this[string name]
    {
        get
        {
            // Noted even if the name is absent. LevelBuilder fetches "like" for this effect alone.
            read.Add(name);
            return json[name];
        }
    }

    public bool Has(string name) => json.Has(name);
    public string Text(string name, string fallback = "") => this[name].AsText(fallback);
    public bool Flag(string name, bool fallback = false) => this[name].AsBool(fallback);
    /// <summary>
    /// The cast cuts off the fraction: 2.9 gives 2, and -2.9 gives -2.
    /// </summary>
    public int Whole(string name, int fallback = 0) => (int)Number(name, fallback);
    public float Number(string name, float fallback = 0) => Has(name) ? Finite(this[name], name) : fallback;

    /// <summary>
    /// The fallback passes the same range test as a given value.
    /// </summary>
    public int Layer(string name, int fallback) =>
        Whole(name, fallback) is >= 0 and < 32 and var layer ? layer : throw Mistake($"\"{name}\" is no layer from 0 to 31");

    /// <summary>Two or three numbers; z is the fallback's when there are two.</summary>
    public Vec3 Vector(string name, Vec3 fallback = default) => !Has(name) ? fallback : this[name] is { Count: 2 or 3 } v
        ? new(Finite(v[0], name), Finite(v[1], name), v.Count == 3 ? Finite(v[2], name) : fallback.Z)
        : throw Mistake($"\"{name}\" should be two or three numbers");

    public Color Color(string name, Color fallback) =>
        Has(name) ? Engine.Color.TryParse(Text(name)) ?? throw Mistake($"\"{name}\" is no colour") : fallback;

    /// <summary>
    /// The names are compared first because Enum.Parse alone would also accept a number, such as
    /// "7".
    /// </summary>
    public T Choice<T>(string name, T fallback) where T : struct, Enum =>
        !Has(name) ? fallback : Enum.GetNames<T>().Contains(Text(name)) ? Enum.Parse<T>(Text(name))
        : throw Mistake($"\"{name}\" should be one of {string.Join(", ", Enum.GetNames<T>())}");

    /// <summary>The name of one of the level's pictures, or empty.</summary>
    public string Picture(string name) => Has(name) ? KnownPicture(Text(name)) : "";
    public string KnownPicture(string picture) => level.Bundle.Pictures.Has(picture) ? picture
        : throw Mistake(picture == "" ? "The \"Sprite\" with its \"picture\" is missing" : $"There is no picture \"{picture}\"");

    /// <summary>
    /// An absent field gives null, but a name that the bundle doesn't have throws. Sounds go by
    /// their file name without its extension.
    /// </summary>
    public AudioClip? Sound(string name) =>
        Has(name) ? level.Bundle.Sounds.GetValueOrDefault(Text(name)) ?? throw Mistake($"There is no sound \"{Text(name)}\"") : null;

    public LevelFields Group(string name) => Inner(this[name]);
    public List<LevelFields> Groups(string name) => [.. this[name].Items.Select(Inner)];

    /// <summary>
    /// The place is passed on unchanged, so a mistake deep in a group still points to the whole
    /// object.
    /// </summary>
    LevelFields Inner(Json inner)
    {
        groups.Add(new(inner, place, level));
        return groups[^1];
    }

    public void CheckAllRead()
    {
        // Throws at the first unread name; the inner groups are searched only when this level has
        // none.
        if (Names.FirstOrDefault(name => !read.Contains(name)) is { } unread) throw Mistake($"Nothing reads \"{unread}\" here");
        foreach (var group in groups) group.CheckAllRead();
    }

    public LevelException Mistake(string text) => new(text, place);

    /// <summary>
    /// Text fails here, and so does a number that is infinite as a float.
    /// </summary>
    float Finite(Json value, string name) =>
        value.IsNumber && float.IsFinite(value.AsFloat()) ? value.AsFloat() : throw Mistake($"\"{name}\" should hold numbers");
}
