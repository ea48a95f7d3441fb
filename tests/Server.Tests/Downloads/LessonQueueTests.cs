/*
 * Tests the order of downloads in DownloadLessonAssetsController, called Jobs here. Lessons enter
 * by three ways: the queue of tapped lessons, which moves on when CheckForDownload is called,
 * direct downloads with a priority, and the list of system lessons. Server.Fail makes chosen files
 * slow or silent, so that one download is surely still running when the next is asked for. The
 * last tests turn to failures outside the queue, a missing server and a full disk.
 */
using Quendrix.Testing;
using Jobs = Quendrix.DownloadLessonAssetsController;

namespace Quendrix.Tests;

/// <summary>Which lessons come when, and how they make way for each other.</summary>
public sealed class LessonQueueTests : LessonDownloadTest
{
    static Jobs? Job(int number) => Jobs.GetForLessonNumber(Lesson.GetLessonByNumber(number)!);

    /// <summary>
    /// Calls CheckForDownload at each step, because that is what starts waiting lessons and clears
    /// finished ones from the queue.
    /// </summary>
    static void UntilQueueIsEmpty() => UntilReally(() =>
    {
        Jobs.CheckForDownload();
        return Jobs.lessonsForDnld.Count == 0;
    }, 60);

    [Fact]
    public void Lessons_that_are_tapped_come_one_after_the_other_or_side_by_side()
    {
        // The slow JSON keeps lesson 1 busy, so the others really have to wait for it or run
        // beside it.
        Server.Fail("*lesson-1.json.zip", Trouble.Slow, times: 1);
        // Lesson 2 is tapped twice and 77 isn't in the catalogue; neither may block the queue.
        foreach (int number in new[] { 1, 2, 3, 2, 77 }) Jobs.AddLessonForDownload(number);
        Frames(1);
        Jobs.CheckForDownload();
        Assert.Equal([1], Jobs.GetDownloadingLessons());
        int most = 0;
        Jobs.Changed += Count;
        UntilQueueIsEmpty();
        Jobs.Changed -= Count;
        // Count looks at each change of state, and the highest number it saw must be two: lessons
        // do run side by side, but never all three.
        Assert.Equal(2, most);
        Assert.All([1, 2, 3], number => Assert.True(Lesson.GetLessonByNumber(number)!.IsDownloaded));

        void Count(Lesson lesson, Jobs.State state) => most = Math.Max(most, Jobs.ConcurentDownloads(0));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(77)] // isn't in the catalogue any more
    public void The_next_lesson_begins_when_the_first_one_is_stopped_or_gone(int first)
    {
        Server.Fail("*lesson-1.json.zip", Trouble.Silence);
        Jobs.AddLessonForDownload(first);
        Jobs.AddLessonForDownload(2);
        Jobs.CheckForDownload();
        // Only the silent lesson 1 is taken out by hand; 77 has to leave the queue without help.
        if (first == 1) Jobs.RemoveLessonForDownload(first);
        UntilQueueIsEmpty();
        Assert.True(Lesson.GetLessonByNumber(2)!.IsDownloaded);
    }

    [Fact]
    public void A_lesson_that_fetches_the_alphabet_does_not_wait_for_one_that_needs_it()
    {
        const int sampler = 1000, moses = 4;
        string path = Storage.GetAlphabetJsonPath("gb");
        Alphabet.ResetAllAlphabets();
        Server.Fail(path, Trouble.Slow);
        Download(sampler, priority: -1);
        // Waits until the alphabet is really on its way, fetched by the less urgent lesson. If
        // that one were now halted in favour of the other, which needs the same alphabet, both
        // would wait for each other.
        UntilReally(() => Server.Requests.Any(request => request.Path == path));
        Download(moses);
        UntilReally(() => Ended.Count == 2, 60);
        Assert.All(Ended, lesson => Assert.True(lesson.IsSuccess));
    }

    [Fact]
    public void A_second_request_is_refused_and_the_first_one_answers()
    {
        Assert.True(Download(1));
        Assert.False(Download(1));
        Assert.True(Jobs.IsDownloading(Lesson.GetLessonByNumber(1)!));
        UntilReally(() => Ended.Count > 0);
        // A single entry: the refused request never calls back, so its caller has only the false
        // to go by.
        Assert.Equal([(1, true)], Ended);
    }

    [Fact]
    public void Less_urgent_lessons_wait_and_come_to_their_end()
    {
        Server.Fail(LessonServer.PicturesPath(1), Trouble.Slow);
        // Of an archive that has half arrived the game would wait for the rest, for some seconds.
        Server.Fail(LessonServer.PicturesPath(2), Trouble.Silence, times: 1);
        Download(2, priority: -2);
        // Lesson 2 must be in the middle of its archive when the more urgent lesson 1 arrives;
        // otherwise nothing would have to give way.
        UntilReally(() => Server.Requests.Any(request => request.Path == LessonServer.PicturesPath(2)));
        Download(1);
        UntilReally(() => Ended.Count == 2, 60);
        Assert.Equal([(1, true), (2, true)], Ended);
        // It was stopped, and began again.
        Assert.Equal(2, Server.Requests.Count(request => request.Path == LessonServer.PicturesPath(2)));
    }

    [Fact]
    public void Cancelling_ends_everything_at_once_and_changes_no_mark()
    {
        Assert.True(DownloadToEnd(1));
        // Gives lesson 1 an open update, so that cancelling meets an installed lesson as well as
        // the missing lesson 2.
        Lessons.Renew(1);
        ReadCatalogue();
        Server.Fail("*", Trouble.Silence);
        Download(1);
        Download(2);
        Jobs.AddLessonForDownload(3);
        bool systemAnswered = false;
        Jobs.StartDownloadingSystemLessons([Lesson.GetLessonByNumber(901)!], (_, _, isSuccess, _) => systemAnswered = isSuccess);
        Frames(5);
        Jobs.CancelAllDownloads(systemOnly: false);
        // No frame lies between the cancelling and this line, so the callbacks have run inside
        // CancelAllDownloads. The first entry is from the download at the beginning.
        Assert.Equal([(1, true), (1, false), (2, false)], Ended);
        Assert.Equal((0, 0, false), (Jobs.TotalConcurrentDownloads(-5), Jobs.lessonsForDnld.Count, Jobs.isSysLessonsDownloadInProgress));
        // Sixty more frames show that nothing starts again afterwards.
        Frames(60);
        Assert.Equal(0, Jobs.ConcurentDownloads(-5));
        Assert.False(systemAnswered);
        // Lesson 1 still counts as downloaded in its old version, and lesson 2 does not.
        Assert.Equal([true, false], new[] { 1, 2 }.Select(number => Lesson.GetLessonByNumber(number)!.IsDownloaded));
    }

    [Fact]
    public void The_apps_own_lessons_give_way_to_those_of_the_child()
    {
        Server.Fail("*lesson-1.json.zip", Trouble.Slow);
        Download(1);
        var system = Lesson.lessons.Where(lesson => lesson.isSystem && lesson.downloadPriority is < 3 and > -4).ToList();
        var came = new List<int>();
        Jobs.StartDownloadingSystemLessons(system, (number, _, isSuccess, isUpdate) =>
        {
            // Ended.Count is 1 only after the child's slow lesson has ended, so no system lesson
            // may finish before it.
            Assert.True(isSuccess && isUpdate && Ended.Count == 1);
            came.Add(number);
        });
        UntilReally(() => !Jobs.isSysLessonsDownloadInProgress, 60);
        // The most urgent come first. The sort is stable, so lessons of equal priority are
        // expected in the order of the catalogue.
        Assert.Equal(system.OrderByDescending(lesson => lesson.downloadPriority).Select(lesson => lesson.number), came);
    }

    [Fact]
    public void Without_a_server_a_download_fails_at_once_unless_the_lesson_ships_with_the_game()
    {
        // Empty settings name no host. Lesson 1 ships with the game and can be had without one; 55
        // cannot.
        Open("{}");
        Lesson.InitializeLessonsFromJson(
            """{"lessons":[],"lessons_vpartner":[{"number":55,"url":"/lessons/json/lesson-55.json"},{"number":1,"url":"/lessons/json/en-gb/lesson-1.json"}]}""", forceLessonRefresh: true);
        Jobs.AddLessonForDownload(55);
        Jobs.CheckForDownload();
        Assert.Empty(Jobs.lessonsForDnld);
        // Both requests are accepted, even the one bound to fail, and both have ended before the
        // next line without a single frame.
        Assert.True(Download(55) && Download(1));
        Assert.Equal([(55, false), (1, true)], Ended);
    }

    [Fact]
    public void A_full_disk_is_told_and_the_old_lesson_stays()
    {
        QuendrixController.InitBaseObjs();
        using var disk = new SmallDisk();
        Begin(disk.Folder, SettingsFile);
        ReadCatalogue();
        Assert.False(DownloadToEnd(1, isBackground: false));
        // One request: a full disk, unlike a damaged archive, is no reason to fetch the pictures
        // again.
        Assert.Single(Server.Requests, request => request.Path == LessonServer.PicturesPath(1));
        Assert.True(DialogM.isShown());

        disk.MakeRoom();
        Assert.True(DownloadToEnd(1));
    }

    [Fact]
    public void An_update_takes_no_room_from_what_the_child_makes()
    {
        const int painting = SmallDisk.Size / 2;
        QuendrixController.InitBaseObjs();
        using var disk = new SmallDisk();
        Begin(disk.Folder, SettingsFile);
        ReadCatalogue();
        Assert.False(DownloadToEnd(1, isBackground: false));
        // Half the disk must be free after the failed download, so that download may not leave its
        // files lying about.
        Assert.True(Storage.WriteBytes("/results/images/1.png", new byte[painting]));

        // Of two updates that a kill left behind, one waits for a few files only.
        Storage.WriteFetched("/lessons/updates/2-gb/lessons/images/raster/2/1024/a.png", new byte[painting / 2]);
        Storage.WriteFetched("/lessons/updates/3-gb/lessons/images/raster/3/1024/a.png", new byte[painting / 8]);
        Storage.WriteFetched("/lessons/updates/plans/3-gb.json", "{}"u8.ToArray());
        // The painting holds 1/2 of the disk, the update without a plan 1/4 and the one with a
        // plan 1/16, which leaves at most 3/16. The new picture needs 1/4, so it fits only if the
        // update without a plan is thrown away. The one with a plan stays, as its files are
        // already taking their places.
        Assert.True(Storage.WriteBytes("/results/images/2.png", new byte[painting / 2]));
        Assert.Equal(["/lessons/updates/3-gb/lessons/images/raster/3/1024/a.png", "/lessons/updates/plans/3-gb.json"],
            Installation.Data.List("/lessons/updates"));

        int requests = Server.Requests.Count;
        Assert.False(DownloadToEnd(1));
        // The update is given up before anything is asked of the server.
        Assert.Equal(requests, Server.Requests.Count);
    }
}
