using Xunit;

namespace Quendrix.Engine.Tests;

public class LifeTests : SceneTest
{
    public LifeTests() => Recorder.Calls.Clear();

    static string[] Taken()
    {
        var calls = Recorder.Calls.ToArray();
        Recorder.Calls.Clear();
        return calls;
    }

    [Fact]
    public void A_frame_calls_in_its_order_and_sequences_come_between_frames_and_poses()
    {
        var r = new SceneObject("a").Add<Recorder>();
        Assert.Equal(["a.create", "a.enable"], Taken());
        r.StartSequence(Steps());
        GameLoop.Step(0.02f, () => Recorder.Calls.Add("draw"));
        Assert.Equal(["step 1", "a.first", "a.fixed", "step 2", "a.frame", "a.pose", "a.late", "draw"], Taken());
        GameLoop.Step(0.01f, () => Recorder.Calls.Add("draw"));
        Assert.Equal(["a.frame", "step 3", "a.pose", "a.late", "draw", "step 4"], Taken());

        static IEnumerator<Wait> Steps()
        {
            Recorder.Calls.Add("step 1");
            yield return Wait.FixedStep;
            Recorder.Calls.Add("step 2");
            yield return Wait.Frame;
            Recorder.Calls.Add("step 3");
            yield return Wait.EndOfFrame;
            Recorder.Calls.Add("step 4");
        }
    }

    [Fact]
    public void The_destroyed_are_gone_at_once_and_end_once_with_the_frame()
    {
        var top = new SceneObject("top");
        var r = new SceneObject("below", top).Add<Recorder>();
        Frames(1, 0.001f);
        Taken();
        top.Destroy();
        Assert.False(top);
        Assert.False(r);
        Assert.Equal("below", top.Find("below")!.Name);
        Assert.Empty(Taken());
        Frames(1, 0.001f);
        top.Destroy();
        Frames(1);
        Assert.Equal(["below.disable", "below.destroy"], Taken());
        Assert.Null(Scene.Find("top"));
    }

    [Fact]
    public void The_destroyed_hold_together_until_every_OnDestroy_has_run_and_then_no_longer()
    {
        SceneObject first = new("first"), second = new("second");
        var below = new SceneObject("below", first).Add<Recorder>();
        new SceneObject("deep", below.Object);
        var seen = "";
        second.Add<Recorder>().Also = call => { if (call == "destroy") seen = below.Object.Path + "/" + below.Object.Children[0].Name; };
        first.Destroy();
        second.Destroy();
        Frames(1);
        Assert.Equal("first/below/deep", seen);
        Assert.Null(below.Object.Parent);
        Assert.Empty(below.Object.Children);
    }

    [Fact]
    public void A_new_child_hides_a_destroyed_one_of_the_same_name()
    {
        var top = new SceneObject("top");
        new SceneObject("x", top).Destroy();
        var fresh = new SceneObject("x", top);
        Assert.Same(fresh, top.Find("x"));
    }

    [Fact]
    public void An_inactive_object_gets_no_calls_and_its_sequences_end_a_disabled_behaviour_keeps_them()
    {
        var o = new SceneObject("o");
        var r = o.Add<Recorder>();
        var sequence = r.StartSequence(Endless());
        r.Enabled = false;
        Frames(2);
        Assert.True(sequence.IsRunning);
        r.Enabled = true;
        Taken();
        o.Active = false;
        Assert.False(sequence.IsRunning);
        Assert.False(r.StartSequence(Endless()).IsRunning);
        Frames(1);
        Assert.Equal(["o.disable"], Taken());

        static IEnumerator<Wait> Endless()
        {
            while (true) yield return Wait.Frame;
        }
    }

    [Fact]
    public void An_exception_ends_only_its_call()
    {
        var bad = new SceneObject("bad").Add<Recorder>();
        bad.Also = call => { if (call == "frame") throw new InvalidOperationException("oops"); };
        new SceneObject("good").Add<Recorder>();
        Frames(2, 0.001f);
        Assert.Equal(2, Recorder.Calls.Count(c => c == "good.frame"));
        Assert.Equal(2, Recorder.Calls.Count(c => c == "bad.late"));
        Assert.Equal(2, Lines.Count(l => l.Kind == LogKind.Exception && l.Text.Contains("oops", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_clone_has_the_present_state_and_its_references_point_into_it()
    {
        var outside = new SceneObject("outside");
        var top = new SceneObject("top") { LocalPosition = new(1, 2, 3), Tag = "item" };
        var inner = new SceneObject("inner", top);
        var r = top.Add<Recorder>();
        r.Value = 42;
        r.Friend = inner;
        r.Friends = [outside, inner];
        r.Running = r.StartSequence(Rest());
        r.Also = _ => { };
        Taken();

        var copy = top.Clone(name: "copy");

        Assert.Equal(["copy.create", "copy.enable"], Taken());
        var c = copy.Get<Recorder>()!;
        Assert.Equal((42, "item", new Vec3(1, 2, 3)), (c.Value, copy.Tag, copy.LocalPosition));
        Assert.Same(copy.Children[0], c.Friend);
        Assert.Equal([outside, copy.Children[0]], c.Friends);
        Assert.NotSame(r.Friends, c.Friends);
        Assert.Null(c.Running);
        Assert.Null(c.Also);
        Assert.True(r.Running.IsRunning);
        Assert.NotEqual(r.Id, c.Id);

        static IEnumerator<Wait> Rest() { yield return Wait.Seconds(9); }
    }

    [Fact]
    public void A_clone_has_its_own_collections_and_pairs_which_compare_as_before()
    {
        var top = new SceneObject("top");
        var inner = new SceneObject("inner", top);
        var bag = top.Add<Bag>();
        bag.Pair = (inner, 1);
        bag.Grid[1, 0] = inner;
        bag.Numbers["One"] = inner;

        var copy = top.Clone();
        var own = copy.Get<Bag>()!;
        own.Numbers["two"] = inner;

        Assert.Equal((copy.Children[0], 1), own.Pair);
        Assert.Same(copy.Children[0], own.Grid[1, 0]);
        Assert.Same(copy.Children[0], own.Numbers["ONE"]);
        Assert.Single(bag.Numbers);
    }

    sealed class Bag : Behaviour
    {
        public readonly SceneObject?[,] Grid = new SceneObject?[2, 2];
        public readonly Dictionary<string, SceneObject> Numbers = new(StringComparer.OrdinalIgnoreCase);
        public (SceneObject? Object, int Number) Pair;
    }

    [Fact]
    public void Nothing_lives_on_below_what_is_gone_and_nothing_is_left_where_it_was_moved()
    {
        var dying = new SceneObject("dying");
        var rescued = new SceneObject("rescued", dying).Add<Recorder>();
        var safe = new SceneObject("safe");
        dying.Destroy();
        rescued.Object.SetParent(safe);
        var added = new SceneObject("added", dying);
        var moved = new SceneObject("moved");
        moved.SetParent(dying);
        Frames(1);
        Assert.Contains("rescued.destroy", Taken());
        Assert.Empty(safe.Children);
        Assert.False(added || moved);

        // A late answer builds where the screen was.
        var late = new SceneObject("late", dying).Add<Recorder>();
        Frames(2);
        Assert.False(late);
        Assert.Contains("late.destroy", Taken());
    }

    [Fact]
    public void A_clone_may_go_below_its_original()
    {
        var top = new SceneObject("top");
        _ = new SceneObject("inner", top);
        Assert.Equal("top/copy/inner", top.Clone(top, "copy").Children[0].Path);
    }

    [Fact]
    public void A_template_is_dormant_until_its_whole_tree_stands()
    {
        Templates.Register("Templates/Test/Box", () =>
        {
            var box = new SceneObject("box");
            box.Add<Recorder>().Also = call =>
            {
                if (call == "create") Recorder.Calls.Add("children " + box.Children.Count);
            };
            new SceneObject("lid", box).Add<Recorder>();
            return box;
        });
        var loaded = Templates.Load("prefabs/test/box")!;
        loaded.Name = "mine";
        Assert.Equal(2, loaded.GetAllBelow<Recorder>().Count);
        Frames(1);
        Assert.Empty(Taken());
        Assert.DoesNotContain(loaded, Scene.Roots);
        var first = loaded.Clone();
        Assert.Equal(["mine.create", "mine.enable", "lid.create", "lid.enable"], Taken());
        Assert.True(first.IsActive);

        Templates.Instantiate("Test/Box", first);
        Assert.Equal(["box.create", "children 1", "box.enable", "lid.create", "lid.enable"], Taken());
        Assert.Null(Templates.Load("Test/None"));
    }
}
