namespace Quendrix.Engine;

/// <summary>
/// How the user wants to see the program on this computer. Lies in the preferences, and is read before the window opens. Options of
/// the command line go before it for that run, and a play script ignores it.
/// </summary>
public static class DisplayChoice
{
    public const float Upright = 9 / 16f;

    /// <summary>From 16:10 to 16:9; a display of 1366 × 768 counts as that, and gets no bar of one pixel.</summary>
    const float LeastWide = 1.6f, MostWide = 1.779f;

    const string FullscreenKey = "DisplayFullscreen", WideKey = "DisplayWide";

    /// <summary>The window follows at once.</summary>
    public static bool IsFullscreen
    {
        get => Host.Current?.IsFullscreen ?? StartsFullscreen;
        set
        {
            Installation.Preferences.SetInt(FullscreenKey, value ? 1 : 0);
            Host.Current?.IsFullscreen = value;
        }
    }

    /// <summary>The picture has the display's shape in place of the upright one, from the next start on.</summary>
    public static bool IsWide
    {
        get => Installation.Preferences.GetInt(WideKey) == 1;
        set => Installation.Preferences.SetInt(WideKey, value ? 1 : 0);
    }

    /// <summary>The first start on a computer whose display is wider than high chooses the wide picture.</summary>
    public static void ChooseFirst(int displayWidth, int displayHeight)
    {
        if (Installation.Preferences.IsNew && displayWidth > displayHeight) IsWide = true;
    }

    internal static bool StartsFullscreen => Installation.Preferences.GetInt(FullscreenKey) == 1;

    /// <summary>The shape of a display, as far as the screens are made for it: others have narrow bars.</summary>
    public static float WideAspect(int width, int height) => Math.Clamp((float)width / Math.Max(1, height), LeastWide, MostWide);
}
