using System.Threading;
using System.Threading.Tasks;
using Xunit;

namespace Quendrix.Engine.Tests;

public class KillTests
{
    [Fact]
    public void Killed_while_writing_leaves_the_old_or_the_new_content()
    {
        const int writers = 4, killsEach = 25;
        Parallel.For(0, writers, new ParallelOptions { MaxDegreeOfParallelism = writers }, writer =>
        {
            using var temp = new TempFolder();
            var random = new Random(writer);
            for (var kill = 0; kill < killsEach; kill++)
            {
                int reported;
                using (var process = KilledWriter.Start(temp.Path))
                {
                    reported = int.Parse(process.StandardOutput.ReadLine()!);
                    Thread.Sleep(random.Next(20));
                    process.Kill();
                    process.WaitForExit();
                }
                AssertWhole(temp, reported);
            }
        });
    }

    static void AssertWhole(TempFolder temp, int reported)
    {
        var content = new DataFolder(temp.File("data")).ReadText("/content")!;
        var round = int.Parse(content.AsSpan(0, content.IndexOfAnyInRange('a', 'z')));
        Assert.Equal(KilledWriter.Content(round), content);

        var preferences = new Preferences(temp.File("preferences.json"));
        Assert.InRange(preferences.GetInt("round"), reported, round);
        Assert.Equal(KilledWriter.Content(preferences.GetInt("round")), preferences.GetText("text"));
        Assert.False(File.Exists(temp.File("preferences.json.damaged")));
    }
}
