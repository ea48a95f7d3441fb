namespace Quendrix;

/// <summary>When the device reminds a family of the game, in local time.</summary>
public readonly record struct ReminderPlan(DateTime First, TimeSpan Between, int Count)
{
    /// <summary>A reminder that is due within so many minutes moves to tomorrow: the child is playing now.</summary>
    const int TooSoon = 12;

    /// <param name="minute">Of the day, as the family chose it; else one of the two values of <see cref="Settings.UserNotifyMinute"/>.</param>
    /// <param name="isQuick">For developers: the chosen hour tells the minutes to wait, less ten.</param>
    public static ReminderPlan For(DateTime now, int minute, bool isQuick = false)
    {
        var none = new ReminderPlan(now, TimeSpan.Zero, 0);
        if (minute == Settings.UserNotifyTimeNotYetSet)
        {
            var pause = TimeSpan.FromHours(Features.GetInt("coldNotifPeriod", 48));
            if (Features.HasFlag("noColdNotifications")) return none;
            return isQuick ? new(now.AddMinutes(10), TimeSpan.FromMinutes(10), 3) : new(now + pause, pause, 3);
        }
        if (minute < 0) return none;
        if (isQuick)
        {
            var wait = TimeSpan.FromMinutes(minute / 60 - 10);
            return new(now + wait, wait, 5);
        }
        bool isToday = now.TimeOfDay.TotalMinutes < minute - TooSoon;
        return new(now.Date.AddDays(isToday ? 0 : 1).AddMinutes(minute), TimeSpan.FromHours(Features.GetInt("hotNotifPeriod", 24)), 5);
    }
}
