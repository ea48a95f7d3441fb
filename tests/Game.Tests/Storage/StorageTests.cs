namespace Quendrix.Tests;

public sealed class StorageTests : GameTest
{
    const string Hosts = """{ "hosts": { "production": ["one.example", "two.example"], "local": "localhost:3000" } }""";

    [Fact]
    public void Each_edition_and_server_has_its_paths()
    {
        Assert.Equal("/api/vornelia/v6/lessons/en-gb/level1.json", Storage.GetLessonsJsonPath("gb", 1));
        Assert.Equal("/api/v6/alphabets/alphabet-en.json", Storage.GetAlphabetJsonPath("gb"));
        Assert.Equal("/users/..%2Fa%20b/usersNamesList.json", Storage.GetUsersNameListPath("../a b"));
        Assert.Equal("Thumbnails/tn_result.asset", Storage.GetThumbnailResourcePath("tn_quiz", true, true));

        Settings.ApiServer = Settings.ApiServerEnum.Testing;
        Settings.ApiMode = Settings.ApiModeEnum.Development;
        Assert.Equal("/api/vornelia/dev/lessons/en-gb.json", Storage.GetLessonsJsonPath("gb", 1));

        Open("""{ "edition": "main" }""");
        Settings.ApiServer = Settings.ApiServerEnum.Production;
        Assert.Equal("/api//v6/languages.json", Storage.GetLanguagesJsonPath());
        Assert.True(Storage.WriteString(Storage.GetLanguagesJsonPath(), "{}"));
        Assert.Equal("{}", Storage.ReadString(Storage.GetLanguagesJsonPath()));
    }

    [Fact]
    public void Addresses_lead_to_the_server_that_is_chosen()
    {
        Assert.Equal("https://offline.invalid/a.json?file_ts=5", Storage.GetUrlFromPathWithFileTimestamp("/a.json", 5));
        Open(Hosts);
        Assert.Matches(@"^https://one\.example/a\?file_ts=003330\d{6}$", Storage.GetUrlFromPathNoCache("/a"));
        Assert.Equal("https://one.example/@elsewhere/rude.png", Storage.GetUrlFromPath("@elsewhere/rude.png"));
        Assert.Equal(["/a.json", "/a.json", "a.json?b", "?a"], new[] { "https://one.example/a.json?file_ts=1",
            "http://two.example/a.json", "a.json?b", "?a" }
            .Select(Storage.GetPathFromUrl));
        Settings.ApiServer = Settings.ApiServerEnum.Local;
        Assert.Equal("http://localhost:3000/a", Storage.GetUrlFromPath("/a"));
        Assert.Equal("https", Storage.ProtoOf("localchurch.example"));
        Settings.IsOffline = true;
        Assert.Equal("offline.invalid", Storage.ApiHost);
        Storage.tempServerFromDeepLink = "linked.example";
        Assert.Equal(("linked.example", "offline.invalid"), (Storage.ApiHost, Storage.dnldServer));
        Storage.tempServerFromDeepLink = "";
    }

    [Theory]
    [InlineData("/lessons/images/1/a~b.png", true)]
    [InlineData("/lessons/STICKERSLESSONSLIST.BYTES. ", false)]
    [InlineData("/lessons/STICKE~1.BYT", false)]
    [InlineData("/results/default/gb/all.json", false)]
    public void A_server_may_not_name_the_games_own_files(string path, bool isServed) => Assert.Equal(isServed, Storage.IsServed(path));

    [Fact]
    public void Readers_answer_within_the_call_and_once()
    {
        Storage.WriteString("/a.txt?file_ts=1", "A");
        var answers = new List<string?[]>();
        Storage.GetStrings(["", "/a.txt", "/missing", ""], answers.Add);
        Storage.GetStrings(["", ""], answers.Add);
        Assert.Equal([["", "A", null, ""], ["", ""]], answers);

        Storage.WriteBytes("/good.png", Texture.Solid(new(1, 0, 0), 16, 8).ToPng());
        Storage.WriteBytes("/broken.png", new byte[100]);
        Picture?[]? pictures = null;
        Storage.GetTextures(["/good.png", "", "/broken.png", "/missing.png"], found => pictures = found);
        Assert.Equal([16, 1, 1, 1], pictures!.Select(picture => (int)picture!.Size.X));
    }

    [Fact]
    public void A_picture_can_be_read_in_later_frames_and_a_broken_one_goes()
    {
        Storage.WriteBytes("/lessons/good.png", Texture.Solid(new(1, 0, 0), 16, 8).ToPng());
        Storage.WriteBytes("/lessons/broken.png", new byte[100]);
        var widths = new List<float>();
        foreach (var path in new[] { "/lessons/good.png", "/lessons/broken.png", "/lessons/missing.png" })
            Storage.GetTextureFromDiskAsync(path, picture => widths.Add(picture?.Size.X ?? 0));
        Assert.Equal([0], widths);
        for (int i = 0; i < 500 && widths.Count < 3; i++)
        {
            System.Threading.Thread.Sleep(2);
            Frames(1);
        }
        Assert.Equal([0, 1, 16], widths.Order());
        Assert.Equal((true, false), (Storage.FileExists("/lessons/good.png"), Storage.FileExists("/lessons/broken.png")));
    }

    [Fact]
    public void Lists_have_the_published_form()
    {
        Storage.SaveListBinary([3, 7], "/numbers");
        Assert.Equal(Convert.FromHexString("0001000000FFFFFFFF0100000000000000" + "0F010000000200000008" + "0300000007000000" + "0B"),
            Storage.ReadBytes("/numbers"));
        Storage.SaveListBinary(["a", "ä", "a"], "/texts");
        Assert.Equal(Convert.FromHexString("0001000000FFFFFFFF0100000000000000" + "110100000003000000"
            + "06020000000161" + "060300000002C3A4" + "0902000000" + "0B"),
            Storage.ReadBytes("/texts"));
        Assert.True(Storage.LoadListBinary("/numbers", out List<int> numbers) & Storage.LoadListBinary("/texts", out List<string> texts));
        Assert.Equal([3, 7], numbers);
        Assert.Equal(["a", "ä", "a"], texts);
    }

    [Theory]
    [InlineData("0300000007000000FF", new[] { 3, 7 })] // without a header
    [InlineData("0001000000FFFFFFFF0100000000000000" + "0F01000000FFFFFF7F08" + "0300000007", new[] { 3 })] // cut short
    [InlineData("0001000000FFFFFFFF0100000000000000" + "0F0100000002000000020304" + "0B", new int[0])] // bytes
    [InlineData("0001000000FFFFFFFF0100000000000000" + "05", new int[0])] // an object
    [InlineData("", new int[0])]
    public void Damaged_lists_give_what_is_sure(string file, int[] expected)
    {
        Storage.WriteBytes("/list", Convert.FromHexString(file));
        Assert.Equal(expected.Length > 0, Storage.LoadListBinary("/list", out List<int> numbers));
        Assert.Equal(expected, numbers);
        Assert.False(Storage.LoadListBinary("/list", out List<string> _));
    }

    [Fact]
    public void Results_that_wait_to_be_sent_come_back()
    {
        Storage.SaveDictAsJson(new() { [12] = "1700000000,\"3\"", [5] = "" }, "/waiting.json");
        Assert.Equal("""{"12":"1700000000,\"3\"","5":""}""", Storage.ReadString("/waiting.json"));
        Assert.Equal("1700000000,\"3\"", Storage.LoadDictAsJson("/waiting.json")[12]);
        Assert.Empty(Storage.LoadDictAsJson("/missing.json"));
    }

    [Fact]
    public void An_archive_writes_nothing_outside_and_keeps_what_it_does_not_replace()
    {
        Storage.WriteString("/lessons/a.txt", "old");
        Storage.WriteString("/lessons/b.txt", "old");
        var outside = Path.Join(Path.GetDirectoryName(Storage.directory), "outside.txt");
        Assert.True(Unzipper.Unzip(Zip.Pack(("../outside.txt", "x"u8.ToArray()), (outside, "x"u8.ToArray()), ("lessons/a.txt", "new"u8.ToArray()))));
        Assert.False(File.Exists(outside));
        Assert.Equal(("new", "old"), (Storage.ReadString("/lessons/a.txt"), Storage.ReadString("/lessons/b.txt")));

        var damaged = Zip.Pack(("lessons/a.txt", new byte[5000]), ("lessons/b.txt", "new"u8.ToArray()));
        damaged[40 + "lessons/a.txt".Length] ^= 0x55;
        Assert.False(Unzipper.Unzip(damaged));
        Assert.False(Unzipper.Unzip("<html>Login</html>"u8.ToArray()));
        Assert.Equal(("new", "old"), (Storage.ReadString("/lessons/a.txt"), Storage.ReadString("/lessons/b.txt")));
        Assert.Null(Unzipper.UnzipOneFile([1, 2, 3, 4]));
    }

    [Fact]
    public void A_full_and_a_read_only_disk_are_told_and_cost_nothing()
    {
        using var disk = new SmallDisk();
        Installation.Open(disk.Folder);
        Storage.WriteString("/results/anna.json", "precious");
        Assert.Equal(FileProblem.DiskFull, Storage.WriteBytes("/results/anna.json", new byte[SmallDisk.Size]).Problem);
        Assert.Equal(FileProblem.DiskFull, Unzipper.Unzip(Zip.Pack(("results/anna.json", new byte[SmallDisk.Size]))).Problem);
        Assert.Equal("precious", Storage.ReadString("/results/anna.json"));

        disk.MakeReadOnly();
        Assert.Equal(FileProblem.ReadOnly, Storage.WriteString("/results/anna.json", "x").Problem);
        Assert.Equal(FileProblem.ReadOnly, Unzipper.Unzip(Zip.Pack(("results/anna.json", [1]))).Problem);
        Assert.Equal(FileProblem.ReadOnly, Storage.DeleteFile("/results/anna.json").Problem);
        Assert.Equal("precious", Storage.ReadString("/results/anna.json"));
    }
}
