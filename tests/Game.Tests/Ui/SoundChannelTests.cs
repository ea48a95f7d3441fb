using Quendrix.Testing;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public class SoundChannelTests : SoundTest
{
    readonly List<string> heard = [];

    static readonly storyFrame[] story =
    [
        new() { phraseText = "In the beginning", start_timestamp = 1, end_timestamp = 3 },
        new() { phraseText = "And it was good", start_timestamp = 3, end_timestamp = 8 },
    ];

    [Fact]
    public void APhraseIsHeardToItsEndHoweverOftenItIsPaused()
    {
        var voice = Give(voiceOverAudio, 10);
        Assert.Equal(2, voiceOverAudio.PlayKeyAudio(story, "In the beginning"));
        Seconds(1);
        voiceOverAudio.PauseAudio();
        Seconds(5);
        voiceOverAudio.UnPauseAudio();
        Seconds(0.5);
        voiceOverAudio.PauseAudio(0.2f);
        Seconds(5);
        Assert.Equal((true, 1f), (voice.isPausing, voice.volume));
        voiceOverAudio.UnPauseAudio();
        Seconds(0.2);
        Assert.True(voice.isPlaying);
        Seconds(1);
        Assert.Equal((false, 3f), (voice.isPlaying, voice.time));

        Assert.Equal((4.8f, 0f, -1f), (voiceOverAudio.PlayKeyAudio(story, ["No such words", "And it was good"], testMode: true),
            voiceOverAudio.PlayKeyAudio(story, "No such words"), voiceOverAudio.PlayKeyAudio(null, "")));
    }

    [Theory]
    [InlineData(2, 5, 5)]
    [InlineData(-1, -1, 10)]
    [InlineData(2, 12, 10)]
    [InlineData(12, 15, 10)]
    public void PartsOutsideOfASoundAreOpen(double from, double to, float end)
    {
        var voice = Give(voiceOverAudio, 10);
        voice.Play(from, to);
        Seconds(11);
        Assert.Equal((false, end), (voice.isPlaying, voice.time));
    }

    [Fact]
    public void ReadingPartAfterPart()
    {
        void Read(int part)
        {
            Give(voiceOverAudio4BibleHint, 1, $"part{part}").Play();
            voiceOverAudio4BibleHint.SubscribeOnEndPlay(url =>
            {
                heard.Add(url);
                if (part == 3) return;
                // The next part has to be fetched first.
                voiceOverAudio4BibleHint.SubscribeOnEndPlay(_ => heard.Add("too early"));
                voiceOverAudio4BibleHint.After(0.5, () => Read(part + 1));
            });
        }
        Read(1);
        Seconds(0.5);
        voiceOverAudio4BibleHint.PauseAudio();
        Seconds(3);
        Assert.Empty(heard);
        voiceOverAudio4BibleHint.UnPauseAudio();
        Seconds(6);
        Assert.Equal(["part1", "part2", "part3"], heard);
    }

    [Fact]
    public void SmallSoundsOverlapAndLeave()
    {
        int objects = Scene.All.Count();
        var click = Steady(0.5f, 0.5);
        soundControl!.PlayNewAudioOnce(click);
        Seconds(0.2);
        soundControl.PlayNewAudioOnce(click);
        soundControl.PlayNewAudioOnce(click, 0.5f);
        Frames(2);
        Assert.Equal(0.1f + 0.1f + 0.25f, Heard, 3);
        Seconds(1);
        Assert.Equal((0, 0f), (Sound.Mixer.SoundingVoices, Heard));
        // They have a place of their own, which stays.
        Assert.Equal(objects + 1, Scene.All.Count());
    }

    [Fact]
    public void WithoutSoundOnlyVoicesAreHeard()
    {
        Settings.SoundOn = false;
        soundControl!.PlayNewAudioOnce(Steady(1, 1));
        soundControl.PlayRandomAudio(soundControl.bells, "bell_");
        Frames(2);
        Assert.Equal(0, Sound.Mixer.SoundingVoices);
        voiceOver4Answers.PlayNewAudioOnce(Steady(1, 1), 1);
        Frames(2);
        Assert.True(Heard > 0.5f);
    }

    [Fact]
    public void WhoeverResumesASoundThatFadesOutHearsIt()
    {
        var voice = Give(voiceOverAudio, 60);
        voiceOverAudio.PlayAudio(false);
        voiceOverAudio.PauseAudio(1, () => heard.Add("silent"));
        Seconds(0.7);
        voiceOverAudio.PauseAudio(1, () => heard.Add("silent"));
        Seconds(0.7);
        voiceOverAudio.UnPauseAudio();
        Seconds(2);
        Assert.Equal((true, 1f), (voice.isPlaying, voice.volume));
        Assert.Empty(heard);
    }

    [Fact]
    public void ASoundGoesWithItsScreen()
    {
        var screen = new SceneObject("screen");
        var story = new StreamingAudioSourceInterop("story.mp3", screen) { clip = AudioClip.Silent(60) };
        voiceOverAudio.audioSource = story;
        int id = voiceOverAudio.PlayNewAudioSourceOnce(story);
        var loop = soundControl!.PlayNewAudio(AudioClip.Silent(1), 1, false, screen);
        Seconds(3);
        Assert.True(story.isPlaying && loop.IsPlaying);

        screen.Destroy();
        Frames(2);
        Assert.Equal(0, Sound.Mixer.SoundingVoices);
        voiceOverAudio.PlayAudio(true);
        voiceOverAudio.PauseAllAudioSrsOncePlay(false);
        voiceOverAudio.StopAudio();
        story.invalidated += _ => heard.Add("gone");
        StreamingAudioSourceInterop.DestroyById(id);
        story.Destroy();
        Assert.Null(StreamingAudioSourceInterop.GetById(id));
        Assert.Equal(["gone"], heard);
    }

    [Fact]
    public void NotesNeverRepeatAtOnce()
    {
        var set = new AudioClip?[3];
        AudioControlBase.LoadAudioArray(set, "swipe_");
        Assert.DoesNotContain(null, set);
        AudioClip? last = set[0];
        for (int i = 0; i < 30; i++)
        {
            soundControl!.PlayRandomAudio(set, "swipe_");
            var next = Scene.Find("OneShotAudiosObj")!.Children[^1].Get<AudioSource>()!.Clip;
            Assert.NotEqual(last, next);
            last = next;
        }
    }

    [Fact]
    public void WhoHeardMostOfASongHasListened()
    {
        Installation.Preferences.SetInt("song.mp3", 2);
        var song = Give(backgroundAudio, 100, "https://example.org/lessons/song.mp3?file_ts=1");
        backgroundAudio.PlayAudio(true);
        song.time = 85;
        Seconds(1);
        Assert.Equal(0, PlayCounts.GetPlayCount("song.mp3"));
        song.time = 70;
        Seconds(15);
        Assert.Equal(3, PlayCounts.GetPlayCount("song.mp3"));
        Assert.False(Installation.Preferences.Exists("song.mp3"));

        // The count survives the next start.
        PlayCounts.SetPlayCount("other.mp3", 1);
        Assert.True(PlayCounts.LoadPlaysCount());
        Assert.Equal((3, 1), (PlayCounts.GetPlayCount("song.mp3"), PlayCounts.GetPlayCount("other.mp3")));
    }

    [Fact]
    public void OldCountsStayUntilTheNewFileIsWritten()
    {
        const string old = "/mediaPlaysCount.byte", file = "/lessons/mediaPlaysCount.bytes";
        Storage.WriteBytes(old, [1, 0, (byte)'a', 7, 0, 0, 0]);
        // A folder in its place: nothing can be written.
        Storage.WriteString(file + "/x", "");
        Assert.True(PlayCounts.LoadPlaysCount());
        Assert.True(Storage.FileExists(old));

        Installation.Data.Delete(file);
        Assert.True(PlayCounts.LoadPlaysCount());
        Assert.False(Storage.FileExists(old));
        Assert.True(PlayCounts.LoadPlaysCount());
        Assert.Equal(7, PlayCounts.GetPlayCount("a"));
    }

    [Fact]
    public void CountsStayWhenTheirFileCantBeReadAtTheStart()
    {
        PlayCounts.SetPlayCount("jésus.mp3", 3);
        using (HeldFile.Open(Storage.GetAbsolutePath(PlayCounts.CountsFile)!))
        {
            PlayCounts.LoadPlaysCount();
            PlayCounts.SetPlayCount("jésus.mp3", 1);
        }
        PlayCounts.SetPlayCount("other.mp3", 1);
        PlayCounts.LoadPlaysCount();
        Assert.Equal((4, 1), (PlayCounts.GetPlayCount("jésus.mp3"), PlayCounts.GetPlayCount("other.mp3")));
    }
}
