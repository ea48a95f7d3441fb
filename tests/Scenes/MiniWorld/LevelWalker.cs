using Quendrix.Brivo2d;

namespace Quendrix.Scenes;

/// <summary>Plays "Follow the star" with the keys alone: it helps every friend, climbs the ladder and rides a camel.</summary>
public class LevelWalker : Behaviour
{
    const float LadderX = 176, LakeShoreX = 306, FarShoreX = 358;

    public bool IsAtGoal { get; private set; }
    /// <summary>How far a camel has carried the player while no key was held.</summary>
    public float Ridden { get; private set; }

    static SceneObject Player => MCtrl.playerChSet!.Object;
    static FriendsCharacterController? Mount => Player.Get<RaycastCharacterController>()!.myParent;

    protected override void OnFirstFrame() => StartSequence(Play());

    IEnumerator<Wait> Play()
    {
        yield return Wait.Until(() => MCtrl.playerChSet);
        yield return Wait.Seconds(2);
        yield return Wait.For(Bring("lamb", "sheep"));
        yield return Wait.For(Fetch("carrot"));
        yield return Wait.For(WalkTo(LadderX));
        yield return Wait.For(Hold("Up", () => Player.Position.Y > Friend("rabbit").Position.Y));
        yield return Wait.For(Give("rabbit"));
        yield return Wait.For(WalkTo(Friend("Animated_Angel1").Position.X));
        yield return Wait.Seconds(2);
        yield return Wait.For(Bring("hay", "ox"));
        yield return Wait.For(RideAcrossTheLake());
        yield return Wait.For(Bring("gift", "wise_man"));
        yield return Wait.For(Bring("bucket", "donkey"));
        yield return Wait.For(Bring("blanket", "shepherd"));
        yield return Wait.For(WalkTo(Friend("spr_Exit").Position.X - 6));
        IsAtGoal = true;
    }

    static SceneObject Friend(string name) => MCtrl.FriendsTrf!.Find(name)!;

    static IEnumerator<Wait> Bring(string item, string friend)
    {
        yield return Wait.For(Fetch(item));
        yield return Wait.For(Give(friend));
    }

    static IEnumerator<Wait> Fetch(string item)
    {
        yield return Wait.For(WalkTo(Friend(item).Position.X));
        yield return Wait.Until(() => MCtrl.EnteredKey);
        yield return Wait.Seconds(1);
        DeviceInput.KeyPressed("Return");
        DeviceInput.KeyReleased("Return");
        yield return Wait.Seconds(0.2);
    }

    static IEnumerator<Wait> Give(string friend)
    {
        var settings = Friend(friend).Get<CharacterSettings>()!;
        while (settings.isLocked) yield return Wait.For(WalkTo(settings.Object.Position.X, () => !settings.isLocked));
        yield return Wait.Seconds(1.5);
    }

    IEnumerator<Wait> RideAcrossTheLake()
    {
        yield return Wait.For(WalkTo(LakeShoreX));
        var camel = Friend("camel").Get<FriendsCharacterController>()!;
        yield return Wait.Until(() => camel.Velocity.X < 0 && camel.Object.Position.X < LakeShoreX + 9);
        DeviceInput.KeyPressed("Space");
        yield return Wait.Seconds(0.1);
        DeviceInput.KeyReleased("Space");
        yield return Wait.For(Hold("Right", () => Player.Position.X >= camel.Object.Position.X - 0.5f));
        yield return Wait.Until(() => Mount);
        float start = Player.Position.X;
        yield return Wait.Until(() => !Mount || Player.Position.X > FarShoreX - 4);
        Ridden = Player.Position.X - start;
    }

    static IEnumerator<Wait> Hold(string key, Func<bool> until)
    {
        DeviceInput.KeyPressed(key);
        yield return Wait.Until(until);
        DeviceInput.KeyReleased(key);
        yield return Wait.Seconds(0.2);
    }

    /// <summary>Jumps whenever something is in the way.</summary>
    static IEnumerator<Wait> WalkTo(float x, Func<bool>? isOver = null)
    {
        int way = x > Player.Position.X ? 1 : -1, blockedFrames = 0;
        var key = way > 0 ? "Right" : "Left";
        DeviceInput.KeyPressed(key);
        while ((x - Player.Position.X) * way > 0.6f && isOver?.Invoke() != true)
        {
            float before = Player.Position.X;
            yield return Wait.Frame;
            blockedFrames = (Player.Position.X - before) * way < 0.02f ? blockedFrames + 1 : 0;
            if (blockedFrames == 12) DeviceInput.KeyPressed("Space");
            else if (blockedFrames == 0 && DeviceInput.KeyIsHeld("Space")) DeviceInput.KeyReleased("Space");
        }
        DeviceInput.KeyReleased("Space");
        DeviceInput.KeyReleased(key);
        yield return Wait.Seconds(0.3);
    }
}
