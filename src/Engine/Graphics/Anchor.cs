namespace Quendrix.Engine;

/// <summary>Where the object's origin lies in what it shows.</summary>
public enum Anchor
{
    LowerLeft, LowerCenter, LowerRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    UpperLeft, UpperCenter, UpperRight,
}

public static class AnchorExtensions
{
    /// <summary>The rectangle of a size that has its anchor at the origin.</summary>
    public static Rect Place(this Anchor anchor, Vec2 size) =>
        new(-size.X * ((int)anchor % 3) / 2, -size.Y * ((int)anchor / 3) / 2, size.X, size.Y);
}
