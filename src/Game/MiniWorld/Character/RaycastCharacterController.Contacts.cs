namespace Quendrix.Brivo2d;

public partial class RaycastCharacterController
{
    /// <summary>The locked friend that it touches.</summary>
    SceneObject? EnteredFriend;

    protected override void OnOverlapEnter(Collider other)
    {
        SetZone(other, isInside: true);
        if (other.Object.Tag == FriendTag && other.Object.Get<CharacterSettings>() is { } friend) Meet(friend);
    }

    protected override void OnOverlapStay(Collider other) => SetZone(other, isInside: true);

    protected override void OnOverlapLeave(Collider other)
    {
        SetZone(other, isInside: false);
        // Only the one that was left: a toy that is collected beside an item must not make the item unreachable.
        if (other.Object == EnteredFriend) EnteredFriend = null;
        if (other.Object == EnteredKey) EnteredKey = null;
    }

    void SetZone(Collider zone, bool isInside)
    {
        if (zone.Object.Layer == climableLayer) (isClimbingLayer, ladderX) = (isInside, zone.Bounds.Rect.Center.X);
        else if (zone.Object.Layer == passWaterLayer) isWaterLayer = isInside;
    }

    void Meet(CharacterSettings friend)
    {
        if (friend.isLocked) (EnteredFriend, Velocity) = (friend.Object, Vec2.Zero);
        else if (friend.isKey)
        {
            EnteredKey = friend.Object;
            if (friend.Object.Name == LevelNames.SpeedStar) mainController!.accelWizard = mainController.accelWizardExt;
        }
        else if (friend.Object.Name == LevelNames.Exit)
        {
            if (HasMenu) mainMenu!.Show(true);
            else mainController!.SetGameFinished(friend);
        }
    }
}
