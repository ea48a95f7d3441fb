using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Engine;

/// <summary>A long sound, decoded about three seconds ahead of its one voice by a thread of its own.</summary>
sealed class StreamedFeed : SampleFeed
{
    const int Capacity = 1 << 17, Block = 4096, LongestRest = 10_000;

    readonly object gate = new();
    readonly Func<SoundDecoder> open;
    readonly ISoundInput? input;
    readonly Action<string> failed;

    // A ring of the frames from start to end. These numbers go on growing when the sound begins again, so that a loop
    // has no gap: the position in the sound is what remains after dividing by its length.
    readonly float[] ring = new float[Capacity * 2];
    long start, end;
    long frames;
    int jumps;
    bool isFilling, isAsked, isClosed, isBroken, loops;

    // The filling thread's own.
    Resampler? reader;
    long readerPosition;

    /// <param name="frames">The length, or <see cref="SampleFeed.Unknown"/>.</param>
    /// <param name="input">Given when the decoder may have to wait for its bytes.</param>
    public StreamedFeed(Func<SoundDecoder> open, long frames, ISoundInput? input, Action<string> failed)
    {
        this.open = open;
        this.frames = frames;
        this.input = input;
        this.failed = failed;
        lock (gate) FillAhead();
    }

    public override long Frames { get { lock (gate) return frames; } }

    public override bool Loops
    {
        set
        {
            lock (gate)
            {
                loops = value;
                Monitor.PulseAll(gate);
            }
        }
    }

    public override int Read(long position, Span<float> stereo, bool wait)
    {
        lock (gate)
        {
            while (position < frames && !isClosed && !isBroken)
            {
                var at = Find(position);
                // What lies before it makes room, also where it fills the whole ring.
                start = at;
                if (at < end)
                {
                    var count = (int)Math.Min(Math.Min(end - at, frames - position), stereo.Length / 2);
                    Read(at, stereo[..(count * 2)]);
                    if (end - start < Capacity / 2) FillAhead();
                    return count;
                }
                isAsked = true;
                FillAhead();
                if (!wait || input?.IsWaiting == true) break;
                // In short steps, since a download that has stopped doesn't pulse the gate.
                Monitor.Wait(gate, 5);
            }
            return 0;
        }
    }

    /// <summary>Where in the ring a position is; <see cref="end"/> when it comes next, be it after a jump.</summary>
    long Find(long position)
    {
        var at = frames == Unknown ? position : start + ((position - start) % frames + frames) % frames;
        if (at >= start && at <= end) return at;
        jumps++;
        return start = end = position;
    }

    void Read(long at, Span<float> stereo)
    {
        var index = (int)(at % Capacity) * 2;
        var first = Math.Min(stereo.Length, ring.Length - index);
        ring.AsSpan(index, first).CopyTo(stereo);
        ring.AsSpan(0, stereo.Length - first).CopyTo(stereo[first..]);
    }

    /// <summary>Wakes the decoding thread. A new one is started by another: it would cost the sound device's thread too much.</summary>
    void FillAhead()
    {
        Monitor.PulseAll(gate);
        if (isFilling) return;
        isFilling = true;
        Task.Run(() => new Thread(Fill) { IsBackground = true, Name = "Sound decoder" }.Start());
    }

    void Fill()
    {
        try
        {
            reader ??= new Resampler(open());
            var block = new float[Block * 2];
            while (NextBlock() is var (at, position, length, jump) && length > 0)
            {
                if (readerPosition != position) reader.Seek(position);
                var got = reader.Read(block.AsSpan(0, length * 2));
                readerPosition = position + got;
                // Readers stop at the end, so writing behind it needs no lock.
                Write(at, block.AsSpan(0, got * 2));
                Publish(got, position, jump);
            }
        }
        catch (Exception e)
        {
            reader?.Dispose();
            if (!isClosed) failed(e.Message);
            lock (gate)
            {
                isBroken = true;
                isFilling = false;
                frames = Math.Min(frames, end);
                Monitor.PulseAll(gate);
            }
        }
    }

    /// <summary>
    /// What to decode next. Waits while the ring is full or the sound is over; nothing after a long rest, and then this thread ends.
    /// </summary>
    (long At, long Position, int Length, int Jump) NextBlock()
    {
        lock (gate)
        {
            while (!isClosed && !HasWork)
                if (!Monitor.Wait(gate, LongestRest) && !HasWork) break;
            if (isClosed || !HasWork)
            {
                isFilling = false;
                if (isClosed) reader!.Dispose();
                return default;
            }
            var position = frames == Unknown ? end : end % frames;
            return (end, position, (int)Math.Min(Block, frames - position), jumps);
        }
    }

    bool HasWork
    {
        get
        {
            var isOver = frames != Unknown && end > 0 && end % frames == 0 && !loops && !isAsked;
            return !isOver && end - start <= Capacity - Block;
        }
    }

    void Write(long at, ReadOnlySpan<float> block)
    {
        var index = (int)(at % Capacity) * 2;
        var first = Math.Min(block.Length, ring.Length - index);
        block[..first].CopyTo(ring.AsSpan(index));
        block[first..].CopyTo(ring);
    }

    void Publish(int got, long position, int jump)
    {
        lock (gate)
        {
            if (jump != jumps) return;
            if (got == 0 && position == 0) throw new InvalidDataException("it is empty");
            // Only now we know the length, or it was noted wrongly.
            if (got == 0) frames = position;
            end += got;
            isAsked = false;
            Monitor.PulseAll(gate);
        }
    }

    public override void Close()
    {
        lock (gate)
        {
            isClosed = true;
            if (!isFilling) reader?.Dispose();
            Monitor.PulseAll(gate);
        }
        input?.Close();
    }
}
