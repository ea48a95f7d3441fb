using System.Diagnostics;

namespace Quendrix.Tests;

/// <summary>A real disk of one megabyte. Only an administrator of a Linux machine can make one: the test is skipped elsewhere.</summary>
sealed class SmallDisk : IDisposable
{
    public const int Size = 1 << 20;

    public SmallDisk()
    {
        if (Run("mount", "-t", "tmpfs", "-o", $"size={Size}", "tmpfs", Folder)) return;
        Directory.Delete(Folder);
        Assert.Skip("needs the right to mount a disk");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("quendrix-disk-").FullName;

    public void MakeReadOnly() => Assert.True(Run("mount", "-o", "remount,ro", Folder));

    /// <summary>Somebody cleaned up.</summary>
    public void MakeRoom() => Assert.True(Run("mount", "-o", $"remount,size={Size * 1000}", Folder));

    public void Dispose()
    {
        Installation.Close();
        // At once, even if the game is still reading a file in the background.
        Run("umount", "--lazy", Folder);
        Directory.Delete(Folder);
    }

    static bool Run(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
            process.StandardError.ReadToEnd();
            process.WaitForExit();
            return process.ExitCode == 0;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return false;
        }
    }
}
