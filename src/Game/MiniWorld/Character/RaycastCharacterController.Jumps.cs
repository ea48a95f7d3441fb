namespace Quendrix.Brivo2d;

public partial class RaycastCharacterController
{
    int jumpCount;
    float jumpHeldTimer, jumpButtonTimer;

    /// <summary>From the take-off until it stands, swims or climbs again.</summary>
    public bool IsJumping => jumpCount > 0;

    /// <summary>Neither stands nor climbs, and in water it still rises.</summary>
    public bool IsFlying => !grounded && !isClimbingLayer && !isClimbingGround && (!isWaterLayer || velocityY > 0);

    public bool IsAtLadder => isClimbingLayer;

    bool MayJump => jumpCount == 0 && jumpButtonTimer <= 0;
    bool IsOnLadderTop => isClimbingGround && !isClimbingLayer;

    void JumpRules()
    {
        if (characterInput!.jumpButtonDown)
        {
            if (MayJump && audioClips && audioClips.clip_Jump is not null)
                PlayOneShot(grounded || IsOnLadderTop ? audioClips.clip_Jump : isWaterLayer ? audioClips.clip_Water : null);
            TryToJump();
            Jump?.Invoke(state);
            state = CharacterState.JUMPING;
        }
        else if (characterInput.jumpButtonHeld && jumpHeldTimer < jump.jumpHeldTime && jumpCount == 1)
        {
            velocityY += jump.jumpFrameVelocity * Clock.Delta * (jump.jumpHeldTime - jumpHeldTimer);
            jumpHeldTimer += Clock.Delta;
        }
    }

    void TryToJump()
    {
        bool stands = grounded || myParent && myParent.Settings.isTopFeet;
        if (MayJump && stands && !isWaterLayer && !isClimbingLayer) StartJump(IsBoosted ? 2 * Multiplier : 1);
        else if (jumpCount == 1 && jump.canDoubleJump && !isClimbingLayer) (myParent, jumpCount, velocityY) = (null, 2, jump.doubleJumpVelocity);
        else if (MayJump && isWaterLayer) StartJump(IsBoosted ? 0.9f : 0.4f, pause: IsBoosted ? 1 : 1.3f);
        else if (MayJump && (grounded && isClimbingLayer || IsOnLadderTop)) StartJump(0.35f * (IsBoosted ? 1.4f * Multiplier : 1));
    }

    /// <summary>Strength and pause are factors of the usual values.</summary>
    void StartJump(float strength, float pause = 1)
    {
        myParent = null;
        velocityY = jump.jumpVelocity * strength;
        (jumpCount, jumpHeldTimer, jumpButtonTimer) = (1, 0, jump.jumpTimer * pause);
    }

    void CountJumpTimer()
    {
        if (jumpButtonTimer > 0) jumpButtonTimer -= frameTime;
        if (jumpButtonTimer <= 0 && (grounded || isWaterLayer || isClimbingGround)) jumpCount = 0;
    }
}
