namespace Quendrix.Engine;

/// <summary>
/// A part of a scene object that makes it do or show something. OnCreate runs while it is added, OnFirstFrame before
/// its first frame, then the calls of each frame while its object is active and it is enabled.
/// </summary>
public abstract class Behaviour : EngineObject
{
    bool enabled = true, awake, ended;
    bool isOn, started;

    public SceneObject Object { get; private set; } = null!;

    /// <summary>Off: no calls each frame, not drawn, not hit. Sequences and tweens go on.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            UpdateActivity();
            Scene.PictureChanged();
        }
    }

    /// <summary>Enabled, alive and on an active object.</summary>
    public bool IsOn => isOn;

    internal bool HasStarted => started;

    /// <summary>Before the call that adds it returns.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Once, before the first frame in which it is on.</summary>
    protected internal virtual void OnFirstFrame() { }

    protected internal virtual void OnEnable() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnFrame() { }

    /// <summary>After tweens, before <see cref="OnLateFrame"/>: figures take their pose.</summary>
    protected internal virtual void OnPose() { }

    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnFixedStep() { }

    /// <summary>Once, at the end of the frame in which the object went, for it and everything below it.</summary>
    protected internal virtual void OnDestroy() { }

    /// <summary>A press on the collider of this object.</summary>
    protected internal virtual void OnPointerDown() { }

    /// <summary>Released over the same collider; comes before <see cref="OnPointerUp"/>.</summary>
    protected internal virtual void OnPointerClick() { }

    /// <summary>Released, wherever the pointer is, after a press on this object.</summary>
    protected internal virtual void OnPointerUp() { }

    /// <summary>Each frame in which the pointer is over the collider.</summary>
    protected internal virtual void OnPointerOver() { }

    protected internal virtual void OnPointerLeave() { }

    /// <summary>A collider began to overlap one of this object. Told before <see cref="OnFrame"/>.</summary>
    protected internal virtual void OnOverlapEnter(Collider other) { }

    /// <summary>Each further frame in which it does.</summary>
    protected internal virtual void OnOverlapStay(Collider other) { }

    /// <summary>The other collider moved away, was switched off or destroyed.</summary>
    protected internal virtual void OnOverlapLeave(Collider other) { }

    /// <summary>The window got or lost the keyboard.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The window was minimised or came back.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnQuit() { }

    /// <summary>Runs at once up to its first wait; it ends with this behaviour or when the object turns inactive.</summary>
    public Sequence StartSequence(IEnumerator<Wait> steps) => SequenceRunner.Start(this, steps);

    public void StopSequences() => SequenceRunner.StopAll(this);

    /// <summary>Calls once after some game time, unless the object is gone by then.</summary>
    public Sequence After(double seconds, Action action)
    {
        return StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    /// <summary>Takes this behaviour off its object, at the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        MarkGone();
        if (!Object.IsDormant) Scene.DestroyLater(this);
        Scene.FamilyChanged();
    }

    internal void Attach(SceneObject to) => Object = to;

    internal void MarkGone()
    {
        IsAlive = false;
        Scene.PictureChanged();
    }

    internal void Wake()
    {
        if (awake || !IsAlive) return;
        awake = true;
        Guard.Run(OnCreate, this);
        UpdateActivity();
    }

    /// <summary>After a change of the object, its parents or the switch: turns on or off, with the calls in pairs.</summary>
    internal void UpdateActivity()
    {
        if (!awake || ended) return;
        var active = Object.IsActive;
        if (!active) StopSequences();
        var on = enabled && IsAlive && active;
        if (on == isOn) return;
        isOn = on;
        if (on)
        {
            Scene.Register(this);
            Guard.Run(OnEnable, this);
        }
        else
        {
            Scene.Unregister(this);
            Guard.Run(OnDisable, this);
        }
    }

    internal void Start()
    {
        started = true;
        Guard.Run(OnFirstFrame, this);
    }

    internal void End()
    {
        if (ended) return;
        if (awake)
        {
            StopSequences();
            IsAlive = false;
            if (isOn)
            {
                isOn = false;
                Scene.Unregister(this);
                Guard.Run(OnDisable, this);
            }
            Guard.Run(OnDestroy, this);
        }
        ended = true;
    }

    /// <summary>As if it had just been made, with all its present values.</summary>
    internal Behaviour ShallowCopy(SceneObject to)
    {
        var copy = (Behaviour)MemberwiseClone();
        copy.awake = copy.ended = copy.isOn = copy.started = false;
        copy.IsAlive = true;
        copy.TakeNewId();
        copy.Object = to;
        return copy;
    }

    public override string ToString() => $"{GetType().Name} on {(Object is null ? "nothing" : Object.ToString())}";
}
