/*
 * Tests how a TweenSequence places, repeats, jumps, completes and loses its parts. Most tests play
 * the timeline built by Line, step it with Tenths and compare two records: Places for where the
 * objects a and b stand, and told for the callbacks in the order they ran. Times in the tests
 * therefore depend on the durations in Line.
 */
using Xunit;

namespace Quendrix.Engine.Tests;

public class TweenSequenceTests : SceneTest
{
    readonly SceneObject a, b;
    readonly List<string> told = [];

    public TweenSequenceTests() => (a, b) = (new("a"), new("b"));

    /// <summary>
    /// Returns an action; the word is added when the callback runs, not when the sequence is built.
    /// </summary>
    Action Say(string word) => () => told.Add(word);

    static void Tenths(int count) => Frames(count, 0.1f);

    /// <summary>a goes right and then up, b scales beside the second part: 0.9 s with a rest in between.</summary>
    TweenSequence Line() => new TweenSequence()
        .Append(a.MoveTo(Axis.X, 10, 0.3f).Ease(Ease.Linear).Then(Say("right")))
        .Call(Say("corner"))
        .Wait(0.2)
        .Append(a.MoveTo(Axis.Y, 10, 0.4f).Ease(Ease.Linear).Then(Say("up")))
        .Join(b.ScaleTo(3, 0.2f).Ease(Ease.Linear))
        .Insert(0.1, b.MoveTo(Axis.Z, 8, 0));

    /// <summary>
    /// Reads a's X and Y, b's X scale and b's Z, to one decimal. The invariant culture keeps "6.7"
    /// from becoming "6,7" on some machines.
    /// </summary>
    string Places() => FormattableString.Invariant($"{a.Position.X:0.#} {a.Position.Y:0.#} {b.LocalScale.X:0.#} {b.Position.Z:0.#}");

    /// <summary>
    /// Timeline of Line: a.X from 0 to 0.3, "corner" at 0.3, rest until 0.5, a.Y from 0.5 to 0.9,
    /// b's scale from 0.5 to 0.7, b.Z at 0.1. So at 0.6 Y is a quarter of the way, 2.5, and the
    /// scale is half way from 1 to 3.
    /// </summary>
    [Fact]
    public void Parts_play_at_their_times()
    {
        var line = Line().Then(Say("end"));
        Assert.Equal("0 0 1 0", Places());
        Tenths(2);
        Assert.Equal("6.7 0 1 8", Places());
        Tenths(2);
        Assert.Equal("10 0 1 8", Places());
        Assert.Equal(["right", "corner"], told);
        Tenths(2);
        Assert.Equal("10 2.5 2 8", Places());
        Tenths(3);
        Assert.Equal("10 10 3 8", Places());
        Assert.Equal(["right", "corner", "up", "end"], told);
        Assert.False(line.IsRunning);
    }

    [Fact]
    public void It_plays_on_from_where_it_is_put()
    {
        var line = Line();
        Tenths(1);
        line.JumpTo(0.6);
        Assert.Equal("10 2.5 2 8", Places());
        // Jumping back also undoes parts that have already ended, such as b.Z.
        line.JumpTo(0);
        Assert.Equal("0 0 1 0", Places());
        Tenths(3);
        Assert.Equal("10 0 1 8", Places());
        line.Complete();
        Assert.Equal("10 10 3 8", Places());
    }

    [Theory]
    [InlineData(Loop.Restart, "10 10 3 8", 2)]
    [InlineData(Loop.ThereAndBack, "0 0 1 0", 1)]
    public void It_repeats_as_a_whole(Loop loop, string end, int corners)
    {
        Line().Repeat(loop, 2).Then(Say("end"));
        Tenths(9 + 3);
        // 1.2 s is 0.3 s into the second round. Restart stands at 0.3 of the timeline, while
        // ThereAndBack runs backwards and stands at 0.9 - 0.3 = 0.6. The way back calls no
        // "corner", hence one instead of two.
        Assert.Equal(loop == Loop.Restart ? "10 0 1 8" : "10 2.5 2 8", Places());
        Tenths(6);
        Assert.Equal(end, Places());
        Assert.Equal(corners, told.Count(t => t == "corner"));
        Assert.Equal("end", told[^1]);
    }

    [Fact]
    public void One_ease_bends_the_whole_and_a_bounce_tells_everything_once()
    {
        Line().Ease(Ease.OutBounce);
        var highest = 0f;
        var fellBack = false;
        // 54 frames of 1/60 s are the whole 0.9 s. The bounce carries the timeline back over its
        // callbacks, yet each may be told just once.
        for (var i = 0; i < 54; i++)
        {
            Frames(1);
            fellBack |= a.Position.Y < highest;
            highest = Math.Max(highest, a.Position.Y);
        }
        Assert.True(fellBack);
        Assert.Equal("10 10 3 8", Places());
        Assert.Equal(["right", "corner", "up"], told);
    }

    [Fact]
    public void An_endless_one_can_be_completed()
    {
        var line = Line().Repeat(Loop.ThereAndBack).Then(Say("end"));
        Tenths(5);
        line.Complete();
        // Completing an endless ThereAndBack leaves it at the start, where a full there and back
        // ends.
        Assert.Equal("0 0 1 0", Places());
        Assert.Equal("end", told[^1]);
    }

    [Fact]
    public void New_tweens_do_not_replace_its_parts_and_who_is_killed_or_gone_drops_out()
    {
        var line = Line().Then(Say("end"));
        // An ordinary tween on a.X would replace another ordinary one; the sequence's own part
        // must still bring X to 10.
        a.MoveTo(Axis.X, -50, 0.1f);
        Tenths(4);
        Assert.Contains("corner", told);
        a.KillTweens();
        Tenths(3);
        // a lost its parts at 0.4, before its way up began, so Y stays 0 while b goes on scaling
        // to 3.
        Assert.Equal("10 0 3 8", Places());
        Assert.True(line.IsRunning);
        b.Destroy();
        Tenths(3);
        Assert.False(line.IsRunning);
        Assert.DoesNotContain("end", told);
    }

    [Fact]
    public void Killed_by_its_only_object_it_ends_as_a_whole()
    {
        var line = new TweenSequence().Append(a.ScaleTo(2, 0.5f).OnKill(Say("part"))).Append(a.ScaleTo(1, 0.5f).OnKill(Say("not begun")))
            .Then(Say("end")).OnKill(Say("killed"));
        Tenths(1);
        a.KillTweens();
        Tenths(20);
        Assert.False(line.IsRunning);
        // Only the part that had begun reports its kill, and it does so before the sequence. "end"
        // is missing because a killed sequence does not count as finished.
        Assert.Equal(["part", "killed"], told);
    }

    [Fact]
    public void Waits_and_calls_alone_make_a_timer()
    {
        new TweenSequence().Wait(0.25).Call(Say("now"));
        Tenths(2);
        Assert.Empty(told);
        Tenths(1);
        Assert.Single(told);
    }
}
