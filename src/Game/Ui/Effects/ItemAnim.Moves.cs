using System.Numerics;

namespace Quendrix;

// The item glides, walks or turns towards a place. One at a time: what was started later waits for the earlier kind.
public partial class ItemAnim
{
    const float ArrivedWithin = 5, DeselectSeconds = 0.1f;

    Vec3 destination;
    Action? onEndAnim;

    /// <summary>True while a move that slows towards its end is running.</summary>
    public bool animLerp { get; private set; }

    /// <summary>True while a move at constant speed is running.</summary>
    public bool animLine { get; private set; }

    /// <summary>True while the item rotates to <see cref="targetRotation"/>.</summary>
    public bool animToRotation { get; set; }

    public Rotation targetRotation { get; set; } = Rotation.None;

    /// <summary>
    /// The share of the remaining way or rotation that is covered per second; for a move at constant speed, units per second.
    /// </summary>
    public float anim_speedLerp = 7, anim_speedLine = 850, anim_speedRot = 2.5f;

    public bool animToStart { get => animLerp; set => animLerp = Head(startPosition, value); }
    public bool animToTarget { get => animLerp; set => animLerp = Head(targetPosition, value); }
    public bool animToStartLine { get => animLine; set => animLine = Head(startPosition, value); }
    public bool animToTargetLine { get => animLine; set => animLine = Head(targetPosition, value); }

    public void GOTargetLerp(Vec3 targetPosition, float speed)
    {
        this.targetPosition = targetPosition;
        anim_speedLerp = speed;
        animToTarget = true;
    }

    /// <summary>Called once, at the end of the next move at constant speed.</summary>
    public void OnEndAnim(Action callback) => onEndAnim += callback;

    /// <summary>Jumps to the start position and allows moves again.</summary>
    public Vec3 setToStartPos()
    {
        freeze = false;
        return Object.LocalPosition = startPosition;
    }

    protected override void OnLateFrame()
    {
        if (freeze) return;
        if (animLerp) Glide();
        else if (animLine) Walk();
        else if (animToRotation) Turn();
    }

    bool Head(Vec3 to, bool on)
    {
        if (on) destination = to;
        return on;
    }

    void Glide()
    {
        Object.LocalPosition = Vec3.Lerp(Object.LocalPosition, destination, Math.Clamp(anim_speedLerp * Clock.Delta, 0, 1));
        if (Vec3.Distance(Object.LocalPosition, destination) >= ArrivedWithin) return;
        animLerp = false;
        Arrive();
    }

    void Walk()
    {
        Vec2 way = destination - Object.LocalPosition;
        float step = anim_speedLine * Clock.Delta;
        if (way.Length >= 1.2f * step)
        {
            Object.LocalPosition += (Vec3)(way.Normalized * step);
            return;
        }
        animLine = false;
        Arrive();
        Tell(ref onEndAnim);
    }

    void Turn()
    {
        Object.LocalRotation = Rotation.Slerp(Object.LocalRotation, targetRotation, Math.Clamp(anim_speedRot * Clock.Delta, 0, 1));
        // Two numbers stand for each rotation, one with all signs turned.
        Quaternion now = Object.LocalRotation.ToQuaternion(), target = targetRotation.ToQuaternion();
        float left = 2 * Math.Min((now - target).Length(), (now + target).Length());
        if (float.RadiansToDegrees(left) > 2.3f * anim_speedRot * Clock.Delta) return;
        Object.LocalRotation = targetRotation;
        animToRotation = false;
    }

    void Arrive()
    {
        Object.LocalPosition = destination;
        After(DeselectSeconds, () => isSelected &= isPreventSelect);
    }

    /// <summary>A listener may subscribe again for the next movement.</summary>
    static void Tell(ref Action? listeners)
    {
        var call = listeners;
        listeners = null;
        call?.Invoke();
    }
}
