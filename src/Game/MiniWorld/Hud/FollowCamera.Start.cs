/*
 * Starts a visit to a level from the stored results and brings the player to a checkpoint.
 * InitObjectAfterSetAssetBundle finds the player, frames it, fills Angels, replays what was
 * collected and carried, and then calls SetPlayerPos, which asks ChooseCheckpoint for a place and
 * flies there. HealthHandler calls SetPlayerPos again when health falls below 0. playerStartPos
 * and Angels must be filled before that, because ChooseCheckpoint reads both.
 */
namespace Quendrix.Brivo2d;

public partial class FollowCamera
{
    /// <summary>So far above a checkpoint the player is put down.</summary>
    const float DropHeight = 1.26f;

    /// <summary>The start of a visit, when the level stands and its bounds are known.</summary>
    public void InitObjectAfterSetAssetBundle()
    {
        target = Scene.Find(LevelNames.Player)!;
        svetaChetaTrf = Scene.Find(LevelNames.StarDestination);
        playerChSet = target.Get<CharacterSettings>();
        LayOut();
        (camPosX, camPosY) = (target.Position.X, target.Position.Y + ScreenHeight * cameraShiftYcoef);
        // Follow keeps the old camPosX or camPosY where the view would cross the level's edge, so
        // both were given a value first.
        Follow();

        if (Scene.Find(LevelNames.Start) is { } start) target.LocalPosition = start.LocalPosition.WithZ(target.LocalPosition.Z);
        // Taken after the move to the start object: it is the fallback checkpoint, and its Z is
        // the depth to which SetPlayerPos returns the player.
        playerStartPos = target.LocalPosition;
        var reached = NamesIn(resultAngelStr);
        for (int i = 0; i < Angels.Length; i++)
        {
            var angel = FriendsTrf!.Find(LevelNames.Angel + i)!;
            Angels[i] = new(angel.LocalPosition, reached.Contains(angel.Name), angel.Name);
        }
        RestoreFriends();
        HealthHandler.points = resultHealthPoints;
        if (resultScores > 0) ScoreHandler.points = resultScores;
        SetPlayerPos(HealthHandler.points, ScoreHandler.points, true);

        if (mainMenu && mainMenu.IsShown) return;
        audCrl!.PlayGameMusic(FriendsTrf!.Find(resultMusicStr)?.Get<CharacterSettings>()?.newMusicClip, false);
    }

    /// <summary>Takes away what was collected, hands over what was brought, and fills the inventory: all silently.</summary>
    static void RestoreFriends()
    {
        var used = NamesIn(resultFriendsStr);
        var carried = resultPlayerKeyStr;
        // The star's speed holds while it is carried as well as after it was used, so both names
        // are searched.
        if (used.Append(carried).Contains(LevelNames.SpeedStar)) mainController!.accelWizard = mainController.accelWizardExt;

        foreach (var friend in FriendsTrf!.GetAllBelow<FriendsCharacterController>())
        {
            var settings = friend.Settings;
            // A used key isn't trashed under its own name: that name unlocks the friend that waits
            // for it.
            if (!settings.isKey && used.Contains(friend.Object.Name)) friend.DisableFriendToTrash(friend.Object, friend);
            else if (settings.key?.Get<CharacterSettings>() is { isKey: true } key && used.Contains(key.Object.Name)) friend.UnLockKey(true);
            if (friend.Object.Name == carried && !used.Contains(carried)) friend.PickUpToInventory(true);
        }
    }

    /// <summary>Flies the player, unseen, to its checkpoint.</summary>
    public void SetPlayerPos(int healthPoints, int scorePoints, bool showImmediately)
    {
        var player = target!;
        var sprite = player.Get<Sprite>()!;
        // Only 0 in both coordinates means that no position is stored; x = 0 with y = 5 is a real
        // place.
        Vec3 from = resultPlayerXpos != 0 || resultPlayerYpos != 0 ? new(resultPlayerXpos, resultPlayerYpos) : player.LocalPosition;
        var start = ChooseCheckpoint(from, hasPlayed: scorePoints > 0 || healthPoints != FullHealth) + new Vec3(0, DropHeight);

        player.LocalPosition = from.WithZ(AboveLevelZ);
        DoFade(sprite, 0, 0.2f);
        // The counters are set, and the old depth restored, only when the flight has ended.
        player.MoveLocallyTo(start.WithZ(AboveLevelZ), showImmediately ? 0.1f : 2).Then(() =>
        {
            HealthHandler.Init(healthPoints);
            ScoreHandler.Init(scorePoints);
            player.LocalPosition = start.WithZ(playerStartPos.Z);
            DoFade(sprite, 1, 0.5f);
        });
    }

    /// <summary>The angels are met in the order 6, 0, 1 to 5. Which one is nearest is told by the height: see docs/levels.md.</summary>
    static Vec3 ChooseCheckpoint(Vec2 from, bool hasPlayed)
    {
        // Later tests override earlier ones. With angels 6, 0 and 1 reached and the player more
        // than 60 paddings below angel 0, start goes from a[6] to a[0] and ends at a[1].
        var a = Angels;
        var start = playerStartPos;
        if (a[6].isReach || hasPlayed) start = a[6].pos;
        if (a[0].isReach) start = a[0].pos;
        if (from.Y < a[0].pos.Y - 60 * padding)
        {
            // Angel 2 wins only left of angel 1. If neither branch applies, the choice made above
            // stays.
            if (a[2].isReach && from.X < a[1].pos.X) start = a[2].pos;
            else if (a[1].isReach) start = a[1].pos;
        }
        if (from.Y > a[3].pos.Y - 20 * padding)
        {
            // Angel 5 counts only when angel 4 is reached too.
            if (a[4].isReach) start = a[5].isReach ? a[5].pos : a[4].pos;
            else if (a[3].isReach) start = a[3].pos;
        }
        return start;
    }
}
