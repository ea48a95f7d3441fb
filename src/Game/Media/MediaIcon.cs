namespace Quendrix;

public partial class MediaIcon
{
    /// <summary>A file that was never played counts as just played.</summary>
    public static TimeSpan GetTimeSinceLastPlay(string key) => TimeSpan.Zero;
}
