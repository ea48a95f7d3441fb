using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Reads files that other programs use too, from disks that may fail. A backup, a sync or a virus scan may hold one for a moment, and a
/// network may be away: then it tries again, for half a second in all within ten, since the game stands still meanwhile.
/// </summary>
/// <param name="isBesideFrames">
/// It reads at the start, at the end, and beside the frames between: no frame waits for it, so files that the disk took long to refuse need no rest.
/// </param>
sealed class PatientReader(bool isBesideFrames = false)
{
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(0.5), rest = TimeSpan.FromSeconds(10), betweenTries = TimeSpan.FromMilliseconds(10);

    /// <summary>
    /// Those that could not be read when it was tried last. Every save may try them, so they are no longer waited for. A disk may take a
    /// minute to refuse one: that rests ten times as long, at least for a minute, or until it was written anew.
    /// </summary>
    readonly ConcurrentDictionary<string, (DateTime LastWrite, long RestsUntil)> unread = new();

    readonly Lock waiting = new();
    TimeSpan waited;
    long lastWait;

    public bool IsUnread(string file) => unread.ContainsKey(file);

    /// <exception cref="IOException">Also when another program still holds the file.</exception>
    public byte[] ReadBytes(string file)
    {
        bool waits = !unread.TryGetValue(file, out var last);
        if (!isBesideFrames && Environment.TickCount64 < last.RestsUntil && last.LastWrite == File.GetLastWriteTimeUtc(file))
            throw new IOException("The disk took too long to refuse it");
        while (true)
        {
            long start = Stopwatch.GetTimestamp();
            try
            {
                using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
                if (stream.Length > Array.MaxLength) throw new IOException("The file is too long");
                var content = new byte[stream.Length];
                stream.ReadExactly(content);
                unread.TryRemove(file, out _);
                return content;
            }
            catch (Exception e) when (FileResult.IsExpected(e) && FileResult.From(e).Problem != FileProblem.Missing)
            {
                if (waits && Wait(start)) continue;
                unread[file] = default;
                var took = Stopwatch.GetElapsedTime(start);
                long rests = Math.Max(60_000, 10 * (long)took.TotalMilliseconds);
                if (took >= longestWait) unread[file] = (File.GetLastWriteTimeUtc(file), Environment.TickCount64 + rests);
                throw;
            }
        }
    }

    /// <summary>UTF-8; other encodings by their byte order mark.</summary>
    public string ReadText(string file) => new StreamReader(new MemoryStream(ReadBytes(file))).ReadToEnd();

    /// <summary>False when it has waited long enough.</summary>
    /// <param name="start">Of the last try, whose time counts too.</param>
    bool Wait(long start)
    {
        lock (waiting)
        {
            if (Stopwatch.GetElapsedTime(lastWait, start) > rest) waited = TimeSpan.Zero;
            if (waited + Stopwatch.GetElapsedTime(start) >= longestWait) return false;
            Thread.Sleep(betweenTries);
            lastWait = Stopwatch.GetTimestamp();
            waited += Stopwatch.GetElapsedTime(start, lastWait);
            return true;
        }
    }
}
