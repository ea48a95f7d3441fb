/*
 * Counts whole UTC days from a fixed epoch, and keeps the day of the first call in the preferences
 * to tell how many have passed since.
 */
using System.Globalization;

namespace Quendrix;

/// <summary>How long the game has been here.</summary>
public partial class Main
{
    static readonly DateTime epoch = new(2017, 12, 17, 0, 0, 0, DateTimeKind.Utc);

    public static int CurrentDay() => (int)(Clock.UtcNow() - epoch).TotalDays;

    /// <summary>The first call notes the day.</summary>
    public static int DayOfInstall()
    {
        const string key = "app_installed_day";
        // A missing or unreadable entry falls through and is replaced by today.
        if (int.TryParse(Installation.Preferences.GetText(key), CultureInfo.InvariantCulture, out int day)) return day;
        Installation.Preferences.SetText(key, CurrentDay().ToString(CultureInfo.InvariantCulture));
        return CurrentDay();
    }

    public static int DaysSinceInstall() => CurrentDay() - DayOfInstall();
}
