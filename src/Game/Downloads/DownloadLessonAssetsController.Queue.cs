namespace Quendrix;

/// <summary>
/// The lessons that the child asked for, oldest first. The first one starts at once. How long it took tells how many of
/// the others may come side by side.
/// </summary>
public sealed partial class DownloadLessonAssetsController
{
    const int FramesBetweenIcons = 3, FramesBetweenReports = 300, LongIconQueue = 50;

    /// <summary>Numbers of lessons until their download has ended, and those that start in the next frame.</summary>
    public static readonly List<int> lessonsForDnld = [], lessonsNumToDnld = [];

    static int simultanDnldNum = 1;

    /// <summary>A lesson that waits already is not queued again, but starts if there is room.</summary>
    public static void AddLessonForDownload(int lessonNum)
    {
        if (!lessonsForDnld.Contains(lessonNum)) lessonsForDnld.Add(lessonNum);
        StartMore();
    }

    /// <summary>The child thought better of it.</summary>
    public static void RemoveLessonForDownload(int lessonNum)
    {
        if (Lesson.GetLessonByNumber(lessonNum) is { } lesson) CancelDownload(lesson);
        LeaveQueue(lessonNum, -1);
    }

    /// <summary>How much of a lesson has arrived, in percent: 0 while it waits for its turn, null when it isn't being downloaded.</summary>
    public static float? ProgressOf(Lesson lesson) =>
        GetForLessonNumber(lesson) is { } job ? job.Progress : lessonsForDnld.Contains(lesson.number) ? 0 : null;

    public static List<int> GetDownloadingLessons() =>
        [.. lessonsForDnld.Where(number => Lesson.GetLessonByNumber(number) is { } lesson && IsDownloading(lesson))];

    /// <summary>The frame loop calls it once the first screen is up.</summary>
    public static void CheckForDownload()
    {
        if (Clock.Frame % FramesBetweenIcons == 0) LessonIconController.CheckOptimIconsToDnld();
        if (Clock.Frame % FramesBetweenReports == 0 && IconStatistics.iconsQueueList.Count > LongIconQueue) SendDnldAnalytics();

        if (Clock.Frame % FramesBetweenLooks == 0) LookForUpdate();
        int[] starting = [.. lessonsNumToDnld];
        lessonsNumToDnld.Clear();
        foreach (int number in starting)
            if (Lesson.GetLessonByNumber(number) is { } lesson) InitializeDownload(lesson, isBackground: false, isUpdate: true, null);
            else LeaveQueue(number, -1); // the catalogue has changed since
    }

    /// <summary>Takes a lesson off the queue, whatever part of the game fetched it, and lets the next ones begin.</summary>
    /// <param name="seconds">-1 when it didn't come.</param>
    static void LeaveQueue(int number, float seconds)
    {
        lessonsNumToDnld.Remove(number);
        if (!lessonsForDnld.Remove(number)) return;
        if (seconds >= 0) simultanDnldNum = seconds switch { <= 1.5f => 8, <= 3 => 4, _ => 1 };
        StartMore();
    }

    static void StartMore()
    {
        var running = GetDownloadingLessons();
        int free = simultanDnldNum - running.Count - lessonsNumToDnld.Count;
        foreach (int number in lessonsForDnld.Except(running).Except(lessonsNumToDnld).Take(Math.Max(0, free)).ToArray())
            lessonsNumToDnld.Add(number);
    }

    /// <summary>Ends everything that is under way, and forgets what waits. The child isn't asked again about cancelled lessons.</summary>
    /// <param name="systemOnly">Lessons that the child asked for go on, if they have begun.</param>
    public static void CancelAllDownloads(bool systemOnly)
    {
        Dbg.Log($"Cancelling all download for {(systemOnly ? "system" : "all")} lessons!");
        lessonsNumToDnld.Clear();
        lessonsForDnld.Clear();
        simultanDnldNum = 1;
        foreach (var job in jobs.Where(job => !systemOnly || job.priority < 0).ToArray()) job.Cancel("global");
        DownloadScript.CancelAllDownloads();
        if (systemLessons) systemLessons.Stop();
    }

    /// <summary>Reports how quickly icons and lessons come, if there is anything to tell.</summary>
    public static void SendDnldAnalytics()
    {
        bool isQuiet =
            IconStatistics.stayedGrayOnScroll + IconStatistics.stayedGrayOnExit + IconStatistics.gray2tex_b0_5 + IconStatistics.gray2tex_b1_5
            + IconStatistics.icon_low_dn_b5 + IconStatistics.icon_low_dn_b5plus + IconStatistics.icons_dn == 0 && !IconStatistics.icons_failed;
        if (isQuiet && lessonsForDnld.Count == 0 || Features.HasFlag("disableIconsDnldAnalytics")) return;
        int downloading = GetDownloadingLessons().Count;
        Main.SendEvent("dnld_progress", new()
        {
            ["server_dn"] = Storage.dnldServer,
            ["speed_dn"] = dnldSpeed,
            ["total_icons"] = IconStatistics.totalIcons,
            ["gray2tex_b0.5"] = IconStatistics.gray2tex_b0_5,
            ["gray2tex_b1.5"] = IconStatistics.gray2tex_b1_5,
            ["gray2tex_b5"] = IconStatistics.gray2tex_b5,
            ["gray2tex_b_5plus"] = IconStatistics.gray2tex_b5plus,
            ["stayedGrayOnScoll"] = IconStatistics.stayedGrayOnScroll,
            ["stayedGrayOnScroll_maxVisibleTime"] = IconStatistics.stayedGrayOnScroll_maxVisibleTime,
            ["stayedGrayOnExit"] = IconStatistics.stayedGrayOnExit,
            ["stayedGrayOnExit_maxVisibleTime"] = IconStatistics.stayedGrayOnExit_maxVisibleTime,
            ["lowres_dn_b0.5"] = IconStatistics.icon_low_dn_b0_5,
            ["lowres_dn_b1.5"] = IconStatistics.icon_low_dn_b1_5,
            ["lowres_dn_b5"] = IconStatistics.icon_low_dn_b5,
            ["lowres_dn_b_5plus"] = IconStatistics.icon_low_dn_b5plus,
            ["fullres_dn_b0.5"] = IconStatistics.icon_good_dn_b0_5,
            ["fullres_dn_b1.5"] = IconStatistics.icon_good_dn_b1_5,
            ["fullres_dn_b5"] = IconStatistics.icon_good_dn_b5,
            ["fullres_dn_b_5plus"] = IconStatistics.icon_good_dn_b5plus,
            ["scroll_in_icons"] = IconStatistics.scroll_in_icons,
            ["stable_period_last"] = IconStatistics.dn_stable_period_last,
            ["lesson_dn"] = downloading,
            ["lessons_queue"] = lessonsForDnld.Count - downloading,
            ["lessons_finish"] = Lesson.DownloadedCount,
            ["lessons_failed"] = dn_lessons_failed,
            ["lessons_timeout"] = dn_lessons_timeout,
        });
    }
}
