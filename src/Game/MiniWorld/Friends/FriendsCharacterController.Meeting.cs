/*
 * Reacts when this friend touches the player, the ground or another friend. Entering contact
 * starts a meeting, which may stop the friend, take its key from the player, collect it, or open a
 * bubble; staying in contact renews grounded and takes health; leaving hides the bubble and lets
 * the friend walk on. The player's enterInstanceId ties these steps together: it names the friend
 * being talked to, and only that friend may end the talk.
 */
namespace Quendrix.Brivo2d;

public partial class FriendsCharacterController
{
    const float SecondsBetweenHurts = 2;

    /// <summary>The direction in which the friend walks on when the player has gone.</summary>
    int directionX_OnEnter, directionY_OnEnter;
    /// <summary>
    /// Negative infinity makes the first contact hurt at once.
    /// </summary>
    double startReduceHealth = double.NegativeInfinity;

    /// <summary>False for a wall beside the friend.</summary>
    bool IsGround(Collider other) => other.Object.Layer == climbLayer
        || other.Object.Layer == backgroundLayer && other.Bounds.Rect.Top <= Object.Position.Y;

    protected override void OnOverlapEnter(Collider other)
    {
        var o = other.Object;
        LogContact("Enter", o);
        if (o.Tag != FriendTag && IsGround(other)) grounded = true;
        // The tagged collider is a child of the player, so its parent is passed on. A key is
        // recognised by its name, and isWasLocked keeps a helped friend from being unlocked again.
        if (o.Tag == PlayerTag && o.Parent is { } player) MeetPlayer(player);
        else if (o.Tag == FriendTag && Settings.key?.Name == o.Name && !Settings.isWasLocked) UnLockKey(false);
    }

    protected override void OnOverlapStay(Collider other)
    {
        if (IsGamePause) return;
        // Leaving one piece of ground clears grounded even if the friend still stands on another;
        // this sets it again.
        if (IsGround(other)) grounded = true;
        if (other.Object.Tag != PlayerTag || !playerChSet) return;

        // The time isn't reset on leaving. After a loss at 10 s the next one comes later than 12
        // s, even if the player has stepped away and back.
        if (Settings.healthScore < 0 && Clock.Time - startReduceHealth > SecondsBetweenHurts)
        {
            HealthHandler.AddPoints(Settings.healthScore);
            startReduceHealth = Clock.Time;
        }
        // Lets a friend that is still touched take over once the talk with another one has ended.
        if (playerChSet.enterInstanceId == CharacterSettings.Nobody && Settings.Text != "" && !wasThrow) playerChSet.enterInstanceId = Object.Id;
    }

    protected override void OnOverlapLeave(Collider other)
    {
        var o = other.Object;
        LogContact("Exit", o);
        if (o.Tag != FriendTag && IsGround(other)) grounded = false;
        // A thrown key leaves the player's body as it flies off, and that must neither hide a
        // bubble nor end a talk.
        if (o.Tag != PlayerTag || !playerChSet || playerChSet.enterInstanceId != Object.Id || Settings.isKey && wasThrow) return;

        if (bubbleText) bubbleText.HideBubble();
        playerChSet.enterInstanceId = CharacterSettings.Nobody;
        // An item that was just picked up is frozen and must not be given a walking speed.
        if (_pause) return;
        if (!movement.isVertical) ReleaseFriend(directionX_OnEnter);
        else if (velocityY == 0) velocityY = movement.walkSpeed * directionY_OnEnter;
    }

    void MeetPlayer(SceneObject player)
    {
        if (!playerChSet)
        {
            Dbg.LogWarning("! No CharacterSettings !!!");
            return;
        }
        (directionX_OnEnter, directionY_OnEnter) = (velocityX > 0 ? -1 : 1, velocityY > 0 ? -1 : 1);
        // StopFor clears both velocities, so the directions for walking on are taken before it.
        // They are reversed: a friend met while walking right gets -1 and later leaves to the
        // left.
        if (Settings.isLocked) StopFor(player.Get<RaycastCharacterController>()?.Velocity.X ?? 0);
        Object.Layer = Settings.isLocked ? backgroundLayer : ignoreLayer;
        TakeKeyFromPlayer();

        if (Settings.isPickImmediatly) PickUpToScore();
        else
        {
            StartOwnMusic();
            if (Settings.Text != "") Talk();
        }
        if (Object.Name.Contains(LevelNames.Angel, StringComparison.Ordinal)) ReachCheckpoint();
    }

    /// <summary>The friend turns round when the player has caught up with it.</summary>
    void StopFor(float playerSpeed)
    {
        // Needs the old velocityX, so it precedes the reset. With the friend at 3 and the player
        // at 5, both moving right, the player comes from the left and the friend turns left. A
        // standing friend gives a product of 0 and doesn't turn.
        if (playerSpeed * velocityX > 0 && Math.Abs(playerSpeed) > Math.Abs(velocityX)) Face(right: velocityX < 0);
        velocityX = velocityY = 0;
    }

    /// <summary>The player throws it, and it unlocks this friend when it arrives.</summary>
    void TakeKeyFromPlayer()
    {
        var carried = playerChSet!.key;
        // A carried thing must be exactly this friend's key. With empty hands the key is thrown
        // only in debug mode, and not for a friend that is itself a key.
        if (carried ? carried != Settings.key : !isDebugMode || Settings.isKey) return;
        if (!Settings.isPickImmediatly && Settings.Text != "") playerChSet.enterInstanceId = Object.Id;
        Settings.key?.Get<FriendsCharacterController>()?.Throw(ThrowStrength);
    }

    void StartOwnMusic()
    {
        if (Settings.newMusicClip is null) return;
        PlayMusic(Settings.newMusicClip, Settings.musicVolume);
        resultMusicStr = Object.Name;
    }

    void Talk()
    {
        if (!wasThrow) playerChSet!.enterInstanceId = Object.Id;
        if (Settings.isKey)
        {
            PlayHello();
            // A key still in its throw greets but offers no button, so it isn't offered again
            // straight after being thrown.
            if (wasThrow) return;
            // The picture is the only button shown here, so its number is ignored.
            bubbleText?.ShowBubble(Settings, false, Settings.Text, _ => PickUpToInventory(false));
            GiveHealthAndScore();
        }
        else if (Settings.isWasLocked)
        {
            bubbleText?.ShowBubble(Settings, false, Settings.thanksText);
            PlayOneShot(Settings.thanksAudioClip);
        }
        else
        {
            bubbleText?.ShowBubble(Settings, true, Settings.Text);
            PlayHello();
            if (isDebugMode) UnLockKey(false);
        }
    }

    void PlayHello() => PlayOneShot(audioClips ? audioClips.clip_Select : null, Settings.helloAudioClip);

    void ReachCheckpoint()
    {
        // An angel missing from Angels is no checkpoint, and nothing is saved.
        int i = Array.FindIndex(Angels, angel => angel.name == Object.Name);
        if (i < 0) return;
        Angels[i].isReach = true;
        AddName(ref resultAngelStr, Object.Name);
        // The angel's own place: the next visit chooses the checkpoint by it.
        (resultPlayerXpos, resultPlayerYpos) = (Angels[i].pos.X, Angels[i].pos.Y);
        // Raised only after the name and the position are stored, so that listeners find the new
        // checkpoint.
        MainController.OnSaveNewResult?.Invoke();
        mainController!.StarsEffect(Object, new(0, 0, -0.1f));
        Dbg.Log(yGreen(" ----> REACH name = " + Object.Name));
    }

    void LogContact(string what, SceneObject other)
    {
        if (isDebug && other.Tag != "Untagged") Dbg.Log(yCyan($"Friend '{Object.Name}' {what} : {other.Tag}"));
    }
}
