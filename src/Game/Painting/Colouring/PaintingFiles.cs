using System.Collections.Concurrent;
using System.Threading;

namespace Quendrix.Painting;

/// <summary>
/// Writes paintings as PNG files beside the frames, in the order in which they were handed in, and reads them back. A painting
/// for which the disk has no room stays in memory: it is read from there, and written with a later save.
/// </summary>
public static class PaintingFiles
{
    /// <summary>Older versions wrapped the PNG in a header of this length.</summary>
    const int WrapperLength = 27;

    static readonly ConcurrentQueue<Action> waiting = new();
    static readonly Lock writing = new();
    static readonly Dictionary<string, byte[]> unsaved = [];

    /// <param name="painting">A copy of the canvas. The texture lets go of its pixels when they are written.</param>
    /// <param name="done">Told on the writing thread whether <see cref="Read"/> finds the painting from now on.</param>
    public static void Write(string path, Texture painting, Action<bool> done)
    {
        waiting.Enqueue(() =>
        {
            bool isKept = false;
            try
            {
                Save(path, painting.ToFlatPng());
                isKept = true;
            }
            finally
            {
                painting.TakePixels();
                done(isKept);
            }
        });
        Aside.Do(Flush);
    }

    static void Save(string path, byte[] png)
    {
        if (Storage.WriteBytes(path, png) is { Problem: not FileProblem.None and var problem })
        {
            unsaved[path] = png;
            MainThread.Post(() => ResultFolder.OnSaveFailed?.Invoke(problem));
        }
        else unsaved.Remove(path);
    }

    /// <summary>Returns when everything that was handed in is written, as far as there is room.</summary>
    public static void Flush()
    {
        lock (writing)
        {
            foreach (var (path, png) in unsaved.ToArray())
                if (Storage.WriteBytes(path, png)) unsaved.Remove(path);
            while (waiting.TryDequeue(out var write)) write();
        }
    }

    public static bool IsAnyUnsaved => unsaved.Count > 0;

    /// <summary>Writes the paintings that the full disk refused. Called after each save of a result.</summary>
    public static void TryAgain()
    {
        if (IsAnyUnsaved) Aside.Do(Flush);
    }

    /// <summary>Null when there is no such file, or it is damaged: then it is set aside. Works on any thread.</summary>
    /// <param name="isHeld">It is still there: another program uses it just now, or the disk fails.</param>
    public static Texture? Read(string path, out bool isHeld)
    {
        isHeld = false;
        Flush();
        byte[]? kept;
        lock (writing) kept = unsaved.GetValueOrDefault(path);
        if ((kept ?? Storage.ReadBytes(path, out isHeld)) is { Length: > WrapperLength + 4 } file)
        {
            if (file.AsSpan(WrapperLength + 1).StartsWith("PNG"u8)) file = file[WrapperLength..];
            if (Texture.Decode(file, path, keepPixels: true) is { HasFailed: false } painting) return painting;
        }
        isHeld = isHeld || !Installation.Data.SetAside(path);
        return null;
    }
}
