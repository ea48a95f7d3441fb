namespace Quendrix.Engine;

/// <summary>
/// An archive while its directory is read. Each entry becomes an object several times as large as its line there, so a small
/// forged archive could fill the memory before anybody counts the files.
/// </summary>
sealed class DirectoryReader(Stream archive) : Stream
{
    /// <summary>Bytes of some ten thousand entries. Our largest archives have a few hundred.</summary>
    const long LargestDirectory = 2 << 20;

    long read;

    /// <summary>The directory was read: from now on there is no limit.</summary>
    public bool IsOver { get; set; }

    public override int Read(Span<byte> buffer)
    {
        int length = archive.Read(buffer);
        if (!IsOver && (read += length) > LargestDirectory) throw new InvalidDataException("The archive holds too many files");
        return length;
    }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));
    public override long Seek(long offset, SeekOrigin origin) => archive.Seek(offset, origin);

    public override bool CanRead => true;
    public override bool CanSeek => true;
    public override bool CanWrite => false;
    public override long Length => archive.Length;
    public override long Position { get => archive.Position; set => archive.Position = value; }

    public override void Flush() { }
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
}
