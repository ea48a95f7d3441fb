/*
 * Moves things between the level, the player's inventory and the trash, and rewards a friend whose
 * key has arrived. PickUpToInventory and Throw are opposites: each changes parent, layer and
 * Pause, and each reports the carried item through SetCarried, which keeps its three records
 * equal. UnLockKey trashes the key or sets it free, then marks this friend as helped. Whatever
 * goes to the trash is paused, loses its box collider and has its name added to resultFriendsStr.
 */
namespace Quendrix.Brivo2d;

public partial class FriendsCharacterController
{
    public const float ThrowStrength = 3;
    const float InSlotZ = -0.5f, ThrownZ = -0.25f, ThanksSeconds = 1.5f;

    /// <summary>What was carried before is thrown.</summary>
    public void PickUpToInventory(bool isSilent)
    {
        // This must come before SetCarried(this): Throw ends with SetCarried(null), which would
        // wipe the new item's record and hide the slot.
        if (Inventory.currentObjScrt) Inventory.currentObjScrt.Throw(ThrowStrength);
        if (!isSilent) PlayHello();
        Object.SetParent(inventoryTrf, keepWorld: false);
        Object.LocalPosition = new(0, 0, InSlotZ);
        Object.Layer = backgroundLayer;
        SetCarried(this);
        if (bubbleText && bubbleText.IsShown) bubbleText.HideBubble();
        (grounded, Pause) = (false, true);
    }

    /// <summary>Throws it from the player, in the direction that the player faces.</summary>
    public void Throw(float strangth)
    {
        var player = playerChSet!.Object;
        Object.Layer = ignoreLayer;
        Object.SetParent(FriendsTrf, keepWorld: false);
        Object.LocalPosition = player.LocalPosition.WithZ(ThrownZ);
        (Pause, grounded, wasThrow) = (false, false, true);
        // ChooseHorizontalSpeed lowers this by one unit per second, so a strength of 3 lasts up to
        // three seconds. A friend with a walk speed drops it on landing and walks on in the thrown
        // direction.
        throwVelocity = player.Get<Sprite>() is { FlipX: true } ? strangth : -strangth;
        EnteredKey = null;
        SetCarried(null);
    }

    static void SetCarried(FriendsCharacterController? item)
    {
        (Inventory.currentObjScrt, playerChSet!.key, resultPlayerKeyStr) = (item, item?.Object, item?.Object.Name ?? "");
        if (followCamera) followCamera.ShowInventory(item is not null);
    }

    /// <summary>The player eats or collects this friend.</summary>
    public void PickUpToScore()
    {
        // Chosen before GiveHealthAndScore, which sets a positive healthScore to 0; after that,
        // food would get the bonus sound.
        var usual = !audioClips ? null : Settings.healthScore > 0 ? audioClips.clip_Nyam : audioClips.clip_Bonus;
        PlayOneShot(usual, Settings.helloAudioClip);
        GiveHealthAndScore();
        DisableFriendToTrash(Object, this);
    }

    /// <summary>Gives the health and the points once only.</summary>
    void GiveHealthAndScore()
    {
        // Only a positive healthScore is used up: 5 becomes 0, but -2 stays -2, so OnOverlapStay
        // can go on taking health.
        if (Settings.healthScore > 0) HealthHandler.AddPoints(Settings.healthScore);
        if (Settings.point > 0) ScoreHandler.AddPoints(Settings.point);
        (Settings.healthScore, Settings.point) = (Math.Min(0, Settings.healthScore), 0);
    }

    public void DisableFriendToTrash(SceneObject frTrf, FriendsCharacterController keyFrChCtrl)
    {
        keyFrChCtrl.Pause = true;
        frTrf.SetParent(TrashTrf, keepWorld: false);
        frTrf.LocalPosition = Vec3.Zero;
        if (frTrf.Get<BoxCollider>() is { } box) box.Enabled = false;
        AddName(ref resultFriendsStr, frTrf.Name);
    }

    /// <summary>This friend got what it waited for.</summary>
    public void UnLockKey(bool isSilent)
    {
        // Without a key that has a controller nothing changes, and a locked friend stays locked.
        if (Settings.key?.Get<FriendsCharacterController>() is not { } key) return;
        if (key.Settings.thanksText != "") SetFree(key);
        else if (isSilent) UseUp(key);
        else
        {
            // While it leaves, it can't be picked up again, and the thanks are the friend's.
            (key.Settings.isKey, key.Settings.Text) = (false, "");
            if (EnteredKey == key.Object) EnteredKey = null;
            // Settings.key stays set until the move ends. Meanwhile isWasLocked, set below without
            // waiting, keeps OnOverlapEnter from unlocking twice. The event comes after UseUp,
            // when the key is already in the trash.
            key.Object.MoveTo(Axis.Z, ScreenHeight / 2, 0.2f).Then(() =>
            {
                UseUp(key);
                MainController.OnSaveNewResult?.Invoke();
            });
        }

        if (!isSilent)
        {
            if (bubbleText) bubbleText.ShowBubble(Settings, false, Settings.thanksText, null, ThanksSeconds);
            PlayOneShot(Settings.thanksAudioClip);
        }
        (Settings.isLocked, Settings.isWasLocked, Settings.healthScore) = (false, true, 0);
        // The animator stops only if the new picture could be shown; otherwise the old animation
        // goes on.
        if (Settings.newSpriteName != "" && itemSprite && itemSprite.TryShow(Settings.newSpriteName)) spriteAnimator?.Stop();
        Object.Layer = ignoreLayer;
    }

    void UseUp(FriendsCharacterController key)
    {
        DisableFriendToTrash(key.Object, key);
        Settings.key = null;
    }

    /// <summary>A living key stays with this friend.</summary>
    void SetFree(FriendsCharacterController key)
    {
        (key.Settings.Text, key.Settings.isKey, key.isGravity) = (key.Settings.thanksText, false, true);
        // The depth is scaled, not shifted: a friend at z -1 puts its key at -1.1.
        key.Object.LocalPosition = key.Object.LocalPosition.WithZ(Object.LocalPosition.Z * 1.1f);
        if (EnteredKey == key.Object) EnteredKey = null;
        Settings.key = null;
    }
}
