using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>A place on a bone that shows one attachment at a time. <paramref name="Attachment"/> is the one it begins with.</summary>
public sealed record SlotData(int Index, string Name, BoneData Bone, string? Attachment, SKBlendMode Blend);
