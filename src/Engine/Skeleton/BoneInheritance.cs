namespace Quendrix.Engine;

/// <summary>What a bone takes over from its parent besides the position.</summary>
public enum BoneInheritance { Normal, OnlyPosition, NoRotation, NoScale, NoScaleOrMirroring }
