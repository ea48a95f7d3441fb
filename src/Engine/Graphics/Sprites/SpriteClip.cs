namespace Quendrix.Engine;

/// <summary>A few sprites of a collection, shown one after the other.</summary>
public sealed record SpriteClip(string Name, IReadOnlyList<string> Frames, float Rate = 12, bool Loops = true);
