namespace Quendrix.Engine;

/// <summary>What the graphics driver says of itself.</summary>
/// <param name="Megabytes">Null where the driver doesn't tell.</param>
public sealed record GraphicsCard(string Name, string Maker, string Version, int? Megabytes)
{
    public static readonly GraphicsCard None = new("", "", "", null);
}
