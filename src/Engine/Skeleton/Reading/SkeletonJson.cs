/*
 * Reads typed values out of JSON nodes for skeleton files. Most readers go through Member, which
 * treats a missing member and an explicit null alike, and then either give a default or check the
 * kind. Failures are SkeletonFormatExceptions that name the member or quote its text, but not
 * where in the file it stands.
 */
using System.Text.Json;

namespace Quendrix.Engine;

/// <summary>Members of a skeleton file with their defaults. A member of the wrong kind ends the reading with a message.</summary>
static class SkeletonJson
{
    /// <summary>
    /// Differs from Member: a member that is null still counts as present, and a node that is no
    /// object gives false instead of an exception.
    /// </summary>
    public static bool Has(this JsonElement node, string name) =>
        node.ValueKind == JsonValueKind.Object && node.TryGetProperty(name, out _);

    public static JsonElement? Member(this JsonElement node, string name) =>
        node.ValueKind != JsonValueKind.Object ? throw new SkeletonFormatException($"needs an object that may hold \"{name}\"")
        : node.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null ? value
        : null;

    public static float Number(this JsonElement node, string name, float otherwise = 0) =>
        node.Member(name) is { } value ? value.AsNumber(name) : otherwise;

    /// <summary>
    /// Only numbers written as integers within the range of int pass: 3 does, while 3.0 and
    /// 3000000000 throw.
    /// </summary>
    public static int Whole(this JsonElement node, string name, int otherwise = 0) =>
        node.Member(name) is not { } value ? otherwise
        : value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number
        : throw new SkeletonFormatException($"\"{name}\" is no whole number");

    public static string? Text(this JsonElement node, string name) =>
        node.Member(name) is not { } value ? null
        : value.ValueKind == JsonValueKind.String ? value.GetString()
        : throw new SkeletonFormatException($"\"{name}\" is no text");

    /// <summary>
    /// For members that must be there: missing or null throws, but an empty text is accepted.
    /// </summary>
    public static string Name(this JsonElement node, string name = "name") =>
        node.Text(name) ?? throw new SkeletonFormatException($"\"{name}\" is missing");

    public static bool Flag(this JsonElement node, string name, bool otherwise) => node.Member(name)?.ValueKind switch
    {
        null => otherwise,
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => throw new SkeletonFormatException($"\"{name}\" is neither true nor false"),
    };

    /// <summary>
    /// A missing colour is white, while a text that cannot be parsed throws. The type is written as
    /// Engine.Color because this method's own name hides it.
    /// </summary>
    public static Color Color(this JsonElement node, string name) =>
        node.Text(name) is not { } text ? Engine.Color.White
        : Engine.Color.TryParse(text) ?? throw new SkeletonFormatException($"\"{text}\" is no colour");

    /// <summary>The members of an object; none where it is missing.</summary>
    public static IEnumerable<JsonProperty> Members(this JsonElement node, string name) =>
        node.Member(name) is not { } value ? []
        : value.ValueKind == JsonValueKind.Object ? value.EnumerateObject()
        : throw new SkeletonFormatException($"\"{name}\" is no object");

    /// <summary>The items of an array; none where it is missing.</summary>
    public static JsonElement[] Items(this JsonElement node, string name) =>
        node.Member(name) is { } value ? value.AsItems(name) : [];

    static JsonElement[] AsItems(this JsonElement value, string name) =>
        value.ValueKind == JsonValueKind.Array ? [.. value.EnumerateArray()]
        : throw new SkeletonFormatException($"\"{name}\" is no list");

    /// <summary>
    /// One bad item, a null included, fails the whole list, and the message names the list rather
    /// than the item.
    /// </summary>
    public static float[] Numbers(this JsonElement node, string name) => [.. node.Items(name).Select(v => v.AsNumber(name))];

    /// <summary>
    /// The finite check is needed because a number too large for a float, such as 1e60, can be read
    /// as infinity without an error, and would then spread through the calculations that use it.
    /// </summary>
    static float AsNumber(this JsonElement value, string name) =>
        value.ValueKind == JsonValueKind.Number && value.TryGetSingle(out var number) && float.IsFinite(number) ? number
        : throw new SkeletonFormatException($"\"{name}\" is no number");
}
