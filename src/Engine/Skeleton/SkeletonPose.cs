using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quendrix.Engine;

/// <summary>
/// How a skeleton stands at one moment. All numbers lie in one array, so that animations write them and poses copy them
/// without knowing what they mean: seven for each bone, then four for the colour of each slot.
/// </summary>
public sealed class SkeletonPose
{
    internal const int X = 0, Y = 1, Rotation = 2, ScaleX = 3, ScaleY = 4, ShearX = 5, ShearY = 6;
    internal const int BoneSize = 7, SlotSize = 4;

    readonly Matrix3x2[] world;
    readonly string?[] names;
    readonly Attachment?[] attachments;
    readonly Vector2[]?[] bends;
    readonly Attachment?[] bent;
    SkeletonSkin? skin;
    Signature placed;

    public SkeletonPose(SkeletonData data)
    {
        Data = data;
        Values = new float[data.RestValues.Length];
        DrawOrder = new int[data.Slots.Count];
        world = new Matrix3x2[data.Bones.Count];
        names = new string?[data.Slots.Count];
        attachments = new Attachment?[data.Slots.Count];
        bends = new Vector2[]?[data.Slots.Count];
        bent = new Attachment?[data.Slots.Count];
        Reset();
        PlaceBones();
    }

    public SkeletonData Data { get; }

    /// <summary>The slots' indices from back to front.</summary>
    public int[] DrawOrder { get; }

    internal float[] Values { get; }

    /// <summary>Attachments are looked up here first, then in the skin "default".</summary>
    public SkeletonSkin? Skin
    {
        get => skin;
        set
        {
            if (skin == value) return;
            skin = value;
            for (var i = 0; i < names.Length; i++) attachments[i] = Find(i, names[i]);
        }
    }

    internal static int ValuesOfBone(int bone) => bone * BoneSize;
    internal static int ValuesOfSlot(SkeletonData data, int slot) => data.Bones.Count * BoneSize + slot * SlotSize;

    /// <summary>A bone's place in the figure's own space.</summary>
    public ref readonly Matrix3x2 Bone(int index) => ref world[index];

    public Attachment? AttachmentOf(int slot) => attachments[slot];
    public string? AttachmentNameOf(int slot) => names[slot];

    public Color ColorOf(int slot)
    {
        var at = ValuesOfSlot(Data, slot);
        return new(Values[at], Values[at + 1], Values[at + 2], Values[at + 3]);
    }

    /// <summary>Shows another attachment in a slot, or none.</summary>
    public void Show(int slot, string? attachment)
    {
        if (names[slot] == attachment) return;
        names[slot] = attachment;
        attachments[slot] = Find(slot, attachment);
    }

    /// <summary>Back to how the editor drew it.</summary>
    public void Reset()
    {
        Data.RestValues.CopyTo(Values, 0);
        for (var i = 0; i < names.Length; i++)
        {
            DrawOrder[i] = i;
            bent[i] = null;
            Show(i, Data.Slots[i].Attachment);
        }
    }

    internal void CopyFrom(SkeletonPose other)
    {
        other.Values.CopyTo(Values, 0);
        other.DrawOrder.CopyTo(DrawOrder, 0);
        for (var i = 0; i < names.Length; i++)
        {
            CopyAttachment(other, i);
            CopyBend(other, i);
        }
    }

    internal void CopyAttachment(SkeletonPose other, int slot)
    {
        names[slot] = other.names[slot];
        attachments[slot] = skin == other.skin ? other.attachments[slot] : Find(slot, names[slot]);
    }

    internal void CopyBend(SkeletonPose other, int slot)
    {
        bent[slot] = other.bent[slot];
        if (bent[slot] != null) other.bends[slot].CopyTo(Bend(slot, bent[slot]!));
    }

    /// <summary>The offsets of an attachment's points, to be written: the slot counts as bent from now on.</summary>
    internal Span<Vector2> Bend(int slot, Attachment shape)
    {
        var length = shape.Points.Places.Length;
        var fresh = bent[slot] != shape;
        bent[slot] = shape;
        if (bends[slot] == null || bends[slot]!.Length < length) bends[slot] = new Vector2[length];
        var bend = bends[slot].AsSpan(0, length);
        if (fresh) bend.Clear();
        return bend;
    }

    internal ReadOnlySpan<Vector2> BendOf(int slot, Attachment attachment) =>
        bent[slot] == attachment.Shape ? bends[slot].AsSpan(0, attachment.Points.Places.Length) : default;

    /// <summary>Works out where the bones are from their values. False: nothing at all has changed since the last time.</summary>
    public bool PlaceBones()
    {
        var now = Sign();
        if (now == placed) return false;
        placed = now;
        for (var i = 0; i < world.Length; i++)
        {
            var bone = Data.Bones[i];
            var local = BoneMath.Local(Values.AsSpan(i * BoneSize, BoneSize));
            world[i] = bone.Parent == null ? local : BoneMath.Join(local, world[bone.Parent.Index], bone.Inheritance);
        }
        return true;
    }

    Signature Sign()
    {
        var signature = Signature.Start;
        foreach (var value in Values) signature = signature.With(BitConverter.SingleToInt32Bits(value));
        for (var i = 0; i < names.Length; i++)
        {
            signature = signature.With(DrawOrder[i], attachments[i] is { } shown ? RuntimeHelpers.GetHashCode(shown) : 0);
            if (bent[i] is not { } shape) continue;
            foreach (var offset in bends[i].AsSpan(0, shape.Points.Places.Length)) signature = signature.With(offset.X, offset.Y);
        }
        return signature;
    }

    Attachment? Find(int slot, string? name) => name == null ? null : Data.FindAttachment(skin, slot, name);
}
