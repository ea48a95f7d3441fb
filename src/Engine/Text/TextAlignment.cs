namespace Quendrix.Engine;

/// <summary>Where a text stands in its container, counted from the upper left. Sprites count their anchors from the lower left.</summary>
public enum TextAlignment
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
