/*
 * Searches a finished level tree and throws a LevelException at the first thing that is missing or
 * doesn't fit. LevelBuilder calls Run last, after the references between objects are resolved, so
 * that CheckFriends can follow each key. Need tests for a component at an object or path, while
 * One also returns the single component it finds, and the checks go on from its object.
 */
using static Quendrix.Brivo2d.LevelNames;

namespace Quendrix.Brivo2d;

/// <summary>Makes sure that a level has all that the game looks for, before any of it comes to life.</summary>
static class LevelCheck
{
    public static void Run(SceneObject level)
    {
        // The object's name ends in that of the level, so renaming only one of them fails here.
        Need<TileMap>(level, LevelNames.TileMap + level.Name);
        if (!Find(level, Trash)) throw new LevelException($"There is no object \"{Trash}\"");
        CheckPlayer(Find(level, Player) ?? throw new LevelException($"There is no object \"{Player}\""));
        CheckFriends(Find(level, Friends) ?? throw new LevelException($"There is no object \"{Friends}\""));
        CheckCamera(One<FollowCamera>(level).Object);

        var bubble = One<BubbleText>(level).Object;
        Need<Sprite>(bubble);
        foreach (var button in new[] { "btnPic", "btnNo", "btnYes" }) Need<BoxCollider>(bubble, "YesNoBtns/" + button);
        // Either the tag or the controller makes an object a friend here, and both kinds need
        // settings.
        foreach (var o in level.SelfAndBelow().Where(o => o.Tag == MCtrl.FriendTag || o.Get<FriendsCharacterController>()))
            Need<CharacterSettings>(o);
        // A missing exit gives a null tag, and so fails the same test as a wrong one.
        if (Find(level, Exit)?.Tag != MCtrl.FriendTag) throw new LevelException($"There is no goal: a friend \"{Exit}\"");
    }

    static void CheckPlayer(SceneObject player)
    {
        Need<RaycastCharacterController>(player);
        Need<SimpleCharacterInput>(player);
        Need<CharacterSettings>(player);
        Need<BoxCollider>(player);
        Need<Sprite>(player);
    }

    static void CheckFriends(SceneObject friends)
    {
        // FollowCamera uses these angels by number without testing for null, so a gap in the row
        // must be stopped here.
        for (int i = 0; i < AngelCount; i++) Need<FriendsCharacterController>(friends, Angel + i);
        // Results know friends by their names.
        foreach (var named in friends.Children.GroupBy(friend => friend.Name))
            if (named.Count() > 1 || named.Key.Contains(';'))
                throw new LevelException($"The friend's name \"{named.Key}\" is there twice, or holds a \";\"");
        foreach (var friend in friends.GetAllBelow<CharacterSettings>())
        {
            if (friend.isKey) Need<FriendsCharacterController>(friend.Object);
            // The pattern also fails when there is no key, or when the key has no settings.
            if (friend.isLocked && friend.key?.Get<CharacterSettings>() is not { isKey: true })
                throw new LevelException($"\"{friend.Object.Name}\" is locked, but waits for no key");
        }
    }

    static void CheckCamera(SceneObject camera)
    {
        Need<Camera>(camera);
        Need<BoxCollider>(camera, "GameMenu/BackGrd");
        Need<Sprite>(camera, "GameMenu/SkyStar");
        Need<Sprite>(camera, "GameMenu/Inventory");
        foreach (var panel in new[] { "Inventory", "ScorePanel", "HeartPanel" }) Need<BoxCollider>(camera, "GameMenu/" + panel);
        var joystick = One<MobileJoystick>(camera).Object;
        Need<Sprite>(joystick, "Joystick");
        Need<Sprite>(joystick, "JumpButton");
    }

    /// <summary>
    /// The list pattern matches exactly one element, so none and two both throw.
    /// </summary>
    static T One<T>(SceneObject below) where T : Behaviour =>
        below.GetAllBelow<T>() is [var only] ? only : throw new LevelException($"\"{below.Name}\" needs exactly one {typeof(T).Name}");

    /// <summary>
    /// The path starts from the given object; without one, that object itself is tested. A missing
    /// object and a missing component give the same message.
    /// </summary>
    static void Need<T>(SceneObject below, string? path = null) where T : Behaviour
    {
        if ((path is null ? below : below.Find(path))?.Get<T>() is null)
            throw new LevelException($"\"{path ?? below.Name}\" is missing, or has no {typeof(T).Name}");
    }
}
