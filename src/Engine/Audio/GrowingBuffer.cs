using System.Threading;

namespace Quendrix.Engine;

/// <summary>Bytes that are still arriving: a download appends them while players already read from the beginning.</summary>
public sealed class GrowingBuffer
{
    readonly object gate = new();
    byte[] bytes = new byte[64 * 1024];
    int length;

    /// <summary>After each change, on the thread that made it.</summary>
    public event Action? Changed;

    public long Length { get { lock (gate) return length; } }

    /// <summary>No more bytes will come: all are here, or the download failed.</summary>
    public bool IsComplete { get; private set; }

    public bool HasFailed { get; private set; }

    public void Append(ReadOnlySpan<byte> more)
    {
        lock (gate)
        {
            if (IsComplete) throw new InvalidOperationException("The buffer is complete");
            if (length + more.Length > bytes.Length) Array.Resize(ref bytes, Math.Max(bytes.Length * 2, length + more.Length));
            more.CopyTo(bytes.AsSpan(length));
            length += more.Length;
            Monitor.PulseAll(gate);
        }
        Changed?.Invoke();
    }

    public void Complete() => End(failed: false);

    /// <summary>The download broke off. What came so far can still be read.</summary>
    public void Fail() => End(failed: true);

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
        lock (gate) return bytes[..length];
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
                buffer.bytes.AsSpan((int)Math.Min(position, buffer.length), count).CopyTo(target);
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
