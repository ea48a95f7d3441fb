using System.Buffers.Binary;
using System.Diagnostics;
using System.Globalization;
using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Engine;

/// <summary>
/// What a video is read from: a file, or a server's answer that still arrives in one. ffmpeg never gets a web address: it
/// checks no certificate, and would follow whatever a stranger on the way answers.
/// </summary>
sealed class VideoSource : IDisposable
{
    const long LargestVideo = 512 << 20;

    /// <summary>In pixels, as large as displays are. A few forged bytes can stand for a picture that fills the memory.</summary>
    const int LargestPicture = 4096 * 2304;

    /// <summary>In bytes, of what is reserved at once: room for the largest picture. A small file can claim millions of pictures.</summary>
    const int LargestBlock = 64 << 20;

    /// <summary>ffmpeg opens video files only. Play lists could name further files or addresses.</summary>
    static readonly string[] onlyVideos =
    [
        "-protocol_whitelist", "file,pipe", "-format_whitelist", "mov,mp4,m4a,3gp,3g2,mj2", "-max_pixels", $"{LargestPicture}",
        "-max_alloc", $"{LargestBlock}",
    ];

    readonly string address;
    readonly GrowingFile? arriving;

    public VideoSource(string address)
    {
        this.address = address;
        if (!address.StartsWith("http:", StringComparison.Ordinal) && !address.StartsWith("https:", StringComparison.Ordinal)) return;
        arriving = new();
        Download = WebRequest.GetToFile(address, arriving, LargestVideo);
    }

    /// <summary>Null for a file.</summary>
    public WebRequest? Download { get; }

    public bool IsArriving => arriving is { IsComplete: false };

    /// <summary>Null while the video still arrives, and when it did not arrive whole.</summary>
    public string? File => arriving is null ? LocalFile() : arriving is { IsComplete: true, HasFailed: false } ? arriving.Path : null;

    /// <summary>Waits until a video from a server can be played: from its beginning on, or when it is whole.</summary>
    /// <exception cref="IOException">It doesn't arrive.</exception>
    public void WaitForIndex()
    {
        if (Download is null || HasIndexFirst()) return;
        arriving!.WaitUntilComplete();
        // The download's error is set before the bytes end.
        if (Download.Error is { } why) throw new IOException(why);
    }

    public Process Probe(params IEnumerable<string> questions) => Start("ffprobe", [], questions);

    /// <param name="from">In seconds.</param>
    /// <param name="output">What to make of it.</param>
    public Process Decode(double from, params IEnumerable<string> output) =>
        Start("ffmpeg", ["-nostdin", "-ss", from.ToString("0.######", CultureInfo.InvariantCulture)], output);

    Process Start(string program, string[] before, IEnumerable<string> after)
    {
        if (File is { } file) return Ffmpeg.Start(program, [.. before, .. onlyVideos, "-i", "file:" + file, .. after]);
        // ffmpeg can't go back in a pipe, so that it must not look ahead before it goes to the place to begin.
        string[] pipe = before is [] ? [] : ["-nofind_stream_info"];
        var process = Ffmpeg.Start(program, [.. before, .. pipe, .. onlyVideos, "-i", "pipe:0", .. after], takesInput: true);
        var input = process.StandardInput.BaseStream;
        Task.Factory.StartNew(() => Feed(input), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        return process;
    }

    void Feed(Stream input)
    {
        try
        {
            using (input)
            using (var bytes = arriving!.OpenRead(waits: true)) bytes.CopyTo(input);
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException)
        {
            // The program has ended, or the video was closed.
        }
    }

    /// <summary>Reads the kinds and lengths of an MP4's parts until the pictures begin. Some have their index behind them.</summary>
    bool HasIndexFirst()
    {
        using var bytes = arriving!.OpenRead(waits: true);
        var head = new byte[16];
        for (var hasIndex = false; bytes.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length;)
        {
            var kind = head.AsSpan(4, 4);
            if (kind.SequenceEqual("mdat"u8)) return hasIndex;
            // In one made of fragments the length is behind them, too.
            if (kind.SequenceEqual("moof"u8)) return false;
            hasIndex |= kind.SequenceEqual("moov"u8);
            long length = BinaryPrimitives.ReadUInt32BigEndian(head);
            if (length == 1) length = BinaryPrimitives.ReadInt64BigEndian(head.AsSpan(8));
            if (length is < 8 or > LargestVideo) return false;
            bytes.Position += length - head.Length;
        }
        return false;
    }

    string LocalFile()
    {
        var path = address;
        if (address.Contains("://", StringComparison.Ordinal))
        {
            if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) throw new IOException($"\"{address}\" is no address");
            if (!uri.IsFile) throw new IOException($"Videos come from files, http and https, not from \"{uri.Scheme}\"");
            path = uri.LocalPath;
        }
        return System.IO.File.Exists(path) ? Path.GetFullPath(path) : throw new FileNotFoundException($"There is no file \"{path}\"");
    }

    public void Dispose() => Download?.Dispose();
}
