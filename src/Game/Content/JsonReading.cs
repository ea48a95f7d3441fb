namespace Quendrix;

/// <summary>How lesson JSON is read: what the records and models of tasks have in common.</summary>
static class JsonReading
{
    const int LongestTitle = 1000;

    /// <summary>There, and not null.</summary>
    public static bool IsGiven(this Json json) => json.Exists && !json.IsNull;

    /// <summary>Null when the value is missing or null.</summary>
    public static string? AsTextIfGiven(this Json json) => json.IsGiven() ? json.AsText() : null;

    /// <summary>A text as the child sees it.</summary>
    public static string AsPrepared(this Json json) => TextUtils.PreprocessText(json.AsText());

    /// <summary>The name of something, which is seen as a whole. Laying out a million letters would take minutes.</summary>
    public static string AsTitle(this Json json) => json.AsText() is var text && text.Length > LongestTitle ? text[..LongestTitle] : text;

    /// <summary>The text when the value is one, else the fallback: numbers and switches don't count.</summary>
    public static string OnlyText(this Json json, string fallback = "") => json.IsText ? json.AsText() : fallback;

    /// <summary>Like <see cref="AsPrepared"/>, but empty for a number or a switch.</summary>
    public static string OnlyPrepared(this Json json) => TextUtils.PreprocessText(json.OnlyText());

    /// <summary>A list without which there is no task.</summary>
    public static Json Needed(this Json array, string name) =>
        array.IsArray ? array : throw new FormatException($"The task has no \"{name}\"");

    public static T[] Each<T>(this Json array, Func<Json, T> read)
    {
        var items = array.Items;
        if (items.Count == 0) return [];
        var result = new T[items.Count];
        for (int i = 0; i < result.Length; i++) result[i] = read(items[i]);
        return result;
    }

    public static string[] EachText(this Json array) => array.Each(item => item.AsText());
    public static float[] EachFloat(this Json array) => array.Each(item => item.AsFloat());
    public static int[] EachInt(this Json array) => array.Each(item => item.AsInt());

    /// <summary>{"width", "height"}</summary>
    public static Vec2 AsSize(this Json json) => new(json["width"].AsFloat(), json["height"].AsFloat());

    /// <summary>{"x", "y", "z"}</summary>
    public static Vec3 AsPoint(this Json json) => new(json["x"].AsFloat(), json["y"].AsFloat(), json["z"].AsFloat());
}
