namespace Quendrix.Brivo2d;

/// <summary>
/// Moves the player: by its velocity first, then out of whatever its rays find it in. The order of the rules is the
/// behaviour, and several count frames.
/// </summary>
public partial class RaycastCharacterController : MCtrl
{
    public const float maxFrameTime = 0.05f, groundedLookAhead = 0.25f;

    public RaycastCollider[] feetColliders = [], headColliders = [], sideColliders = [];
    public MovementDetails movement = new();
    public JumpDetails jump = new();
    public SlopeDetails slopes = new();
    public ClimbDetails climbing = new();
    public int backgroundLayer, passWaterLayer = 4, climableLayer = 8;
    /// <summary>The layer of platforms that are solid from above only.</summary>
    public int passThroughLayer = 11;
    /// <summary>The friend that it stands on.</summary>
    public FriendsCharacterController? myParent;
    public bool controllerActive = true, sendAnimationEventsEachFrame;
    public RaycastCharacterInput? characterInput;

    /// <summary>Each event passes the previous state.</summary>
    public event Action<CharacterState>? Run, Walk, Slide, Idle, Jump, Fall, Hold, Climb, WallJump;

    float frameTime, velocityX, velocityY, inputX, inputY;
    bool isWaterLayer, isClimbingLayer, isClimbingGround, grounded;
    CharacterState state;
    [NotCloned] CharacterLook? look;

    public Vec2 Velocity { get => new(velocityX, velocityY); set => (velocityX, velocityY) = (value.X, value.Y); }

    public CharacterState State
    {
        get => state;
        set
        {
            if (value != state || sendAnimationEventsEachFrame || value is CharacterState.JUMPING or CharacterState.WALL_JUMPING)
                EventOf(value)?.Invoke(state);
            state = value;
        }
    }

    Action<CharacterState>? EventOf(CharacterState value) => value switch
    {
        CharacterState.IDLE => Idle,
        CharacterState.WALKING => Walk,
        CharacterState.RUNNING => Run,
        CharacterState.JUMPING => Jump,
        CharacterState.FALLING => Fall,
        CharacterState.SLIDING => Slide,
        CharacterState.HOLDING => Hold,
        CharacterState.CLIMBING => Climb,
        CharacterState.WALL_JUMPING => WallJump,
        _ => null,
    };

    static float Multiplier => mainController ? mainController.accelWizard : 1;
    static bool IsBoosted => Multiplier > 1;
    bool IsSwimming => isWaterLayer && !isClimbingLayer;

    public bool IsGrounded(float offset) => FeetReach(backgroundLayer, offset);
    public bool IsClimbGrounded(float offset) => FeetReach(climableLayer, offset);

    bool FeetReach(int layer, float offset)
    {
        foreach (var foot in feetColliders)
            if (foot.IsColliding(RaycastCollider.Mask(layer), offset)) return true;
        return false;
    }

    protected override void OnCreate()
    {
        currentDrag = movement.drag;
        foreach (var probe in feetColliders.Concat(headColliders).Concat(sideColliders)) probe.transform ??= Object;
    }

    protected override void OnFirstFrame()
    {
        characterInput ??= Object.Get<RaycastCharacterInput>();
        if (Object.Get<Sprite>() is { } sprite) look = new(sprite, Object.Get<SpriteAnimator>());
        if (Object.Get<BoxCollider>() is { } box) playerHeight = box.Size.Y;
    }

    protected override void OnLateFrame()
    {
        if (IsGamePause) return;
        frameTime = Math.Min(Clock.Delta, maxFrameTime);
        if (!controllerActive || !characterInput) return;

        (inputX, inputY) = (characterInput.x, characterInput.y);
        grounded = IsGrounded(slopes.groundError);
        isClimbingGround = IsClimbGrounded(slopes.groundError);
        HorizontalStep();
        VerticalStep();
        look?.Animate(inputX, inputY, isHeld: grounded || isWaterLayer || isClimbingLayer, isOnLadder: isClimbingLayer && !grounded);
    }

    void MoveX(float by) => Object.Move(new(by, 0));
    void MoveY(float by) => Object.Move(new(0, by));
}
