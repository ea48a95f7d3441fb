namespace Quendrix.Engine;

/// <summary>The colours of a text; none of them moves a letter. Offset and width are parts of the font size.</summary>
public readonly record struct TextLook(Color Color)
{
    /// <summary>Drawn under the letters when there is one.</summary>
    public Color? Shadow { get; init; }
    public Vec2 ShadowOffset { get; init; }

    public Color? Outline { get; init; }
    public float OutlineWidth { get; init; }
}
