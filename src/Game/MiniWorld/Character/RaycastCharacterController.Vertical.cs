namespace Quendrix.Brivo2d;

public partial class RaycastCharacterController
{
    /// <summary>The character falls quicker than its friends.</summary>
    const float Weight = 1.8f;
    const float WaterCycleSeconds = 3;
    const int WaterDamage = 4;

    /// <summary>The last correction of this frame's height.</summary>
    float lift;
    float flickerTimeout = WaterCycleSeconds;
    bool isPlayWaterEffect, isWasWater;

    float ClimbStep => climbing.speed * frameTime;

    void VerticalStep()
    {
        lift = 0;
        if (myParent) MoveY(frameTime * myParent.Velocity.Y);
        LimitVelocity();
        if (isWaterLayer) CountTimeInWater();
        else DryOff();
        if (Math.Abs(velocityY) > movement.skinSize) MoveY(velocityY * frameTime);

        if (velocityY <= 0) FeetRules();
        if (velocityY > 0) RisingRules();
        bool hasHitHead = (velocityY > 0 || lift > 0 || myParent && myParent.Velocity.Y > 0) && CheckHead();
        if (!hasHitHead) JumpRules();
        CountJumpTimer();
    }

    void ApplyGravity(float factor) => velocityY += frameTime * Gravity * factor * Weight;

    /// <summary>Swimming and climbing move the character directly.</summary>
    void LiftBy(float height)
    {
        velocityY = 0;
        MoveY(lift = height);
    }

    void LimitVelocity()
    {
        float lower = movement.terminalVelocityDown, upper = -movement.terminalVelocityUp;
        if (isWaterLayer) (lower, upper) = IsBoosted ? (lower / 2, upper) : (lower / 5, upper / 1.3f);
        velocityY = velocityY < lower ? lower : Math.Min(velocityY, upper);
    }

    /// <summary>Every three seconds the character flickers and loses some health.</summary>
    void CountTimeInWater()
    {
        if (flickerTimeout > 0.01f) flickerTimeout -= Clock.Delta;
        if (flickerTimeout is > 0.3f and <= 0.4f)
        {
            look?.SetAlpha(0.2f);
            if (!isPlayWaterEffect) HealthHandler.AddPoints(-WaterDamage);
            isPlayWaterEffect = true;
        }
        else if (flickerTimeout < 0.1f)
        {
            look?.SetAlpha(0.99f);
            (flickerTimeout, isPlayWaterEffect) = (WaterCycleSeconds, false);
        }
        isWasWater = true;
    }

    void DryOff()
    {
        if (isWasWater) look?.SetAlpha(1);
        (isWasWater, flickerTimeout) = (false, WaterCycleSeconds);
    }

    void FeetRules()
    {
        var (hasGround, isOnlyWater, touchesParent) = ScanFeet();
        if (hasGround && isOnlyWater)
        {
            if (isClimbingLayer && inputY > 0) LiftBy(ClimbStep);
            else Swim();
        }
        else if (hasGround)
        {
            // Other friends are no ground: the character sinks through them.
            grounded = !myParent || myParent.Settings.isLocked || myParent.Settings.isTopFeet;
            if (grounded) LiftBy(lift);
        }
        else
        {
            MoveWithoutGround();
            // Resting exactly on a friend is no landing, but the ride goes on.
            if (myParent && !touchesParent && !IsGrounded(groundedLookAhead)) myParent = null;
        }
    }

    /// <summary>Finds the deepest overlap of the feet, and whom they stand on.</summary>
    (bool HasGround, bool IsOnlyWater, bool TouchesParent) ScanFeet()
    {
        uint mask = RaycastCollider.Mask(backgroundLayer) | RaycastCollider.Mask(passThroughLayer) | RaycastCollider.Mask(passWaterLayer);
        if (climbing.allowClimbing) mask |= RaycastCollider.Mask(climableLayer);
        bool hasGround = false, isOnlyWater = true, touchesParent = false;
        foreach (var foot in feetColliders)
        {
            if (foot.GetCollision(mask, slopes.slopeLookAhead) is not { } hit) continue;
            float overlap = foot.Overlap(hit).Y;
            isOnlyWater &= hit.Object.Layer == passWaterLayer;
            touchesParent |= hit.Object == myParent?.Object && overlap >= -groundedLookAhead;
            if (overlap <= lift || hit.Object.Layer == climableLayer) continue;
            (lift, hasGround) = (overlap, true);
            myParent = hit.Object.Tag == FriendTag ? hit.Object.Get<FriendsCharacterController>() : null;
        }
        return (hasGround, isOnlyWater, touchesParent);
    }

    void Swim()
    {
        if (inputY < 0) LiftBy(-0.5f * ClimbStep);
        else if (inputY > 0) LiftBy(ClimbStep / 1.2f);
    }

    void MoveWithoutGround()
    {
        if (IsSwimming)
        {
            ApplyGravity(0.5f);
            Swim();
        }
        else if (!isClimbingLayer) ApplyGravity(1);
        else if (inputY > 0) LiftBy(ClimbStep);
        else if (grounded) return;
        else if (inputY < 0) LiftBy(-ClimbStep);
        else
        {
            ApplyGravity(1);
            velocityY = Math.Max(velocityY, movement.terminalVelocityDown / Weight);
        }
    }

    /// <summary>Outside of water and ladders, gravity comes with the check of the head.</summary>
    void RisingRules()
    {
        if (IsSwimming) ApplyGravity(0.3f);
        if (!isClimbingLayer) return;
        if (inputY > 0)
        {
            velocityY *= 0.95f;
            MoveY(lift = ClimbStep);
        }
        else if (inputY == 0 || state == CharacterState.JUMPING) ApplyGravity(1);
    }

    /// <summary>True when it hit a ceiling.</summary>
    bool CheckHead()
    {
        lift = 0;
        foreach (var head in headColliders)
            if (head.Overlap(head.GetCollision(RaycastCollider.Mask(backgroundLayer))).Y is var overlap && overlap < -movement.skinSize)
                lift = Math.Min(lift, overlap);

        bool hasHit = lift < 0, isJumping = state == CharacterState.JUMPING;
        if (hasHit && IsSwimming && (inputY > 0 || isJumping)) LiftBy(ClimbStep / -1.2f);
        else if (hasHit && velocityY >= 0)
        {
            LiftBy(lift);
            isClimbingLayer = false;
        }
        if (!isWaterLayer && !isClimbingLayer || inputY > 0 && isJumping) ApplyGravity(1);
        return hasHit;
    }
}
