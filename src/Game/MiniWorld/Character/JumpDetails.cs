namespace Quendrix.Brivo2d;

public class JumpDetails
{
    public bool canDoubleJump;
    public float jumpVelocity = 10, doubleJumpVelocity = 8;
    /// <summary>Seconds until the next jump may begin.</summary>
    public float jumpTimer = 0.2f;
    /// <summary>How long and how much a held button adds to a jump.</summary>
    public float jumpHeldTime = 0.25f, jumpFrameVelocity = 25;
    /// <summary>The drag while the player steers in the air.</summary>
    public float drag = 1.01f;
}
