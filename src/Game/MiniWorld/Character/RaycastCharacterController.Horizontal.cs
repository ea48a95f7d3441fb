namespace Quendrix.Brivo2d;

public partial class RaycastCharacterController
{
    const int MostReversals = 6;
    const float JitterSeconds = 0.5f, SettlingRate = 3;

    float currentDrag, ladderX;
    int isDirLast, jitterCount;
    double startJitterTestTime;

    /// <summary>Sets the drag for the next frame only.</summary>
    public void SetDrag(float drag) => currentDrag = drag;

    void HorizontalStep()
    {
        if (myParent) Ride(myParent);
        if (inputX == 0) velocityX /= currentDrag;
        else Accelerate();
        if (isClimbingLayer && !grounded && inputY > 0)
        {
            velocityX *= 0.65f;
            // Who climbs at the edge would find nothing to stand on at the top.
            if (inputX == 0) MoveX(frameTime * SettlingRate * (ladderX - Object.Position.X));
        }
        if (Math.Abs(velocityX) > movement.skinSize) MoveX(velocityX * frameTime);
        PushOutOfWalls();
        ReleaseWedgingFriend();
        currentDrag = movement.drag;
    }

    /// <summary>A figure that stands on a friend goes with it, and settles in the middle of its back while nobody steers.</summary>
    void Ride(FriendsCharacterController friend)
    {
        float toMiddle = inputX == 0 && friend.Settings.isTopFeet ? friend.Object.Position.X - Object.Position.X : 0;
        MoveX(frameTime * (friend.Velocity.X + SettlingRate * toMiddle));
    }

    void Accelerate()
    {
        if (jumpCount > 0) currentDrag = jump.drag;
        float wanted = (velocityX + movement.acceleration * Clock.FixedStep * inputX) / currentDrag;
        if (isWaterLayer && !IsBoosted) wanted *= 0.85f;
        if (Math.Abs(inputX) > 1)
        {
            velocityX = Math.Max(-movement.runSpeed, Math.Min(wanted, movement.runSpeed));
            return;
        }

        float factor = IsBoosted ? Multiplier * 0.99f : Multiplier, limit = factor * movement.walkSpeed;
        if (Math.Abs(velocityX) > limit) velocityX /= currentDrag;
        else velocityX = Math.Max(-limit, wanted > factor * limit ? limit : wanted);
    }

    void PushOutOfWalls()
    {
        float push = 0;
        foreach (var side in sideColliders)
            if ((push = side.Overlap(side.GetCollision(RaycastCollider.Mask(backgroundLayer))).X) != 0) break;

        if (Math.Abs(push) > movement.skinSize)
        {
            float back = -velocityX * frameTime;
            MoveX(push > 0 ? Math.Max(push, back) : Math.Min(push, back));
            if (isDirLast == -Math.Sign(push)) jitterCount++;
            isDirLast = Math.Sign(push);
        }
        if (push * velocityX < 0) velocityX = 0;
    }

    /// <summary>Pushed to and fro between a wall and a locked friend: the friend walks off.</summary>
    void ReleaseWedgingFriend()
    {
        if (Clock.RealTime - startJitterTestTime <= JitterSeconds) return;
        if (jitterCount > MostReversals && EnteredFriend)
            EnteredFriend.Get<FriendsCharacterController>()?.ReleaseFriend(EnteredFriend.Position.X > Object.Position.X ? 1 : -1);
        startJitterTestTime = Clock.RealTime;
        jitterCount = 0;
    }
}
