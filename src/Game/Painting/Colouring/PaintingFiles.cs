using System.Collections.Concurrent;
using System.Threading;

namespace Quendrix.Painting;

/// <summary>Writes paintings as PNG files beside the frames, in the order in which they were handed in, and reads them back.</summary>
public static class PaintingFiles
{
    /// <summary>Older versions wrapped the PNG in a header of this length.</summary>
    const int WrapperLength = 27;

    static readonly ConcurrentQueue<Action> waiting = new();
    static readonly Lock writing = new();

    /// <param name="painting">A copy of the canvas. The texture lets go of its pixels when they are written.</param>
    /// <param name="done">Told on the writing thread whether the file is on the disk.</param>
    public static void Write(string path, Texture painting, Action<bool> done)
    {
        waiting.Enqueue(() =>
        {
            bool isWritten = false;
            try
            {
                isWritten = Storage.WriteBytes(path, painting.ToFlatPng());
            }
            finally
            {
                painting.TakePixels();
                done(isWritten);
            }
        });
        Aside.Do(Flush);
    }

    /// <summary>Returns when everything that was handed in is written.</summary>
    public static void Flush()
    {
        lock (writing)
            while (waiting.TryDequeue(out var write)) write();
    }

    /// <summary>Null when there is no such file, or it is no picture. Works on any thread.</summary>
    public static Texture? Read(string path)
    {
        Flush();
        if (Storage.ReadBytes(path) is not { Length: > WrapperLength + 4 } file) return null;
        if (file.AsSpan(WrapperLength + 1).StartsWith("PNG"u8)) file = file[WrapperLength..];
        return Texture.Decode(file, path, keepPixels: true) is { HasFailed: false } painting ? painting : null;
    }
}
