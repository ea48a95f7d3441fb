using System.Threading;

namespace Quendrix.Engine;

/// <summary>Bytes that are still arriving: a download appends them while players already read from the beginning.</summary>
public class GrowingBuffer
{
    readonly object gate = new();
    byte[] bytes = [];
    long length;

    /// <summary>After each change, on the thread that made it.</summary>
    public event Action? Changed;

    public long Length { get { lock (gate) return length; } }

    /// <summary>No more bytes will come: all are here, or the download failed.</summary>
    public bool IsComplete { get; private set; }

    public bool HasFailed { get; private set; }

    /// <summary>Called by one thread at a time.</summary>
    public void Append(ReadOnlySpan<byte> more)
    {
        if (IsComplete) throw new InvalidOperationException("The buffer is complete");
        // Readers don't wait for a slow disk: they see the bytes when the length has grown.
        Store(more, length);
        lock (gate)
        {
            length += more.Length;
            Monitor.PulseAll(gate);
        }
        Changed?.Invoke();
    }

    private protected virtual void Store(ReadOnlySpan<byte> more, long at)
    {
        int start = (int)at, end = start + more.Length;
        if (end > bytes.Length) Array.Resize(ref bytes, Math.Max(Math.Max(bytes.Length * 2, end), 64 * 1024));
        more.CopyTo(bytes.AsSpan(start));
    }

    private protected virtual void Load(long at, Span<byte> target) => bytes.AsSpan((int)at, target.Length).CopyTo(target);

    public void Complete() => End(failed: false);

    /// <summary>The download broke off. What came so far can still be read.</summary>
    public void Fail() => End(failed: true);

    public void WaitUntilComplete()
    {
        lock (gate)
            while (!IsComplete) Monitor.Wait(gate);
    }

    void End(bool failed)
    {
        lock (gate)
        {
            if (IsComplete) return;
            HasFailed = failed;
            IsComplete = true;
            Monitor.PulseAll(gate);
        }
        Changed?.Invoke();
    }

    public byte[] ToArray()
    {
        var all = new byte[Length];
        Load(0, all);
        return all;
    }

    /// <summary>
    /// A stream from the beginning. With <paramref name="waits"/> a read waits for bytes to come; without, it ends where they end now.
    /// </summary>
    public Stream OpenRead(bool waits) => new Reader(this, waits);

    internal sealed class Reader(GrowingBuffer buffer, bool waits) : Stream, ISoundInput
    {
        long position;
        bool closed, waiting;

        bool HasNothing => !closed && !buffer.IsComplete && position >= buffer.length;

        public bool IsWaiting { get { lock (buffer.gate) return waiting && HasNothing; } }

        public override bool CanRead => true;
        public override bool CanSeek => true;
        public override bool CanWrite => false;
        public override long Length => buffer.Length;
        public override long Position { get => position; set => position = value; }

        public override int Read(byte[] target, int offset, int count) => Read(target.AsSpan(offset, count));

        public override int Read(Span<byte> target)
        {
            lock (buffer.gate)
            {
                for (waiting = true; waits && HasNothing;) Monitor.Wait(buffer.gate);
                waiting = false;
                if (closed) return 0;
                var count = (int)Math.Clamp(buffer.length - position, 0, target.Length);
                if (count > 0) buffer.Load(position, target[..count]);
                position += count;
                return count;
            }
        }

        public override long Seek(long offset, SeekOrigin origin) => position = offset + origin switch
        {
            SeekOrigin.Begin => 0,
            SeekOrigin.Current => position,
            _ => Length,
        };

        protected override void Dispose(bool disposing)
        {
            lock (buffer.gate)
            {
                closed = true;
                Monitor.PulseAll(buffer.gate);
            }
            base.Dispose(disposing);
        }

        public override void Flush() { }
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] source, int offset, int count) => throw new NotSupportedException();
    }
}
