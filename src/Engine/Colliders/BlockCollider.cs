/*
 * Answers rays and overlaps for box-like shapes from one cached world block, which is built from
 * the subclass's Middle and Extent and reached through InWorld, where it is renewed after a
 * change.
 */
using System.Numerics;

namespace Quendrix.Engine;

/// <summary>What boxes and quads have in common.</summary>
public abstract class BlockCollider : Collider3D
{
    Block block;

    private protected BlockCollider() { }

    private protected abstract Vec3 Middle { get; }
    private protected abstract Vec3 Extent { get; }

    public override Box Bounds => InWorld.Bounds;

    internal ref readonly Block InWorld
    {
        get
        {
            // HasMoved answers true once per change and notes it as handled, so calling it
            // elsewhere would leave the old block in use here.
            if (HasMoved()) block = new(Object.WorldMatrix, Middle, Extent);
            return ref block;
        }
    }

    internal override bool IsHit(Vector3 from, Vector3 direction, out RayHit hit)
    {
        hit = default;
        if (!InWorld.IsHit(from, direction, out var distance, out var place, out var normal)) return false;
        hit = new(this, distance, from + direction * distance, normal, TextureCoordinate(place));
        return true;
    }

    private protected virtual Vec2 TextureCoordinate(Vector3 place) => Vec2.Zero;

    public override bool Overlaps(Collider other) => other switch
    {
        BlockCollider b => InWorld.Overlaps(b.InWorld),
        SphereCollider s => s.Overlaps(this),
        _ => false,
    };
}
