namespace Quendrix;

// The item grows, flies off, comes in and goes out.
public partial class ItemAnim
{
    const float ScaleStepSeconds = 0.02f;

    /// <summary>What an item shrinks to before it goes, and grows from when it comes.</summary>
    static readonly Vec3 small = new(0.1f, 0.1f, 1);

    float grownBy = 1, scaleBefore = 1;
    Action? onEndEffect;

    /// <summary>True when <see cref="DoEffectYoYo"/> has ended.</summary>
    public bool IsYoYoComplete { get; private set; }

    /// <summary>Scales to a multiple of the default scale in the given number of fixed steps; with 0 at once.</summary>
    public void ScaleObjDefaultTo(float To, int iStep)
    {
        ScaleRow(To / grownBy);
        grownBy = To;
        ScaleIn(defaultScale * To, iStep);
    }

    public void ScaleObjToDefault(int iStep = 0, float delay = 0)
    {
        if (delay > 0) After(delay, () => ScaleObjDefaultTo(1, iStep));
        else ScaleObjDefaultTo(1, iStep);
    }

    /// <summary>Scales to a multiple of the current scale, which <see cref="ScaleObjToCurrentDef"/> restores.</summary>
    public void ScaleObjCurrentTo(float To, int iStep)
    {
        scaleBefore = Object.LocalScale.X;
        ScaleIn(scaleBefore * To, iStep);
    }

    public void ScaleObjToCurrentDef(int iStep) => ScaleIn(scaleBefore, iStep);

    public Tween DoEffScale(float scale, float dur) => Object.ScaleTo(scale, dur);

    void ScaleIn(float scale, int steps) => Object.ScaleTo(scale, Math.Max(steps, 0) * ScaleStepSeconds).Ease(Ease.Linear);

    /// <summary>Flies to an object, which may move meanwhile, and is gone when it is there.</summary>
    public void LerpToTransform(SceneObject targetTransform, float lerpTime) =>
        StartSequence(Fly(lerpTime, (from, t) => Vec3.Lerp(from, targetTransform.Position, t * t * t * (t * (6 * t - 15) + 10))));

    /// <summary>Flies in a curve to where an object is now, and is gone when it is there.</summary>
    public void MathMoveToTransform(SceneObject targetTransform, float lerpTime) => MathMoveToPosition(targetTransform.Position, lerpTime);

    /// <param name="targetPos">In the world.</param>
    public void MathMoveToPosition(Vec3 targetPos, float lerpTime) => StartSequence(Fly(lerpTime, (from, t) =>
    {
        float upward = t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
        return Vec3.Lerp(from, targetPos, t).WithY(from.Y + (targetPos.Y - from.Y) * upward);
    }));

    IEnumerator<Wait> Fly(float seconds, Func<Vec3, float, Vec3> placeAt)
    {
        if (seconds <= 0) seconds = 1;
        var from = Object.Position;
        for (float gone = 0; gone < seconds;)
        {
            yield return Wait.Frame;
            gone += Clock.Delta;
            Object.Position = placeAt(from, Math.Min(gone / seconds, 1));
        }
        yield return Wait.Frame;
        Object.Destroy();
    }

    /// <summary>Moves to the position and back; see <see cref="IsYoYoComplete"/>.</summary>
    public Tween DoEffectYoYo(Vec3 endPos, float duration)
    {
        IsYoYoComplete = false;
        return Object.MoveLocallyTo(endPos, duration).Repeat(Loop.ThereAndBack, 2).Then(() => IsYoYoComplete = true);
    }

    /// <summary>Called once, at the end of the next effect.</summary>
    public void OnEndEffect(Action callback) => onEndEffect += callback;

    /// <summary>Ends all tweens of the item where they are.</summary>
    public void StopTweenEffect() => Object.KillTweens();

    /// <summary>
    /// Comes in or goes out with one of seven effects: 0 and 6 only move, 1 to 5 also grow or shrink, and shake or turn.
    /// An item that went out is gone at the end. In no time it is just put there.
    /// </summary>
    /// <param name="endPos">In its parent.</param>
    /// <returns>The item, to be told of the end with <see cref="OnEndEffect"/>.</returns>
    public ItemAnim TweenEffect(Vec3 endPos, int effectNum, float duration, bool Apearence)
    {
        Object.CompleteTweens();
        if (!Object) return this;
        if (duration <= 0)
        {
            Object.LocalPosition = endPos;
            return this;
        }
        if (effectNum is < 0 or > 6) return this;
        bool isPlain = effectNum is 0 or 6;
        if (Apearence && !isPlain) Object.LocalScale = small;
        var effect = new TweenSequence();
        if (isPlain) effect.Append(Object.MoveLocallyTo(endPos, duration).Ease(effectNum == 0 ? Ease.OutBack : Ease.InSine));
        else if (Apearence) ComeIn(effect, endPos, effectNum, duration);
        else GoOut(effect, endPos, effectNum, duration);
        effect.Then(() =>
        {
            Tell(ref onEndEffect);
            if (!Apearence) Object.Destroy();
        });
        return this;
    }

    void ComeIn(TweenSequence effect, Vec3 place, int number, float duration)
    {
        float start = duration / 5;
        if (number == 5)
        {
            effect.Append(Object.MoveLocallyTo(place, duration).Ease(Ease.OutQuad).Then(() => Shake(0.3f, 20)));
            effect.Insert(start, Object.SpinTo(new(0, 0, 360), 0.8f * duration));
            effect.Insert(start, Object.ScaleTo(1, 0.8f * duration).Ease(Ease.InQuart));
            return;
        }
        effect.Append(Object.MoveLocallyTo(place, duration).Ease(Ease.InOutQuad));
        effect.Insert(start, Object.ScaleTo(1, duration).Ease(Ease.InQuart).Then(() =>
        {
            if (number == 1) Hop();
            if (number == 2) Shake(0.3f, 20);
            if (number == 4) Shake(0.2f, 10);
        }));
    }

    void GoOut(TweenSequence effect, Vec3 place, int number, float duration)
    {
        var (shrinkAt, shrinkFor) = number switch
        {
            1 or 2 => (0.4f, duration / 1.8f),
            5 => (duration / 5, 0.8f * duration),
            _ => (0.2f, duration / 2),
        };
        if (number == 2) effect.Insert(0.2f, Object.MoveLocallyTo(new Vec3(-place.X, place.Y, place.Z), duration).Ease(Ease.InQuart));
        else effect.Append(Object.MoveLocallyTo(place, duration).Ease(Ease.InQuart));
        effect.Insert(shrinkAt, Object.ScaleTo(small, shrinkFor).Ease(Ease.Linear));
        if (number == 1) effect.Insert(0.05f, Hop());
        if (number == 2) effect.Insert(0, Shake(0.3f, 20));
        if (number == 4) effect.Insert(0.05f, Shake(0.2f, 10));
        if (number != 5) return;
        effect.Insert(0, Shake(0.2f, 20));
        effect.Insert(duration / 5, Object.SpinTo(new(0, 0, 200), 0.8f * duration));
    }

    Tween Hop() => Object.PunchPosition(new(0, 10, 0), 0.3f);

    Tween Shake(float seconds, float swings) => Object.ShakeScale(new(0.2f, 0.2f, 0.2f), seconds, swings);
}
