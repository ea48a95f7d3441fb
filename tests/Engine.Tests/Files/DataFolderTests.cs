using System.Diagnostics;
using System.Text;
using System.Threading;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class DataFolderTests : SceneTest
{
    readonly TempFolder temp = new();
    readonly DataFolder data;

    public DataFolderTests() => data = new DataFolder(temp.File("data"));

    public override void Dispose()
    {
        temp.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("../secret")]
    [InlineData("/a/../../secret")]
    [InlineData("/a/..")]
    [InlineData("a/.. /secret")]
    [InlineData("a/./b")]
    [InlineData("//etc/passwd")]
    [InlineData("a//b")]
    [InlineData("C:/secret")]
    [InlineData("..\\secret")]
    [InlineData("a\0b")]
    [InlineData("link/secret")]
    [InlineData("chain/secret")]
    [InlineData("link")]
    public void Paths_that_lead_out_are_refused(string path)
    {
        File.WriteAllText(temp.File("secret"), "mine");
        File.CreateSymbolicLink(temp.File("data/link"), temp.Path);
        File.CreateSymbolicLink(temp.File("data/chain"), "link");
        Assert.Null(data.FileOf(path));
        Assert.Equal(LogKind.Warning, Lines.Single().Kind);
        Assert.Null(data.ReadText(path));
        Assert.Equal(FileProblem.Refused, data.Write(path, "x").Problem);
        Assert.Equal(FileProblem.Refused, data.Delete(path).Problem);
        Assert.Equal((FileProblem.Refused, FileProblem.Refused), (data.Move(path, "/mine").Problem, data.Move("/mine", path).Problem));
        Assert.Equal("mine", File.ReadAllText(temp.File("secret")));
    }

    [Fact]
    public void Texts_and_bytes_come_back_whole()
    {
        Assert.True(data.Write("/results/anna/lesson-1.json", "Grüße, 你好"));
        Assert.Equal("Grüße, 你好", data.ReadText("results/anna/lesson-1.json"));
        Assert.Equal(Encoding.UTF8.GetBytes("Grüße, 你好"), data.ReadBytes("/results/anna/lesson-1.json"));

        Assert.True(data.Write("/results/anna/lesson-1.json", [0xEF, 0xBB, 0xBF, (byte)'a']));
        Assert.Equal("a", data.ReadText("/results/anna/lesson-1.json"));
        Assert.Null(data.ReadText("/results/ben.json"));
        Assert.Null(data.ReadText("/results"));
        data.Write("/new", "a");
        Assert.True(data.Move("/new", "/results/anna/lesson-1.json"));
        Assert.False(data.Exists("/new"));
        File.CreateSymbolicLink(temp.File("data/inside"), "results");
        Assert.Equal("a", data.ReadText("/inside/anna/lesson-1.json"));
    }

    [Fact]
    public void Folders_are_listed_measured_copied_and_deleted()
    {
        foreach (var path in new[] { "/flag-b", "/flag-a", "/l/flag-c", "/l/m/1.json", "/l/m/2.json" }) data.Write(path, "1234");
        File.WriteAllText(temp.File("data/flag-a.new~"), "what a kill left behind");

        Assert.Equal(["/flag-a", "/flag-b"], data.List("/", "flag-*", deep: false));
        Assert.Equal(["/l/m/1.json", "/l/m/2.json"], data.List("/", "*.json"));
        Assert.Equal(["/l/flag-c", "/l/m/1.json", "/l/m/2.json"], data.List("/l/"));
        Assert.Equal((20, 12, 4, 0), (data.Size("/"), data.Size("/l"), data.Size("/flag-a"), data.Size("/none")));

        Assert.True(data.Copy("/l", "/copy/of"));
        Assert.Equal(["/copy/of/flag-c", "/copy/of/m/1.json", "/copy/of/m/2.json"], data.List("/copy"));
        Assert.Equal(FileProblem.Missing, data.Copy("/none", "/x").Problem);

        Assert.True(data.Delete("/l") && data.Delete("/none") && data.Delete("/flag-a"));
        Assert.False(data.FolderExists("/l") || data.Exists("/flag-a"));
        Assert.True(data.Delete("/"));
        Assert.Empty(Directory.EnumerateFileSystemEntries(data.Root));
        Assert.True(data.FreeBytes > 0);
        Assert.Null(data.LastWrite("/flag-b"));
    }

    [Fact]
    public void A_failed_write_is_a_result_and_keeps_the_old_content()
    {
        data.Write("/a", "old");
        Directory.CreateDirectory(temp.File("data/a.new~"));
        Assert.False(data.Write("/a", "new"));
        Assert.Equal("old", data.ReadText("/a"));
        Assert.False(data.Write("/a/below-a-file", "x"));
        Assert.False(data.Write("/" + new string('n', 300), "x"));
    }

    [Fact]
    public void A_file_that_another_program_holds_is_read_as_soon_as_it_is_free_but_not_waited_for_long()
    {
        data.Write("/a", "mine");
        var holder = Hold();
        using var release = new Timer(_ => holder.Dispose(), null, 100, Timeout.Infinite);
        Assert.Equal(("mine", false), (data.ReadText("/a", out bool isHeld), isHeld));

        using (Hold())
        {
            var time = Stopwatch.StartNew();
            for (int i = 0; i < 20; i++) Assert.Equal((null, true), (data.ReadText("/a", out isHeld), isHeld));
            // Without a limit they would wait for ten seconds.
            Assert.InRange(time.ElapsedMilliseconds, 200, 5000);
        }
        Assert.Equal((null, false), (data.ReadText("/b", out isHeld), isHeld));

        FileStream Hold() => HeldFile.Open(temp.File("data/a"));
    }

    [Fact]
    public void Only_what_the_system_does_not_find_is_missing()
    {
        data.Write("/a/b", "mine");
        Assert.Equal("mine", data.ReadText("/a/b"));
        Directory.Move(temp.File("data/a"), temp.File("away"));
        Assert.Equal((false, true), (data.Exists("/a/b"), data.SetAside("/a/b")));
        // A link to itself gives another error than "not found".
        File.CreateSymbolicLink(temp.File("data/a"), temp.File("data/a"));
        Assert.Equal((true, false, null), (data.Exists("/a/b"), data.SetAside("/a/b"), data.ReadText("/a/b")));
        Assert.False(data.Exists("/" + new string('n', 300)));
    }

    [Fact]
    public void A_damaged_file_takes_the_place_of_none_that_was_set_aside_before()
    {
        foreach (string damage in (string[])["one", "two", "three"])
        {
            data.Write("/a", damage);
            Assert.True(data.SetAside("/a"));
        }
        Assert.Equal(["one", "two", "three"], data.List("/").Select(data.ReadText));
    }

    [Fact]
    public void A_link_in_place_of_an_unfinished_file_is_not_followed()
    {
        File.WriteAllText(temp.File("secret"), "mine");
        File.WriteAllText(temp.File("download"), "new");
        Func<string, FileResult>[] writers = [path => data.Write(path, "new"), path => data.TakeCopy(temp.File("download"), path)];
        foreach (var write in writers)
        {
            File.CreateSymbolicLink(temp.File("data/a.new~"), temp.File("secret"));
            Assert.True(write("/a"));
            Assert.Equal(("new", "mine", null), (data.ReadText("/a"), File.ReadAllText(temp.File("secret")), new FileInfo(temp.File("data/a")).LinkTarget));
        }
    }

    [Fact]
    public void A_full_disk_is_told_from_other_problems()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "needs a device that is always full");
        var e = Assert.ThrowsAny<Exception>(() => File.WriteAllText("/dev/full", "x"));
        Assert.Equal(FileProblem.DiskFull, FileResult.From(e).Problem);
    }
}
