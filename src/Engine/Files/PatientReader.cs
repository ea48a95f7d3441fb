using System.Diagnostics;
using System.Threading;

namespace Quendrix.Engine;

/// <summary>
/// Reads files that other programs use too, from disks that may fail. A backup, a sync or a virus scan may hold one for a moment, and a
/// network may be away: then it tries again, for half a second in all within ten, since the game stands still meanwhile.
/// </summary>
sealed class PatientReader
{
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(0.5), rest = TimeSpan.FromSeconds(10), betweenTries = TimeSpan.FromMilliseconds(10);

    readonly Lock waiting = new();
    TimeSpan waited;
    long lastWait;

    /// <exception cref="IOException">Also when the file is still held: <see cref="FileResult.IsHeld"/> tells.</exception>
    public byte[] ReadBytes(string file)
    {
        while (true)
            try
            {
                using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
                if (stream.Length > Array.MaxLength) throw new IOException("The file is too long");
                var content = new byte[stream.Length];
                stream.ReadExactly(content);
                return content;
            }
            catch (Exception e) when (FileResult.IsExpected(e) && FileResult.From(e).Problem != FileProblem.Missing)
            {
                if (!Wait()) throw;
            }
    }

    /// <summary>UTF-8; other encodings by their byte order mark.</summary>
    public string ReadText(string file) => new StreamReader(new MemoryStream(ReadBytes(file))).ReadToEnd();

    /// <summary>False when it has waited long enough.</summary>
    bool Wait()
    {
        lock (waiting)
        {
            long start = Stopwatch.GetTimestamp();
            if (Stopwatch.GetElapsedTime(lastWait, start) > rest) waited = TimeSpan.Zero;
            if (waited >= longestWait) return false;
            Thread.Sleep(betweenTries);
            lastWait = Stopwatch.GetTimestamp();
            waited += Stopwatch.GetElapsedTime(start, lastWait);
            return true;
        }
    }
}
