using System.Globalization;

namespace Quendrix;

/// <summary>How long and on which days the game is played.</summary>
public partial class Main
{
    /// <summary>All in seconds. A longer frame is no frame: the computer slept.</summary>
    const double LongestFrame = 3, BetweenNotes = 12, BetweenTotals = 5;

    /// <summary>From one frame to the next by the date; more means that the computer slept.</summary>
    static readonly TimeSpan longestGap = TimeSpan.FromMinutes(1);

    const int HoursToNextDay = 3;

    const string InstallDayKey = "app_installed_day", TotalTimeKey = "app_time_since_installed", StartDayKey = "app_previous_start_day",
        StartHourKey = "app_previous_start_hour", DaysInARowKey = "app_start_days_in_raw";

    /// <summary>In seconds, in this run.</summary>
    public static double totalTimeSpentInForeground, totalTimeSpentInBackground;

    static double activeAtLastTotal = -1;
    /// <summary>Of the runs before; below 0 before it was read.</summary>
    static double activeBefore = -1;

    /// <summary>Seconds with a lesson on the screen.</summary>
    public double totalTimeSpentOnLessons;

    /// <summary>By <see cref="Clock.RealTime"/>.</summary>
    public double timeOfLastForegroundEvent = -7;

    double lastFrameTime, lastNote;
    DateTime lastFrameDate = DateTime.MaxValue;

    /// <summary>Days and minutes are counted from here.</summary>
    public static DateTime epochStart() => new(2017, 12, 17, 0, 0, 0, DateTimeKind.Utc);

    static TimeSpan SinceEpoch => Clock.UtcNow() - epochStart();

    static TimeSpan SinceEpochLocally => SinceEpoch + TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow());

    /// <summary>Begins at the family's midnight.</summary>
    public static int LocalDay => (int)SinceEpochLocally.TotalDays;

    public static int CurrentMinute() => (int)SinceEpoch.TotalMinutes;
    public static int CurrentDay() => (int)SinceEpoch.TotalDays;

    /// <summary>The first call notes it.</summary>
    public static int DayOfInstall()
    {
        var stored = Installation.Preferences;
        if (!stored.Exists(InstallDayKey)) stored.SetText(InstallDayKey, CurrentDay().ToString(CultureInfo.InvariantCulture));
        return int.TryParse(stored.GetText(InstallDayKey), CultureInfo.InvariantCulture, out int day) ? day : 0;
    }

    public static int DaysSinceInstall() => CurrentDay() - DayOfInstall();

    /// <summary>Counts today, too, and writes that down in the preferences. Late at night and early in the morning are one day.</summary>
    public static int DaysInARowAppLaunched()
    {
        var stored = Installation.Preferences;
        var (dayKey, hourKey, rowKey) = (User.OwnKey(StartDayKey), User.OwnKey(StartHourKey), User.OwnKey(DaysInARowKey));
        int day = LocalDay, hour = (int)SinceEpochLocally.TotalHours, row = stored.GetInt(rowKey, 1);
        int lastDay = stored.GetInt(dayKey), lastHour = stored.GetInt(hourKey);
        if (lastHour == 0) stored.SetInt(hourKey, lastHour = hour);
        if (day - lastDay > 1)
        {
            stored.SetInt(dayKey, day);
            row = 1;
        }
        else if (day - lastDay == 1 && hour - lastHour > HoursToNextDay)
        {
            stored.SetInt(dayKey, day);
            stored.SetInt(hourKey, hour);
            row++;
        }
        // The clock was set back. Until the stored day comes again, none would count. Before 2017 it is only the date of a flat battery.
        else if (lastDay - day > 1 && day > 0)
        {
            stored.SetInt(dayKey, day);
            stored.SetInt(hourKey, hour);
        }
        stored.SetInt(rowKey, row);
        return row;
    }

    /// <summary>
    /// Whoever wakes a computer that slept with the game in front comes back to it, and the system says nothing of that. Only the date
    /// tells: the other clock may have stood still.
    /// </summary>
    void NoticeSleep()
    {
        var before = lastFrameDate;
        lastFrameDate = Clock.UtcNow();
        if (lastFrameDate - before <= longestGap || isAppPaused || !didMainStartCompletedWithHome) return;
        timeOfLastForegroundEvent = Clock.RealTime;
        TryToUpdateLessonsJson();
        WelcomeBack(isDelay: false);
    }

    void UpdateAppTime()
    {
        double now = Clock.RealTime, passed = now - lastFrameTime;
        lastFrameTime = now;
        if (passed >= LongestFrame || isAppPaused) return;
        totalTimeSpentInForeground += passed;
        if (scenesStack.TryPeek(out var screen) && screen == "LessonScene") totalTimeSpentOnLessons += passed;
        // Until the child was welcomed, and for a while after the game came back, what is stored tells how long it was away.
        if (!didMainStartCompletedWithHome || now - lastNote <= BetweenNotes || now - timeOfLastForegroundEvent <= BetweenNotes) return;
        Settings.LastTimeRunningInForeground = TimeUtils.EpochSeconds;
        lastNote = now;
    }

    /// <summary>Seconds in the foreground, in this run.</summary>
    public static double AppTimeActive() => mainScript ? totalTimeSpentInForeground : 0;

    /// <summary>Seconds in the foreground, in all runs.</summary>
    public static double AppTimeSinceInstall()
    {
        double active = AppTimeActive();
        if (activeBefore < 0)
            activeBefore = double.TryParse(Installation.Preferences.GetText(TotalTimeKey), CultureInfo.InvariantCulture, out double seconds)
                ? seconds : 0;
        if (active - activeAtLastTotal <= BetweenTotals) return active + activeBefore;
        Installation.Preferences.SetText(TotalTimeKey, (active + activeBefore).ToString("f0", CultureInfo.InvariantCulture));
        activeAtLastTotal = active;
        return active + activeBefore;
    }
}
