/*
 * Probes a video source and turns the JSON answer into the size, rate and frame count that
 * decoding and playback share. Read blocks, so VideoPlayer runs it in a background task and posts
 * the record to the main thread. VideoFrames then scales its pictures to this Width and Height,
 * while FrameAt turns the sound's position into a frame.
 */
using System.Globalization;

namespace Quendrix.Engine;

/// <summary>A video's measures, as it is shown: turned upright, and no larger than a screen needs.</summary>
sealed record VideoInfo(VideoSource Source, int Width, int Height, double FrameRate, int FrameCount, bool HasSound)
{
    const int LongestSide = 1280;
    const double HighestRate = 60;

    public double Duration => FrameCount / FrameRate;
    public bool IsFromServer => Source.Download is not null;

    /// <summary>
    /// The small addition keeps a time computed as frame / FrameRate from truncating to the frame
    /// before.
    /// </summary>
    public int FrameAt(double seconds) => Math.Clamp((int)(seconds * FrameRate + 1e-4), 0, FrameCount - 1);

    /// <summary>Asks the file or the server; throws a message for people.</summary>
    public static VideoInfo Read(VideoSource source)
    {
        source.WaitForIndex();
        using var process = source.Probe("-of", "json", "-show_entries",
            "format=duration:stream=codec_type,width,height,sample_aspect_ratio,avg_frame_rate,r_frame_rate,duration:stream_side_data=rotation");
        // Read alongside the output: a full error pipe would otherwise block the program, and us
        // with it.
        var error = process.StandardError.ReadToEndAsync();
        Json.TryParse(process.StandardOutput.ReadToEnd(), out var json);

        var streams = json["streams"].Items;
        if (streams.FirstOrDefault(s => s["codec_type"].AsText() == "video") is not { } video)
            throw new IOException(error.Result.Trim() is { Length: > 0 } reason ? reason : "There are no moving pictures in it");
        // Makes pixels square: 720 wide at 16:15 becomes 768.
        double width = video["width"].AsInt() * Ratio(video["sample_aspect_ratio"].AsText(), 1), height = video["height"].AsInt();
        // Quarter turns swap the sides; 180 degrees does not.
        if (video["side_data_list"].Items.Any(d => d["rotation"].AsInt() % 180 != 0)) (width, height) = (height, width);
        var rate = Math.Min(HighestRate, Ratio(video["avg_frame_rate"].AsText(), Ratio(video["r_frame_rate"].AsText(), 25)));
        var seconds = Number(video["duration"].AsText()) is > 0 and var own ? own : Number(json["format"]["duration"].AsText());
        if (width < 1 || height < 1 || seconds <= 0) throw new IOException("Its size or length is unknown");

        // Only shrinks: 1920x1080 becomes 1280x720.
        var scale = Math.Min(1, LongestSide / Math.Max(width, height));
        return new VideoInfo(source, Whole(width * scale), Whole(height * scale), rate, Whole(seconds * rate),
            streams.Any(s => s["codec_type"].AsText() == "audio"));
    }

    /// <summary>
    /// At least 1, so the upper bound in FrameAt never drops below 0.
    /// </summary>
    static int Whole(double value) => Math.Max(1, (int)Math.Round(value));

    /// <summary>"30000/1001" or "4:3"; the fallback for what is no number.</summary>
    static double Ratio(string text, double fallback)
    {
        var parts = text.Split('/', ':');
        // "0/0" gives NaN, which ends in the fallback.
        var value = parts.Length == 2 ? Number(parts[0]) / Number(parts[1]) : 0;
        return double.IsFinite(value) && value > 0 ? value : fallback;
    }

    static double Number(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
