/*
 * Tests single tweens on scene objects: timing, callbacks, rounds, replacement, killing, pausing,
 * shakes and failures. Each test gets a fresh object o, starts tweens on it, advances the clock by
 * Frames or Tenths, and then looks at the object's values and at told, the callbacks in the order
 * they ran. Lines holds what was logged, for the tests that expect errors or their absence. Many
 * expected numbers assume linear easing, which those tests set themselves.
 */
using Xunit;

namespace Quendrix.Engine.Tests;

public class TweenTests : SceneTest
{
    readonly SceneObject o;
    readonly List<string> told = [];

    /// <summary>
    /// Z starts at 5 so that the tests can see that a move given as Vec2 leaves the depth alone.
    /// </summary>
    public TweenTests() => o = new("o") { LocalPosition = new(0, 0, 5) };

    Action Say(string word) => () => told.Add(word);

    /// <summary>Frames of a tenth of a second.</summary>
    static void Tenths(int count) => Frames(count, 0.1f);

    /// <summary>
    /// Allows for rounding; tests that demand the exact end compare without it.
    /// </summary>
    static void Near(Vec3 expected, Vec3 actual) =>
        Assert.True(Vec3.Distance(expected, actual) < 0.01f, $"expected {expected}, is {actual}");

    [Fact]
    public void It_takes_its_time_and_ends_exactly_at_its_end()
    {
        var tween = o.MoveTo(new Vec2(10, 20), 0.3f).Then(Say("done"));
        // 0.3 s are 18 frames of 1/60 s: after 17 it still runs, and the 18th ends it.
        Frames(17);
        Assert.True(tween.IsRunning);
        Frames(1);
        Assert.False(tween.IsRunning);
        Assert.Equal(["done"], told);
        Assert.True(o.Position.Equals(new(10, 20, 5)));
    }

    [Fact]
    public void Without_a_time_the_value_is_there_at_once_and_the_callback_comes_in_the_same_frame()
    {
        o.MoveTo(new Vec2(10, 0), 1).Then(Say("replaced"));
        // Replaces the tween above, so "replaced" is never told. The value jumps at once but the
        // callback waits for the frame, and a tween without time that is started in a callback
        // still ends in that same frame.
        o.MoveTo(new Vec2(50, 0), 0).Then(Say("first")).Then(() => o.MoveTo(new Vec2(60, 0), 0).Then(Say("second")));
        Assert.Equal(50, o.Position.X);
        Assert.Empty(told);
        Tenths(1);
        Assert.Equal(["first", "second"], told);
        // Covers a tween that is made late in a frame: its callback must not slip to the next one.
        o.Add<Recorder>().Also = call => { if (call == "late") o.ScaleTo(2, 0).Then(Say("late")); };
        Tenths(1);
        Assert.Equal("late", told[^1]);
        Assert.Equal(60, o.Position.X);
    }

    [Fact]
    public void A_delay_holds_back_the_jump_of_a_tween_without_time()
    {
        // The delay ends between two frames: nothing has moved at 0.1, and the jump shows at 0.2.
        o.MoveTo(new Vec2(50, 0), 0).Delay(0.15f);
        Tenths(1);
        Assert.Equal(0, o.Position.X);
        Tenths(1);
        Assert.Equal(50, o.Position.X);
    }

    [Theory]
    [InlineData(Loop.Restart, 3, 10, 10)]
    [InlineData(Loop.ThereAndBack, 2, 0, 0)]
    [InlineData(Loop.ThereAndBack, 3, 10, 10)]
    [InlineData(Loop.Added, 3, 30, 30)]
    [InlineData(Loop.ThereAndBack, 777777, 10, 5)]
    [InlineData(Loop.Restart, Tween.Forever, 10, 5)]
    [InlineData(Loop.ThereAndBack, Tween.Forever, 0, 5)]
    [InlineData(Loop.Added, Tween.Forever, 40, 35)]
    public void Rounds_end_where_they_should_played_or_completed(Loop loop, int rounds, float completed, float played)
    {
        var a = o.MoveTo(Axis.X, 10, 0.2f).Ease(Ease.Linear).Repeat(loop, rounds).Then(Say("a"));
        var b = new SceneObject("b");
        b.MoveTo(Axis.X, 10, 0.2f).Ease(Ease.Linear).Repeat(loop, rounds);
        // 0.7 s are three and a half rounds of 0.2 s. Added then stands at 3 * 10 + 5 = 35, and
        // Complete finishes the fourth round at 40. ThereAndBack is on its way back in that round,
        // so it completes at 0. Tweens with two or three rounds have already ended, and completing
        // them must not tell "a" twice.
        Tenths(7);
        a.Complete();
        Assert.Equal(["a"], told);
        Near(new(completed, 0, 5), o.Position);
        Near(new(played, 0, 0), b.Position);
    }

    [Fact]
    public void A_new_tween_takes_over_only_what_it_moves()
    {
        o.MoveTo(new Vec2(100, 100), 1).Ease(Ease.Linear).Then(Say("both"));
        o.ScaleTo(3, 1).Ease(Ease.Linear);
        Tenths(5);
        // Takes X away from the running move, which keeps Y and still finishes with "both".
        o.MoveLocallyTo(Axis.X, 0, 0.5f);
        Tenths(5);
        Near(new(0, 100, 5), o.Position);
        Near(new(3, 3, 3), o.LocalScale);
        Assert.Equal(["both"], told);

        var old = o.MoveTo(new Vec2(100, 100), 1).Then(Say("old")).OnKill(Say("killed"));
        // Here nothing is left for the older tween to move, so it is killed and "old" is never
        // told.
        o.MoveTo(new Vec2(0, 0), 1).Then(Say("new"));
        Tenths(10);
        Assert.False(old.IsRunning);
        Assert.Equal(["both", "killed", "new"], told);
    }

    [Fact]
    public void One_that_is_made_anew_each_frame_arrives_all_the_same()
    {
        for (var i = 0; i < 60; i++)
        {
            o.MoveTo(new Vec2(100, 0), 0.3f);
            Frames(1);
        }
        // Each tween lives for one frame of its 18. A linear start would cover 1/18 of the rest
        // each time and reach only about 97, so this also needs a default ease that starts faster.
        Assert.InRange(o.Position.X, 99, 100);
        Assert.True(o.HasTweens());
    }

    [Fact]
    public void An_endless_one_goes_on_after_a_newer_one_on_its_property()
    {
        o.ScaleTo(2, 0.1f).Repeat(Loop.Restart);
        o.ScaleTo(5, 0.3f);
        Tenths(3);
        Near(new(5, 5, 5), o.LocalScale);
        // The newer tween ended at 5 after 0.3 s; one more step shows the endless one setting the
        // scale again.
        Tenths(1);
        Assert.InRange(o.LocalScale.X, 1, 2);
        Assert.True(o.HasTweens());
    }

    [Fact]
    public void Killed_it_stays_completed_it_jumps_and_colours_are_not_meant_by_the_object()
    {
        var spot = o.Add<Spot>();
        void Start()
        {
            o.MoveTo(Axis.X, 10, 1).Ease(Ease.Linear).Then(Say("moved")).OnKill(Say("killed"));
            spot.FadeTo(0, 1).Ease(Ease.Linear).Then(Say("faded"));
            Tenths(5);
        }
        Start();
        o.KillTweens();
        Tenths(1);
        Near(new(5, 0, 5), o.Position);
        // The fade belongs to the spot and not to the object, so it ran on for 0.6 s while the
        // move stayed killed at 5.
        Assert.Equal(0.4f, spot.Alpha, 1e-4f);
        Assert.Equal(["killed"], told);
        Start();
        o.CompleteTweens();
        Assert.Equal(10, o.Position.X);
        Assert.Equal(["killed", "moved"], told);
        Start();
        spot.CompleteTweens();
        o.PauseTweens();
        // The pause lasts longer than the half second that is left, so "moved" can come only after
        // resuming.
        Tenths(10);
        Assert.Equal("faded", told[^1]);
        o.ResumeTweens();
        Tenths(5);
        Assert.Equal("moved", told[^1]);
        Assert.False(o.HasTweens());
    }

    [Fact]
    public void Colour_and_alpha_are_moved_apart()
    {
        var spot = o.Add<Spot>();
        spot.ColorTo(new(0, 0, 1, 1), 0.2f);
        // The newer fade takes alpha over from the colour tween, whose own end value of 1 must not
        // win, although it runs longer.
        spot.FadeTo(0.5f, 0.1f);
        Tenths(2);
        Assert.True(new Color(0, 0, 1, 0.5f) == spot.Color, spot.Color.ToString());
    }

    [Fact]
    public void With_its_target_it_vanishes_without_a_word()
    {
        var value = 0f;
        o.MoveTo(Axis.X, 10, 0.1f).Then(Say("done")).OnKill(Say("killed"));
        var owned = Tween.Value(() => value, v => value = v, 1, 0.1f).For(o);
        var line = new TweenSequence().Append(o.ScaleTo(2, 0.1f)).Call(Say("called")).Then(Say("line"));
        o.Destroy();
        // Destroying the target ends its tweens with neither Then nor OnKill. The same holds for a
        // value tween bound by For and for a sequence with no other object.
        Assert.False(owned.IsRunning);
        o.CompleteTweens();
        Tenths(3);
        Assert.Empty(told);
        Assert.Equal(0, value);
        Assert.False(line.IsRunning);
        Assert.Empty(Lines);
    }

    /// <summary>
    /// From 350 to 10 the short way is 20 degrees through 0, and from 90 to 300 it is 150
    /// backwards, so half way is 15. SpinTo takes the numbers as they are: from 350 to 730, half
    /// way is 540.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 0)]
    [InlineData(0, 180, 90)]
    [InlineData(90, 300, 15)]
    public void Turning_takes_the_short_way_and_spinning_all_of_it(float from, float to, float halfway)
    {
        var spinner = new SceneObject("spinner") { LocalEulerAngles = new(0, 0, from) };
        o.LocalEulerAngles = new(0, from, 0);
        o.TurnTo(new(0, to, 0), 0.2f).Ease(Ease.Linear);
        spinner.SpinTo(new(0, 0, 720 + to), 0.2f).Ease(Ease.Linear);
        Tenths(1);
        Near(new(0, halfway, 0), o.EulerAngles);
        // Compares by the rotation left between the two, because the same rotation can be written
        // with different angles.
        Near(Vec3.Zero, (Rotation.AboutZ((from + 720 + to) / 2).Inverse * spinner.Rotation).EulerAngles);
        Tenths(1);
        Near(new(0, to, 0), o.EulerAngles);
    }

    [Fact]
    public void Added_turns_go_on_and_on()
    {
        o.TurnBy(new(0, 0, -180), 0.5f).Ease(Ease.Linear).Repeat(Loop.Added);
        // 0.7 s at 180 degrees per half second make -252 degrees, which reads as 108.
        Tenths(7);
        Near(new(0, 0, 360 + 360 - 252 - 360), o.EulerAngles);
    }

    [Fact]
    public void Shakes_and_punches_come_on_top_and_leave_nothing_behind()
    {
        o.MoveTo(Axis.X, 100, 1).Ease(Ease.Linear);
        o.ShakePosition(new(20, 20, 0), 0.7f);
        o.PunchPosition(new(0, 30, 0), 0.5f);
        o.PunchRotation(new(0, 0, 20), 0.5f);
        float leftLine = 0, turned = 0;
        for (var i = 0; i < 4; i++)
        {
            Tenths(1);
            leftLine = Math.Max(leftLine, Math.Abs(o.Position.Y));
            // The sine turns an angle just below 360 into a small negative number, where the plain
            // angle would look like a huge turn.
            turned = Math.Max(turned, MathF.Sin(o.EulerAngles.Z * MathF.PI / 180));
        }
        // Shake and punch together reach at most 20 + 30 = 50; for the turn, sin 20° is about
        // 0.34.
        Assert.InRange(leftLine, 1, 50);
        Assert.InRange(turned, 0.05f, 0.35f);
        // A position set during a shake becomes the new place of rest: once the shake is over, Y
        // is exactly 7.
        o.Position = o.Position.WithY(7);
        Tenths(4);
        Near(new(80, 7, 5), o.Position);
        Near(Vec3.Zero, o.EulerAngles);
        o.ShakePosition(new(20, 20, 20), 1);
        Tenths(1);
        o.CompleteTweens();
        // Completing brings the move to its end but drops the shake's offset.
        Near(new(100, 7, 5), o.Position);
    }

    [Theory]
    [InlineData(20, 0, 0)]
    [InlineData(0, 20, 0)]
    [InlineData(0, 0, 20)]
    public void A_shake_along_one_axis_is_always_seen_and_never_leaves_it(float x, float y, float z)
    {
        var strength = new Vec3(x, y, z);
        o.ShakePosition(strength, 1, randomness: 0);
        var widest = 0f;
        for (var i = 0; i < 59; i++)
        {
            Frames(1);
            var away = o.Position - new Vec3(0, 0, 5);
            widest = Math.Max(widest, away.Length);
            // The cross product is zero just when both vectors lie on one line, so this fails as
            // soon as the shake leaves its axis.
            Assert.True(Vec3.Cross(away, strength).Length < 0.01f);
        }
        Assert.InRange(widest, 15, 20.01f);
    }

    [Fact]
    public void Whole_units_have_nothing_between_them()
    {
        o.MoveTo(new Vec2(10, 3), 1).WholeUnits();
        for (var i = 0; i < 10; i++)
        {
            Tenths(1);
            Assert.Equal(o.Position.X, MathF.Round(o.Position.X));
        }
    }

    [Fact]
    public void A_sequence_waits_for_it_and_goes_on_also_when_it_was_killed()
    {
        // This tween would take 5 s, so the step after it can be reached in time only because Kill
        // also ends the wait.
        var killed = o.ScaleTo(2, 5);
        o.Add<Recorder>().StartSequence(Steps());
        Tenths(3);
        Assert.Equal(["moved"], told);
        killed.Kill();
        Tenths(1);
        Assert.Equal(["moved", "scaled"], told);

        IEnumerator<Wait> Steps()
        {
            yield return o.MoveTo(new Vec2(1, 1), 0.2f);
            told.Add("moved");
            yield return killed;
            told.Add("scaled");
        }
    }

    [Fact]
    public void A_failing_one_ends_alone()
    {
        Tween.Value(() => 0f, _ => throw new InvalidOperationException("oops"), 1, 1);
        o.MoveTo(Axis.X, 1, 0.2f).Then(() => throw new InvalidOperationException("again"));
        new SceneObject("p").MoveTo(Axis.X, 1, 0.2f).Then(Say("fine"));
        Tenths(5);
        Assert.Equal(["fine"], told);
        // One entry from the setter and one from the callback. The failing setter is logged once
        // in five steps, which shows that its tween was ended.
        Assert.Equal(2, Lines.Count(l => l.Kind == LogKind.Exception));
    }

    [Fact]
    public void A_copy_has_none_and_stands_where_a_shaken_one_will_rest()
    {
        var place = o.Position;
        o.ShakePosition(new(20, 20, 0), 1);
        o.ScaleTo(2, 1);
        Tenths(3);
        // Makes sure that the shake is really displacing the object; otherwise the comparison with
        // the copy would prove nothing.
        Assert.NotEqual(place, o.Position);
        var copy = o.Clone();
        Assert.False(copy.HasTweens());
        Assert.Equal(place, copy.Position);
    }

    [Fact]
    public void Hundreds_run_without_new_memory()
    {
        var spots = Enumerable.Range(0, 300).Select(i => new SceneObject("s").Add<Spot>()).ToArray();
        foreach (var spot in spots)
        {
            spot.Object.MoveTo(new Vec2(100, 100), 1000);
            spot.Object.ShakeRotation(new(0, 0, 10), 1000);
            spot.FadeTo(0, 1).Repeat(Loop.ThereAndBack);
            new TweenSequence().Append(spot.Object.ScaleTo(2, 1000));
        }
        // Lets start-up allocations happen before the measurement.
        Frames(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(60);
        // Permits 200 bytes a frame in all. With 300 spots, even one small object per spot and
        // frame would go far beyond that.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 60 * 200);
    }
}
