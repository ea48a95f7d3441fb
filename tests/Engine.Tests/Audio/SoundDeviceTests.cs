using System.Diagnostics;
using System.Threading;
using SDL;
using Xunit;

namespace Quendrix.Engine.Tests;

public class SoundDeviceTests : SceneTest
{
    [Fact]
    public void A_device_pulls_in_its_own_time_also_in_a_long_frame_and_rests_while_the_window_is_held()
    {
        // It takes samples like a real one, and throws them away.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy");
        Sound.OpenDevice();
        try
        {
            Assert.True(Sound.HasDevice);
            var source = new SceneObject("player").Add<AudioSource>();
            source.Clip = Samples.Steady(0.5f, 40);
            source.Play();
            Assert.True(PlaysPast(0.2f));
            var (before, watch) = (source.Time, Stopwatch.StartNew());
            Frames(300);
            Assert.InRange(source.Time - before, 0, watch.Elapsed.TotalSeconds + 1);
            Assert.True(PlaysPast(source.Time + 1));

            // Before a pause it gets samples ahead, in the pause it asks for none, and afterwards it pulls again.
            before = source.Time;
            Sound.PlayThrough(() =>
            {
                var ahead = source.Time;
                Assert.True(ahead - before > 0.1f, $"{ahead - before} s were mixed ahead");
                Thread.Sleep(250);
                Assert.Equal(ahead, before = source.Time);
            });
            Assert.True(PlaysPast(before));

            Sound.IsReadingEvents = true;
            do
            {
                before = source.Time;
                Thread.Sleep(300);
            }
            while (source.Time != before);
            Assert.True(source.IsPlaying);
            Sound.IsReadingEvents = false;
            Assert.True(PlaysPast(before));

            bool PlaysPast(float time) => SpinWait.SpinUntil(() => source.Time > time, 10_000);
        }
        finally
        {
            Sound.CloseDevice();
            SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        }
        Assert.False(Sound.HasDevice);
    }
}
