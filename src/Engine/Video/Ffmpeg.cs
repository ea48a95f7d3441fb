using System.ComponentModel;
using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>
/// The one outside program that the engine runs. Arguments are handed over one by one, never through a shell. It writes
/// into a pipe that ends with us: even when we are killed, it does not go on.
/// </summary>
static class Ffmpeg
{
    const string NetworkOnly = "http,https,httpproxy,tcp,tls,crypto";

    /// <exception cref="MissingProgramException"/>
    public static Process Start(string program, IEnumerable<string> arguments)
    {
        string? file = VideoPlayer.ProgramFolder == "" ? Programs.Find(program) : Path.Combine(VideoPlayer.ProgramFolder, program);
        if (file is null) throw new MissingProgramException(program);
        var start = new ProcessStartInfo(file, ["-v", "error", .. arguments])
        {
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

    /// <summary>What to read. A page or a list from the network must not lead to files of this computer, nor the other way.</summary>
    public static string[] Input(string address)
    {
        if (!address.Contains("://", StringComparison.Ordinal)) return FileInput(address);
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) throw new IOException($"\"{address}\" is no address");
        return uri.Scheme switch
        {
            "file" => FileInput(uri.LocalPath),
            "http" or "https" => ["-protocol_whitelist", NetworkOnly, "-rw_timeout", "15000000", "-i", uri.AbsoluteUri],
            _ => throw new IOException($"Videos come from files, http and https, not from \"{uri.Scheme}\""),
        };
    }

    static string[] FileInput(string path)
    {
        if (!File.Exists(path)) throw new FileNotFoundException($"There is no file \"{path}\"");
        return ["-protocol_whitelist", "file", "-i", "file:" + Path.GetFullPath(path)];
    }

    public static void End(Process process)
    {
        try
        {
            process.Kill();
        }
        catch (InvalidOperationException)
        {
            // It ended by itself.
        }
        process.Dispose();
    }
}
