namespace Quendrix;

/// <summary>
/// A panel that slides between a shown and a hidden place, by code or with the finger, and tells its owner what it does. The owner
/// passes it the pointer each frame.
/// </summary>
public partial class DraggingHandler : QuendrixController
{
    public enum StateOfShow
    {
        Hidden, Showing, Shown, Hiding,

        /// <summary>Hidden, because a panel of its own took its place.</summary>
        ChildShown,
    }

    protected SceneObject? _tr;
    protected Vec3 shownPanelPos, hiddenPanelPos;
    protected Ease _easeType = Ease.InOutSine;
    protected float _animDuration = 0.5f;

    /// <summary>Told of every change that <see cref="AnimToShowPanel"/> and <see cref="AnimToHidePanel"/> make. One listener.</summary>
    protected Action<StateOfShow>? OnChangeStatePanel;
    protected Action? OnDragBegan;

    public StateOfShow State { get; protected set; }

    /// <summary>Sets the shown and hidden positions; call it before anything else.</summary>
    /// <param name="dragThreshold">How far it follows the finger before it goes the whole way by itself; 0 keeps the usual.</param>
    /// <param name="dragSensetivity">Movements that small don't move it; 0 keeps what it had.</param>
    /// <param name="constraints">The threshold for each side, where they differ.</param>
    public void SetDragProperties(Vec3 shownPanelPos, Vec3 hiddenPanelPos, DirectionMode dirMode, float dragThreshold = 0,
        float dragSensetivity = 0, Constraints constraints = default)
    {
        if (dragSensetivity > 0) this.dragSensetivity = dragSensetivity;
        float threshold = dragThreshold > 0 ? dragThreshold : this.dragThreshold;
        AssignConstraints = constraints.IsZero ? new(threshold, threshold, threshold, threshold) : constraints;
        _tr = Object;
        (this.shownPanelPos, this.hiddenPanelPos, _dirMode) = (shownPanelPos, hiddenPanelPos, dirMode);
        if (_dragTransfName == "") _dragTransfName = Object.Name;
    }

    public void SetAnimProp(float duration, Ease easeType) => (_animDuration, _easeType) = (duration, easeType);

    public void SubscribeOnChangeStatePanelEvent(Action<StateOfShow>? callback) => OnChangeStatePanel = callback;
    public void UnSubscribeOnChangeStatePanelEvent() => OnChangeStatePanel = null;
    public void SubscribeOnDragBeganEvent(Action? callback) => OnDragBegan = callback;

    /// <param name="isHideAfterShow">Goes again as soon as it is there.</param>
    public void AnimToShowPanel(float duration, bool isHideAfterShow = false)
    {
        if (State == StateOfShow.Shown) return;
        SlideTo(() => shownPanelPos, duration, StateOfShow.Showing, () =>
        {
            ChangeState(StateOfShow.Shown);
            if (isHideAfterShow) AnimToHidePanel(_animDuration);
        });
    }

    /// <param name="stateOnHide">The state of the panel once it is hidden.</param>
    public void AnimToHidePanel(float duration, StateOfShow stateOnHide = StateOfShow.Hidden)
    {
        if (State == StateOfShow.Hidden) return;
        SlideTo(() => hiddenPanelPos, duration, StateOfShow.Hiding, () => ChangeState(stateOnHide));
    }

    /// <param name="place">Called after the change of state, since listeners to that may resize the panel.</param>
    void SlideTo(Func<Vec3> place, float duration, StateOfShow meanwhile, Action then)
    {
        var panel = _tr!;
        panel.KillTweens();
        ChangeState(meanwhile);
        // A listener may have changed the state.
        if (State == meanwhile) panel.MoveLocallyTo(place(), duration).Ease(_easeType).Then(then);
    }

    void ChangeState(StateOfShow state)
    {
        State = state;
        OnChangeStatePanel?.Invoke(state);
    }

    protected override void OnDestroy() => OnChangeStatePanel = null;
}
