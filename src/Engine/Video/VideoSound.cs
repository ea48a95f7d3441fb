using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>The sound of a video, as long as its pictures: where there is no more, there is silence.</summary>
sealed class VideoSound(VideoInfo info) : SoundDecoder, ISoundInput
{
    readonly object gate = new();
    Process? process;
    long position;
    bool isClosed;

    public override int Frequency => Mixer.Rate;
    public override int Channels => 2;

    // A server may take its time; a file does not.
    public bool IsWaiting => info.Source.IsArriving;

    public override int Read(Span<float> samples)
    {
        Process source;
        lock (gate)
        {
            if (isClosed) return 0;
            source = process ??= Begin();
        }
        var bytes = MemoryMarshal.AsBytes(samples);
        var got = source.StandardOutput.BaseStream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        bytes[got..].Clear();
        position += samples.Length / 2;
        return samples.Length / 2;
    }

    public override void Seek(long frame)
    {
        if (frame == position) return;
        EndProcess();
        position = frame;
    }

    Process Begin()
    {
        var started = info.Source.Decode((double)position / Mixer.Rate,
            "-map", "0:a:0", "-af", "aresample=async=1:first_pts=0", "-ac", "2", "-ar", $"{Mixer.Rate}", "-f", "f32le", "pipe:1");
        // Nobody reads it, but a full pipe would stop the program.
        started.ErrorDataReceived += (_, _) => { };
        started.BeginErrorReadLine();
        return started;
    }

    void EndProcess()
    {
        lock (gate)
        {
            if (process != null) Ffmpeg.End(process);
            process = null;
        }
    }

    public void Close()
    {
        lock (gate) isClosed = true;
        EndProcess();
    }

    public override void Dispose() => Close();
}
