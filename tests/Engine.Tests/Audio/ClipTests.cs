using System.Threading;
using Xunit;

namespace Quendrix.Engine.Tests;

public class ClipTests : SceneTest
{
    readonly Mixer mixer = new();

    Voice Play(AudioClip clip, double from = 0)
    {
        var voice = new Voice(mixer) { Clip = clip, Time = from };
        voice.Play();
        return voice;
    }

    [Theory]
    [InlineData("tones.ogg", 44100, 8)]
    [InlineData("tones.mp3", 22050, 8)]
    [InlineData("plain.mp3", 22050, 8.07)]
    public void A_file_plays_at_once_from_any_place_to_its_exact_end(string file, int frequency, double length)
    {
        var clip = AudioClip.FromFile(Samples.PathOf(file));
        Assert.Equal((AudioClipState.Loaded, frequency, 1), (clip.State, clip.Frequency, clip.Channels));
        Assert.Equal(length, clip.Length, 2);

        var voice = Play(clip);
        foreach (var second in new[] { 0, 5, 2, 7, 0 })
        {
            voice.Time = second + 0.3;
            Assert.Equal(300 + 100 * second, Samples.Pitch(mixer.Hear(0.3)));
        }
        var rest = mixer.Hear(8);
        Assert.False(voice.IsPlaying);
        Assert.Equal(clip.Length - 0.6, Array.FindLastIndex(rest, s => Math.Abs(s) > 0.01f) / (double)Mixer.Rate, 1);
        Assert.Equal(clip.Length, voice.Time, 3);
    }

    /// <summary>What is decoded ahead then ends with the sound, and fills the whole ring.</summary>
    [Fact]
    public void A_sound_that_is_stopped_three_seconds_before_its_end_begins_again()
    {
        var voice = Play(AudioClip.FromFile(Samples.PathOf("tones.ogg")), from: 5.115);
        mixer.Hear(0.001);
        Thread.Sleep(200);
        voice.Stop();
        voice.Play();
        // The sound device doesn't wait for the decoder.
        for (var i = 0; i < 400 && voice.Time == 0; i++)
        {
            mixer.Skip(0.01, wait: false);
            Thread.Sleep(5);
        }
        Assert.True(voice.Time > 0, "It is silent for ever");
    }

    [Theory]
    [InlineData("tones.ogg")]
    [InlineData("tones.mp3")]
    public void Jumping_to_a_place_gives_the_same_samples_as_playing_up_to_it(string file)
    {
        var clip = AudioClip.FromFile(Samples.PathOf(file));
        Play(clip);
        var whole = mixer.Hear(8);
        foreach (var second in new[] { 3.217, 0.001, 6.9 })
        {
            // The first milliseconds are softened.
            var jumped = new Mixer();
            var voice = new Voice(jumped) { Clip = clip, Time = second };
            voice.Play();
            var heard = jumped.Hear(0.1);
            var start = (int)Math.Round(second * Mixer.Rate);
            for (var i = 300; i < heard.Length; i++) Assert.Equal(whole[start + i], heard[i], 0.002f);
        }
    }

    [Theory]
    [InlineData("tones.ogg")]
    [InlineData("tones.mp3")]
    public void A_long_loop_has_no_gap(string file)
    {
        var voice = Play(AudioClip.FromFile(Samples.PathOf(file)), from: 7.9);
        voice.Loop = true;
        var heard = mixer.Hear(0.3);
        Assert.Equal(0.2, voice.Time, 3);
        for (var i = 300; i < heard.Length - 200; i += 100)
            Assert.True(heard[i..(i + 200)].Max() > 0.3f, $"silent at {i}");
    }

    [Fact]
    public void A_short_sound_is_decoded_once_for_all_and_keeps_its_sides()
    {
        var clip = AudioClip.FromFile(Samples.PathOf("blip.ogg"));
        Play(clip);
        Play(clip, 0.1);
        var stereo = new float[10000];
        mixer.Mix(stereo, wait: true);
        Assert.Empty(Lines);
        Assert.Equal((2, 48000, 0.3f), (clip.Channels, clip.Frequency, clip.Length));
        Assert.True(stereo.Where((_, i) => i % 2 == 0).Max() > 0.5f);
        Assert.True(stereo.Where((_, i) => i % 2 == 1).Max() < 0.01f);
        Assert.Equal(600, Samples.Pitch(stereo.Where((_, i) => i % 2 == 0).ToArray()));
    }

    [Fact]
    public void Silence_has_a_length_and_nothing_else()
    {
        var voice = Play(AudioClip.Silent(300), from: 299.5);
        Assert.Equal(300, voice.Clip!.Length);
        Assert.All(mixer.Hear(0.4), s => Assert.Equal(0, s));
        Assert.Equal(299.9, voice.Time, 4);
        mixer.Hear(0.2);
        Assert.Equal((300, false), (voice.Time, voice.IsPlaying));
    }

    public static TheoryData<string, byte[]> BrokenSounds => new()
    {
        { "empty", [] },
        { "a page of text", "<html><body>404 Not Found</body></html>"u8.ToArray() },
        { "noise", Noise(200_000) },
        { "only a header", File.ReadAllBytes(Samples.PathOf("tones.ogg"))[..100] },
        { "damaged setup", Damaged("tones.ogg", 100, 3000) },
    };

    static byte[] Noise(int length)
    {
        var bytes = new byte[length];
        new Random(5).NextBytes(bytes);
        return bytes;
    }

    static byte[] Damaged(string file, int from, int to)
    {
        var bytes = File.ReadAllBytes(Samples.PathOf(file));
        Noise(to - from).CopyTo(bytes, from);
        return bytes;
    }

    [Theory, MemberData(nameof(BrokenSounds))]
    public void A_broken_sound_fails_with_one_line_and_ends_at_once(string name, byte[] bytes)
    {
        var clip = AudioClip.FromBytes(name, bytes);
        var voice = Play(clip);
        mixer.Hear(0.1);
        Frames(2);
        Assert.Equal((AudioClipState.Failed, 0, false), (clip.State, clip.Length, voice.IsPlaying));
        Assert.Equal(LogKind.Error, Assert.Single(Lines).Kind);
        Assert.Contains(name, Lines[0].Text);
    }

    [Fact]
    public void A_missing_file_is_a_broken_sound()
    {
        Assert.Equal(AudioClipState.Failed, AudioClip.FromFile(Samples.PathOf("none.ogg")).State);
        Assert.Single(Lines);
    }

    [Theory]
    [InlineData("tones.ogg")]
    [InlineData("tones.mp3")]
    [InlineData("plain.mp3")]
    public void A_sound_damaged_in_the_middle_goes_on_behind_it(string file)
    {
        var bytes = Damaged(file, 9000, 9300);
        Play(AudioClip.FromBytes("damaged", bytes), from: 6.2);
        Assert.Equal(900, Samples.Pitch(mixer.Hear(0.5)));
    }

    [Theory]
    [InlineData("tones.ogg", false)]
    [InlineData("tones.mp3", true)]
    [InlineData("plain.mp3", false)]
    public void A_download_plays_while_it_arrives(string file, bool isLengthNoted)
    {
        var bytes = File.ReadAllBytes(Samples.PathOf(file));
        var download = new GrowingBuffer();
        var clip = AudioClip.FromDownload(file, download);
        var voice = Play(clip);
        mixer.Hear(0.1);
        Assert.Equal((AudioClipState.Loading, true, 0), (clip.State, voice.IsPlaying, voice.Time));

        download.Append(bytes.AsSpan(0, bytes.Length / 2));
        Assert.Equal(AudioClipState.Loaded, clip.State);
        Assert.Equal(isLengthNoted, !float.IsNaN(clip.Length));
        mixer.Hear(0.2);
        Assert.Equal(300, Samples.Pitch(mixer.Hear(0.6)));

        // It stands still where the bytes end, and goes on with the next.
        mixer.Hear(10);
        Assert.InRange(voice.Time, 2, 5);
        Assert.True(voice.IsPlaying);
        download.Append(bytes.AsSpan(bytes.Length / 2));
        download.Complete();
        mixer.Hear(6.9 - voice.Time);
        Assert.Equal(900, Samples.Pitch(mixer.Hear(0.1)));
        Assert.Equal(8, clip.Length, 0.1f);
        mixer.Hear(2);
        Assert.Equal((false, clip.Length), (voice.IsPlaying, (float)voice.Time));
        Assert.Empty(Lines);
    }

    [Fact]
    public void A_download_that_breaks_off_plays_what_came()
    {
        var download = new GrowingBuffer();
        var voice = Play(AudioClip.FromDownload("half", download));
        download.Append(File.ReadAllBytes(Samples.PathOf("tones.ogg")).AsSpan(0, 9000));
        mixer.Hear(20);
        Assert.True(voice.IsPlaying);
        download.Fail();
        mixer.Hear(1);
        Assert.False(voice.IsPlaying);
        Assert.InRange(voice.Time, 2, 7);
    }
}
