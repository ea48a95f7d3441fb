namespace Quendrix.Engine;

public sealed partial class SceneObject
{
    bool active = true;

    /// <summary>The object's own switch. An inactive object and all below it are not drawn, not hit and not called.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            var was = IsActive;
            active = value;
            if (was != IsActive) ActivityChanged();
        }
    }

    /// <summary>Active itself and below active ones only.</summary>
    public bool IsActive => active && !IsDormant && (parent is null || parent.IsActive);

    void ActivityChanged()
    {
        Scene.FamilyChanged();
        for (var i = 0; i < behaviours.Count; i++) behaviours[i].UpdateActivity();
        for (var i = 0; i < children.Count; i++)
            if (children[i].active) children[i].ActivityChanged();
    }

    /// <summary>Gone at once for everybody who holds it; its data stays readable until the end of the frame.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        MarkGone();
        if (!IsDormant) Scene.DestroyLater(this);
        Scene.FamilyChanged();
    }

    /// <summary>Ends it before the call returns. For the few places that can't wait for the end of the frame.</summary>
    public void DestroyNow()
    {
        MarkGone();
        End();
    }

    void MarkGone()
    {
        IsAlive = false;
        foreach (var b in behaviours) b.MarkGone();
        foreach (var child in children) child.MarkGone();
    }

    /// <summary>OnDestroy of everything, then out of the hierarchy.</summary>
    internal void End()
    {
        if (ended) return;
        EndBehaviours();
        Leave();
        Scene.CutLater(this);
        Scene.FamilyChanged();
    }

    /// <summary>Who still holds a destroyed object, or a behaviour of one, doesn't keep the whole screen in memory with it.</summary>
    internal void CutLinks()
    {
        foreach (var child in children)
        {
            child.parent = null;
            child.CutLinks();
        }
        children.Clear();
    }

    bool ended;

    void EndBehaviours()
    {
        if (ended) return;
        ended = true;
        IsAlive = false;
        for (var i = 0; i < behaviours.Count; i++) behaviours[i].End();
        for (var i = 0; i < children.Count; i++) children[i].EndBehaviours();
    }

    /// <summary>Around the copying of an object: what lies over its place only for a moment is taken off meanwhile.</summary>
    internal static event Action? Copying, Copied;

    /// <summary>A living copy with everything below it, beside the original or at the root.</summary>
    public SceneObject Clone(SceneObject? parent = null, string? name = null)
    {
        Copying?.Invoke();
        var copy = new Cloner().Copy(this);
        Copied?.Invoke();
        // Only now: the parent may be the original itself.
        if (parent is not null) copy.SetParent(parent, keepWorld: false);
        if (name is not null) copy.Name = name;
        copy.Awaken();
        return copy;
    }

    /// <summary>Brings a tree to life: every OnCreate, parents first.</summary>
    internal void Awaken()
    {
        foreach (var o in SelfAndBelow().ToArray()) o.IsDormant = false;
        if (parent is null) Scene.AddRoot(this);
        foreach (var o in SelfAndBelow().ToArray())
            for (var i = 0; i < o.behaviours.Count; i++) o.behaviours[i].Wake();
        Scene.FamilyChanged();
    }
}
