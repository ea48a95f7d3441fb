using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using SDL;

namespace Quendrix.Engine;

/// <summary>The loudspeakers. They pull samples from the mixer on a thread of their own.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>A sound that starts right after a pause comes late by what is left of this.</summary>
    const float LongestPauseSeconds = 0.15f;

    /// <summary>Reading the window's events takes no time, unless the window is held: see <see cref="Sound.IsReadingEvents"/>.</summary>
    const int LongestReadMilliseconds = 200;

    readonly Mixer mixer;
    readonly float[] block = new float[4096];
    readonly SDL_AudioStream* stream;
    GCHandle self;
    long readingSince = long.MaxValue;

    /// <summary>Null, with one line in the log, where there is no sound card.</summary>
    public static SoundDevice? Open(Mixer mixer)
    {
        if (SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = new SoundDevice(mixer);
            if (device.stream != null) return device;
            device.Dispose();
        }
        Log.Info($"No sound device, the game plays in silence: {SDL3.SDL_GetError()}");
        return null;
    }

    SoundDevice(Mixer mixer)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL3.SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Pull, GCHandle.ToIntPtr(self));
        if (stream != null) SDL3.SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>See <see cref="Sound.IsReadingEvents"/>.</summary>
    public bool IsReadingEvents { set => Volatile.Write(ref readingSince, value ? Environment.TickCount64 : long.MaxValue); }

    bool IsStandstill => Environment.TickCount64 - Volatile.Read(ref readingSince) > LongestReadMilliseconds;

    /// <summary>See <see cref="Sound.PlayThrough"/>.</summary>
    public void PlayThrough(Action pause)
    {
        // The device's thread would be held up as soon as it called us, even with enough samples waiting.
        SDL3.SDL_SetAudioStreamGetCallback(stream, null, 0);
        try
        {
            Push((int)(2 * Mixer.Rate * LongestPauseSeconds), isStill: false);
            pause();
        }
        finally
        {
            SDL3.SDL_SetAudioStreamGetCallback(stream, &Pull, GCHandle.ToIntPtr(self));
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Pull(nint self, SDL_AudioStream* stream, int bytesNeeded, int bytesWanted)
    {
        // An exception must not leave through foreign code.
        try
        {
            var device = (SoundDevice)GCHandle.FromIntPtr(self).Target!;
            device.Push(bytesNeeded / sizeof(float), isStill: device.IsStandstill);
        }
        catch (Exception e)
        {
            Log.Exception(e, "Sound device");
        }
    }

    void Push(int samples, bool isStill)
    {
        for (int count; samples > 0; samples -= count)
        {
            count = Math.Min(samples + samples % 2, block.Length);
            mixer.Mix(block.AsSpan(0, count), isStill: isStill);
            fixed (float* data = block) SDL3.SDL_PutAudioStreamData(stream, (nint)data, count * sizeof(float));
        }
    }

    public void Dispose()
    {
        if (stream != null) SDL3.SDL_DestroyAudioStream(stream);
        if (self.IsAllocated) self.Free();
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
