using System.Numerics;

namespace Quendrix.Engine;

/// <summary>A shape in space.</summary>
public abstract class Collider3D : Collider
{
    static readonly List<Collider3D> on = [];

    private protected Collider3D() { }

    /// <summary>The colliders that can be hit, in no order.</summary>
    internal static List<Collider3D> AllOn => on;

    /// <summary>Where a ray of unit direction enters it. None that starts within it does.</summary>
    internal abstract bool IsHit(Vector3 from, Vector3 direction, out RayHit hit);

    protected internal override void OnEnable() => on.Add(this);
    protected internal override void OnDisable() => on.Remove(this);
}
