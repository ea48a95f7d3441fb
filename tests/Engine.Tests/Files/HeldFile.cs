using System.Threading;

namespace Quendrix.Testing;

/// <summary>Holds a file as a backup or a virus scanner does, so that nobody else can read it.</summary>
static class HeldFile
{
    const int MostTries = 1000;

    /// <summary>Another test may be starting a program just now, which has the file open for a moment.</summary>
    public static FileStream Open(string file)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                return File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (tries < MostTries)
            {
                Thread.Sleep(5);
            }
        }
    }
}
