using System.IO.Compression;
using System.Text;
using System.Threading;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class ZipTests : SceneTest
{
    readonly TempFolder temp = new();
    readonly DataFolder data;

    public ZipTests() => data = new DataFolder(temp.File("data"));

    public override void Dispose()
    {
        temp.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_packed_folder_unpacks_to_the_same()
    {
        data.Write("/results/anna/1.json", "{}");
        data.Write("/results/anna/deep/Grüße.json", new string('x', 100_000));
        data.Write("/results/anna/1.png", "left out");
        var archive = Zip.Pack(data, "/results/anna/", "*.json");

        var unpacking = Unpacking.Start(archive, data, "/copy");
        Assert.True(SpinWait.SpinUntil(() => unpacking.IsDone, 5000));
        Assert.True(unpacking.Succeeded, unpacking.Result.Message);
        Assert.Equal(["1.json", "deep/Grüße.json"], unpacking.Files);
        Assert.Equal((2, 100_002), (unpacking.FilesWritten, unpacking.BytesWritten));
        Assert.Equal(new string('x', 100_000), data.ReadText("/copy/deep/Grüße.json"));

        Assert.True(Unpacking.Now(archive, data, "/flat", keepFolders: false).Succeeded);
        Assert.Equal(["/flat/1.json", "/flat/Grüße.json"], data.List("/flat"));
        Assert.Equal("{}", Zip.ReadText(archive));
    }

    [Fact]
    public void Names_that_lead_out_are_left_out_and_the_rest_is_there()
    {
        var archive = Make(("images/", ""), ("../evil", "x"), ("/tmp/evil", "x"), ("images/../../evil", "x"), ("images/a.png", "a"));
        var unpacking = Unpacking.Now(archive, data);
        Assert.True(unpacking.Succeeded);
        Assert.Equal(["/images/a.png"], data.List("/"));
        Assert.False(File.Exists(temp.File("evil")) || File.Exists("/tmp/evil"));
    }

    [Fact]
    public void A_damaged_file_ends_it_and_is_named()
    {
        var archive = Make(("1", "first"), ("2", "second"), ("3", "third"));
        archive[archive.AsSpan().IndexOf("second"u8)] ^= 1;
        var unpacking = Unpacking.Now(archive, data);
        Assert.Equal((false, "2", 1), (unpacking.Succeeded, unpacking.FailedFile, unpacking.FilesWritten));
        Assert.Equal(["/1"], data.List("/"));
    }

    [Fact]
    public void What_is_no_archive_fails_without_an_exception()
    {
        var whole = Make(("1", "first"));
        foreach (var archive in new[] { [], [1, 2, 3], whole[..^10], whole[..20] })
        {
            Assert.False(Unpacking.Now(archive, data).Succeeded);
            Assert.Null(Zip.ReadText(archive));
        }
        Assert.Null(Zip.ReadText(Make()));
    }

    [Fact]
    public void A_small_archive_can_not_fill_the_memory()
    {
        var archive = Make(("1", "first"));
        var size = BitConverter.GetBytes(200_000_000);
        size.CopyTo(archive, archive.AsSpan().LastIndexOf("PK\u0001\u0002"u8) + 24);
        var item = Zip.Read(archive).Single();
        Assert.Throws<InvalidDataException>(item.Read);
    }

    [Fact]
    public void Files_are_counted_while_the_archive_is_read()
    {
        var archive = Make([.. Enumerable.Range(0, 50_000).Select(i => ($"{i}", ""))]);
        var unpacking = Unpacking.Now(archive, data);
        Assert.Contains("too many files", unpacking.Result.Message);
        Assert.Null(Zip.ReadText(archive));
    }

    static byte[] Make(params (string Name, string Text)[] files)
    {
        var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
            foreach (var (name, text) in files)
            {
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        return stream.ToArray();
    }
}
