using System.Buffers.Binary;
using System.Diagnostics;
using System.Threading;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Engine.Tests;

/// <summary>The sample has twenty frames in two seconds, each ten steps of grey brighter than the one before.</summary>
public class VideoPlayerTests : SceneTest
{
    readonly VideoPlayer player;
    readonly List<string> events = [];

    public VideoPlayerTests()
    {
        player = new SceneObject("screen").Add<VideoPlayer>();
        player.Address = PathOf("greys.mp4");
        player.Prepared += () => events.Add("prepared");
        player.SeekCompleted += () => events.Add($"seek {player.Frame}");
        player.Ended += () => events.Add("ended");
        player.Failed += text => events.Add(text);
    }

    static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "Video", "Samples", file);

    static void NeedsFfmpeg()
    {
        var folders = Environment.GetEnvironmentVariable("PATH")!.Split(Path.PathSeparator);
        var name = OperatingSystem.IsWindows() ? "ffmpeg.exe" : "ffmpeg";
        Assert.SkipUnless(folders.Any(f => File.Exists(Path.Combine(f, name))), "ffmpeg is not installed");
    }

    void FramesWhileBusy()
    {
        var watch = Stopwatch.StartNew();
        do
        {
            Thread.Sleep(2);
            Frames(1);
            Assert.True(watch.Elapsed.TotalSeconds < 20, "The video does not come");
        }
        while (BackgroundWork.IsPending);
    }

    int SeenFrame()
    {
        using var png = SkiaSharp.SKBitmap.Decode(player.Texture!.ToPng());
        return (int)Math.Round(png.GetPixel(30, 20).Red / 11.64);
    }

    [Fact]
    public void It_prepares_plays_with_its_sound_and_ends()
    {
        NeedsFfmpeg();
        player.Prepare();
        Assert.False(player.IsPrepared);
        FramesWhileBusy();
        Assert.Equal(["prepared"], events);
        Assert.Equal((64, 36, 20, 10f, 2f), (player.Width, player.Height, player.FrameCount, player.FrameRate, player.Duration));
        Assert.Equal((0, 0), (player.Frame, SeenFrame()));

        var seen = new List<int>();
        player.FrameShown += seen.Add;
        player.Play();
        Frames(65);
        Assert.Equal((10, 10), (player.Frame, SeenFrame()));
        var sound = new float[Mixer.LatestLength];
        Sound.Mixer.CopyLatest(sound);
        Assert.InRange(Samples.Pitch(sound), 350, 450);

        player.Pause();
        Frames(30);
        Assert.Equal(10, player.Frame);
        player.Play();
        Frames(70);
        Assert.Equal(["prepared", "ended"], events);
        Assert.Equal((false, 19), (player.IsPlaying, SeenFrame()));
        Assert.Equal(Enumerable.Range(1, 19), seen);

        player.Play();
        FramesWhileBusy();
        Assert.InRange(SeenFrame(), 0, 1);
    }

    [Fact]
    public void It_seeks_to_the_very_frame_and_steps()
    {
        NeedsFfmpeg();
        player.Address = PathOf("silent.mp4");
        player.Prepare();
        FramesWhileBusy();
        foreach (var frame in new[] { 13, 19 })
        {
            player.Frame = frame;
            Assert.True(player.IsSeeking);
            FramesWhileBusy();
            Assert.Equal((frame, frame), (player.Frame, SeenFrame()));
        }
        Assert.Equal(["prepared", "seek 13", "seek 19"], events);

        player.Frame = 6;
        FramesWhileBusy();
        player.Step();
        FramesWhileBusy();
        player.Step();
        FramesWhileBusy();
        Assert.Equal((8, false), (SeenFrame(), player.IsPlaying));
        player.Play();
        Frames(32);
        Assert.Equal(13, SeenFrame());
    }

    [Fact]
    public void A_loop_begins_again()
    {
        NeedsFfmpeg();
        player.Loop = true;
        player.Play();
        FramesWhileBusy();
        Frames(60 * 5);
        Assert.True(player.IsPlaying);
        Assert.InRange(SeenFrame(), 9, 11);
        Assert.Equal(["prepared"], events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_servers_video_begins_while_it_arrives_unless_its_index_is_at_its_end(bool isIndexFirst)
    {
        NeedsFfmpeg();
        using var temp = new TempFolder();
        using var server = new ContentServer(temp.Path);
        // Pictures so large that the second one no longer fits into what ffmpeg keeps of a pipe.
        using (var making = Process.Start("ffmpeg", ["-v", "error", "-f", "lavfi", "-i", "nullsrc=s=640x360:r=10:d=2,geq=random(1)*255:128:128",
            "-c:v", "mpeg4", "-q:v", "1", "-g", "1", "-movflags", isIndexFirst ? "+faststart" : "0", temp.File("film.mp4")])) making.WaitForExit();
        server.Fail("*", Trouble.Slow);
        string? file = null;
        player.Arrived += where => file = where;
        player.Address = server.Url("/film.mp4");
        player.Prepare();
        for (var watch = Stopwatch.StartNew(); !player.IsPrepared; Frames(1))
        {
            Thread.Sleep(2);
            Assert.True(watch.Elapsed.TotalSeconds < 20, "The video does not come");
        }
        Assert.Equal((0, 20, isIndexFirst), (player.Frame, player.FrameCount, file is null));

        player.Frame = 17;
        FramesWhileBusy();
        Assert.Equal(["prepared", "seek 17"], events);
        player.Play();
        Frames(30);
        Assert.Equal(["prepared", "seek 17", "ended"], events);
        Assert.True(File.Exists(file));
        player.Object.Destroy();
        Frames(1);
        Assert.False(File.Exists(file));
    }

    [Fact]
    public void What_cannot_be_played_gives_one_text()
    {
        NeedsFfmpeg();
        foreach (var address in new[]
                 {
                     PathOf("none.mp4"), PathOf("too-large.mp4"), typeof(VideoPlayer).Assembly.Location, "concat:/etc/passwd",
                     "rtsp://example.org/x", "http://127.0.0.1:9/x.mp4",
                 })
        {
            events.Clear();
            player.Address = address;
            player.Play();
            FramesWhileBusy();
            Assert.True(Assert.Single(events).Length > 10);
            Assert.False(player.IsPlaying);
        }
    }

    [Fact]
    public void A_small_film_that_claims_millions_of_pictures_ends_soon()
    {
        NeedsFfmpeg();
        var film = File.ReadAllBytes(PathOf("greys.mp4"));
        Write("stts", 8, 20_000_000);
        Write("stsc", 12, 20_000_000);
        Write("stsz", 4, 1, 20_000_000);
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(file, film);
            player.Address = file;
            player.Play();
            FramesWhileBusy();
            Assert.Single(events);
        }
        finally
        {
            File.Delete(file);
        }

        void Write(string table, int at, params int[] values)
        {
            at += film.AsSpan().IndexOf(System.Text.Encoding.ASCII.GetBytes(table)) + 4;
            foreach (var (i, value) in values.Index()) BinaryPrimitives.WriteInt32BigEndian(film.AsSpan(at + 4 * i), value);
        }
    }

    [Fact]
    public void Without_the_program_it_says_so()
    {
        VideoPlayer.ProgramFolder = "/nowhere";
        try
        {
            player.Play();
            FramesWhileBusy();
            Assert.Contains("not installed", Assert.Single(events));
            Assert.True(player.LacksProgram);
        }
        finally
        {
            VideoPlayer.ProgramFolder = "";
        }
    }

    [Fact]
    public void Its_program_ends_with_it()
    {
        NeedsFfmpeg();
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux tells whose process it is");
        player.Play();
        FramesWhileBusy();
        Assert.NotEmpty(OwnPrograms());
        player.Object.Destroy();
        Frames(1);
        Assert.True(SpinWait.SpinUntil(() => !OwnPrograms().Any(), 3000));
    }

    static IEnumerable<string> OwnPrograms() =>
        from folder in Directory.GetDirectories("/proc", "*")
        where File.Exists(folder + "/stat") && char.IsDigit(Path.GetFileName(folder)[0])
        select ReadAll(folder + "/stat") into stat
        where stat.Contains("(ffmpeg) ") && stat.Split(") ")[1].Split(' ')[1] == $"{Environment.ProcessId}" && !stat.Contains(") Z ")
        select stat;

    static string ReadAll(string file)
    {
        try { return File.ReadAllText(file); }
        catch (IOException) { return ""; }
    }
}
