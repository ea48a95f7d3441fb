namespace Quendrix.Engine;

/// <summary>
/// A finger on the screen in this frame, in units from the lower left corner. The held left mouse button is one, too.
/// Movement and seconds count from the frame before.
/// </summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vec2 Position, Vec2 Movement, float Seconds, bool IsMouse)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}
