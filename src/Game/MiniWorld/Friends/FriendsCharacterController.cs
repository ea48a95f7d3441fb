namespace Quendrix.Brivo2d;

/// <summary>A character or item of the level: it walks to and fro along one axis, turns at walls and falls.</summary>
public partial class FriendsCharacterController : MCtrl
{
    public const float maxFrameTime = 0.05f;
    const float WallDistance = 0.2f, BounceBack = 0.2f;

    public class MovementDetails
    {
        public bool isVertical;
        public float walkSpeed = 3, terminalVelocityUp = -10, terminalVelocityDown = -10, skinSize = 0.001f;
    }

    public RaycastCollider[] sideColliders = [];
    /// <summary>The layer of ground and walls, and of the friend itself while it is locked.</summary>
    public int backgroundLayer;
    /// <summary>The layer of walls that stop friends only.</summary>
    public int noPassLayer = 9;
    /// <summary>The friend's layer while the player can pass it.</summary>
    public int ignoreLayer = 2;
    public int climbLayer = 8;
    public MovementDetails movement = new();
    public bool isGravity = true, isDebug;

    Sprite? itemSprite;
    SpriteAnimator? spriteAnimator;
    float frameTime, velocityX, velocityY, throwVelocity;
    bool grounded, wasThrow, isGravityLastState, _pause;
    /// <summary>After a bounce the next frame isn't tested: -1 tests at once.</summary>
    int notCheckNextFrame = -1, notCheckNextFrameForY = -1;

    public CharacterSettings Settings { get; private set; } = null!;
    public Vec3 Velocity => new(velocityX, velocityY);

    /// <summary>True while it is frozen in the inventory or in the trash.</summary>
    public bool Pause
    {
        get => _pause;
        set
        {
            if (value && !_pause) isGravityLastState = isGravity;
            if (value || _pause) isGravity = !value && isGravityLastState;
            _pause = value;
            if (value) velocityX = velocityY = 0;
            else StartWalking();
        }
    }

    void StartWalking()
    {
        if (movement.isVertical) velocityY = movement.walkSpeed;
        else velocityX = movement.walkSpeed;
    }

    protected override void OnCreate()
    {
        StartWalking();
        foreach (var probe in sideColliders) probe.transform ??= Object;
        (Settings, itemSprite, spriteAnimator) = (Object.Get<CharacterSettings>()!, Object.Get<Sprite>(), Object.Get<SpriteAnimator>());
        Object.Layer = Settings.isLocked ? backgroundLayer : ignoreLayer;
        if (spriteAnimator is { Clips.Count: > 0 }) spriteAnimator.Play();
    }

    /// <summary>1 for a wall to the right, -1 for one to the left, else 0.</summary>
    public int IsNoPassLR(float offset) => SideOfWall(RC_Direction.RIGHT, RC_Direction.LEFT, offset);
    public int IsNoPassUD(float offset) => SideOfWall(RC_Direction.UP, RC_Direction.DOWN, offset);
    public bool IsNoPass(float offset) => IsNoPassLR(offset) != 0 || IsNoPassUD(offset) != 0;

    int SideOfWall(RC_Direction positive, RC_Direction negative, float offset)
    {
        if (_pause) return 0;
        int side = 0;
        uint walls = RaycastCollider.Mask(backgroundLayer) | RaycastCollider.Mask(noPassLayer);
        foreach (var probe in sideColliders)
            if ((probe.direction == positive || probe.direction == negative) && probe.IsColliding(walls, offset))
                side = probe.direction == positive ? 1 : -1;
        return side;
    }

    public void ApplyGravity(float coef)
    {
        if (isGravity) velocityY += frameTime * Gravity * coef;
    }

    /// <summary>Sends a standing friend off, to the right for 1.</summary>
    public void ReleaseFriend(int dirX)
    {
        if (velocityX == 0) velocityX = movement.walkSpeed * dirX;
    }

    protected override void OnLateFrame()
    {
        if (IsGamePause || _pause) return;
        frameTime = Math.Min(Clock.Delta, maxFrameTime);
        if (!isGravity && velocityY != 0 && IsTestDue(ref notCheckNextFrameForY))
            Bounce(IsNoPassUD(WallDistance), ref velocityY, ref notCheckNextFrameForY, new(0, 1));
        velocityY = Math.Max(movement.terminalVelocityDown, Math.Min(velocityY, -movement.terminalVelocityUp));
        float fall = Math.Abs(velocityY) > movement.skinSize ? velocityY * frameTime : 0;
        if (fall != 0) Object.Move(new(0, fall));

        ChooseHorizontalSpeed();
        if (velocityX != 0 && IsTestDue(ref notCheckNextFrame)) Bounce(IsNoPassLR(WallDistance), ref velocityX, ref notCheckNextFrame, new(1, 0));
        if (Math.Abs(velocityX) > movement.skinSize) Object.MoveLocally(new(velocityX * frameTime, 0));

        if (velocityY <= 0 && grounded)
        {
            if (fall != 0) Object.Move(new(0, -fall));
            velocityY = 0;
        }
        else if (velocityY <= 0) ApplyGravity(1);
        if (velocityX != 0) Face(right: velocityX > 0);
    }

    void ChooseHorizontalSpeed()
    {
        velocityX = throwVelocity != 0 ? 0 : Math.Sign(velocityX) * movement.walkSpeed;
        throwVelocity = Math.Sign(throwVelocity) * Math.Max(0, Math.Abs(throwVelocity) - frameTime);
        if (grounded && wasThrow)
        {
            if (movement.walkSpeed != 0) (velocityX, throwVelocity) = (movement.walkSpeed * (throwVelocity >= 0 ? 1 : -1), 0);
            wasThrow = throwVelocity != 0;
        }
        velocityX += throwVelocity;
    }

    static bool IsTestDue(ref int counter) => counter == -1 || ++counter > 1;

    void Bounce(int wall, ref float velocity, ref int counter, Vec3 axis)
    {
        if (wall * velocity <= 0) return;
        velocity = -velocity;
        counter = counter > 1 ? -1 : 0;
        Object.MoveLocally(axis * (frameTime * velocity * BounceBack));
    }

    /// <summary>The art of friends that walk faces left.</summary>
    void Face(bool right)
    {
        if (spriteAnimator && itemSprite) itemSprite.FlipX = right;
    }
}
