namespace Quendrix.Brivo2d;

/// <summary>Lets a picture float or pulse. Each is at another point of its swing, by its place.</summary>
public class Sway : Behaviour
{
    public Vec3 by;
    /// <summary>The share by which it grows and shrinks.</summary>
    public float growth;
    public float seconds = 2;

    Vec3 restPosition, restScale;
    float phase;

    protected override void OnCreate() => (restPosition, restScale, phase) = (Object.LocalPosition, Object.LocalScale, Object.Position.X / 3);

    protected override void OnFrame()
    {
        float swing = (float)Math.Sin(Clock.Time / seconds * Math.Tau + phase);
        if (by != Vec3.Zero) Object.LocalPosition = restPosition + by * swing;
        if (growth != 0) Object.LocalScale = restScale * (1 + growth * swing);
    }
}
