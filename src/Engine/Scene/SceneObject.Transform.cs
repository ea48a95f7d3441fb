using System.Numerics;

namespace Quendrix.Engine;

// The place of an object: local values are the truth, world values follow from them and are kept until something moves.
public sealed partial class SceneObject
{
    Vec3 localPosition, localScale = Vec3.One;
    Rotation localRotation = Rotation.None;
    Matrix4x4 world;
    bool placeIsStale = true;

    /// <summary>Grows whenever the world matrix has become another one.</summary>
    internal int PlaceVersion { get; private set; }

    public Vec3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition.Equals(value)) return;
            localPosition = value;
            Moved();
        }
    }

    public Rotation LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation.Equals(value)) return;
            localRotation = value;
            Moved();
        }
    }

    public Vec3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale.Equals(value)) return;
            localScale = value;
            Moved();
        }
    }

    /// <summary>Degrees about x, y and z.</summary>
    public Vec3 LocalEulerAngles
    {
        get => localRotation.EulerAngles;
        set => LocalRotation = Rotation.FromEuler(value);
    }

    public Vec3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = parent is null ? value : parent.ToLocal(value);
    }

    public Rotation Rotation
    {
        get => parent is null ? localRotation : parent.TurnToWorld(localRotation);
        set => LocalRotation = parent is null ? value : parent.TurnToLocal(value);
    }

    public Vec3 EulerAngles
    {
        get => Rotation.EulerAngles;
        set => Rotation = Rotation.FromEuler(value);
    }

    /// <summary>The scale as seen in the world. Of a turned object below an unevenly scaled one it is the best guess.</summary>
    public Vec3 WorldScale
    {
        get
        {
            if (parent is null) return localScale;
            var inverse = Rotation.Inverse;
            var m = WorldMatrix;
            return new(
                (inverse * new Vec3(m.M11, m.M12, m.M13)).X,
                (inverse * new Vec3(m.M21, m.M22, m.M23)).Y,
                (inverse * new Vec3(m.M31, m.M32, m.M33)).Z);
        }
    }

    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (placeIsStale) UpdatePlace();
            return world;
        }
    }

    /// <summary>A point of this object's space in the world.</summary>
    public Vec3 ToWorld(Vec3 local) => Vector3.Transform(local, WorldMatrix);

    /// <summary>A world point in this object's space. On an axis without extent everything lies at 0.</summary>
    public Vec3 ToLocal(Vec3 point)
    {
        if (parent is not null) point = parent.ToLocal(point);
        var p = localRotation.Inverse * (point - localPosition);
        return new(Divide(p.X, localScale.X), Divide(p.Y, localScale.Y), Divide(p.Z, localScale.Z));
    }

    /// <summary>How something in this object's space is turned in the world; below mirrored ones turns go the other way.</summary>
    internal Rotation TurnToWorld(Rotation local)
    {
        for (var o = this; o is not null; o = o.parent) local = o.localRotation * local.Mirrored(o.localScale);
        return local;
    }

    Rotation TurnToLocal(Rotation world) =>
        (localRotation.Inverse * (parent is null ? world : parent.TurnToLocal(world))).Mirrored(localScale);

    /// <summary>Moves along the world's axes.</summary>
    public void Move(Vec3 by) => Position += by;

    /// <summary>Moves along the object's own axes.</summary>
    public void MoveLocally(Vec3 by) => Position += Rotation * by;

    void UpdatePlace()
    {
        var m = Matrix4x4.CreateFromQuaternion(localRotation.ToQuaternion());
        float x = localScale.X, y = localScale.Y, z = localScale.Z;
        m.M11 *= x; m.M12 *= x; m.M13 *= x;
        m.M21 *= y; m.M22 *= y; m.M23 *= y;
        m.M31 *= z; m.M32 *= z; m.M33 *= z;
        m.Translation = localPosition;
        world = parent is null ? m : m * parent.WorldMatrix;
        placeIsStale = false;
        PlaceVersion++;
    }

    /// <summary>What lies below a stale object is stale already, so marking stops there.</summary>
    void Moved()
    {
        if (placeIsStale) return;
        placeIsStale = true;
        Scene.PictureChanged();
        foreach (var child in children) child.Moved();
    }

    static float Divide(float a, float b) => b == 0 ? 0 : a / b;
}
