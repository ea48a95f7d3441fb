/*
 * Handles one gesture: the icon is pressed, pulled straight up, and either sent or let go.
 * OnLateFrame follows the finger and ends in MoveIcon back to the start, or in Send, which moves
 * the icon to the friend and so leads to ShowGate. moveIconCo holds the current move, isDragged
 * lasts as long as the pull, wasDragged ends the glitter, and isSent shuts out further input.
 */
namespace Quendrix;

/// <summary>The game's icon on the phone: it glitters, follows the finger upwards in its bubble, and flies to the friend.</summary>
public sealed partial class ShareScreen
{
    const float OpaqueAt = 200, MostBelowStart = 10, StrongestImpulse = 28;
    const int MostSteps = 150;

    static readonly Vec3 iconTargetPos = new(158, 568, -2);

    MeshVisual bubble = null!;
    Sprite glitter = null!;
    Sequence? moveIconCo;
    float iconImpulse;
    bool isDragged, wasDragged, isSent;

    static Vec3 IconInitPos => Scaled(-120.9f, 257.4f, -4);

    /// <summary>How far the icon must be pulled to be sent.</summary>
    static float DragDistance => 0.22f * ScreenHeight;

    void BuildIcon()
    {
        // Icon and glitter hang under the bubble, so moving or scaling the bubble carries all
        // three.
        bubble = TakePicture(3, "Signal_bubble", phone, IconInitPos).Get<MeshVisual>()!;
        TakePicture(2, "Phone_App_Icon", bubble.Object, new(0, 0, -8));
        glitter = TaskUtils.CreateSpriteFromCollection("GlitterSprite", bubble.Object, new(230, 230), "Icon1Collection", "glitter");
        glitter.Object.LocalPosition = Scaled(-2, 0, -7);
        bubble.Color = glitter.Color = Color.White.WithAlpha(0);
    }

    protected override void OnLateFrame()
    {
        if (!_loaded || !hasArrived || isSent) return;
        float pulled = Vec3.Distance(bubble.Object.LocalPosition, IconInitPos);
        // The bubble shows itself with the pull: 50 units above the start give an alpha of 0.25,
        // and 200 or more give 1.
        if (bubble.Object.LocalPosition.Y > IconInitPos.Y) bubble.Color = Color.White.WithAlpha(Math.Min(1, pulled / OpaqueAt));
        if (IsPressed("Phone_App_Icon"))
        {
            isDragged = wasDragged = true;
            HandHelper.AnimHelperStop();
            // A press can catch the icon on its way back, and the old move would pull against the
            // finger.
            moveIconCo?.Stop();
        }
        if (!isDragged) return;

        float toPointer = mainCamera.ToWorld(InputS.mousePosition).Y - bubble.Object.Position.Y;
        // The icon leaves as soon as the distance is passed, without a release: 220 units on a
        // screen 1000 high. The finger's lead in that frame becomes the push, at most 28.
        if (pulled > DragDistance) Send(Math.Min(Math.Abs(toPointer), StrongestImpulse));
        else if (!DeviceInput.IsHeld(0))
        {
            isDragged = false;
            MoveIcon(IconInitPos);
        }
        else if (bubble.Object.LocalPosition.Y + toPointer >= IconInitPos.Y - MostBelowStart) bubble.Object.Position += new Vec3(0, toPointer);
    }

    void Send(float impulse)
    {
        (isDragged, isSent, iconImpulse) = (false, true, impulse);
        // With the cross gone, the way out leads through the gate. ShowHelper checks isSent before
        // it points at the cross.
        closeButton.Object.Destroy();
        MoveIcon(iconTargetPos);
    }

    /// <summary>The icon slows down as it nears its target. One that was sent shrinks on its way, and brings up the gate.</summary>
    void MoveIcon(Vec3 target)
    {
        moveIconCo?.Stop();
        moveIconCo = StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            const float step = 0.02f;
            var icon = bubble.Object;
            float whole = Vec3.Distance(icon.LocalPosition, target), left = whole;
            // The step limit makes the loop end, and the gate come up, even if the target is never
            // quite reached.
            for (int i = 0; i < MostSteps && left > 0.001f; i++)
            {
                // This comes to 14 * (0.01 + left / whole): 14.14 units in the first step, 7.14
                // halfway and at least 0.14, so the icon slows down without stalling.
                icon.LocalPosition = MoveTowards(icon.LocalPosition, target, step * (0.01f + left / whole) * 700);
                // The push comes on top and shrinks by 1.6 a step, so the strongest, 28, is spent
                // after 18 steps. On the way back it is 0.
                icon.Position += new Vec3(0, iconImpulse);
                iconImpulse = Math.Max(0, iconImpulse - 80 * step);
                left = Vec3.Distance(icon.LocalPosition, target);
                if (isSent) icon.LocalScale = new(left / whole + Hidden, left / whole + Hidden, 1);
                yield return Wait.FixedStep;
            }
            if (isSent) ShowGate();
        }
    }

    /// <summary>Rays turn behind the icon until it is touched for the first time.</summary>
    IEnumerator<Wait> Glitter()
    {
        yield return Wait.Seconds(SecondsUntilGlitter);
        while (!wasDragged)
        {
            glitter.Color = Color.White.WithAlpha(Math.Min(1, glitter.Color.A + 0.9f * Clock.Delta));
            glitter.Object.LocalRotation *= Rotation.AboutZ(10 * Clock.Delta);
            yield return Wait.Frame;
        }
        // The fade lasts as long as the glow is strong: an alpha of 0.6 takes 0.3 seconds.
        glitter.FadeTo(0, glitter.Color.A / 2).Ease(Ease.Linear);
    }
}
