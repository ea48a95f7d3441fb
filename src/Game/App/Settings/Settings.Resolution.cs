using System.Diagnostics;
using System.Globalization;

namespace Quendrix;

/// <summary>
/// The width of the pictures that this computer asks for. A large display gets large ones, and where memory, room on the disk or speed
/// is short, they are one step smaller.
/// </summary>
public static partial class Settings
{
    /// <summary>Of what ships with the game. Without a display, as in tests, there is nothing to choose by.</summary>
    public const int UsualWidth = 1024;

    /// <summary>A display that is so much wider than a picture still shows it sharp enough.</summary>
    const float Stretch = 1.18f;

    const long RoomUnit = 8 << 20, LeastRoom = 32 << 20, UnknownRoom = 256 << 20;

    /// <summary>In milliseconds. After so much time no further round is begun: a slow card must not hold up the start.</summary>
    const float LongestMeasuring = 25;

    static string bestResolution = "";

    /// <summary>What a computer needs for pictures of a width: more than these megabytes of memory, so many units of room, and the speed.</summary>
    readonly record struct Resolution(int Width, int Memory, int Room, float SlowestUpload);

    static Resolution[] Resolutions =>
    [
        new(320, 250, 1, 3000), new(480, 280, 2, 1000), new(640, 350, 3, 800), new(768, 380, 4, Features.minGpuSpeedFor768),
        new(1024, 440, 5, Features.minGpuSpeedFor1536), new(1536, 580, 5, Features.minGpuSpeedFor1536),
    ];

    /// <summary>The chosen width. What lacks it comes in another one: see <see cref="ResolutionOf"/>.</summary>
    public static string BestResolution => SetBestResolution();

    // The best times measured so far, in milliseconds; -1 before the first.
    public static float minGpuSetPixelsDelay
    {
        get => Store.GetFloat("minGpuSetPixelsDelay", -1);
        set => Store.SetFloat("minGpuSetPixelsDelay", value);
    }
    public static float minGpuReadPixelsDelay
    {
        get => Store.GetFloat("minGpuReadPixelsDelay", -1);
        set => Store.SetFloat("minGpuReadPixelsDelay", value);
    }

    /// <summary>Taking a picture of the screen would be felt.</summary>
    public static bool isSlowGPU4ReadPixels => minGpuReadPixelsDelay > Features.minGpuSpeedForReadPixels;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Called once in each run, when the first picture is on the screen.</summary>
    public static void StartGPUSpeedEstimation()
    {
        SetBestResolution();
        QuendrixController.mainScript.StartSequence(CanDoTransitionWithReadPixels());
    }

    /// <summary>Chooses at the first call, for the whole run.</summary>
    public static string SetBestResolution()
    {
        if (bestResolution != "") return bestResolution;
        int width = Installation.Settings.PictureWidth ?? (Host.Current?.DisplayWidth is > 0 and var display ? WidthFor(display) : UsualWidth);
        return bestResolution = Number(width);
    }

    static int WidthFor(int displayWidth)
    {
        long free = Storage.FreeSpace;
        int memory = MemoryMegabytes, width = WidthFor(displayWidth, memory, free, MeasureUpload());
        Log.Info($"*** Screen width:{displayWidth} selected Res:{width} ***\n"
            + $"*** ramAvailable:{memory} gpuRamAvailable:{Host.Current!.GraphicsCard.Megabytes} diskAv:{free >> 20}");
        return width;
    }

    internal static int WidthFor(int displayWidth, int memory, long free, float upload)
    {
        if (free < 0) free = UnknownRoom;
        var all = Resolutions;
        int i = Array.FindIndex(all, each => each.Width * Stretch >= displayWidth);
        if (i < 0) i = all.Length - 1;
        bool isShort = memory <= all[i].Memory || free < all[i].Room * RoomUnit + LeastRoom || upload > all[i].SlowestUpload;
        return all[isShort ? Math.Max(0, i - 1) : i].Width;
    }

    /// <summary>In milliseconds, for 1024 × 1024 pixels; 0 without a graphics card.</summary>
    static float MeasureUpload()
    {
        // A quarter of them tells as much.
        const int whole = 1024, part = whole / 2;
        float stored = minGpuSetPixelsDelay, best = stored > 0 ? stored : 777;
        long start = Stopwatch.GetTimestamp();
        for (int rounds = stored > 0 ? 2 : 7; rounds > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < LongestMeasuring; rounds--)
        {
            if (Host.Current!.TimeUpload(part) is not { } time) return 0;
            best = Math.Min(best, time * whole * whole / (part * part));
        }
        if (stored >= 0 && best >= stored) return best;
        Dbg.LogGreen(FormattableString.Invariant($"Updating GPU min write delay of {whole}x{whole} texture to {best}ms from {stored}ms"));
        return minGpuSetPixelsDelay = best;
    }

    /// <summary>Measures how long it takes to make a texture of the screen, once the game has started.</summary>
    /// <param name="size">In real pixels; a third of the screen's width and height when it is missing.</param>
    public static IEnumerator<Wait> CanDoTransitionWithReadPixels(Vec2 size = default)
    {
        if (size == Vec2.Zero) size = new Vec2(Screen.Width, Screen.Height) * Screen.Density / 3;
        while (!QuendrixController.mainScript.didMainStartCompleted) yield return Wait.Seconds(0.2f);
        float stored = minGpuReadPixelsDelay, best = stored > 0 ? stored : 1000;
        for (int rounds = stored > 0 ? 1 : 3; rounds > 0; rounds--)
        {
            yield return Wait.EndOfFrame;
            if (Host.Current?.TimeCopy((int)size.X, (int)size.Y) is not { } time) yield break;
            if (time > 0) best = Math.Min(best, time);
        }
        if (stored >= 0 && best >= stored) yield break;
        Dbg.LogGreen(FormattableString.Invariant(
            $"Updating GPU min read delay of ({(int)size.X}, {(int)size.Y}) ReadPixels to {best}ms from {stored}ms"));
        minGpuReadPixelsDelay = best;
    }

    /// <summary>
    /// In which width to take pictures that don't come in all: the one that is on the device, or else the chosen one, the next larger one or
    /// the next smaller one.
    /// </summary>
    /// <param name="byWidth">Its members are named like the widths.</param>
    /// <param name="onDevice">How many pictures of a width are there, and how new they are. The most count, and of as many the newest.</param>
    public static string ResolutionOf(Json byWidth, Func<string, (int Count, DateTime Newest)> onDevice)
    {
        int best = int.Parse(BestResolution, CultureInfo.InvariantCulture);
        string[] widths = [.. from width in byWidth.Members.Select(member => member.Key)
                              let difference = (int.TryParse(width, CultureInfo.InvariantCulture, out int pixels) ? pixels : 0) - best
                              orderby difference < 0, Math.Abs(difference)
                              select width];
        return widths.Length < 2 ? widths.FirstOrDefault(BestResolution) : widths.MaxBy(onDevice)!;
    }
}
