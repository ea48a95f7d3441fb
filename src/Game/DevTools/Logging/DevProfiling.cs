namespace Quendrix;

/// <summary>The memory figures as short texts for developers, and as the event "MemStat".</summary>
public static class DevProfiling
{
    const double SecondsBetweenTexts = 1.9;

    static (long Used, long Free, long Total, long Heap)? extremes;
    static string summary = "";
    static double summaryTime;

    /// <summary>The peaks of memory in use and the lowest free memory over all calls of the last two seconds.</summary>
    public static string GetRamMaxMinShortString()
    {
        var now = DeviceInfo.Memory;
        var peak = extremes ?? now;
        peak = (Math.Max(peak.Used, now.Used), Math.Min(peak.Free, now.Free), now.Total, Math.Max(peak.Heap, now.Heap));
        extremes = peak;
        if (summary != "" && Main.totalTimeSpentInForeground - summaryTime <= SecondsBetweenTexts) return summary;
        (extremes, summaryTime) = (null, Main.totalTimeSpentInForeground);
        return summary = $"Mem Used/Free App/GC: {Megabytes(peak.Used)}/{Megabytes(peak.Free)} {Megabytes(peak.Total)}/{Megabytes(peak.Heap)}";
    }

    public static void SendMemStat()
    {
        var now = DeviceInfo.Memory;
        Main.SendEvent("MemStat", new()
        {
            ["usedRam"] = Megabytes(now.Used),
            ["freeRam"] = Megabytes(now.Free),
            ["appRam"] = Megabytes(now.Total),
            ["gcRam"] = Megabytes(now.Heap),
            ["lessonId"] = Main.lastActiveLesson,
            ["taskId"] = Main.lastActiveTask,
        });
    }

    static string Megabytes(long bytes) => Main.Fixed(bytes >> 20, 1);
}
