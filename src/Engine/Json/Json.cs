using System.Globalization;

namespace Quendrix.Engine;

/// <summary>
/// A node of a JSON tree. Looking into it never fails: a missing member reads as empty text, 0 or false, and so does
/// everything below it. Plain values never change; objects and arrays do.
/// </summary>
public sealed partial class Json
{
    public static readonly Json Missing = new(JsonKind.Missing), Null = new(JsonKind.Null);
    public static readonly Json True = new(JsonKind.Bool), False = new(JsonKind.Bool);

    // A text; the text of a number that is no 64-bit integer; the members of an object; the items of an array.
    readonly object? content;
    readonly long integer;

    Json(JsonKind kind, object? content = null, long integer = 0)
    {
        Kind = kind;
        this.content = content;
        this.integer = integer;
    }

    public static Json Parse(string text) => new JsonParser(text).Parse();

    public static bool TryParse(string? text, out Json json)
    {
        try
        {
            json = text == null ? Missing : Parse(text);
            return text != null;
        }
        catch (JsonParseException)
        {
            json = Missing;
            return false;
        }
    }

    public JsonKind Kind { get; }
    public bool Exists => Kind != JsonKind.Missing;
    public bool IsNull => Kind == JsonKind.Null;
    public bool IsBool => Kind == JsonKind.Bool;
    public bool IsNumber => Kind == JsonKind.Number;
    public bool IsText => Kind == JsonKind.Text;
    public bool IsArray => Kind == JsonKind.Array;
    public bool IsObject => Kind == JsonKind.Object;

    /// <summary>The number of items or members; 0 for everything else.</summary>
    public int Count => IsObject ? MemberList.Count : IsArray ? ItemList.Count : 0;

    /// <summary>The members of an object in their order; empty for everything else.</summary>
    public IReadOnlyList<KeyValuePair<string, Json>> Members => IsObject ? MemberList : [];

    /// <summary>The items of an array; empty for everything else.</summary>
    public IReadOnlyList<Json> Items => IsArray ? ItemList : [];

    public bool Has(string name) => this[name].Exists;

    /// <summary>The text, a number as it was written, "true" or "false"; the fallback for anything else.</summary>
    public string AsText(string fallback = "") => Kind switch
    {
        JsonKind.Text => (string)content!,
        JsonKind.Number => content as string ?? integer.ToString(CultureInfo.InvariantCulture),
        JsonKind.Bool => this == True ? "true" : "false",
        JsonKind.Object or JsonKind.Array => MisreadAs(JsonKind.Text, fallback),
        _ => fallback,
    };

    /// <summary>Fractions are cut off, and what is out of range becomes the nearest whole number that fits.</summary>
    public int AsInt(int fallback = 0) => (int)Math.Clamp(AsLong(fallback), int.MinValue, int.MaxValue);

    public long AsLong(long fallback = 0)
    {
        if (IsNumber && content == null) return integer;
        if (!IsNumber && !IsText) return fallback;
        if (long.TryParse((string)content!, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole)) return whole;
        return Fraction() is { } number ? (long)number : MisreadAs(JsonKind.Number, fallback);
    }

    public ulong AsULong(ulong fallback = 0)
    {
        if (IsNumber && content == null) return integer < 0 ? 0 : (ulong)integer;
        if (!IsNumber && !IsText) return fallback;
        if (ulong.TryParse((string)content!, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole)) return whole;
        return Fraction() is { } number ? (ulong)number : fallback;
    }

    public double AsDouble(double fallback = 0) => Fraction() ?? fallback;

    // Parsed from the text: converted from a double, the number would be rounded twice.
    public float AsFloat(float fallback = 0)
    {
        if (IsNumber && content == null) return integer;
        if (!IsNumber && !IsText) return fallback;
        return float.TryParse((string)content!, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && !float.IsNaN(number)
            ? number : MisreadAs(JsonKind.Number, fallback);
    }

    /// <summary>True for true and for the text "true", the fallback for what is missing or null, else false.</summary>
    public bool AsBool(bool fallback = false) => Kind switch
    {
        JsonKind.Missing or JsonKind.Null => fallback,
        JsonKind.Text => (string)content! == "true" || (string)content! != "false" && MisreadAs(JsonKind.Bool, false),
        JsonKind.Bool => this == True,
        _ => MisreadAs(JsonKind.Bool, false),
    };

    double? Fraction()
    {
        if (IsNumber && content == null) return integer;
        if (!IsNumber && !IsText) return null;
        return double.TryParse((string)content!, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && !double.IsNaN(number)
            ? number : null;
    }

    JsonMembers MemberList => (JsonMembers)content!;
    List<Json> ItemList => (List<Json>)content!;

    /// <summary>The compact text: the same tree always gives the same one.</summary>
    public override string ToString() => JsonWriter.Write(this, indented: false);

    public string ToIndentedString() => JsonWriter.Write(this, indented: true);
}
