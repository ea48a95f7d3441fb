using System.ComponentModel;
using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>
/// The one outside program that the engine runs. Arguments are handed over one by one, never through a shell. It writes
/// into a pipe that ends with us: even when we are killed, it does not go on.
/// </summary>
static class Ffmpeg
{
    /// <param name="takesInput">Reads the video from its standard input.</param>
    /// <exception cref="MissingProgramException"/>
    public static Process Start(string program, IEnumerable<string> arguments, bool takesInput = false)
    {
        string? file = VideoPlayer.ProgramFolder == "" ? Programs.Find(program) : Path.Combine(VideoPlayer.ProgramFolder, program);
        if (file is null) throw new MissingProgramException(program);
        var start = new ProcessStartInfo(file, ["-v", "error", .. arguments])
        {
            RedirectStandardInput = takesInput,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
        };
        try
        {
            return Process.Start(start)!;
        }
        catch (Win32Exception)
        {
            throw new MissingProgramException(program);
        }
    }

    public static void End(Process process)
    {
        try
        {
            process.Kill();
        }
        catch (InvalidOperationException)
        {
            // The program ended by itself.
        }
        process.Dispose();
    }
}
