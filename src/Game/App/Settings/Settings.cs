namespace Quendrix;

/// <summary>
/// What the game remembers between two runs. Each property is one key of the preference store; the few that are read
/// all the time are kept in memory.
/// </summary>
public static partial class Settings
{
    static Preferences Store => Installation.Preferences;

    public static bool isAutoTest { get; private set; }
    public static bool isDevApp { get; private set; }
    public static bool isDeveloperMode { get; private set; }

    /// <summary>True only when exactly 1 is stored.</summary>
    public static bool HasFlag(string flag) => Store.GetInt(flag) == 1;
    public static void SetFlag(string flag, bool value) => Store.SetInt(flag, value ? 1 : 0);

    public static bool AutoTest
    {
        get => isAutoTest;
        set => SetFlag(AutoTestFlag, isAutoTest = value);
    }

    public static bool DeveloperMode
    {
        get => isDeveloperMode;
        set => SetFlag("developer-mode", isDeveloperMode = value);
    }

    /// <summary>The installation is a developer's.</summary>
    public static bool DevApp => isDevApp;

    /// <summary>A flag that was set by its key reaches the properties above only through this.</summary>
    public static void UpdateCachedFlags()
    {
        isAutoTest = HasFlag(AutoTestFlag);
        isDevApp = PlatformAPIs.PackageId.Contains("debug");
        isDeveloperMode = HasFlag("developer-mode");
    }

    /// <summary>Reads everything anew, after another installation was opened.</summary>
    internal static void Forget()
    {
        language = playerRole = bestResolution = "";
        userAge = null;
        httpErrors.Clear();
        UpdateCachedFlags();
    }

    // Every value but "0" means on.
    static bool IsOn(string key) => Store.GetText(key, "1") != "0";
    static void SetOn(string key, bool value) => Store.SetText(key, value ? "1" : "0");

    // Times are whole seconds in UTC, stored in 32 bits: without a sign, so that they last until 2106, but -1 is no time.
    static long Seconds(string key, int fallback)
    {
        int stored = Store.GetInt(key, fallback);
        return stored < -1 ? (uint)stored : stored;
    }

    static void SetSeconds(string key, long value) => Store.SetInt(key, (int)value);
}
