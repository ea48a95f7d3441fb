namespace Quendrix.Packing;

/// <summary>The keys of one value of a skeleton's animation, added in the order of time.</summary>
sealed class KeyTrack(Vec2 first)
{
    const float Shortest = 0.001f;

    /// <summary>A key is steady when the way to it has no ease.</summary>
    readonly List<(float Time, Vec2 Value, bool IsSteady)> keys = [(0, first, true)];

    public bool IsStill => keys.Count == 1;

    public void StartWith(Vec2 value) => keys[0] = (0, value, true);

    /// <summary>Holds the last value until a time, then goes to another. What is under way is finished first.</summary>
    public void Go(float from, float until, Vec2 value, bool isSteady = false)
    {
        if (from > keys[^1].Time + Shortest) keys.Add((from, keys[^1].Value, true));
        keys.Add((Math.Max(until, keys[^1].Time + Shortest), value, isSteady));
    }

    public Json ToPoints() => Write("x", "y");
    public Json ToValues() => Write("value");

    Json Write(params string[] fields) => Json.Array(keys.Select((key, i) =>
    {
        var json = new Json { ["time"] = Round(key.Time) };
        foreach (var (axis, field) in fields.Index()) json[field] = Round(Of(key.Value, axis));
        if (i + 1 == keys.Count || keys[i + 1] is not { IsSteady: false } next) return json;
        json["curve"] = Json.Array(Enumerable.Range(0, fields.Length)
            .SelectMany(axis => new[] { float.Lerp(key.Time, next.Time, 0.37f), Of(key.Value, axis),
                float.Lerp(key.Time, next.Time, 0.63f), Of(next.Value, axis) })
            .Select(Round));
        return json;
    }));

    static float Of(Vec2 value, int axis) => axis == 0 ? value.X : value.Y;
    static Json Round(float value) => Math.Round(value, 3);
}
