using Xunit;

namespace Quendrix.Engine.Tests;

public class SequenceTests : SceneTest
{
    readonly List<string> done = [];
    readonly Recorder owner;

    public SequenceTests() => owner = new SceneObject("owner").Add<Recorder>();

    IEnumerator<Wait> Say(string word, params Wait[] waits)
    {
        foreach (var wait in waits) yield return wait;
        done.Add(word);
    }

    [Fact]
    public void It_runs_at_once_up_to_its_first_wait_and_may_end_there()
    {
        Assert.False(owner.StartSequence(Say("now")).IsRunning);
        Assert.Equal(["now"], done);
        Assert.True(owner.StartSequence(Say("later", Wait.Frame)).IsRunning);
        Assert.Equal(["now"], done);
    }

    [Theory]
    [InlineData(0.0165, 1)]
    [InlineData(0.05, 3)]
    [InlineData(1, 60)]
    public void Seconds_end_with_the_first_frame_after_them(double seconds, int frames)
    {
        owner.StartSequence(Say("x", Wait.Seconds(seconds)));
        Frames(frames - 1);
        Assert.Empty(done);
        Frames(1);
        Assert.Single(done);
    }

    [Fact]
    public void Real_seconds_pass_while_the_game_stands_still()
    {
        Clock.Scale = 0;
        owner.StartSequence(Say("game", Wait.Seconds(0.1)));
        owner.StartSequence(Say("real", Wait.RealSeconds(0.1)));
        Frames(30);
        Assert.Equal(["real"], done);
    }

    [Fact]
    public void Who_waits_for_a_sequence_goes_on_after_its_end_but_never_after_its_stop()
    {
        var inner = owner.StartSequence(Say("inner", Wait.Frame));
        owner.StartSequence(Say("outer", inner));
        var stopped = owner.StartSequence(Say("never", Wait.Frame));
        owner.StartSequence(Say("never either", stopped));
        stopped.Stop();
        Frames(5);
        Assert.Equal(["inner", "outer"], done);
    }

    [Fact]
    public void Stopping_takes_the_iterator_it_runs_but_not_a_sequence_of_its_own()
    {
        var own = owner.StartSequence(Say("own", Wait.Frame, Wait.Frame));
        var outer = owner.StartSequence(Say("outer", Wait.For(Say("part", Wait.Frame, Wait.Frame)), own));
        Frames(1);
        outer.Stop();
        Frames(5);
        Assert.Equal(["own"], done);
    }

    [Fact]
    public void Stopping_all_from_inside_does_not_cut_the_running_step_short()
    {
        var sequence = owner.StartSequence(StopAll());
        Frames(3);
        Assert.Equal(["still here"], done);
        Assert.False(sequence.IsRunning);

        IEnumerator<Wait> StopAll()
        {
            owner.StopSequences();
            done.Add("still here");
            yield return Wait.Frame;
            done.Add("gone on");
        }
    }

    [Fact]
    public void Conditions_are_asked_each_frame_up_to_their_limit()
    {
        var open = false;
        owner.StartSequence(Say("seconds", Wait.Until(() => open, 0.5)));
        owner.StartSequence(Say("frames", Wait.UntilFrames(() => open, 3)));
        owner.StartSequence(Say("true from the start", Wait.Until(() => true)));
        Frames(3);
        Assert.Equal(["true from the start", "frames"], done);
        open = true;
        Frames(1);
        Assert.Equal("seconds", done[^1]);
    }

    [Fact]
    public void It_ends_with_its_owner_and_an_exception_ends_it_alone()
    {
        var bystander = new SceneObject("b").Add<Recorder>();
        bystander.StartSequence(Say("bystander", Wait.Frame, Wait.Frame));
        owner.StartSequence(Throw());
        owner.StartSequence(Say("mine", Wait.Frame, Wait.Frame, Wait.Frame));
        Frames(1);
        Assert.Contains(Lines, l => l.Kind == LogKind.Exception);
        owner.StartSequence(Say("mine in the frame of the end", Wait.EndOfFrame));
        owner.Object.Destroy();
        Frames(5);
        Assert.Equal(["bystander"], done);

        static IEnumerator<Wait> Throw()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException();
        }
    }
}
