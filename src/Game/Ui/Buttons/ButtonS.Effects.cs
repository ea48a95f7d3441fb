/*
 * Moves and scales a button to catch the eye: a pulse, a jump and a spreading ring. Each effect
 * keeps its tween or sprite in a field, through which a later call stops it or finds it still
 * there. Pulses start from RestScale and return to it, so that repeated ones don't make the button
 * grow.
 */
namespace Quendrix;

public partial class ButtonS
{
    const float PulseSeconds = 0.2f, PulseStrength = 0.225f, JumpHeight = 32;
    const float RingSize = 60, RingScale = 2.2f, RingSeconds = 0.7f;

    Tween? scaleTween, jumpTween, pulse;
    QenSprite? ring;

    protected bool IsPulsing => pulse is { IsRunning: true };

    public void ResetScale()
    {
        if (!Object) return;
        ScaleReset();
        if (_trIcon) SetScale(_trIcon, 1);
    }

    public void ScaleReset()
    {
        // A running tween would overwrite the scale set next.
        scaleTween?.Kill();
        SetScale(Object, RestScale(Object));
    }

    /// <summary>Pulses to draw attention; endlessly when the count is below 1.</summary>
    public void DoPingPong(float strength, int count, bool doIcon)
    {
        // A pulse under way goes on; a second request is dropped, not queued.
        if (!Object || IsPulsing) return;
        var target = doIcon && _trIcon ? _trIcon : Object;
        // A change of the icon that is under way would be cut off before the new icon shows.
        if (target == _trIcon) target.CompleteTweens();
        var rest = RestScale(target);
        SetScale(target, rest);
        // Strength 1 swells to 1.225 times the rest scale. Rest runs at the normal end and on a
        // kill, so neither leaves the target swollen.
        pulse = target.ScaleTo(rest * (1 + PulseStrength * strength), PulseSeconds)
            .Repeat(Loop.ThereAndBack, Rounds(count)).Then(Rest).OnKill(Rest);

        void Rest() => SetScale(target, rest);
    }

    public void StopPingPong(bool doIcon = false) => pulse?.Kill();

    public void DoJump(float strength, int count)
    {
        StopPingPong();
        var y = Object.LocalPosition.Y;
        // Strength 1 rises by 32 in 0.3 seconds.
        var seconds = strength / 20 + 0.25f;
        jumpTween = Object.MoveLocallyTo(Axis.Y, y + JumpHeight * strength, seconds).Repeat(Loop.ThereAndBack, Rounds(count))
            .Then(() => scaleTween = Object.MoveLocallyTo(Axis.Y, y, seconds));
    }

    public void StopJump()
    {
        // When the jump itself is over, this also finishes the move back down.
        if (jumpTween is { IsRunning: true }) jumpTween.Complete();
        else Object.CompleteTweens();
    }

    /// <summary>Switches a ring on or off that keeps spreading from the button.</summary>
    public QenSprite? Highlight(bool on)
    {
        if (!on)
        {
            ring?.Object.Destroy();
            // Lets the next switch-on build a new ring; while one exists it is kept.
            ring = null;
        }
        else if (!ring)
        {
            ring = QenSprite.CreateSpriteFromTexture("highlight", Object, new(RingSize, RingSize), "Textures/stroke_128x128");
            ring.Object.LocalPosition = new(0, 0, 0.2f);
            ring.Color = ColorUtils.quendrixColors[QuendrixColors.NaviButtonHighlight];
            ring.Object.ScaleTo(RingScale, RingSeconds).Delay(delayBeforeHighlightNaviButton).Repeat(Loop.ThereAndBack);
        }
        return ring;
    }

    public void DoCompleteFrontAnim()
    {
        if (_trIcon) _trIcon.CompleteTweens();
    }

    static int Rounds(int count) => count < 1 ? Tween.Forever : count;

    static void SetScale(SceneObject o, float scale) => o.LocalScale = new(scale, scale, scale);
}
