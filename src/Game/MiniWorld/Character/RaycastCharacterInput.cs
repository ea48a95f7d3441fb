namespace Quendrix.Brivo2d;

/// <summary>What the character is told to do in this frame. Up to 1 on an axis is walking, more is running.</summary>
public abstract class RaycastCharacterInput : Behaviour
{
    public virtual float x { get; protected set; }
    public virtual float y { get; protected set; }
    public virtual bool jumpButtonHeld { get; protected set; }
    public virtual bool jumpButtonDown { get; protected set; }
}
