namespace Quendrix;

public static partial class TaskUtils
{
    /// <summary>Where something sits in its area, from the lower left corner.</summary>
    public enum Anchor { LowerLeft, LowerCenter, LowerRight, MiddleLeft, MiddleCenter, MiddleRight, UpperLeft, UpperCenter, UpperRight }
}
