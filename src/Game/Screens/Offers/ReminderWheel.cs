using System.Globalization;

namespace Quendrix;

/// <summary>The items of the reminder screen's wheel: the hours from 22 down to 7, "at this time" and "never".</summary>
public static class ReminderWheel
{
    public const int AnyTime = 16, Never = 17;

    const int LatestHour = 22;

    public static int WheelIndexToHour(int index) => LatestHour - index;
    public static int HourToWheelIndex(int hour) => LatestHour - hour;

    /// <param name="anyTime">The time takes the place of "{0}" in it.</param>
    public static string[] Labels(string language, string anyTime, string never, DateTime now)
    {
        return
        [
            .. Enumerable.Range(0, AnyTime).Select(index => Label(new(WheelIndexToHour(index), 0))),
            anyTime.Replace("{0}", Label(TimeOnly.FromDateTime(now))), never,
        ];

        string Label(TimeOnly time) => language is "en" or "gb" ? time.ToString("h:mm tt", CultureInfo.InvariantCulture)
            : time.ToString("H:mm", CultureInfo.CurrentCulture);
    }

    /// <summary>The item that shows a stored hour, as <see cref="Settings.UserNotifyHour"/> gives it.</summary>
    public static int ItemFor(int hour) => hour switch
    {
        Settings.UserNotifyTimeSetToNever => Never,
        < 0 or > LatestHour => AnyTime,
        _ => Math.Min(AnyTime, HourToWheelIndex(hour)),
    };

    /// <summary>What is stored for an item, and what is reported.</summary>
    public static (int Minute, string Param) Choose(int item, DateTime now)
    {
        if (item == Never) return (Settings.UserNotifyTimeSetToNever, "NEVER");
        var (hour, minute) = item == AnyTime ? (now.Hour, now.Minute) : (WheelIndexToHour(item), 0);
        return (60 * hour + minute, FormattableString.Invariant($"{hour}.{minute:00}"));
    }
}
