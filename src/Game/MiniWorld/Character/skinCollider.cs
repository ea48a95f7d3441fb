namespace Quendrix.Brivo2d;

/// <summary>Marks the child of the player that friends react to. It is a little larger, so that it touches those that are solid.</summary>
public class skinCollider : Behaviour;
