namespace Quendrix.Brivo2d;

/// <summary>Speeds are units a second. Acceleration and drag are applied once a frame.</summary>
public class MovementDetails
{
    public float walkSpeed = 3, runSpeed = 8, acceleration = 75, drag = 1.15f;
    /// <summary>Both limits are stored as negative numbers.</summary>
    public float terminalVelocityUp = -10, terminalVelocityDown = -10;
    /// <summary>Speeds and overlaps up to this move nothing.</summary>
    public float skinSize = 0.001f;
}
