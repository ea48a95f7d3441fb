namespace Quendrix;

public partial class ScrollingHandler
{
    const float SecondsBeforeMove = 0.2f;

    Sequence? animToPosCo;
    bool isPreventScrollWhileAnimating;

    bool IsOnItsWay => animToPosCo is { IsRunning: true };

    /// <summary>True during a move to a position or a spring back from beyond an end.</summary>
    public bool isAnimating => IsOnItsWay || isSpringing;

    /// <summary>Setting it moves the content without an animation.</summary>
    public Vec2 Position
    {
        get => _transform ? _transform.LocalPosition : scrollPosition;
        set => AnimToPos(value, 0);
    }

    public void AnimToPos(Vec2 pos, float duration, bool isScrollPrevent = false, Ease ease = Ease.Linear, Action? callback = null) =>
        AnimToPos(Along(pos), duration, isScrollPrevent, ease, callback);

    /// <summary>Scrolls to a position after a short delay. With no duration it jumps there and calls no listener.</summary>
    /// <param name="isScrollPrevent">Hands can't stop it.</param>
    public void AnimToPos(float pos, float duration, bool isScrollPrevent = false, Ease ease = Ease.Linear, Action? callback = null)
    {
        StopOnItsWay();
        isPreventScrollWhileAnimating = isScrollPrevent;
        _transform ??= Object;
        scrollPosition = _transform.LocalPosition;
        Halt();
        if (duration > 0) animToPosCo = StartSequence(AnimToPosIe(pos, duration, ease, callback));
        else Place = pos;
    }

    /// <summary>Scrolls by a distance towards the beginning.</summary>
    public void AnimBy(float value, float duration, bool isScrollPrevent = false, Ease ease = Ease.Linear, Action? callback = null) =>
        AnimToPos(Along(Position) - value, duration, isScrollPrevent, ease, callback);

    IEnumerator<Wait> AnimToPosIe(float pos, float duration, Ease ease, Action? callback)
    {
        yield return Wait.Seconds(SecondsBeforeMove);
        yield return _transform!.MoveLocallyTo(isHorizontal ? Axis.X : Axis.Y, pos, duration).Ease(ease);
        animToPosCo = null;
        callback?.Invoke();
    }

    void StopOnItsWay()
    {
        if (!IsOnItsWay) return;
        animToPosCo!.Stop();
        animToPosCo = null;
        _transform!.KillTweens();
    }

    public bool IsScrollAtInitPosition() => Math.Abs(Place - Start) < Settled;

    /// <summary>Jumps to the beginning of the content.</summary>
    public void SetStartPos() => AnimToPos(Start, 0);

    float Start => isHorizontal ? Range.High : top;

    /// <summary>Scrolls a little and back, so that a child sees that there is more.</summary>
    public void DemonstrateScrolling()
    {
        if (isHorizontal || viewHeight >= 0.97f * _contentHeight) return;
        float start = Place, below = _contentHeight - start - viewHeight, most = 0.9f * viewHeight;
        float target = start > 0 && below < 0.2f * _contentHeight ? Math.Max(0, start - most)
            : start + below < most ? below : most;
        AnimToPos(target, 0.24f, true, Ease.OutSine, () => AnimToPos(start, 0.18f, true, Ease.InSine));
    }
}
