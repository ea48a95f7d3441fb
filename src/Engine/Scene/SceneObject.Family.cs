namespace Quendrix.Engine;

public sealed partial class SceneObject
{
    SceneObject? parent;
    readonly List<SceneObject> children = [];

    public SceneObject? Parent => parent;

    /// <summary>In order; children destroyed in this frame are still among them.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public string Path => parent is null ? name : parent.Path + "/" + name;

    /// <summary>Keeps the place in the world, or the local values.</summary>
    public void SetParent(SceneObject? to, bool keepWorld = true)
    {
        if (to == parent || ended) return;
        for (var above = to; above is not null; above = above.parent)
            if (above == this) throw new ArgumentException($"{this} can't go below itself");

        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        var wasActive = IsActive;
        Leave();
        if (to is null)
        {
            if (!IsDormant) Scene.AddRoot(this);
        }
        else
        {
            to.Adopt(this);
        }
        MarkStale();
        if (keepWorld)
        {
            Rotation = rotation;
            Position = position;
            var above = to is null ? Vec3.One : to.WorldScale;
            LocalScale = new(Share(scale.X, above.X, localScale.X), Share(scale.Y, above.Y, localScale.Y), Share(scale.Z, above.Z, localScale.Z));
        }
        Scene.FamilyChanged();
        if (wasActive != IsActive) ActivityChanged();
        // A destroyed object that left its parent no longer ends together with it.
        if (!IsAlive && !IsDormant) Scene.DestroyLater(this);

        static float Share(float wanted, float above, float old) => above == 0 ? old : wanted / above;
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Scene.FamilyChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;
    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    List<SceneObject> Siblings => parent is null ? Scene.RootList : parent.children;

    /// <summary>A direct child by its exact name, or further down by a path ("frLetter/bgLetter"); inactive ones count.</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/', StringComparison.Ordinal);
        var first = slash < 0 ? path : path[..slash];
        foreach (var child in children)
            if (child.name == first && Counts(child))
            {
                if (slash < 0) return child;
                if (child.Find(path[(slash + 1)..]) is { } found) return found;
            }
        return null;
    }

    /// <summary>The first direct child whose name contains the text.</summary>
    public SceneObject? FindContaining(string part)
    {
        foreach (var child in children)
            if (child.name.Contains(part, StringComparison.Ordinal) && Counts(child)) return child;
        return null;
    }

    /// <summary>This object and all below it, each before its children.</summary>
    public IEnumerable<SceneObject> SelfAndBelow()
    {
        yield return this;
        for (var i = 0; i < children.Count; i++)
            if (Counts(children[i]))
                foreach (var o in children[i].SelfAndBelow()) yield return o;
    }

    /// <summary>Below 0 when this one comes first, and so is drawn before the other at equal depth.</summary>
    internal int CompareInHierarchy(SceneObject other)
    {
        SceneObject a = this, b = other;
        int levelA = a.Level, levelB = b.Level;
        for (var i = levelA; i > levelB; i--) a = a.parent!;
        for (var i = levelB; i > levelA; i--) b = b.parent!;
        if (a == b) return levelA.CompareTo(levelB);
        while (a.parent != b.parent) (a, b) = (a.parent!, b.parent!);
        return a.SiblingIndex.CompareTo(b.SiblingIndex);
    }

    int Level => parent is null ? 0 : parent.Level + 1;

    /// <summary>Destroyed children are no longer found, except below an object that was destroyed itself.</summary>
    bool Counts(SceneObject child) => child.IsAlive || !IsAlive;

    /// <summary>Below what is gone nothing lives: a late answer may still build there, and it goes with the frame.</summary>
    void Adopt(SceneObject child)
    {
        child.parent = this;
        children.Add(child);
        if (!IsAlive) child.Destroy();
    }

    void Leave()
    {
        if (parent is null) Scene.RootList.Remove(this);
        else parent.children.Remove(this);
        parent = null;
    }

    void MarkStale()
    {
        placeIsStale = false;
        Moved();
    }
}
