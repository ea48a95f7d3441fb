using Xunit;

namespace Quendrix.Engine.Tests;

public class AudioSourceTests : SceneTest
{
    readonly SceneObject player;

    public AudioSourceTests() => player = new SceneObject("player");

    AudioSource Play(double seconds)
    {
        var source = player.Add<AudioSource>();
        source.Clip = Samples.Steady(0.1f, seconds);
        source.Play();
        return source;
    }

    [Fact]
    public void Without_a_device_the_frames_move_it_on()
    {
        AudioSource first = Play(1), second = Play(5);
        var ended = 0;
        first.Ended += () => ended++;
        Frames(30);
        Assert.Equal(0.5f, first.Time, 3);
        Frames(31);
        Assert.Equal((1, 1, false, true), (ended, first.Time, first.IsPlaying, second.IsPlaying));
    }

    [Fact]
    public void It_falls_silent_with_its_object()
    {
        var source = Play(5);
        player.Active = false;
        Assert.False(source.IsPlaying);
        source.Play();
        Assert.False(source.IsPlaying);
        player.Active = true;
        source.Play();
        Frames(1);
        Assert.True(source.IsPlaying);
        player.Destroy();
        Frames(1);
        Assert.False(source.IsPlaying);
        Frames(1);
        Assert.Equal(0, Sound.Mixer.SoundingVoices);
    }

    [Fact]
    public void A_copy_has_a_voice_of_its_own()
    {
        var source = Play(5);
        source.Volume = 0.3f;
        var copy = player.Clone().Get<AudioSource>()!;
        Assert.Equal((0.3f, source.Clip, false), (copy.Volume, copy.Clip, copy.IsPlaying));
        copy.Play();
        source.Stop();
        Frames(6);
        Assert.Equal((0, 0.1f), (source.Time, copy.Time));
    }
}
