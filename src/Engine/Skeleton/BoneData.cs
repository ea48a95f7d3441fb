namespace Quendrix.Engine;

/// <summary>A bone as the editor drew it. Parents stand before their children in the skeleton's list.</summary>
public sealed record BoneData(int Index, string Name, BoneData? Parent, BoneInheritance Inheritance);
