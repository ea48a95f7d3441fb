namespace Quendrix;

public partial class QuendrixController
{
    static readonly Dictionary<string, QenSprite> bands = [];

    /// <summary>Takes all measures anew: at the start, and whenever the screen got another shape.</summary>
    public static void InitSafeArea()
    {
        landscape = Screen.Aspect > 1;
        var safe = SafeArea();

        ScreenHeight = safe.Height * ScreenHeightUnSafe;
        ScreenWidth = Screen.Width;
        safeAspect = ScreenWidth / ScreenHeight;

        unsafeAreaBotHeight = ScreenHeightUnSafe * safe.Y;
        unsafeAreaTopHeight = ScreenHeightUnSafe - ScreenHeight - unsafeAreaBotHeight;
        objectsPosYoffset = unsafeAreaBotHeight - (ScreenHeightUnSafe - ScreenHeight) / 2;

        padding = ScreenHeight * 0.0125f;
        doneStarPosY = ScreenHeight * 0.16f;
        objectsTrf.LocalPosition = objectsTrf.LocalPosition.WithY(objectsPosYoffset);
        CoverUnsafeArea("TopOverlay", unsafeAreaTopHeight, (ScreenHeightUnSafe - unsafeAreaTopHeight) / 2);
        CoverUnsafeArea("BottomOverlay", unsafeAreaBotHeight, (unsafeAreaBotHeight - ScreenHeightUnSafe) / 2);
    }

    /// <summary>The last value given to <see cref="SetScreenAutoRotation"/>.</summary>
    public static bool isAutoRotation;

    /// <summary>
    /// Nobody turns a desktop, so a screen that may rotate goes to landscape at once; (false, false) brings it back.
    /// The <see cref="OrientationHandler"/> takes the new measures in its next frame.
    /// </summary>
    public static void SetScreenAutoRotation(bool value, bool forceLandscape)
    {
        isAutoRotation = value;
        Screen.Turn(toLandscape: value || forceLandscape);
    }

    static Rect SafeArea()
    {
        if (Settings.HasFlag(Settings.DisableSafeArea) || NotUseSafeScreenAreaOnly) return new(0, 0, 1, 1);
        bool isSimulated = Settings.HasFlag(Settings.SimulateSafeArea);
        return SafeAreaHelper.GetSafeAreaScale(isSimulated ? SafeAreaHelper.SimDevice.iPhoneXsMax : SafeAreaHelper.SimDevice.None, landscape);
    }

    /// <summary>A band in front of everything, so that nothing is drawn or touched behind a notch.</summary>
    static void CoverUnsafeArea(string name, float height, float y)
    {
        if (bands.TryGetValue(name, out var band) && band) band.Object.Destroy();
        if (height <= 0) return;
        var color = AppConfig.IsPartner ? Color.White : Color.Black;
        band = bands[name] = TaskUtils.CreateOverlay(null, new(ScreenWidth + padding, height), color, name,
            isBoxCollider: true, isBoxCollider2D: true);
        band.Object.LocalPosition = new(0, y, unSafePosZ);
    }
}
