using Quendrix.Brivo2d;

namespace Quendrix.Scenes;

/// <summary>
/// Plays "Follow the star" with the keys or the mouse alone: it helps every friend, climbs the ladder and rides a camel.
/// </summary>
public class LevelWalker : Behaviour
{
    const float LadderX = 176, LakeShoreX = 306, FarShoreX = 358;

    /// <summary>Whatever moves the player.</summary>
    public LevelControls Controls { get; init; } = new KeyControls();
    public bool IsAtGoal { get; private set; }
    /// <summary>How far a camel has carried the player while nothing was pressed.</summary>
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
        yield return Wait.For(Controls.Push(new(0, 1), () => Player.Position.Y > Friend("rabbit").Position.Y));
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

    IEnumerator<Wait> Bring(string item, string friend)
    {
        yield return Wait.For(Fetch(item));
        yield return Wait.For(Give(friend));
    }

    IEnumerator<Wait> Fetch(string item)
    {
        yield return Wait.For(WalkTo(Friend(item).Position.X));
        yield return Wait.Until(() => MCtrl.EnteredKey);
        yield return Wait.Seconds(1);
        yield return Wait.For(Controls.PickUp());
        yield return Wait.Seconds(0.2);
    }

    IEnumerator<Wait> Give(string friend)
    {
        var settings = Friend(friend).Get<CharacterSettings>()!;
        while (settings.isLocked) yield return Wait.For(WalkTo(settings.Object.Position.X, () => !settings.isLocked));
        yield return Wait.Seconds(1.5);
    }

    IEnumerator<Wait> RideAcrossTheLake()
    {
        yield return Wait.For(WalkTo(LakeShoreX));
        var camel = Friend("camel").Get<FriendsCharacterController>()!;
        // One that is nearly here would turn and swim away during the jump.
        yield return Wait.Until(() => camel.Object.Position.X > LakeShoreX + Controls.JumpsAhead);
        yield return Wait.Until(() => camel.Object.Position.X < LakeShoreX + Controls.JumpsAhead);
        yield return Wait.For(Controls.Jump(1, () => Player.Position.X >= camel.Object.Position.X - 0.5f));
        yield return Wait.Until(() => Mount);
        float start = Player.Position.X;
        yield return Wait.Until(() => !Mount || Player.Position.X > FarShoreX - 4);
        Ridden = Player.Position.X - start;
    }

    /// <summary>Jumps whenever something is in the way.</summary>
    IEnumerator<Wait> WalkTo(float x, Func<bool>? isOver = null)
    {
        int way = x > Player.Position.X ? 1 : -1;
        bool IsThere() => (x - Player.Position.X) * way <= 0.6f || isOver?.Invoke() == true;
        while (!IsThere())
        {
            var (last, blockedFrames) = (float.NaN, 0);
            yield return Wait.For(Controls.Push(new(way, 0), () =>
            {
                blockedFrames = (Player.Position.X - last) * way < 0.02f ? blockedFrames + 1 : 0;
                last = Player.Position.X;
                return blockedFrames == 12 || IsThere();
            }));
            if (!IsThere()) yield return Wait.For(Controls.Jump(way, () => !LevelControls.IsInAir || IsThere()));
        }
        yield return Wait.Seconds(0.3);
    }
}
