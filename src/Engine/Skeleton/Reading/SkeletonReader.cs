/*
 * Runs the reading from JSON text to finished SkeletonData. Read parses the text, makes a reader
 * for this one document and calls ReadAll, which reads bones, slots, skins, events and animations
 * in that order, since each step looks up names that earlier ones added to "data". The readers
 * keep "place" up to date and throw short messages; Read joins the two into the exception that the
 * caller gets.
 */
using System.Text.Json;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>
/// Reads the JSON that 2D skeleton editors export, the older and the newer generation. They differ in the skins (an
/// object, later a list) and in the curves of animations (fractions of the way to the next key, later times and values).
/// </summary>
sealed partial class SkeletonReader
{
    readonly SkeletonData data;
    readonly SkeletonAtlas atlas;
    readonly float scale;
    /// <summary>
    /// Lives only as long as the document in Read, so nothing of it may end up in "data".
    /// </summary>
    readonly JsonElement root;
    /// <summary>
    /// A skeleton without skins counts as older. Besides the skins, this decides what four numbers
    /// in a curve mean.
    /// </summary>
    readonly bool isNewer;

    /// <summary>What is being read, for the message when it is wrong.</summary>
    string place = "Skeleton";

    SkeletonReader(JsonElement root, SkeletonAtlas atlas, float scale)
    {
        (this.root, this.atlas, this.scale) = (root, atlas, scale);
        data = new() { Scale = scale };
        isNewer = root.Member("skins")?.ValueKind == JsonValueKind.Array;
    }

    public static SkeletonData Read(string json, SkeletonAtlas atlas, float scale)
    {
        JsonDocument document;
        try
        {
            // The JSON parser doesn't accept a byte order mark at the start of a string.
            document = JsonDocument.Parse(json.TrimStart('\uFEFF'));
        }
        catch (JsonException e)
        {
            // LineNumber counts from 0. No reader exists yet, so the place is written out.
            throw new SkeletonFormatException($"Skeleton: no valid JSON in line {e.LineNumber + 1}");
        }
        using (document)
        {
            if (document.RootElement.ValueKind != JsonValueKind.Object) throw new SkeletonFormatException("Skeleton: no JSON object");
            // Made outside the try, so that the catch can still ask it for its place.
            var reader = new SkeletonReader(document.RootElement, atlas, scale);
            try
            {
                return reader.ReadAll();
            }
            catch (SkeletonFormatException e)
            {
                throw new SkeletonFormatException($"{reader.place}: {e.Message}");
            }
        }
    }

    SkeletonData ReadAll()
    {
        if (root.Member("skeleton") is { } about) data.Size = new Vec2(about.Number("width"), about.Number("height")) * scale;
        // Gathers seven numbers for each bone and then four for each slot, so with 2 bones the
        // first slot starts at 14. All bones must therefore come before the first slot.
        var rest = new List<float>();
        foreach (var bone in root.Items("bones")) ReadBone(bone, rest);
        if (data.Bones.Count == 0) throw new SkeletonFormatException("has no bones");
        foreach (var slot in root.Items("slots")) ReadSlot(slot, rest);
        // Has to be set before the animations, whose bone keys are worked out from it.
        data.RestValues = [.. rest];
        ReadSkins();
        foreach (var entry in root.Members("events")) ReadEvent(entry);
        foreach (var entry in root.Members("animations")) ReadAnimation(entry);
        return data;
    }

    void ReadBone(JsonElement node, List<float> rest)
    {
        var name = node.Name();
        place = $"Bone \"{name}\"";
        if (data.FindBone(name) != null) throw new SkeletonFormatException("exists twice");
        // Only bones already added are found, so a parent has a lower index than its children, and
        // neither a circle nor a bone that is its own parent gets through.
        var parent = node.Text("parent") is { } parentName ? BoneNamed(parentName) : null;
        if (parent == null && data.Bones.Count > 0) throw new SkeletonFormatException("has no parent, and only the first may lack one");
        data.BoneList.Add(new(data.Bones.Count, name, parent, ReadInheritance(node)));
        // The order must match the indices in SkeletonPose. Only the position is a length and
        // takes the scale; angles stay in degrees.
        rest.AddRange([
            node.Number("x") * scale, node.Number("y") * scale, node.Number("rotation"),
            node.Number("scaleX", 1), node.Number("scaleY", 1), node.Number("shearX"), node.Number("shearY")]);
    }

    /// <summary>
    /// "inherit" goes before "transform". Only without both do the two flags count, each true when
    /// missing: inheritRotation false alone gives NoRotation.
    /// </summary>
    static BoneInheritance ReadInheritance(JsonElement node) => (node.Text("inherit") ?? node.Text("transform")) switch
    {
        null => (node.Flag("inheritRotation", true), node.Flag("inheritScale", true)) switch
        {
            (true, true) => BoneInheritance.Normal,
            (false, true) => BoneInheritance.NoRotation,
            (true, false) => BoneInheritance.NoScale,
            _ => BoneInheritance.OnlyPosition,
        },
        "normal" => BoneInheritance.Normal,
        "onlyTranslation" => BoneInheritance.OnlyPosition,
        "noRotationOrReflection" => BoneInheritance.NoRotation,
        "noScale" => BoneInheritance.NoScale,
        "noScaleOrReflection" => BoneInheritance.NoScaleOrMirroring,
        var other => throw new SkeletonFormatException($"cannot inherit \"{other}\""),
    };

    void ReadSlot(JsonElement node, List<float> rest)
    {
        var name = node.Name();
        place = $"Slot \"{name}\"";
        if (data.FindSlot(name) != null) throw new SkeletonFormatException("exists twice");
        var blend = node.Text("blend") switch
        {
            null or "normal" => SKBlendMode.SrcOver,
            "additive" => SKBlendMode.Plus,
            "multiply" => SKBlendMode.Multiply,
            "screen" => SKBlendMode.Screen,
            var other => throw new SkeletonFormatException($"has the unknown blend mode \"{other}\""),
        };
        // The bone must exist, while the attachment's name is kept unchecked, as the skins are
        // read later. The index is the count before adding, so it equals the position in the list.
        data.SlotList.Add(new(data.Slots.Count, name, BoneNamed(node.Name("bone")), node.Text("attachment"), blend));
        var color = node.Color("color");
        rest.AddRange([color.R, color.G, color.B, color.A]);
    }

    void ReadEvent(JsonProperty entry)
    {
        place = $"Event \"{entry.Name}\"";
        // The new event with just its name supplies the defaults; the result in turn supplies
        // those for the animations' keys.
        data.EventList.Add(EventFrom(entry.Value, new(entry.Name)));
    }

    /// <summary>An event's members, with those of another event where they are missing.</summary>
    static SkeletonEvent EventFrom(JsonElement node, SkeletonEvent otherwise) => otherwise with
    {
        Int = node.Whole("int", otherwise.Int),
        Float = node.Number("float", otherwise.Float),
        Text = node.Text("string") ?? otherwise.Text,
        AudioPath = node.Text("audio") ?? otherwise.AudioPath,
        Volume = node.Number("volume", otherwise.Volume),
    };

    /// <summary>
    /// While bones are being read this finds the earlier ones only; for slots all of them are
    /// there.
    /// </summary>
    BoneData BoneNamed(string name) =>
        data.FindBone(name) ?? throw new SkeletonFormatException($"needs the bone \"{name}\", which does not stand before it");

    SlotData SlotNamed(string name) =>
        data.FindSlot(name) ?? throw new SkeletonFormatException($"needs the slot \"{name}\", which does not exist");
}
