using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Quendrix.Engine.Tests;

/// <summary>This test program, started again with a folder to write into until somebody kills it.</summary>
static class KilledWriter
{
    const string Variable = "QUENDRIX_TEST_WRITE_UNTIL_KILLED";

    public static string Content(int round) => round + new string((char)('a' + round % 26), 100_000) + round;

    public static Process Start(string folder)
    {
        var program = Path.ChangeExtension(typeof(KilledWriter).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        var start = new ProcessStartInfo(program) { RedirectStandardOutput = true };
        start.Environment[Variable] = folder;
        return Process.Start(start)!;
    }

    // Runs before the test program's own start.
    [ModuleInitializer]
    internal static void WriteUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(Variable) is not { } folder) return;
        var data = new DataFolder(Path.Combine(folder, "data"));
        var preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        for (var round = preferences.GetInt("round"); ; round++)
        {
            data.Write("/content", Content(round));
            preferences.SetInt("round", round);
            preferences.SetText("text", Content(round));
            preferences.Save();
            Console.WriteLine(round);
        }
    }
}
