using Xunit;

namespace Quendrix.Engine.Tests;

public class MixerTests
{
    readonly Mixer mixer = new();

    Voice Play(AudioClip clip, float volume = 1)
    {
        var voice = new Voice(mixer) { Clip = clip, Volume = volume };
        voice.Play();
        return voice;
    }

    void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            mixer.Skip(1 / 60.0, wait: true);
            mixer.Update(1 / 60f);
        }
    }

    [Fact]
    public void Sounds_add_up_and_the_latest_samples_can_be_read()
    {
        Play(Samples.Steady(0.25f, 1));
        Play(Samples.Steady(0.5f, 0.5), volume: 0.5f);
        Assert.All(mixer.Hear(0.5), s => Assert.Equal(0.5f, s, 4));
        Assert.All(mixer.Hear(0.5), s => Assert.Equal(0.25f, s, 4));

        var latest = new float[Mixer.LatestLength];
        mixer.HearFrames(100);
        mixer.CopyLatest(latest);
        Assert.Equal(Mixer.LatestLength - 100, latest.Count(s => s > 0));
        Assert.Equal(0, latest[^1]);
    }

    [Fact]
    public void Many_loud_sounds_never_leave_the_range()
    {
        for (var i = 0; i < 8; i++) Play(Samples.Steady(0.9f, 1));
        Assert.All(mixer.Hear(0.1), s => Assert.InRange(s, 0.9f, 1));
    }

    [Fact]
    public void While_the_picture_stands_still_only_music_goes_on()
    {
        var music = Play(Samples.Steady(0.25f, 5));
        music.Group = new("Music") { PlaysWithoutPicture = true };
        var voice = Play(Samples.Steady(0.5f, 5));
        mixer.Hear(1);
        var heard = new float[Mixer.Rate];
        mixer.Mix(heard, isStill: true);
        Assert.Equal((1.5, 1), (music.Time, voice.Time));
        Assert.Equal(0.25f, heard[^1], 4);
        // It fades out within milliseconds, and comes back in the same way.
        float[] left = [0.75f, .. heard.Where((_, i) => i % 2 == 0), .. mixer.Hear(0.5)];
        Assert.All(left.Zip(left.Skip(1)), pair => Assert.Equal(pair.First, pair.Second, 0.01f));
        Assert.Equal(0.75f, left[^1], 4);
    }

    [Fact]
    public void A_slice_ends_at_its_very_frame_whatever_pauses_it()
    {
        var voice = Play(Samples.Steady(0.5f, 10));
        var ended = 0;
        voice.Ended += () => ended++;
        voice.Play(2, 5);
        Assert.Equal(2, voice.Time);

        Frames(60);
        voice.Pause();
        Frames(300);
        Assert.Equal(3, voice.Time, 3);
        Assert.True(voice.IsPaused && !voice.IsPlaying);
        voice.Resume();
        Frames(115);
        Assert.True(voice.IsPlaying);
        Assert.Equal(0, ended);
        Frames(10);
        Assert.Equal((5, false, 1), (voice.Time, voice.IsPlaying, ended));

        // An end behind the clip's own is none.
        voice.Play(9.9, 12);
        Frames(10);
        Assert.Equal((10, false, 2), (voice.Time, voice.IsPlaying, ended));
    }

    [Fact]
    public void After_its_end_a_sound_keeps_its_time_and_starts_over_when_played()
    {
        var voice = Play(Samples.Steady(0.5f, 0.2));
        Frames(20);
        Assert.Equal((0.2, false, false), (voice.Time, voice.IsPlaying, voice.IsPaused));
        voice.Play();
        Assert.Equal(0, voice.Time);
        Frames(3);
        voice.Stop();
        Assert.Equal(0, voice.Time);
        Frames(3);
        Assert.Equal(0, mixer.SoundingVoices);
    }

    [Fact]
    public void A_loop_begins_again_without_a_gap()
    {
        var saw = Enumerable.Range(0, 1000).Select(i => i / 2000f).ToArray();
        var voice = new Voice(mixer) { Clip = AudioClip.FromSamples("saw", saw), Loop = true };
        voice.Play();
        var heard = mixer.HearFrames(2500);
        for (var i = 0; i < heard.Length; i++) Assert.Equal(saw[i % 1000], heard[i], 4);
        Assert.Equal(500.0 / Mixer.Rate, voice.Time, 6);
    }

    [Fact]
    public void Cuts_do_not_click()
    {
        var voice = Play(Samples.Steady(0.8f, 10));
        var heard = mixer.HearFrames(1000).ToList();
        foreach (var cut in new Action[]
                 {
                     () => voice.Time = 4, voice.Pause, voice.Resume, () => voice.Mute = true, () => voice.Mute = false,
                     () => voice.Play(5, 5.02), voice.Play, voice.Stop,
                 })
        {
            cut();
            heard.AddRange(mixer.HearFrames(1000));
        }
        for (var i = 1; i < heard.Count; i++) Assert.InRange(Math.Abs(heard[i] - heard[i - 1]), 0, 0.02f);
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void A_fade_reaches_its_volume_and_calls_back_once()
    {
        var voice = Play(Samples.Steady(0.5f, 10));
        var calls = 0;
        voice.FadeTo(0, 1, () => calls++);
        Frames(30);
        Assert.Equal(0.5f, voice.Volume, 2);
        Frames(29);
        Assert.Equal(0, calls);
        Frames(5);
        Assert.Equal((0, 1, true), (voice.Volume, calls, voice.IsPlaying));

        voice.FadeTo(1, 1, () => calls++);
        Frames(10);
        voice.Volume = 0.3f;
        Frames(100);
        Assert.Equal((0.3f, 1), (voice.Volume, calls));
    }

    [Fact]
    public void A_group_has_a_volume_and_lowers_the_others_while_it_sounds()
    {
        var music = Play(Samples.Steady(0.5f, 100));
        music.Group = mixer.Group("Music");
        music.Group.Volume = 0.5f;
        mixer.Group("Voices").LowersOthersTo = 0.2f;
        Frames(2);
        Assert.Equal(0.25f, mixer.HearFrames(10)[0], 3);

        var voice = Play(Samples.Steady(0, 1));
        voice.Group = mixer.Group("Voices");
        Frames(30);
        Assert.Equal(0.05f, mixer.HearFrames(10)[0], 3);
        Frames(90);
        Assert.Equal(0.25f, mixer.HearFrames(10)[0], 3);
    }

    [Fact]
    public void A_group_can_lower_only_its_loud_sounds()
    {
        mixer.Group("Effects").LoudestWhenLowered = 0.2f;
        mixer.Group("Voices").LowersOthersTo = 0.5f;
        var (loud, soft) = (Play(Samples.Steady(0.5f, 100)), Play(Samples.Steady(0.5f, 100)));
        (loud.Group, soft.Group, soft.Volume) = (mixer.Group("Effects"), mixer.Group("Effects"), 0.1f);
        Frames(2);
        Assert.Equal(0.55f, mixer.HearFrames(10)[0], 3);
        Play(Samples.Steady(0, 100)).Group = mixer.Group("Voices");
        Frames(4);
        Assert.Equal(0.1f + 0.05f, mixer.HearFrames(10)[0], 3);
    }

    [Fact]
    public void Of_two_groups_that_lower_others_the_stronger_one_stays_loud()
    {
        foreach (var (name, others) in new[] { ("Voices", 0.5f), ("Praise", 0.2f) })
        {
            mixer.Group(name).LowersOthersTo = others;
            Play(Samples.Steady(0.5f, 100)).Group = mixer.Group(name);
        }
        Frames(60);
        Assert.Equal(0.5f * 0.2f + 0.5f, mixer.HearFrames(10)[0], 3);
    }
}
