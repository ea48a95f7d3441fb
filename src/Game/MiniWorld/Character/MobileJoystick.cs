namespace Quendrix.Brivo2d;

/// <summary>
/// The player's controls: the keys, and for fingers and the mouse a floating knob in the lower left of the screen and a
/// jump button in the lower right.
/// </summary>
public partial class MobileJoystick : MCtrl
{
    const float UsualWalkCoef = 0.7f, AreaHeight = 0.37f, RestingAlpha = 0.1f;

    /// <summary>At a ladder a press hops; one that lasts longer climbs.</summary>
    const double LongestHop = 0.25;

    /// <summary>Who stands on the plank at a ladder's top has the ladder within so much below the feet.</summary>
    const float TopPlank = 1;

    /// <summary>One of the two controls. Places are points of the screen, from its lower left corner.</summary>
    sealed class JoystickButton(Sprite sprite)
    {
        public readonly Sprite sprite = sprite;
        public Rect defaultArea;
        /// <summary>Local position of the picture at rest.</summary>
        public Vec2 home;
        /// <summary>Where the finger came down; it trails a finger that goes beyond the range.</summary>
        public Vec2 touchOffset;
        public Vec2 currentTouchPos;
        public int touchID;
        public bool isActive;

        public bool IsHeldBy(int finger) => isActive && touchID == finger;
        public void Begin(Touch touch) => (isActive, touchID, touchOffset, currentTouchPos) = (true, touch.Finger, touch.Position, touch.Position);
    }

    public static float GetAxisH { get; private set; }
    public static float GetAxisV { get; private set; }
    public static bool GetJump { get; private set; }

    JoystickButton moveTouch = null!, jumpTouch = null!;
    readonly MouseJump mouseJump = new();
    RaycastCharacterController? player;
    float MovementRange = 1, walkCoef = UsualWalkCoef;
    double jumpPressedAt;
    /// <summary>The jump button climbs until it is let go, so that nobody hops off the top. On other ground it jumps again.</summary>
    bool climbs;

    protected override void OnCreate()
    {
        moveTouch = new(Object.Find("Joystick")!.Get<Sprite>()!);
        jumpTouch = new(Object.Find("JumpButton")!.Get<Sprite>()!);
        (GetAxisH, GetAxisV, GetJump) = (0, 0, false);
    }

    public void InitOnOrient(bool isPortrait)
    {
        float width = Screen.Width * (isPortrait ? 0.7f : 0.6f), height = AreaHeight * Screen.Height;
        MovementRange = width * (Screen.Aspect < 1.7f ? 0.2f : 0.1f);
        Place(moveTouch, new(0, 0, width, height));
        Place(jumpTouch, new(width, 0, Screen.Width - width, height));
        if (!IsGamePause) DemoAnim();

        void Place(JoystickButton control, Rect area)
        {
            (control.defaultArea, control.home) = (area, ToLocal(area.Center));
            control.sprite.Object.MoveLocallyTo(control.home, 0.1f);
        }
    }

    /// <summary>Both controls blink, so that they are noticed.</summary>
    public void DemoAnim()
    {
        Blink(moveTouch.sprite, RestingAlpha);
        Blink(jumpTouch.sprite, 0.2f);
    }

    internal static void Blink(Sprite sprite, float alpha) =>
        sprite.FadeTo(alpha, 1).Ease(Ease.InOutQuad).Repeat(Loop.ThereAndBack, 4).Then(() => sprite.FadeTo(0.2f, 0.5f));

    protected override void OnFrame()
    {
        if (IsGamePause) return;
        for (int i = 0; i < DeviceInput.Touches.Count; i++) Take(DeviceInput.Touches[i]);
        var direction = ReadKeys();
        if (moveTouch.isActive && FollowFinger() is var pushed && direction == Vec2.Zero) direction = pushed;
        if (jumpTouch.isActive) ShowAt(jumpTouch, jumpTouch.touchOffset);
        if (playerChSet && (player ??= playerChSet.Object.Get<RaycastCharacterController>()) is { } walker)
        {
            climbs = jumpTouch.isActive && (climbs || walker.IsAtLadder && Clock.Time - jumpPressedAt > LongestHop)
                && (walker.IsAtLadder || walker.IsFlying || walker.IsClimbGrounded(TopPlank));
            if (climbs) direction = direction.WithY(1);
            if (climbs || walker.IsAtLadder && !walker.IsJumping) mouseJump.End();
            if (mouseJump.Direction(walker.IsJumping, walker.IsFlying, jumpTouch.isActive) is not 0 and var kept && direction.X == 0)
                direction = direction.WithX(kept);
        }

        (GetAxisH, GetAxisV) = (direction.X * walkCoef, direction.Y * walkCoef);
        GetJump = jumpTouch.isActive && !climbs || DeviceInput.KeyIsHeld("Space");
        if (DeviceInput.KeyWentDown("Escape") && followCamera) followCamera.ShowMenuOrExit();
    }

    void Take(Touch touch)
    {
        var point = f_camera!.ToWorld(touch.Position);
        if (touch.Phase == TouchPhase.Began)
        {
            DeviceInput.KeepTouch(touch.Finger);
            foreach (var button in BtnHelper.btnsList) button.CheckTouchBegin(point, touch.Finger);
            CheckAreas(touch);
        }
        else if (touch.IsOver)
        {
            if (touch.IsMouse && moveTouch.IsHeldBy(touch.Finger)) mouseJump.ReleaseKnob(Push.X);
            Stop(touch.Finger);
            foreach (var button in BtnHelper.btnsList.ToArray()) button.CheckTouchEnd(point, touch.Finger);
        }
        else if (moveTouch.IsHeldBy(touch.Finger)) moveTouch.currentTouchPos = touch.Position;
    }

    void CheckAreas(Touch touch)
    {
        if (moveTouch.defaultArea.Contains(touch.Position) && (!moveTouch.isActive || moveTouch.touchID == touch.Finger))
        {
            moveTouch.sprite.Object.KillTweens();
            Fade(moveTouch, 1, 0.2f);
            if (moveTouch.isActive) moveTouch.currentTouchPos = touch.Position;
            else moveTouch.Begin(touch);
        }
        else if (jumpTouch.defaultArea.Contains(touch.Position) && !jumpTouch.isActive)
        {
            jumpTouch.Begin(touch);
            jumpPressedAt = Clock.Time;
            if (touch.IsMouse) mouseJump.PressJump();
            Fade(jumpTouch, 1, 0.1f);
        }
    }

    void Stop(int finger)
    {
        if (moveTouch.IsHeldBy(finger))
        {
            // The character walks on until the knob is home.
            moveTouch.sprite.Object.MoveLocallyTo(moveTouch.home, 0.2f).Then(() => moveTouch.isActive = false);
            Fade(moveTouch, RestingAlpha, 0.2f);
        }
        if (!jumpTouch.IsHeldBy(finger)) return;
        jumpTouch.isActive = false;
        Fade(jumpTouch, RestingAlpha, 0.1f);
    }

    /// <summary>How far the knob is pushed, from -1 to 1 on each axis.</summary>
    Vec2 Push
    {
        get
        {
            var way = (moveTouch.currentTouchPos - moveTouch.touchOffset) / MovementRange;
            return new(Math.Clamp(way.X, -1, 1), Math.Clamp(way.Y, -1, 1));
        }
    }

    Vec2 FollowFinger()
    {
        ShowAt(moveTouch, moveTouch.currentTouchPos);
        var push = Push;
        moveTouch.touchOffset = moveTouch.currentTouchPos - push * MovementRange;
        return push;
    }

    static void Fade(JoystickButton control, float alpha, float seconds)
    {
        control.sprite.KillTweens();
        control.sprite.FadeTo(alpha, seconds);
    }

    void ShowAt(JoystickButton control, Vec2 screen) =>
        control.sprite.Object.LocalPosition = ((Vec3)ToLocal(screen)).WithZ(control.sprite.Object.LocalPosition.Z);

    Vec2 ToLocal(Vec2 screen) => Object.ToLocal(f_camera!.ToWorld(screen));
}
