namespace Quendrix;

/// <summary>Whether this version of the game suits a lesson or a task. "1.2" is below "1.2.0".</summary>
static class VersionGate
{
    static readonly Version? app = Parse(Settings.APP_VERSION);

    /// <summary>An empty or unreadable minimum is satisfied.</summary>
    public static bool IsAtLeast(string minimum) => minimum == "" || Parse(minimum) is not { } version || app == null || app >= version;

    /// <summary>An empty maximum is satisfied, an unreadable one is not.</summary>
    public static bool IsAtMost(string maximum) => maximum == "" || app == null || Parse(maximum) is { } version && app <= version;

    static Version? Parse(string text) => Version.TryParse(text, out var version) ? version : null;
}
