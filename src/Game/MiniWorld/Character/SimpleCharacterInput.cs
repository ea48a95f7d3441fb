namespace Quendrix.Brivo2d;

/// <summary>Steers the player by the <see cref="MobileJoystick"/>, and throws the carried item when that is tapped.</summary>
public class SimpleCharacterInput : RaycastCharacterInput
{
    const float Fastest = 5, RayLength = 100;

    protected override void OnFrame()
    {
        if (MCtrl.IsGamePause) return;
        if (MCtrl.mainController is { IsArriving: true })
        {
            (x, y, jumpButtonDown) = (0, 0, false);
            return;
        }
        x = Shape(MobileJoystick.GetAxisH, 0.5f);
        y = Shape(MobileJoystick.GetAxisV, 0.6f);
        jumpButtonDown = MobileJoystick.GetJump;
        if (DeviceInput.WentDown() && TappedFriend() is { Pause: true } carried) carried.Throw(FriendsCharacterController.ThrowStrength);
    }

    /// <summary>Makes the axis slow around the joystick's middle.</summary>
    static float Shape(float axis, float slowZone) => Math.Abs(axis) > slowZone ? Math.Clamp(axis, -Fastest, Fastest) : 0.3f * axis;

    static FriendsCharacterController? TappedFriend() =>
        MCtrl.f_camera && Rays.Seen(MCtrl.f_camera, DeviceInput.Position, RayLength, uint.MaxValue)?.Object is { } tapped
        && (tapped.Tag == MCtrl.FriendTag || tapped.Name == "Inventory") ? tapped.GetBelow<FriendsCharacterController>() : null;
}
