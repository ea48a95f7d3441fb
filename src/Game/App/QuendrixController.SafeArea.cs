/*
 * Splits the screen height into a usable part and the margins below and above it, and shifts
 * objectsTrf to the middle of the usable part.
 */
namespace Quendrix;

public partial class QuendrixController
{
    /// <summary>Takes all measures anew: at the start, and whenever the screen got another shape.</summary>
    public static void InitSafeArea()
    {
        // Must come before SafeArea(), which reads it.
        landscape = Screen.Aspect > 1;
        var safe = SafeArea();

        ScreenHeight = safe.Height * ScreenHeightUnSafe;
        ScreenWidth = Screen.Width;
        safeAspect = ScreenWidth / ScreenHeight;

        unsafeAreaBotHeight = ScreenHeightUnSafe * safe.Y;
        unsafeAreaTopHeight = ScreenHeightUnSafe - ScreenHeight - unsafeAreaBotHeight;
        // Half the difference of the margins: a height of 10 with safe Y 0.1 and Height 0.85
        // leaves 1 below and 0.5 above, which gives 0.25.
        objectsPosYoffset = unsafeAreaBotHeight - (ScreenHeightUnSafe - ScreenHeight) / 2;

        padding = ScreenHeight * 0.0125f;
        doneStarPosY = ScreenHeight * 0.16f;
        objectsTrf.LocalPosition = objectsTrf.LocalPosition.WithY(objectsPosYoffset);
    }

    static Rect SafeArea()
    {
        if (Settings.HasFlag(Settings.DisableSafeArea) || NotUseSafeScreenAreaOnly) return new(0, 0, 1, 1);
        bool isSimulated = Settings.HasFlag(Settings.SimulateSafeArea);
        return SafeAreaHelper.GetSafeAreaScale(isSimulated ? SafeAreaHelper.SimDevice.iPhoneXsMax : SafeAreaHelper.SimDevice.None, landscape);
    }
}
