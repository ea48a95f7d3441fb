using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class DownloadQueueTests : DownloadTest
{
    readonly List<string?> answers = [];

    DownloadScript Text(string path, int priority = 0)
    {
        var download = DownloadScript.InstantiateDownload(priority);
        download.StartDownloadStringAsZip(Storage.GetUrlFromPath(path), "?file_ts=5", false, answers.Add);
        return download;
    }

    [Fact]
    public void A_text_comes_zipped_or_plain_and_a_missing_one_differs_from_a_failed_one()
    {
        Offer("/zipped.json", "Grüße");
        Offer("/plain.txt", "plain");
        Offer("/portal.json.zip", "<html>Please log in</html>");
        Offer("/portal.json", "after all");
        Server.Fail("/down.json*", Trouble.GatewayTimeout);
        foreach (var (path, expected) in new[] { ("/zipped.json", "Grüße"), ("/plain.txt", "plain"),
            ("/portal.json", "after all"), ("/missing.json", ""), ("/down.json", null) })
        {
            answers.Clear();
            Text(path);
            UntilReally(() => answers.Count > 0);
            Assert.Equal([expected], answers);
        }
        Assert.Equal("/zipped.json.zip?file_ts=5", Server.Requests[0].Path + Server.Requests[0].Query);
        Assert.Equal(0, DownloadScript.ConcurentDownloads(-5));
        Assert.Empty(QuendrixController.tempObj.Children);
    }

    [Fact]
    public void What_is_missing_here_is_fetched_and_stored()
    {
        Offer("/lessons/a.json", "A");
        Storage.GetStrings(["/lessons/a.json", "/lessons/none.json"], texts => answers.AddRange(texts));
        UntilReally(() => answers.Count > 0);
        Assert.Equal(["A", ""], answers);
        Assert.Equal("A", Storage.ReadString("/lessons/a.json"));
        Assert.False(Storage.FileExists("/lessons/none.json"));
    }

    [Fact]
    public void Three_run_side_by_side_and_higher_priorities_go_first()
    {
        Server.Fail("*", Trouble.Slow, times: 4);
        for (int i = 0; i < 4; i++) Offer($"/{i}.json", new string('x', 50_000));
        var waiting = new[] { Text("/0.json"), Text("/1.json"), Text("/2.json"), Text("/3.json") };
        Assert.Equal([true, true, true, false], waiting.Select(download => download.Downloading));

        var urgent = Text("/0.json", 7);
        var patient = Text("/1.json", -9);
        Assert.Equal((5, true, -5, false), (urgent.Priority, urgent.Downloading, patient.Priority, patient.Downloading));
        UntilReally(() => waiting[3].Downloading);
        Assert.False(urgent || patient.Downloading);
        UntilReally(() => answers.Count == 6);
        Assert.False(patient);
    }

    [Fact]
    public void Who_waits_for_a_picture_shares_its_download_and_a_broken_one_is_transparent()
    {
        Offer("/lessons/a.png", Texture.Solid(new(1, 0, 0), 16, 8).ToPng());
        Offer("/lessons/b.png", new byte[100]);
        var pictures = new List<Picture?>();
        Storage.GetTexture("/lessons/a.png", pictures.Add);
        Storage.GetTexture("/lessons/a.png", pictures.Add);
        UntilReally(() => pictures.Count == 2);
        Assert.Same(pictures[0], pictures[1]);
        Assert.Single(Server.Requests);
        Assert.True(Storage.FileExists("/lessons/a.png"));

        Storage.GetTexture("/lessons/b.png", pictures.Add);
        UntilReally(() => pictures.Count == 3);
        Assert.Equal(1, pictures[2]!.Size.X);
        Assert.False(Storage.FileExists("/lessons/b.png"));
    }

    [Theory]
    [InlineData("/results/images/ColoringSaveResults1.png")]
    [InlineData("/purchasedLessons.byte")]
    [InlineData("/lessons/stickersLessonsList.bytes")]
    [InlineData("/lessons//updates/Plans/1-gb.json")]
    public void A_server_names_no_place_among_what_the_child_achieved(string path)
    {
        Storage.WriteString(path, "precious");
        Offer(path.Replace("//", "/"), Texture.Solid(new(1, 0, 0), 128, 128).ToPng());
        var widths = new List<float>();
        // A file of ours that is shown as a picture is damaged as one, and those are deleted.
        Storage.GetTextureFromDiskAsync(path, Take);
        UntilReally(() => widths.Count == 1);
        // The time stamp of an address begins at the question mark, and is no part of the file's name.
        var icon = DownloadScript.InstantiateDownload(0);
        icon.isLessonIcon = true;
        icon.StartDownloadTextureDeduped(path + "?/raster/128/x.png", 0, Take);
        UntilReally(() => widths.Count == 2);
        Assert.Equal(("precious", 128), (Storage.ReadString(path), widths[1]));

        void Take(Picture? picture) => widths.Add(picture?.Size.X ?? 0);
    }

    [Fact]
    public void A_slow_icon_is_given_up_and_the_next_one_comes_small()
    {
        const string icons = "/lessons/icons/level1/raster";
        foreach (int size in new[] { 128, 512 }) Offer($"{icons}/{size}/7.png", Texture.Solid(new(0, 1, 0), size, size).ToPng());
        Server.Fail("*/512/*", Trouble.Silence, times: 1);
        var pictures = new List<Picture?>();
        Icon(pictures.Add);
        Icon(pictures.Add);
        UntilReally(() => pictures.Count == 2);
        Assert.Equal([null, null], pictures);
        Assert.True(DownloadScript.isNeedLowRes);

        Icon(pictures.Add);
        UntilReally(() => pictures.Count == 3);
        Assert.Equal(128, pictures[2]!.Size.X);
        Assert.Equal([$"{icons}/512/7.png"], LessonIconController.iconOptimResolutionDnld);
        LessonIconController.CheckOptimIconsToDnld();
        UntilReally(() => Storage.FileExists($"{icons}/512/7.png"));
        DownloadScript.isNeedLowRes = false;

        static void Icon(Storage.TextureCallback callback)
        {
            var download = DownloadScript.InstantiateDownload(0);
            (download.isLessonIcon, download.lessonNum) = (true, 7);
            download.StartDownloadTextureDeduped($"{icons}/512/7.png", 0, callback);
        }
    }

    [Fact]
    public void A_sound_plays_from_the_device_or_while_it_arrives()
    {
        var sound = File.ReadAllBytes(Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "assets"), "*.ogg", SearchOption.AllDirectories)
            .MaxBy(file => new FileInfo(file).Length)!);
        Offer("/far.ogg", sound);
        Storage.WriteBytes("/near.ogg", sound);
        Server.Fail("/far.ogg", Trouble.Slow);
        var sounds = new List<StreamingAudioSourceInterop?>();
        Storage.GetAudioSource("/near.ogg", sounds.Add);
        Assert.True(Assert.Single(sounds)!.isCanPlay);

        var download = Storage.GetAudioSource("/far.ogg", sounds.Add);
        UntilReally(() => sounds.Count == 2);
        Assert.True(sounds[1]!.isCanPlay && download.Downloading);
        UntilReally(() => !download);

        Storage.GetAudioSource("/none.ogg", sounds.Add);
        UntilReally(() => sounds.Count == 3);
        Assert.Null(sounds[2]);
    }

    [Fact]
    public void Cancelled_downloads_are_silent_and_say_so_together()
    {
        Server.Fail("*", Trouble.Silence);
        int told = 0;
        DownloadScript.AllCancelled += Note;
        for (int i = 0; i < 5; i++) Text($"/{i}.json");
        Frames(2);
        DownloadScript.CancelAllDownloads();
        DownloadScript.AllCancelled -= Note;
        Assert.Equal((1, 0), (told, DownloadScript.ConcurentDownloads(-5)));
        RealSeconds(0.2);
        Assert.Empty(answers);

        void Note() => told++;
    }

    [Fact]
    public void Without_a_server_every_download_answers_within_the_call()
    {
        Open("{}");
        Text("/a.json");
        Storage.GetString("/a.json", answers.Add);
        Storage.GetBytes("/a", bytes => answers.Add(bytes?.ToString()));
        Storage.GetTexture("/a.png", picture => answers.Add(picture?.ToString()));
        Assert.Equal([null, null, null, null], answers);
        Assert.Empty(Warnings);
    }

    [Fact]
    public void No_key_and_no_class_code_gets_into_the_log()
    {
        Server.Fail("*", Trouble.NotFound);
        Text("/users/SECRET/usersNamesList.json");
        Text("/api/sessions/SECRET/autotest/x");
        UntilReally(() => answers.Count == 2);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("SECRET"));
        Assert.DoesNotContain(Events.SelectMany(e => e.Properties.Values), value => value.ToString()!.Contains("SECRET"));
    }
}
