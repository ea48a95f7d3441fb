namespace Quendrix.Engine;

/// <summary>A skeleton as its file describes it. Any number of figures can share one; nothing in it changes.</summary>
public sealed class SkeletonData
{
    internal List<BoneData> BoneList { get; } = [];
    internal List<SlotData> SlotList { get; } = [];
    internal List<SkeletonSkin> SkinList { get; } = [];
    internal List<SkeletonEvent> EventList { get; } = [];
    internal List<SkeletonAnimation> AnimationList { get; } = [];

    public IReadOnlyList<BoneData> Bones => BoneList;
    public IReadOnlyList<SlotData> Slots => SlotList;
    public IReadOnlyList<SkeletonEvent> Events => EventList;
    public IReadOnlyList<SkeletonAnimation> Animations => AnimationList;

    SkeletonSkin? DefaultSkin => field ??= FindSkin("default");

    /// <summary>The size that the editor measured, 0 where the file gives none.</summary>
    public Vec2 Size { get; internal set; }

    /// <summary>Units for one unit of the file.</summary>
    public float Scale { get; internal init; } = 1;

    /// <summary>The bones' and slots' values at rest, laid out as <see cref="SkeletonPose"/> says.</summary>
    internal float[] RestValues { get; set; } = [];

    /// <exception cref="SkeletonFormatException">The file is wrong; the message says what and where.</exception>
    public static SkeletonData Parse(string json, SkeletonAtlas atlas, float scale = 1) => SkeletonReader.Read(json, atlas, scale);

    public BoneData? FindBone(string name) => BoneList.Find(b => b.Name == name);
    public SlotData? FindSlot(string name) => SlotList.Find(s => s.Name == name);
    public SkeletonSkin? FindSkin(string name) => SkinList.Find(s => s.Name == name);
    public SkeletonAnimation? FindAnimation(string name) => AnimationList.Find(a => a.Name == name);

    public Attachment? FindAttachment(SkeletonSkin? skin, int slot, string name) =>
        skin?.Find(slot, name) ?? DefaultSkin?.Find(slot, name);

    /// <summary>Every bounding box of every skin with its slot, in slot order.</summary>
    public IEnumerable<(SlotData Slot, BoxAttachment Box)> Boxes =>
        from slot in SlotList
        from skin in SkinList
        from entry in skin.Attachments
        where entry.Key.Slot == slot.Index && entry.Value is BoxAttachment
        select (slot, (BoxAttachment)entry.Value);
}
