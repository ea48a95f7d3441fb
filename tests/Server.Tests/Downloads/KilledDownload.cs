using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Threading;

namespace Quendrix.Tests;

/// <summary>This test program, started again to download a lesson and to be killed at a certain moment.</summary>
static class KilledDownload
{
    const string Variable = "QUENDRIX_TEST_DOWNLOAD_UNTIL_KILLED";

    /// <param name="moment">A progress in percent; above 100, so many tenths of a millisecond after the files begin to take their places.</param>
    public static void Run(string folder, int moment)
    {
        var program = Path.ChangeExtension(typeof(KilledDownload).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        var start = new ProcessStartInfo(program);
        start.Environment[Variable] = $"{moment} {folder}";
        using var process = Process.Start(start)!;
        var plan = Path.Combine(folder, "files", "lessons", "updates", "plans", "1-gb.json");
        var watch = Stopwatch.StartNew();
        while (!process.HasExited && watch.Elapsed.TotalSeconds < 60 && !(moment > 100 && File.Exists(plan))) Thread.Sleep(moment > 100 ? 0 : 10);
        for (watch.Restart(); watch.Elapsed.TotalMilliseconds < (moment - 100) / 10.0;) { }
        process.Kill();
        process.WaitForExit();
    }

    // Runs before the test program's own start.
    [ModuleInitializer]
    internal static void DownloadUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(Variable)?.Split(' ', 2) is not [var moment, var folder]) return;
        Log.ToConsole = false;
        GameTest.Begin(folder, Path.Combine(folder, "quendrix.json"));
        Lesson.InitializeLessonsFromJson(File.ReadAllText(Path.Combine(folder, "catalogue.json")));
        var lesson = Lesson.GetLessonByNumber(1)!;
        int percent = int.Parse(moment);
        DownloadLessonAssetsController.InitializeDownload(lesson, true, true, null);
        while (DownloadLessonAssetsController.GetForLessonNumber(lesson) is not { } job || job.Progress < percent)
        {
            GameLoop.Step(1 / 60f);
            Thread.Sleep(5);
        }
        Process.GetCurrentProcess().Kill();
    }
}
