/*
 * Checks how tracks play, queue, fade and layer animations, and in which order they report it. The
 * constructor subscribes to the four notifications and writes them to one list, so a test can
 * compare the whole sequence. Set and Add choose what plays, Update moves the time and raises
 * events, and X and Y apply the tracks and read where the root stands. At time t, "go" puts x at
 * 10 x t and "long" puts y at 10 x t.
 */
using Xunit;
using static Quendrix.Engine.Tests.TestSkeleton;

namespace Quendrix.Engine.Tests;

public class SkeletonTracksTests
{
    /// <summary>
    /// "go" moves the root by 10 in 1 s with events at its start, middle and end; "lift" raises it to 5; "on" shows another picture.
    /// </summary>
    readonly SkeletonData data = Arm("""
        { "go": { "bones": { "root": { "translatex": [{}, { "time": 1, "value": 10 }] } },
                  "events": [{ "name": "step" }, { "time": 0.5, "name": "step", "int": 2 }, { "time": 1, "name": "end" }] },
          "lift": { "bones": { "root": { "translate": [{ "x": 1, "y": 5 }] } } },
          "long": { "bones": { "root": { "translatey": [{}, { "time": 4, "value": 40 }] } } },
          "on": { "slots": { "b": { "attachment": [{ "name": "other" }] } } } }
        """);
    readonly SkeletonTracks tracks;
    readonly List<string> heard = [];

    public SkeletonTracksTests()
    {
        tracks = new(data);
        tracks.Started += e => heard.Add($"start {e.Animation.Name}");
        tracks.Completed += e => heard.Add($"complete {e.Animation.Name}");
        tracks.Ended += e => heard.Add($"end {e.Animation.Name}");
        // An event without its own "int" shows the default from the skeleton: 1 for "step", 0 for
        // "end".
        tracks.EventRaised += (_, e) => heard.Add($"{e.Name} {e.Int}");
    }

    /// <summary>
    /// Reading X or Y applies the tracks first, so it also changes the pose and LastAppliedTime.
    /// </summary>
    float X => tracks.Now().Origin("root").X;
    float Y => tracks.Now().Origin("root").Y;

    [Fact]
    public void Once_holds_the_last_picture_while_the_time_grows_on()
    {
        var entry = tracks.Set(0, "go");
        // An update by zero still raises the event at time 0.
        tracks.Update(0);
        Assert.Equal(["start go", "step 1"], heard);
        tracks.Update(0.75f);
        Assert.Equal(7.5f, X, 0.001f);
        Assert.Equal(0.75f, entry.LastAppliedTime);
        tracks.Update(2);
        Assert.Equal(10, X, 0.001f);
        Assert.Equal((2.75f, 1f), (entry.Time, entry.End));
        Assert.Same(entry, tracks.Current(0));
        // The event at the very end comes before the completion, and there is no "end go", because
        // the entry stays on its track.
        Assert.Equal(["start go", "step 1", "step 2", "end 0", "complete go"], heard);
    }

    [Fact]
    public void Every_round_of_a_loop_completes()
    {
        var entry = tracks.Set(0, "go", loop: true);
        for (var i = 0; i < 9; i++) tracks.Update(0.25f);
        Assert.Equal(2.25f, entry.Time);
        Assert.Equal(2.5f, X, 0.001f);
        // 2.25 s are two full rounds and a quarter. The event at 0 is heard in three rounds, those
        // at 0.5 and 1 only in two.
        Assert.Equal(2, heard.Count(h => h == "complete go"));
        Assert.Equal(3, heard.Count(h => h == "step 1"));
        Assert.Equal(2, heard.Count(h => h == "step 2"));
        Assert.Equal(2, heard.Count(h => h == "end 0"));
    }

    [Fact]
    public void Higher_tracks_lie_on_top_and_leave_the_rest()
    {
        tracks.Set(1, "lift");
        tracks.Set(0, "go").Time = 0.5f;
        // Track 1 wins for x and y although it was set first: the number decides, not the order of
        // the calls. Emptied, it gives back x = 5 and y = 0.
        Assert.Equal((1, 5), (X, Y));
        tracks.SetEmpty(1);
        Assert.Equal((5, 0), (X, Y));
    }

    [Fact]
    public void Clearing_keeps_the_pose_until_something_else_moves_it()
    {
        tracks.Set(0, "go").Time = 0.5f;
        tracks.Set(1, "on");
        // Without this the pose would not yet show the two animations when the tracks are cleared.
        tracks.Apply();
        tracks.ClearAll();
        Assert.Equal((5, "other"), (X, tracks.Pose.AttachmentNameOf(1)));
        Assert.Null(tracks.Current(0));

        tracks.Set(0, "lift");
        tracks.Set(0, "on");
        // "lift" moves the root but is replaced before it is applied, and "on" does not move it.
        // The root returns to 0 and keeps neither the old 5 nor the 1 of "lift".
        Assert.Equal(0, X);
        Assert.Equal(["start go", "start on", "end go", "end on", "start lift", "end lift", "start on"], heard);
    }

    [Fact]
    public void A_queue_goes_on_without_losing_time()
    {
        tracks.Set(0, "go");
        var lift = tracks.Add(0, "lift", delay: 0.5f);
        var last = tracks.Add(0, "long");
        tracks.Update(1.25f);
        Assert.Equal("go", tracks.Current(0)!.Animation.Name);
        // 1.75 s have passed. "go" ends at 1, the delay lasts until 1.5, "lift" takes no time, and
        // so "long" is 0.25 s in.
        tracks.Update(0.5f);
        Assert.Same(last, tracks.Current(0)); // "lift" has no length
        Assert.Equal(0.25f, last.Time, 0.001f);
        Assert.Equal(2.5f, Y, 0.001f);
        Assert.Equal(0, lift.Time);
    }

    [Fact]
    public void On_an_empty_track_the_delay_counts_too()
    {
        tracks.Add(0, "go", delay: 1);
        tracks.Add(0, "long");
        tracks.Update(0.5f);
        Assert.Null(tracks.Current(0));
        // The delay uses up the first second of 1.5, so "go" is at 0.5. One second later "go" has
        // ended at 2 and "long" is at 0.5.
        tracks.Update(1);
        Assert.Equal(5, X, 0.001f);
        tracks.Update(1);
        Assert.Equal(5, Y, 0.001f);
    }

    [Fact]
    public void What_is_queued_behind_a_loop_waits_for_the_round_to_finish()
    {
        tracks.Set(0, "go", loop: true);
        tracks.Update(1.5f);
        tracks.Add(0, "long");
        tracks.Update(0.4f);
        Assert.Equal("go", tracks.Current(0)!.Animation.Name);
        // The time goes from 1.9 to 2.1 and passes the end of the second round, where the loop
        // gives way.
        tracks.Update(0.2f);
        Assert.Equal("long", tracks.Current(0)!.Animation.Name);
    }

    [Fact]
    public void Speeds_multiply()
    {
        var entry = tracks.Set(0, "long");
        entry.Speed = 0.5f;
        tracks.Speed = 4;
        tracks.Update(1);
        // 1 s x 0.5 x 4 = 2.
        Assert.Equal(2, entry.Time);

        tracks.Speed = 0;
        tracks.Update(1);
        Assert.Equal(2, entry.Time);

        tracks.Speed = 1000;
        // 0.02 x 1000 x 0.5 = 10 s in one step, far past the length of 4: the pose stops at the
        // end and the completion is still raised.
        tracks.Update(0.02f);
        Assert.Equal(40, Y);
        Assert.Equal("complete long", heard[^1]);
    }

    [Fact]
    public void Below_zero_it_runs_back_to_the_start()
    {
        var entry = tracks.Set(0, "go");
        entry.Time = entry.End;
        tracks.Speed = -1;
        tracks.Update(0.25f);
        Assert.Equal(7.5f, X, 0.001f);
        // Running backwards raises none of the animation's events; passing the start counts as
        // completion.
        Assert.Equal(["start go"], heard);
        tracks.Update(1);
        Assert.Equal(0, X);
        Assert.Equal(["start go", "complete go"], heard);
    }

    [Fact]
    public void A_fade_only_where_it_is_asked_for()
    {
        tracks.Set(0, "go").Time = 1;
        tracks.Set(0, "long", fade: 0.5f);
        tracks.Update(0.25f);
        // "long" does not touch x, so x fades from 10 to the root's own 0 and is halfway after
        // half of the fade.
        Assert.Equal(5, X, 0.001f);
        tracks.Update(0.25f);
        Assert.Equal(0, X);

        tracks.Set(0, "go").Time = 1;
        // Without a fade the new animation counts fully at once.
        Assert.Equal(10, X);
    }

    [Fact]
    public void Handlers_may_set_the_next_animation()
    {
        tracks.Completed += e =>
        {
            if (e.Animation.Name == "go") tracks.Set(0, "long");
        };
        tracks.Set(0, "go");
        heard.Clear();
        tracks.Update(1.5f);
        Assert.Equal("long", tracks.Current(0)!.Animation.Name);
        // "complete go" comes first because the logging handler was added before this one. The Set
        // inside the handler then ends "go" and starts "long" within the same Update.
        Assert.Equal(["step 1", "step 2", "end 0", "complete go", "end go", "start long"], heard);
    }
}
