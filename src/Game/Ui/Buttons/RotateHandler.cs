namespace Quendrix;

/// <summary>Turns something between two positions, and tells on the way.</summary>
public class RotateHandler : QuendrixController
{
    public enum StateOfShow { ToFirst, ToSecond, First, Second }

    SceneObject? target;
    Vec3 firstPos, secondPos;
    Ease ease = Ease.InOutSine;
    Action<StateOfShow>? changed;

    public StateOfShow State { get; private set; } = StateOfShow.First;

    /// <summary>Positions are angles in degrees.</summary>
    public void SetProp(SceneObject? target, Vec3 firstPos, Vec3 secondPos, Ease easeType = Ease.InOutSine) =>
        (this.target, this.firstPos, this.secondPos, ease) = (target, firstPos, secondPos, easeType);

    public void SubscribeOnChangeStateEvent(Action<StateOfShow> action) => changed = action;
    public void UnSubscribeOnChangeStateEvent() => changed = null;

    public void AnimToFirst(float duration = 0.5f, bool toSecondAfterFirst = false) =>
        Turn(firstPos, duration, StateOfShow.ToFirst, StateOfShow.First, toSecondAfterFirst ? () => AnimToSecond() : null);

    public void AnimToSecond(float duration = 0.5f) => Turn(secondPos, duration, StateOfShow.ToSecond, StateOfShow.Second, null);

    void Turn(Vec3 to, float duration, StateOfShow during, StateOfShow after, Action? then)
    {
        var turned = target ? target : Object;
        turned.KillTweens();
        Tell(during);
        turned.TurnLocallyTo(to, duration).Ease(ease).Then(() =>
        {
            Tell(after);
            then?.Invoke();
        });
    }

    void Tell(StateOfShow state)
    {
        State = state;
        changed?.Invoke(state);
    }
}
