namespace Quendrix.Engine;

/// <summary>
/// A shape that pointer and rays can hit, and that can overlap others. There are two worlds that know nothing of each
/// other: solid shapes, which rays hit in space, and flat ones, which lie on the picture. Overlays carry one of each.
/// Shapes follow their object; what it hides by a tiny scale is not hit.
/// </summary>
public abstract class Collider : Behaviour
{
    /// <summary>A collider that measures less is ignored.</summary>
    internal const float Tiny = 0.01f;

    [NotCloned] int shapedFor;

    private protected Collider() { }

    /// <summary>Figures walk through it, as a zone and not a wall. Rays and the pointer hit it all the same.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The upright box around it in the world.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Whether both cover some common place now. Shapes of different worlds never do.</summary>
    public abstract bool Overlaps(Collider other);

    /// <summary>True when the object moved since the last call: the shape in the world has to be made anew.</summary>
    private protected bool HasMoved()
    {
        _ = Object.WorldMatrix;
        if (shapedFor == Object.PlaceVersion) return false;
        shapedFor = Object.PlaceVersion;
        return true;
    }

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        shapedFor = 0;
    }
}
