namespace Quendrix;

/// <summary>One step of a gesture.</summary>
/// <param name="Position">Where the fingertip goes; at zero it stays where it is.</param>
/// <param name="MoveSeconds">The hand is there a little earlier, and rests as long again.</param>
/// <param name="Text">What is typed, or told to the screen.</param>
public sealed record SimPoint(Vec3 Position = default, float MoveSeconds = 0, PointAction Action = PointAction.None,
    float Delay = 0, string Text = "");
