namespace Quendrix.Engine;

/// <summary>One picture of an atlas. <paramref name="Premultiplied"/>: its colours already hold their alpha.</summary>
public sealed record AtlasPage(int Index, string Name, int Width, int Height, bool Premultiplied);
