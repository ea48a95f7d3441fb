namespace Quendrix;

/// <summary>Gets the pointer messages of its collider, also simulated ones.</summary>
public class TouchBehaviourS : Behaviour
{
    protected virtual void OnMouseDownS() { }

    /// <summary>Released, wherever the pointer is, after a press on this collider.</summary>
    protected virtual void OnMouseUpS() { }

    /// <summary>Released over this collider. Comes before <see cref="OnMouseUpS"/>.</summary>
    protected virtual void OnMouseUpAsButtonS() { }

    protected override void OnPointerDown()
    {
        OnMouseDownS();
        NeverSleep.SetNeverSleep();
    }

    protected override void OnPointerUp() => OnMouseUpS();
    protected override void OnPointerClick() => OnMouseUpAsButtonS();

    public void SetMouseDown() => OnMouseDownS();
    public void SetMouseUp() => OnMouseUpS();

    /// <summary>Let go over it after <see cref="SetMouseDown"/>: the rest of a click.</summary>
    public void SetMouseRelease()
    {
        OnMouseUpAsButtonS();
        OnMouseUpS();
    }

    /// <summary>A whole click.</summary>
    public void SetMouseUpAsButton()
    {
        OnMouseDownS();
        SetMouseRelease();
        if (Settings.isAutoTest) NeverSleep.SetNeverSleep();
    }
}
