using System.Threading.Tasks;

namespace Quendrix.Engine;

/// <summary>
/// Writes a file whole or not at all: into a new file beside it, which then takes its name. A program that is killed in
/// between leaves the old content.
/// </summary>
static class WholeFile
{
    /// <summary>The end of the name while a file is being written. What a kill leaves behind is removed next time.</summary>
    public const string Unfinished = ".new~";

    const UnixFileMode OwnerFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    // Two writers of one file must take turns, since they share the unfinished one.
    static readonly object[] turns = MakeTurns();

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(3);
    static Task lastSecured = Task.CompletedTask;

    /// <param name="toDisk">Survives a power cut too. Costs some milliseconds: leave it out for what can be fetched again.</param>
    public static void Write(string file, ReadOnlySpan<byte> content, bool toDisk = true, bool ownerOnly = false)
    {
        var unfinished = file + Unfinished;
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 0 };
        if (ownerOnly && !OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerFile;
        lock (turns[(uint)file.GetHashCode() % turns.Length])
        {
            try
            {
                // Never written into: it could be a link to any other file.
                File.Delete(unfinished);
                using (var stream = new FileStream(unfinished, options))
                {
                    stream.Write(content);
                    if (toDisk) stream.Flush(flushToDisk: true);
                }
                File.Move(unfinished, file, overwrite: true);
            }
            catch
            {
                TryDelete(unfinished);
                throw;
            }
        }
    }

    /// <summary>
    /// Brings a file that was written a moment ago to the disk, so that it survives a power cut too. That may take a tenth
    /// of a second: it happens beside the frames, one file after the other.
    /// </summary>
    public static void SecureSoon(string file)
    {
        lock (turns) lastSecured = lastSecured.ContinueWith(_ => Secure(file), TaskScheduler.Default);
    }

    /// <summary>Before the program ends: what was asked for must not end with it.</summary>
    public static void WaitUntilSecured()
    {
        lock (turns) lastSecured.Wait(longestWait);
    }

    static void Secure(string file)
    {
        try
        {
            using var handle = File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            RandomAccess.FlushToDisk(handle);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            // The file was deleted in the meantime, or is written anew.
        }
    }

    public static void TryDelete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (FileResult.IsExpected(e))
        {
            // The first error is the one that counts.
        }
    }

    static object[] MakeTurns()
    {
        var made = new object[64];
        for (var i = 0; i < made.Length; i++) made[i] = new();
        return made;
    }
}
