namespace Quendrix.Engine;

public sealed partial class SceneObject
{
    readonly List<Behaviour> behaviours = [];

    public IReadOnlyList<Behaviour> Behaviours => behaviours;

    /// <summary>Runs the behaviour's OnCreate before it returns (within a template: when the whole tree stands).</summary>
    public T Add<T>() where T : Behaviour, new() => (T)Add(new T());

    /// <summary>For behaviours that a table names.</summary>
    public Behaviour Add(Behaviour behaviour)
    {
        behaviour.Attach(this);
        behaviours.Add(behaviour);
        if (!IsDormant) behaviour.Wake();
        Scene.FamilyChanged();
        return behaviour;
    }

    /// <summary>The first on this object, by class, base class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var b in behaviours)
            if (b is T t && (b.IsAlive || !IsAlive)) return t;
        return null;
    }

    public T GetOrAdd<T>() where T : Behaviour, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this object or below it: itself first, then depth first.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !SeemsActive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (Counts(child) && child.GetBelow<T>(inactiveToo) is { } found) return found;
        return null;
    }

    /// <summary>All on this object and below it, in the order of the hierarchy.</summary>
    public List<T> GetAllBelow<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactiveToo);
        return found;
    }

    /// <summary>Templates are looked through as if they lived.</summary>
    bool SeemsActive => IsDormant ? active : IsActive;

    void Collect<T>(List<T> into, bool inactiveToo) where T : class
    {
        if (!inactiveToo && !SeemsActive) return;
        foreach (var b in behaviours)
            if (b is T t && (b.IsAlive || !IsAlive)) into.Add(t);
        foreach (var child in children)
            if (Counts(child)) child.Collect(into, inactiveToo);
    }

    /// <summary>On this object or the nearest one above that has it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var o = this; o is not null; o = o.parent)
            if (o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Tells all behaviours of this object, also when it was destroyed a moment ago.</summary>
    internal void Tell(Action<Behaviour> message)
    {
        for (int i = 0, n = behaviours.Count; i < n && i < behaviours.Count; i++)
        {
            var b = behaviours[i];
            try { message(b); }
            catch (Exception e) { Log.Exception(e, b.ToString()); }
        }
    }

    internal void Forget(Behaviour behaviour) => behaviours.Remove(behaviour);
}
