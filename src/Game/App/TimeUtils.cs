namespace Quendrix;

/// <summary>Times as whole seconds since 1970, in UTC.</summary>
public static class TimeUtils
{
    public static long EpochSeconds => EpochSecondsFromTime(Clock.UtcNow());

    /// <summary>A time of no stated kind is a local one.</summary>
    public static long EpochSecondsFromTime(DateTime t) => (long)(t.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;
}
