namespace Quendrix;

/// <summary>The version that runs, and whether there is a better one.</summary>
public static partial class Settings
{
    // Later versions ask whether an installation is older than these.
    public const string APP_VERSION_EASTER16_RELEASE = "2.0.56";
    public const string APP_VERSION_CHRISTMAS16_PRERELEASE = "2.0.70";
    public const string APP_VERSION_CHRISTMAS16_RELEASE = "2.0.80";
    public const string APP_VERSION_EASTER17_PRERELEASE = "2.0.92";
    public const string APP_VERSION_EASTER17_RELEASE = "2.0.124";
    public const string APP_VERSION_CHRISTMAS17_RELEASE = "2.0.213";
    public const string APP_VERSION_EASTER18_RELEASE = "2.0.233";
    public const string APP_VERSION_CHRISTMAS18_RELEASE = "2.0.288";
    public const string APP_VERSION_CHRISTMAS19_RELEASE = "2.0.450";
    public const string APP_VERSION_CODE_ANDROID_RELEASE = "51";
    public const string APP_VERSION_CODE_IOS_RELEASE = "2.0.450.11";

    public static readonly string APP_VERSION = typeof(Settings).Assembly.GetName().Version!.ToString(3);
    public static readonly string BUILD_VERSION = PlatformAPIs.GetVersionCode();

    public static LessonVersion AppVersion { get; } = new(APP_VERSION);

    static string NewestVersion => DevApp ? Features.currentDevVersionString : Features.currentVersionString;

    /// <summary>This version must not be played any longer.</summary>
    public static bool isMustUpdate() =>
        VersionOf(APP_VERSION).EqualsOrLessThan(VersionOf(Features.mustUpdateVersionString))
        || VersionOf(APP_VERSION).Equals(VersionOf(Features.mustUpdateVersExactlyString));

    /// <summary>There is a newer version.</summary>
    public static bool isMayUpdate() => IsBelow(APP_VERSION, NewestVersion);

    /// <summary>The lesson needs a version that is not out yet.</summary>
    public static bool isVerLessonNotify(string lessonMinAppVer) =>
        lessonMinAppVer != "" && IsBelow(APP_VERSION, lessonMinAppVer) && IsBelow(NewestVersion, lessonMinAppVer);

    static bool IsBelow(string version, string other) => !VersionOf(other).EqualsOrLessThan(VersionOf(version));

    // No version at all counts as 1.1.1, older than everything that was released.
    static LessonVersion VersionOf(string text)
    {
        var version = new LessonVersion();
        if (text != "") version.UpdateFromVersionString(text);
        return version;
    }
}
