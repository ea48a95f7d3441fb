using System.Numerics;

namespace Quendrix.Engine;

/// <summary>A picture from the atlas on a net of triangles; a plain picture is a net of two.</summary>
public sealed class PictureAttachment(string name, AttachmentPoints points, AtlasPage page, Vector2[] pagePlaces, ushort[] triangles)
    : Attachment(name, points)
{
    public AtlasPage Page => page;

    /// <summary>Where each point lies on the page, 0 to 1 from the upper left.</summary>
    public Vector2[] PagePlaces => pagePlaces;
    public ushort[] Triangles => triangles;
    public Color Color { get; init; } = Color.White;
}
