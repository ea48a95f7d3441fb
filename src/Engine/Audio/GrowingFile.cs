/*
 * Keeps the bytes of a growing buffer on disk, while the base class still looks after the length,
 * the waiting and the events. The first Store creates the file and every later one writes to the
 * same handle; Load reads it back by offset, so reading and writing share no file position. Store
 * and Dispose take the same lock, so no file is created after disposal.
 */
using Microsoft.Win32.SafeHandles;

namespace Quendrix.Engine;

/// <summary>A growing buffer in a temporary file, for what is too large for the memory. Disposing deletes the file.</summary>
public sealed class GrowingFile : GrowingBuffer, IDisposable
{
    readonly object access = new();
    SafeFileHandle? handle;
    bool isDisposed;

    /// <summary>Empty until the first bytes have come.</summary>
    public string Path { get; private set; } = "";

    private protected override void Store(ReadOnlySpan<byte> more, long at)
    {
        lock (access)
        {
            ObjectDisposedException.ThrowIf(isDisposed, this);
            handle ??= Create();
        }
        RandomAccess.Write(handle, more, at);
    }

    private protected override void Load(long at, Span<byte> target)
    {
        // One read may give fewer bytes than asked for, so it goes on until the span is full. An
        // empty span never touches the handle, which is null before the first Store.
        while (target.Length > 0)
        {
            var got = RandomAccess.Read(handle!, target, at);
            if (got == 0) throw new EndOfStreamException();
            target = target[got..];
            at += got;
        }
    }

    SafeFileHandle Create()
    {
        const string prefix = "quendrix-download-";
        var folder = System.IO.Path.GetTempPath();
        // What a killed program left behind.
        foreach (var left in Directory.EnumerateFiles(folder, prefix + "*"))
            if (File.GetLastWriteTimeUtc(left) < DateTime.UtcNow.AddDays(-1)) WholeFile.TryDelete(left);
        Path = System.IO.Path.Combine(folder, prefix + Guid.NewGuid().ToString("N"));
        return File.OpenHandle(Path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
    }

    public void Dispose()
    {
        lock (access)
        {
            isDisposed = true;
            handle?.Dispose();
            if (Path != "") WholeFile.TryDelete(Path);
        }
    }
}
