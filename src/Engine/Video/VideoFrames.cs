using System.Diagnostics;
using System.Globalization;
using System.Threading;
using System.Threading.Tasks;
using SkiaSharp;

namespace Quendrix.Engine;

/// <summary>The pictures of a video from one frame on, read a few ahead by a thread of their own.</summary>
[NotCloned]
sealed class VideoFrames : IDisposable
{
    const int Ahead = 6;

    readonly object gate = new();
    readonly Queue<(int Index, SKImage Picture)> ready = new();
    readonly VideoInfo info;
    Process? process;
    bool isClosed, isOver;

    public VideoFrames(VideoInfo info, int first)
    {
        this.info = info;
        Task.Factory.StartNew(() => Run(first), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    /// <summary>No picture is left and none will come.</summary>
    public bool IsOver { get { lock (gate) return isOver && ready.Count == 0; } }

    /// <summary>Why it ended, when it did not end by itself.</summary>
    public string Error { get; private set; } = "";

    /// <summary>
    /// The next picture up to a frame, or with <paramref name="latest"/> the last one that is there; it belongs to the
    /// caller. With <paramref name="wait"/> it waits until that frame was read.
    /// </summary>
    public (int Index, SKImage Picture)? Take(int upTo, bool latest, bool wait = false)
    {
        lock (gate)
        {
            (int Index, SKImage Picture)? taken = null;
            while (taken == null || latest && taken.Value.Index < upTo)
            {
                if (ready.TryPeek(out var next) && next.Index <= upTo)
                {
                    taken?.Picture.Dispose();
                    taken = ready.Dequeue();
                    Monitor.PulseAll(gate);
                }
                else if (wait && ready.Count == 0 && !isOver) Monitor.Wait(gate);
                else break;
            }
            return taken;
        }
    }

    void Run(int first)
    {
        try
        {
            // A little early: a picture must not fall out because its time was rounded.
            var started = info.Source.Decode(Math.Max(0, (first - 0.25) / info.FrameRate), "-map", "0:v:0", "-vf",
                string.Create(CultureInfo.InvariantCulture, $"fps={info.FrameRate:0.######}:start_time=0,scale={info.Width}:{info.Height}"),
                "-pix_fmt", "rgba", "-f", "rawvideo", "pipe:1");
            lock (gate)
            {
                process = started;
                if (isClosed) Ffmpeg.End(started);
            }
            var error = started.StandardError.ReadToEndAsync();
            var index = first;
            while (ReadPicture(started.StandardOutput.BaseStream) is { } picture && Add(index, picture)) index++;
            if (index == first) Error = error.Result.Trim();
        }
        catch (Exception e)
        {
            // A killed program breaks the pipe.
            if (!isClosed) Error = e.Message;
        }
        lock (gate)
        {
            isOver = true;
            Monitor.PulseAll(gate);
        }
    }

    unsafe SKImage? ReadPicture(Stream stream)
    {
        // The picture keeps the pixels; without this they would stay until the collector comes.
        using var bitmap = new SKBitmap(new SKImageInfo(info.Width, info.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var pixels = new Span<byte>((void*)bitmap.GetPixels(), bitmap.ByteCount);
        if (stream.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false) < pixels.Length) return null;
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    bool Add(int index, SKImage picture)
    {
        lock (gate)
        {
            while (ready.Count >= Ahead && !isClosed) Monitor.Wait(gate);
            if (isClosed) picture.Dispose();
            else ready.Enqueue((index, picture));
            Monitor.PulseAll(gate);
            return !isClosed;
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            if (isClosed) return;
            isClosed = true;
            if (process != null) Ffmpeg.End(process);
            while (ready.TryDequeue(out var left)) left.Picture.Dispose();
            Monitor.PulseAll(gate);
        }
    }
}
