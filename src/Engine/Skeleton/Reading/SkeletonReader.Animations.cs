/*
 * Turns one animation of the file into timelines and events and adds it to the skeleton's data.
 * ReadAnimation goes through slots, bones, bends and draw order, and the readers it calls append
 * to one shared list of timelines. Curve and ReadCurve do the arithmetic: they make pose values of
 * the keys and Bezier segments of the different ways to write a curve. Bones, slots, skins, events
 * and the resting values have to be there before, since names are looked up in them and bone keys
 * are relative to rest.
 */
using System.Numerics;
using System.Text.Json;

namespace Quendrix.Engine;

partial class SkeletonReader
{
    void ReadAnimation(JsonProperty animation)
    {
        var (name, node) = (animation.Name, animation.Value);
        // Set before anything can fail, as Read puts it in front of the message; that is why the
        // messages below start with a verb.
        place = $"Animation \"{name}\"";
        List<SkeletonTimeline> timelines = [];
        foreach (var entry in node.Members("slots")) ReadSlotTimelines(SlotNamed(entry.Name), entry.Value, timelines);
        foreach (var entry in node.Members("bones"))
        {
            var bone = data.FindBone(entry.Name) ?? throw new SkeletonFormatException($"moves the bone \"{entry.Name}\", which does not exist");
            ReadBoneTimelines(bone, entry.Value, timelines);
        }
        ReadBends(node, timelines);
        ReadDrawOrder(node.Has("drawOrder") ? node.Items("drawOrder") : node.Items("draworder"), timelines);
        data.AnimationList.Add(new(name, timelines, ReadEventKeys(node.Items("events"))));
    }

    void ReadBoneTimelines(BoneData bone, JsonElement node, List<SkeletonTimeline> timelines)
    {
        // The fields go to neighbouring values from "first" on, so "x" and "y" need Y to follow X
        // directly in the pose. A missing field counts as "otherwise": 0 where keys are added to
        // the rest and 1 where they multiply it, so either way the rest stays as it is.
        void Add(string key, int first, string[] fields, float otherwise, float unit, bool multiplies = false)
        {
            var keys = node.Items(key);
            if (keys.Length == 0) return;
            var at = SkeletonPose.ValuesOfBone(bone.Index) + first;
            var values = fields.Select(field => keys.Select(k => k.Number(field, otherwise)).ToArray()).ToArray();
            var isAngle = first == SkeletonPose.Rotation;
            // One key with "angle" is enough for all keys of this timeline to be read that way.
            if (isAngle && keys.Any(k => k.Has("angle"))) values = [ShortestWay([.. keys.Select(k => k.Number("angle"))])];
            for (var i = 0; i < fields.Length; i++)
            {
                // The rest has the scale in it already, so only the key's number takes the unit: a
                // bone resting at x 10 with a scale of 0.5 and a key of 4 gets 10 + 4 * 0.5 = 12.
                // A resting scaleX of 2 with a key of 1.5 gives 3.
                var rest = data.RestValues[at + i];
                float ToPose(float v) => multiplies ? rest * v : rest + v * unit;
                timelines.Add(new ValueTimeline(at + i, Curve(keys, values[i], i, fields.Length, ToPose), isAngle));
            }
        }

        Add("rotate", SkeletonPose.Rotation, ["value"], 0, 1);
        Add("translate", SkeletonPose.X, ["x", "y"], 0, scale);
        Add("translatex", SkeletonPose.X, ["value"], 0, scale);
        Add("translatey", SkeletonPose.Y, ["value"], 0, scale);
        Add("scale", SkeletonPose.ScaleX, ["x", "y"], 1, 1, multiplies: true);
        Add("scalex", SkeletonPose.ScaleX, ["value"], 1, 1, multiplies: true);
        Add("scaley", SkeletonPose.ScaleY, ["value"], 1, 1, multiplies: true);
        Add("shear", SkeletonPose.ShearX, ["x", "y"], 0, 1);
        Add("shearx", SkeletonPose.ShearX, ["value"], 0, 1);
        Add("sheary", SkeletonPose.ShearY, ["value"], 0, 1);
    }

    /// <summary>Files with "angle" turn from key to key by the shorter way round.</summary>
    static float[] ShortestWay(float[] angles)
    {
        // Works in place and compares with the angle before it as already corrected, so full turns
        // add up: 170, -170 becomes 170, 190, a turn of 20 and not of -340. Exactly half a turn
        // from 0 keeps its sign, because Round takes 0.5 to the even 0.
        for (var i = 1; i < angles.Length; i++)
            angles[i] -= MathF.Round((angles[i] - angles[i - 1]) / 360) * 360;
        return angles;
    }

    void ReadSlotTimelines(SlotData slot, JsonElement node, List<SkeletonTimeline> timelines)
    {
        // One timeline for each number that "read" returns; the first key decides how many, so
        // "read" must return the same count for all keys. Unlike a bone's, these values replace
        // the rest, hence the unchanged v => v.
        void Add(JsonElement[] keys, int first, Func<JsonElement, float[]> read)
        {
            if (keys.Length == 0) return;
            var values = keys.Select(read).ToArray();
            var at = SkeletonPose.ValuesOfSlot(data, slot.Index) + first;
            for (var i = 0; i < values[0].Length; i++)
                timelines.Add(new ValueTimeline(at + i, Curve(keys, [.. values.Select(v => v[i])], i, values[0].Length, v => v)));
        }

        float[] Rgba(JsonElement key) => key.Color("color") is var c ? [c.R, c.G, c.B, c.A] : [];
        Add(node.Items("color"), 0, Rgba);
        Add(node.Items("rgba"), 0, Rgba);
        // Three values, not four with the last ignored: the count also tells ReadCurve how many
        // numbers a curve has to hold, and alpha stays free for its own timeline.
        Add(node.Items("rgb"), 0, key => Rgba(key)[..3]);
        Add(node.Items("alpha"), 3, key => [key.Number("value", 1)]);

        // Names switch at their keys without a curve between them. A key without a name hands on
        // null.
        var shown = node.Items("attachment");
        if (shown.Length > 0) timelines.Add(new AttachmentTimeline(slot.Index, Times(shown), [.. shown.Select(k => k.Text("name"))]));
    }

    /// <summary>The newer files keep these below "attachments", the older ones below "deform" or "ffd".</summary>
    void ReadBends(JsonElement animation, List<SkeletonTimeline> timelines)
    {
        foreach (var group in new[] { "attachments", "deform", "ffd" })
        foreach (var skinEntry in animation.Members(group))
        {
            var skin = data.FindSkin(skinEntry.Name)
                ?? throw new SkeletonFormatException($"bends the skin \"{skinEntry.Name}\", which does not exist");
            foreach (var slotEntry in animation.Member(group)!.Value.Members(skinEntry.Name))
            {
                var slot = SlotNamed(slotEntry.Name);
                foreach (var entry in skinEntry.Value.Members(slotEntry.Name))
                {
                    // Below "attachments" the keys are one level deeper, in "deform"; in the older
                    // groups the attachment's own value is the list of keys.
                    var keys = group == "attachments" ? entry.Value.Items("deform") : slotEntry.Value.Items(entry.Name);
                    // Comes before the lookup, so an entry without such keys may name an
                    // attachment that the skin doesn't hold.
                    if (keys.Length == 0) continue;
                    var attachment = skin.Find(slot.Index, entry.Name)
                        ?? throw new SkeletonFormatException($"bends the attachment \"{entry.Name}\", which does not exist");
                    timelines.Add(ReadBend(slot, attachment, keys));
                }
            }
        }
    }

    /// <summary>
    /// The curve runs over key numbers instead of offsets: 2.25 means a quarter of the way from the
    /// shape of key 2 to that of key 3. One curve thus serves all points.
    /// </summary>
    BendTimeline ReadBend(SlotData slot, Attachment attachment, JsonElement[] keys)
    {
        var times = Times(keys);
        var curve = new KeyCurve(times, [.. Enumerable.Range(0, keys.Length).Select(i => (float)i)]);
        for (var i = 0; i + 1 < keys.Length; i++) ReadCurve(keys[i], i, curve, times, i, i + 1, 0, 1, y => i + y);
        return new(slot.Index, attachment, curve, [.. keys.Select(k => ReadOffsets(k, attachment.Points.Places.Length))]);
    }

    /// <summary>Only the part that differs from the resting shape is written, from the number "offset" on.</summary>
    Vector2[] ReadOffsets(JsonElement key, int count)
    {
        // "count" is the number of places, which for weighted points is one per pull: 4 points
        // with 2 bones each have 8 places and 16 numbers. What is not written stays 0, which is no
        // change from rest.
        var changed = key.Numbers("vertices");
        var start = key.Whole("offset");
        // Subtracting keeps a huge offset from overflowing, as start + length could. With more
        // numbers than places the limit is below 0, and no start passes.
        if (start < 0 || start > count * 2 - changed.Length) throw new SkeletonFormatException("bends points that do not exist");
        var all = new float[count * 2];
        changed.CopyTo(all, start);
        return Pairs(all, scale);
    }

    void ReadDrawOrder(JsonElement[] keys, List<SkeletonTimeline> timelines)
    {
        if (keys.Length > 0) timelines.Add(new DrawOrderTimeline(Times(keys), [.. keys.Select(ReadOrder)]));
    }

    /// <summary>Slots with an offset move by that many places; the others keep their order in what is left.</summary>
    int[] ReadOrder(JsonElement key)
    {
        // Holds the slot's index for each place, -1 while the place is free. Of four slots with
        // slot 0 moved by 2, first place 2 gets slot 0, then the others fill up to 1, 2, 0, 3.
        var order = new int[data.Slots.Count];
        Array.Fill(order, -1);
        HashSet<int> moved = [];
        foreach (var change in key.Items("offsets"))
        {
            var slot = SlotNamed(change.Name("slot")).Index;
            // As long, so that a huge offset fails the range check below instead of wrapping
            // round.
            var to = (long)slot + change.Whole("offset");
            if (to < 0 || to >= order.Length || order[to] >= 0 || !moved.Add(slot))
                throw new SkeletonFormatException($"moves the slot \"{data.Slots[slot].Name}\" to a place in the draw order that is not free");
            order[to] = slot;
        }
        // As many places are free as slots were not moved, so "rest" finds a slot for each of them
        // and doesn't run past the last.
        var rest = 0;
        for (var i = 0; i < order.Length; i++)
        {
            if (order[i] >= 0) continue;
            while (moved.Contains(rest)) rest++;
            order[i] = rest++;
        }
        return order;
    }

    List<SkeletonEvent> ReadEventKeys(JsonElement[] keys)
    {
        List<SkeletonEvent> events = [];
        foreach (var key in keys)
        {
            var name = key.Name();
            var known = data.EventList.Find(e => e.Name == name)
                ?? throw new SkeletonFormatException($"raises the event \"{name}\", which does not exist");
            events.Add(EventFrom(key, known) with { Time = key.Number("time") });
        }
        // Unlike the keys of timelines, events may stand in any order. OrderBy is stable, so those
        // of the same time stay as in the file.
        return [.. events.OrderBy(e => e.Time)];
    }

    static float[] Times(JsonElement[] keys)
    {
        float[] times = [.. keys.Select(k => k.Number("time"))];
        // Equal times pass; only a step back is an error.
        for (var i = 1; i < times.Length; i++)
            if (times[i] < times[i - 1]) throw new SkeletonFormatException($"has a key at {times[i]} s after one at {times[i - 1]} s");
        return times;
    }

    /// <summary>The curve of one value; a key may hold several values, each with a curve of its own.</summary>
    KeyCurve Curve(JsonElement[] keys, float[] raw, int part, int parts, Func<float, float> toPose)
    {
        var times = Times(keys);
        float[] values = [.. raw.Select(toPose)];
        var curve = new KeyCurve(times, values);
        // The last key's curve is not read, as there is no next key to lead to.
        for (var i = 0; i + 1 < keys.Length; i++) ReadCurve(keys[i], i, curve, times, values[i], values[i + 1], part, parts, toPose);
        return curve;
    }

    void ReadCurve(JsonElement key, int index, KeyCurve curve, float[] times, float from, float to, int part, int parts, Func<float, float> toPose)
    {
        // No curve leaves the segment as KeyCurve made it, just as "linear" does below.
        if (key.Member("curve") is not { } shape) return;
        float start = times[index], span = times[index + 1] - start;
        // From 10 at 1 s to 30 at 3 s, the fractions 0.25 and 0.5 give a control point at 1.5 s
        // and 20. "from" and "to" are pose values already, so toPose isn't needed.
        void Fractions(float x1, float y1, float x2, float y2) =>
            curve.SetBezier(index, start + x1 * span, from + y1 * (to - from), start + x2 * span, from + y2 * (to - from));

        switch (shape.ValueKind)
        {
            case JsonValueKind.String when shape.GetString() is "stepped":
                curve.SetStep(index);
                break;
            case JsonValueKind.String when shape.GetString() is "linear":
                break;
            case JsonValueKind.Number:
                Fractions(key.Number("curve"), key.Number("c2"), key.Number("c3", 1), key.Number("c4", 1));
                break;
            default:
                // Four numbers are fractions in older files, and in newer ones where a key has
                // several values that share the curve. Otherwise each value has four of its own,
                // as time and value: of the 16 for a colour, part 2 takes numbers 8 to 11. Those
                // values are in the file's units and go through toPose.
                var n = key.Numbers("curve");
                if (n.Length == 4 && (!isNewer || parts > 1)) Fractions(n[0], n[1], n[2], n[3]);
                else if (n.Length == 4 * parts && n[(part * 4)..] is var own) curve.SetBezier(index, own[0], toPose(own[1]), own[2], toPose(own[3]));
                else throw new SkeletonFormatException($"has a curve with {n.Length} numbers");
                break;
        }
    }
}
