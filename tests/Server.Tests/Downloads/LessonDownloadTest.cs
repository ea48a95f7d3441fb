/*
 * Gives the download tests an installation opened with the settings of a LessonServer, its
 * catalogue already read, and helpers to start a download and wait for it. Each download started
 * here adds its number and outcome to Ended from its callback, and tests wait on the length of
 * that list and judge its order.
 */
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>An installation with nothing but a server full of lessons.</summary>
public abstract class LessonDownloadTest : GameTest
{
    private protected LessonServer Lessons { get; } = new();

    protected LessonDownloadTest()
    {
        Open(Lessons.Settings);
        Settings.SetFlag("ask_about_clear_assets", true);
        ReadCatalogue();
    }

    protected ContentServer Server => Lessons.Server;
    protected List<(int Number, bool IsSuccess)> Ended { get; } = [];

    /// <summary>As each start does, but without the music that comes first.</summary>
    protected void ReadCatalogue()
    {
        Assert.True(Lesson.InitializeLessonsFromJson(Lessons.Catalogue, forceLessonRefresh: true));
        DownloadLessonAssetsController.CancelAllDownloads(systemOnly: true);
    }

    /// <summary>
    /// Tells whether the request was accepted, not whether the lesson arrived; the outcome comes
    /// later through Ended, or before this returns if the download fails at once.
    /// </summary>
    protected bool Download(int number, int priority = 0, bool isBackground = true) => DownloadLessonAssetsController.InitializeDownload(
        Lesson.GetLessonByNumber(number)!, isBackground, false,
        (ended, _, isSuccess, _) => Ended.Add((ended, isSuccess)), priority);

    /// <summary>
    /// Counts Ended before starting, so an ending that comes at once is noticed too. It takes the
    /// newest entry whatever its number, so no other download of Ended should be running.
    /// </summary>
    protected bool DownloadToEnd(int number, bool isBackground = true)
    {
        int before = Ended.Count;
        Download(number, 0, isBackground);
        UntilReally(() => Ended.Count > before, 60, 0.05f);
        return Ended[^1].IsSuccess;
    }

    /// <summary>The version that can be played: its title, and the bytes of its files.</summary>
    internal static string StateOf(int lesson)
    {
        var title = Json.TryParse(Storage.ReadString(LessonServer.JsonPath(lesson)), out var json) ? json["title"].AsText() : "none";
        var sizes = Installation.Data.List($"/lessons/images/raster/{lesson}").Select(path => Installation.Data.Size(path));
        return $"{title}: {string.Join(' ', sizes)}";
    }

    public override void Dispose()
    {
        base.Dispose();
        Lessons.Dispose();
    }
}
