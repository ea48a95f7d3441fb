namespace Quendrix.Engine;

/// <summary>What a wrapped text takes up.</summary>
public readonly record struct TextExtent(float Width, float Height, int Lines);
