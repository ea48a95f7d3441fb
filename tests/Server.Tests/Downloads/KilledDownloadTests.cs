/*
 * Kills a child process at a dozen points of a lesson update and checks that the installation then
 * holds either the whole old lesson or the whole new one. A folder with the old version installed
 * is copied once per moment. The children run in parallel, each on its own copy, while the server
 * stays in this process. Afterwards the copies are opened here one after the other, since the
 * game's state is static.
 */
using System.Threading.Tasks;
using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class KilledDownloadTests : LessonDownloadTest
{
    /// <summary>
    /// The border at 100 also decides what is expected: 90 must still leave the old lesson, while
    /// 101, a tenth of a millisecond after the plan file is seen, must already give the new one.
    /// </summary>
    static readonly int[] moments = [0, 3, 15, 40, 65, 90, 101, 103, 106, 110, 115, 125];

    [Fact]
    public void Killed_at_any_moment_the_lesson_is_the_old_or_the_new_one()
    {
        Assert.True(DownloadToEnd(1));
        var old = StateOf(1);
        Storage.WriteString("/results/default/gb/lesson-1.json", "precious");
        Storage.WriteString("/results/default/gb/scores.json", "12");
        Settings.UserAgeString = "7";
        var folder = Path.GetDirectoryName(Storage.directory)!;
        Installation.Preferences.Save();

        Lessons.Renew(1);
        Server.Fail("*images.zip", Trouble.Slow);
        // A child shares no memory with this process, so it gets the renewed catalogue as a file
        // in its folder.
        File.WriteAllText(Path.Combine(folder, "catalogue.json"), Lessons.Catalogue);
        var copies = moments.Select(moment => CopyOf(folder, moment)).ToArray();
        Parallel.For(0, moments.Length, i => KilledDownload.Run(copies[i], moments[i]));

        Server.Fail("*", Trouble.None);
        var states = new List<string>();
        foreach (var copy in copies)
        {
            Begin(copy, Path.Combine(copy, "quendrix.json"));
            ReadCatalogue();
            states.Add(StateOf(1));
            Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
            Assert.Equal(("precious", "12", "7"), (Storage.ReadString("/results/default/gb/lesson-1.json"),
                Storage.ReadString("/results/default/gb/scores.json"), Settings.UserAgeString));
            // What the kill left behind must not hinder a later download either. The last copy,
            // once complete, also supplies the renewed state for the comparison below.
            Assert.True(DownloadToEnd(1));
        }
        var renewed = StateOf(1);
        Assert.Equal(moments.Select(moment => moment > 100 ? renewed : old), states);
        foreach (var copy in copies) Directory.Delete(copy, recursive: true);
    }

    static string CopyOf(string folder, int moment)
    {
        var copy = $"{folder}-{moment}";
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            var target = copy + file[folder.Length..];
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }
}
