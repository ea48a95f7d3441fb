using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>The index of lessons, and all that is fetched with it.</summary>
public sealed class LessonIndexTests : GameTest
{
    readonly LessonServer lessons = new();
    readonly Main main;

    public LessonIndexTests()
    {
        Open(lessons.Settings);
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
        main = new SceneObject("Main").Add<Main>();
    }

    public override void Dispose()
    {
        base.Dispose();
        lessons.Dispose();
    }

    static string Path => Storage.GetLessonsJsonPath("gb", 1);

    /// <summary>Whether the server's index was taken.</summary>
    bool Refresh(bool force = false, ulong jumpTs = 0)
    {
        bool? isTaken = null;
        main.TryToUpdateLessonsJson(force: force, jumpTs: jumpTs, callback: answer => isTaken = answer);
        UntilReally(() => isTaken != null);
        Frames(2);
        return isTaken!.Value;
    }

    [Fact]
    public void It_is_fetched_once_an_hour_unless_somebody_wants_it()
    {
        Assert.True(Refresh());
        Assert.Equal(lessons.Catalogue, Storage.ReadString(Path));
        var now = DateTime.UtcNow;
        Clock.UtcNow = () => now.AddMinutes(59);
        Assert.False(Refresh());
        Assert.True(Refresh(force: true));
        Clock.UtcNow = () => now.AddMinutes(59 + 62);
        Assert.True(Refresh());
        // A clock that ran ahead is put right.
        Clock.UtcNow = () => now;
        Assert.True(Refresh());
        Assert.True(Refresh(jumpTs: 77, force: true));
        Assert.Contains(lessons.Server.Requests, request => request.Path.Contains("level1.json") && request.Query.EndsWith("file_ts=77"));
    }

    [Fact]
    public void A_computer_that_slept_with_the_game_in_front_asks_for_it()
    {
        Assert.True(Refresh());
        main.didMainStartCompletedWithHome = true;
        Frames(2);
        lessons.Change(Path, catalogue => catalogue["ts"] = 1000);
        var now = DateTime.UtcNow;
        Clock.UtcNow = () => now.AddHours(2);
        UntilReally(() => Storage.ReadString(Path) == lessons.Catalogue);
    }

    [Fact]
    public void A_broken_one_changes_nothing()
    {
        Storage.WriteString(Path, "old");
        lessons.Server.Fail(Path + ".zip", Trouble.NotFound);
        lessons.Server.Reply(Path, _ => """{"lessons":[]}""");
        Assert.False(Refresh());
        Assert.Equal("old", Storage.ReadString(Path));
        Assert.False(main.isUpdatingL1("gb"));
    }

    [Theory]
    [InlineData("lessons")]
    [InlineData("tags")]
    [InlineData("lesson_ids")]
    public void One_that_shows_no_lesson_does_not_replace_a_good_one(string missing)
    {
        Assert.True(Refresh());
        string good = Storage.ReadString(Path)!;
        lessons.Change(Path, catalogue =>
        {
            if (missing == "tags") catalogue.Remove(missing);
            if (missing == "lesson_ids")
                foreach (var group in catalogue["tags"].Items) group.Remove(missing);
            if (missing == "lessons")
                foreach (var (name, _) in catalogue.Members.Where(list => list.Key.StartsWith(missing)).ToList()) catalogue[name] = Json.Array();
        });
        Assert.False(Refresh(force: true));
        Assert.Equal(good, Storage.ReadString(Path));
    }

    [Fact]
    public void Home_waits_for_the_first_lessons_of_a_language_before_it_speaks_of_the_connection()
    {
        Localization.UpdateLangugesJson("""{"languages":[{"name":"de","locales":[{"name":"de-de"}]}]}""", true);
        (DownloadScript.IsServerReachable, Settings.Language) = (true, "de");
        lessons.Server.Fail("*level1.json*", Trouble.Slow);
        HomeScene.HideScene(false);
        Frames(20);
        Assert.True(Sees("prefSimpleTimer"));
        Assert.False(Sees("TryAgain"));
        UntilReally(() => Sees("TryAgain"));
        Assert.False(Sees("prefSimpleTimer"));
    }

    [Fact]
    public void Cancelled_downloads_leave_no_mark()
    {
        lessons.Server.Fail("*", Trouble.Silence);
        main.TryToUpdateLessonsJson(force: true);
        Frames(5);
        Assert.True(main.isUpdatingL1("gb"));
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: false);
        Assert.False(main.isUpdatingL1("gb"));
        lessons.Server.Fail("*", Trouble.None);
        Assert.True(Refresh(force: true));
    }

    [Fact]
    public void One_without_end_or_that_unpacks_to_a_huge_text_changes_nothing()
    {
        Storage.WriteString(Path, "old");
        lessons.Server.Fail(Path + "*", Trouble.Endless);
        Assert.False(Refresh(force: true));

        lessons.Server.Fail(Path + ".zip", Trouble.None);
        string padded = lessons.Catalogue + new string(' ', (int)Zip.LargestText);
        lessons.Offer(Path + ".zip", Zip.Pack(("level1.json", System.Text.Encoding.UTF8.GetBytes(padded))));
        Assert.False(Refresh(force: true));
        Assert.Equal("old", Storage.ReadString(Path));
    }

    [Fact]
    public void The_servers_outlives_a_newer_game_and_is_fetched_again_when_it_is_damaged()
    {
        lessons.Change(Path, catalogue => catalogue["ts"] = 1000);
        Assert.True(Refresh());
        Assert.True(Storage.UnpackPreloaded());
        Assert.Equal(lessons.Catalogue, Storage.ReadString(Path));

        Storage.WriteString(Path, lessons.Catalogue[..100]);
        Assert.True(Storage.UnpackPreloadedJsonAndIcons());
        Assert.True(Lesson.VerifyLessonsJson(Storage.ReadString(Path)!, out _));
        Assert.True(Refresh());
        Assert.Equal(lessons.Catalogue, Storage.ReadString(Path));
    }
}
