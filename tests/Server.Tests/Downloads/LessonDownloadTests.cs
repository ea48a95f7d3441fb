/*
 * Follows single lessons from the server to the disk: first downloads, updates, picture widths,
 * broken answers, temporary files and hostile archives. A typical test downloads a lesson, changes
 * what the server offers through Lessons, reads the catalogue again so that the game learns of it,
 * and downloads once more. Server.Fail brings trouble to the paths that match a pattern until it
 * is replaced or its times run out. Results are judged by StateOf, by the flags of the lesson and
 * by the files in Installation.Data.
 */
using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class LessonDownloadTests : LessonDownloadTest
{
    [Fact]
    public void A_lesson_comes_whole_and_a_newer_one_takes_its_place()
    {
        Assert.True(DownloadToEnd(1));
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
        var first = StateOf(1);

        Lessons.Renew(1);
        ReadCatalogue();
        Assert.True(Lesson.GetLessonByNumber(1) is { IsDownloaded: true, NeedAssetsUpdate: true });
        Assert.True(DownloadToEnd(1));
        Assert.NotEqual(first, StateOf(1));
        ReadCatalogue();
        Assert.True(Lesson.GetLessonByNumber(1) is { IsDownloaded: true, NeedAssetsUpdate: false, NeedJsonUpdate: false });
        // Updates are gathered in this folder before they take their place, so nothing may remain
        // in it after a success.
        Assert.Empty(Installation.Data.List("/lessons/updates"));
        Assert.Empty(Warnings);
    }

    [Fact]
    public void A_lesson_comes_in_the_nearest_width_and_keeps_it()
    {
        Lessons.AddWidth(1, 1536);
        // It comes in 1024 and 1536, and the others in 1024 only.
        Choose(768);
        // For the chosen 768 the nearest width on offer is 1024.
        Assert.True(DownloadToEnd(1));
        Assert.Equal("1024", WidthsOf(1));
        Choose(1536);
        // Choosing another width doesn't make a lesson that is already there incomplete.
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
        Lessons.Renew(1);
        ReadCatalogue();
        // Lesson 1 is updated in the 1024 it has, although 1536 is now chosen and on offer; lesson
        // 2 comes for the first time and has no other width than 1024.
        Assert.True(DownloadToEnd(1) && DownloadToEnd(2));
        Assert.Equal(("1024", "1024"), (WidthsOf(1), WidthsOf(2)));

        // With its files gone the lesson is no longer tied to 1024, so the next download follows
        // the chosen 1536.
        Lesson.ClearLessonAssets(1, saveDictionary: false);
        Assert.True(DownloadToEnd(1) && Lesson.GetLessonByNumber(1)!.IsDownloaded);
        Assert.Equal("1536", WidthsOf(1));

        // What a later version brought stays when the width of an earlier one is offered again.
        Renew("2.1.0", json => json["multimedia"]["images"]["raster"]["paths"].Remove("1536"));
        // Version 2.1.0 offered no 1536, so the lesson went over to 1024. Now that 1536 is offered
        // again, the path must still end in 1024.
        Renew("2.2.0", json => json["multimedia"]["images"]["raster"]["paths"]["1536"] = "/lessons/images/raster/1/1536/");
        Assert.EndsWith("/1024/", Lesson.GetLessonByNumber(1)!.rasterImagesPath);
        // But a width that lacks a picture must not keep the lesson away.
        Storage.DeleteFile(Lesson.GetLessonByNumber(1)!.imagePath);
        // No download runs between the deletion and the check: reading the catalogue alone has to
        // find the gap in 1024 and move the lesson to 1536.
        ReadCatalogue();
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
        Assert.EndsWith("/1536/", Lesson.GetLessonByNumber(1)!.rasterImagesPath);

        void Renew(string version, Action<Json> change)
        {
            // The version is raised before the JSON is changed, and the catalogue is read after
            // both, so that the download sees one new version with the change in it.
            Lessons.Renew(1, version);
            Lessons.Change(LessonServer.JsonPath(1), change);
            ReadCatalogue();
            Assert.True(DownloadToEnd(1));
        }

        void Choose(int width)
        {
            // Puts the width in front of the hosts, giving { "pictureWidth": 768, "hosts and so
            // on. This relies on the settings containing exactly that beginning; otherwise Replace
            // would change nothing.
            Open(Lessons.Settings.Replace("{ \"hosts", $"{{ \"pictureWidth\": {width}, \"hosts"));
            ReadCatalogue();
        }

        // Paths begin with a slash, so the first part of the split is empty: in
        // /lessons/images/raster/1/1024/a.png part 4 is the lesson and part 5 the width.
        static string WidthsOf(int lesson) =>
            string.Join(' ', Installation.Data.List($"/lessons/images/raster/{lesson}").Select(path => path.Split('/')[5]).Distinct());
    }

    /// <summary>
    /// Each case breaks one kind of file in another way. The star after .json matters, because the
    /// JSON is also asked for as .json.zip.
    /// </summary>
    [Theory]
    [InlineData("*.json*", Trouble.NotFound)]
    [InlineData("*.json*", Trouble.Damage)]
    [InlineData("*images.zip", Trouble.NotFound)]
    [InlineData("*images.zip", Trouble.CutOff)]
    [InlineData("*images.zip", Trouble.Damage)]
    [InlineData("*images.zip", Trouble.Stall)]
    [InlineData("*images.zip", Trouble.Endless)]
    [InlineData("*.json*", Trouble.Endless)]
    [InlineData("*sounds.zip", Trouble.Silence)]
    public void An_update_that_fails_leaves_the_lesson_as_it_was(string files, Trouble trouble)
    {
        Assert.True(DownloadToEnd(1));
        var before = StateOf(1);
        Lessons.Renew(1);
        ReadCatalogue();
        Server.Fail(files, trouble);
        Download(1);
        // A minute of silence takes a few seconds here.
        UntilReally(() => Ended.Count == 2, 100, trouble is Trouble.Stall or Trouble.Silence ? 0.25f : 0.05f);
        // Ended[0] is the first, successful download; the failed update is the second entry.
        Assert.Equal((1, false), Ended[1]);
        Assert.Equal(before, StateOf(1));
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);
        Assert.Equal("failed", Events.Last(e => e.Name == "assetsFinishedDownload").Properties["status"]);

        // Later on the server is well.
        Server.Fail("*", Trouble.None);
        Assert.True(DownloadToEnd(1));
        Assert.StartsWith("New", StateOf(1));
        Assert.Equal("100.00", Events.Last(e => e.Name == "assetsFinishedDownload").Properties["progress"]);
    }

    [Theory]
    [InlineData(Trouble.WrongDate)]
    [InlineData(Trouble.CutOff)]
    [InlineData(Trouble.Damage)]
    [InlineData(Trouble.Slow)]
    public void A_trouble_that_passes_costs_another_attempt_at_most(Trouble trouble)
    {
        // The music lesson is fetched beside it, and has pictures too.
        const string pictures = "/2/1024/images.zip";
        // The trouble strikes a single request, so the download as a whole must still succeed.
        Server.Fail("*" + pictures, trouble, times: 1);
        Assert.True(DownloadToEnd(2));
        Assert.True(Lesson.GetLessonByNumber(2)!.IsDownloaded);
        // One request if the trouble could be borne, as a slow answer may be, and two if the
        // archive had to be fetched again.
        Assert.InRange(Server.Requests.Count(request => request.Path.EndsWith(pictures)), 1, 2);
    }

    [Fact]
    public void A_large_archive_comes_by_way_of_a_file_that_goes_again()
    {
        string? usual = Environment.GetEnvironmentVariable("TMPDIR");
        string folder = Directory.CreateTempSubdirectory("quendrix-test-").FullName;
        int files = 0;
        // Watching is needed because the file is deleted again: looking into the folder afterwards
        // could not tell whether it had ever been there.
        using var watch = new FileSystemWatcher(folder) { EnableRaisingEvents = true };
        watch.Created += (_, _) => files++;
        // On Unix this variable decides where temporary files go. It holds for the whole process,
        // so it is put back at the end; a usual value of null removes it again.
        Environment.SetEnvironmentVariable("TMPDIR", folder);
        try
        {
            // It is the size announced in the JSON that is raised here, to 30 million bytes, and
            // that sends the archive by way of a file.
            Lessons.Change(LessonServer.JsonPath(2), json => json["multimedia"]["images"]["zip"]["sizes"]["1024"] = 30_000_000);
            Assert.True(DownloadToEnd(2));
            // Exactly one file was created and none is left. The watcher reports from another
            // thread and may be late, so this is waited for rather than asserted.
            UntilReally(() => files == 1 && Directory.GetFiles(folder) is []);
        }
        finally
        {
            Environment.SetEnvironmentVariable("TMPDIR", usual);
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void A_picture_that_the_server_lacks_keeps_no_lesson_away_today_or_tomorrow()
    {
        // The JSON now names a picture that the server doesn't offer. The download must succeed
        // nevertheless, and the lesson must still count as complete once the settings are
        // forgotten and the catalogue is read again.
        Lessons.Change(LessonServer.JsonPath(1), json => json["extra"] = "ghost.png");
        Assert.True(DownloadToEnd(1));
        Settings.Forget();
        ReadCatalogue();
        Assert.True(Lesson.GetLessonByNumber(1)!.IsDownloaded);

        // The author noticed.
        Lessons.Renew(1, "1.0.1");
        Lessons.Offer("/lessons/images/raster/1/1024/ghost.png", "a ghost"u8.ToArray());
        ReadCatalogue();
        Assert.True(DownloadToEnd(1));
        Assert.Equal("a ghost", Storage.ReadString("/lessons/images/raster/1/1024/ghost.png"));
    }

    [Fact]
    public void A_lesson_of_letters_brings_the_alphabet()
    {
        Alphabet.ResetAllAlphabets();
        var path = Storage.GetAlphabetJsonPath("gb");
        Server.Fail("*alphabet-en.zip", Trouble.Damage, times: 1);
        Assert.True(DownloadToEnd(1000));
        Assert.True(Storage.FileExists(path) && Alphabet.GetByLanguage("gb").CheckAllLocalImages());
        // The damaged archive and the good one that followed it.
        Assert.Equal(2, Server.Requests.Count(request => request.Path.EndsWith("alphabet-en.zip")));
    }

    [Theory]
    [InlineData(100)]
    [InlineData(0)]
    public void Newer_versions_come_by_themselves_and_trouble_nobody_when_they_dont(int later)
    {
        Assert.True(DownloadToEnd(1));
        Lessons.Renew(1, later: later);
        ReadCatalogue();
        Server.Fail("*", Trouble.NotFound);
        // Nobody calls Download here: CheckForDownload, called by Look at each step, has to start
        // the update by itself.
        Look(() => Events.Exists(e => e.Name == "assetsFinishedDownload" && (string)e.Properties["status"] == "failed"));
        int requests = AskedForLesson();
        // After the failure, 200 further checks must neither ask for the same version again nor
        // show a message.
        for (int i = 0; i < 200; i++)
        {
            Frames(1);
            DownloadLessonAssetsController.CheckForDownload();
        }
        Assert.Equal(requests, AskedForLesson());
        Assert.Empty(MessageBox.instances);

        Server.Fail("*", Trouble.None);
        // A still newer version is a reason to try again.
        Lessons.Renew(1, "2.0.1", later);
        ReadCatalogue();
        Look(() => StateOf(1).StartsWith("New"));

        // Compares only the beginning of the path, so that the plain JSON and its .zip are both
        // counted.
        int AskedForLesson() => Server.Requests.Count(request => request.Path.StartsWith(LessonServer.JsonPath(1)));

        static void Look(Func<bool> condition) => UntilReally(() =>
        {
            DownloadLessonAssetsController.CheckForDownload();
            return condition();
        }, 60, 0.05f);
    }

    [Fact]
    public void Small_children_get_gentler_pictures_where_the_makers_ask_for_it()
    {
        const string folder = "/lessons/images/raster/1";
        // Three entries for three cases: fish.png has a gentler picture on the server, which must
        // end up under the usual name; light.png is judged by its decoded height; and for none.png
        // nothing is offered here, which must not make the download fail.
        Lessons.Change(LessonServer.JsonPath(1), json => json["y7"] = Json.Array(["fish.png", "light_y7.png", "none.png"]));
        Lessons.Offer($"{folder}/y7/fish_y7.png", "a gentle fish"u8.ToArray());
        Features.Init("""{"data":{"flags":["enableY7"]}}""");
        Assert.True(DownloadToEnd(1));
        Assert.Equal("a gentle fish", Storage.ReadString($"{folder}/1024/fish.png"));
        Assert.Equal(512, Texture.Decode(Storage.ReadBytes($"{folder}/1024/light.png")!).Height);
        Assert.False(Lesson.GetLessonByNumber(1)!.IsNeedDownloadForY7);
    }

    [Fact]
    public void An_archive_that_holds_far_more_than_announced_is_refused_unwritten()
    {
        // Twenty entries of 8 MiB each, 160 MiB together, which is far beyond the announced size.
        Lessons.ChangeArchive(1, files => files.Concat(
            Enumerable.Range(0, 20).Select(i => ($"lessons/images/raster/1/1024/zeros{i}.png", new byte[8 << 20]))));
        Assert.False(DownloadToEnd(1));
        // Searches all of /lessons, the updates folder included, so not even a part of the archive
        // may have been unpacked there.
        Assert.DoesNotContain(Installation.Data.List("/lessons"), path => path.Contains("zeros"));
    }

    [Fact]
    public void An_archive_cannot_write_into_another_lesson()
    {
        Assert.True(DownloadToEnd(2));
        string before = StateOf(2), picture = Installation.Data.List("/lessons/images/raster/2")[0];
        // The same picture of lesson 2 in three spellings: directly, by way of lesson 1 and back
        // with .., and with a dot between. A check of the beginning of the path alone would let
        // the second one pass.
        string[] foreign = [picture, picture.Replace("raster/2", "raster/1/../2"), picture.Replace("raster/2", "raster/./2")];
        // Names in an archive have no leading slash, so it is cut off. The three bytes would show
        // in StateOf, which lists the file sizes.
        Lessons.ChangeArchive(1, files => files.Concat(foreign.Select(path => (path[1..], new byte[3]))));
        // The foreign entries are passed over; they don't make the download of lesson 1 fail.
        Assert.True(DownloadToEnd(1));
        Assert.Equal(before, StateOf(2));
    }

    [Fact]
    public void The_next_lesson_is_queued_ahead_unless_it_is_there()
    {
        Assert.True(Lesson.DownloadFirstAvailableLesson());
        // The lesson is only queued at this point; true means that there was one to queue.
        Assert.Contains(1, DownloadLessonAssetsController.lessonsForDnld);
        Assert.True(DownloadToEnd(1));
        Assert.False(Lesson.DownloadFirstAvailableLesson());
    }

    [Fact]
    public void A_system_lesson_is_fetched_again_when_the_server_has_a_newer_one_also_while_the_window_is_minimised()
    {
        const int sharing = 903;
        Assert.True(Storage.UnpackPreloaded());
        Lessons.Renew(sharing);
        ReadCatalogue();
        GameLoop.TellPause(true);
        Lesson.LoadSystemLessonsFromJson(doDownload: true);
        // System lessons don't report to Ended, so the title in the stored JSON is what shows that
        // the newer version came.
        UntilReally(() => StateOf(sharing).StartsWith("New"));
    }
}
