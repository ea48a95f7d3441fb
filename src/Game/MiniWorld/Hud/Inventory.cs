namespace Quendrix.Brivo2d;

/// <summary>The one slot in which the player carries an item.</summary>
public static class Inventory
{
    public static FriendsCharacterController? currentObjScrt;
}
