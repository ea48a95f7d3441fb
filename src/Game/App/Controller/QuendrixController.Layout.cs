namespace Quendrix;

/// <summary>The measures that every screen is laid out with, in camera units, and the depth of each layer.</summary>
public partial class QuendrixController
{
    public const float TOLERANCE = 0.0001f;

    /// <summary>The whole height that the camera sees.</summary>
    public const float ScreenHeightUnSafe = Screen.Height;

    /// <summary>The part of the height that no notch or bar covers.</summary>
    public static float ScreenHeight = ScreenHeightUnSafe;
    public static float ScreenWidth = Screen.Width;
    public static float safeAspect = Screen.Aspect;
    public static bool landscape;
    public static float objectsPosYoffset, unsafeAreaBotHeight, unsafeAreaTopHeight;

    /// <summary>The unit of spacing.</summary>
    public static float padding = ScreenHeight * 0.0125f;
    public static float doneStarPosY = ScreenHeight * 0.16f;

    // More negative is nearer to the child.
    public const float settingsScenePosZ = -200;
    public const float transScreenPosZ = -530;
    public const float donePanelPosZ = -550;
    public const float scoreFlyPosZ = -560;
    public const float topBarPosZ = -600;
    public const float naviBarPosZ = -600;
    public const float biblePanelPosZ = -615;
    public const float SharingDialogPosZ = -625;
    public const float handPosZ = -870;
    public const float inputDialogPosZ = -880;
    public const float dialogPosZ = -900;
    public const float messagePosZ = -905;
    public const float loadingProgressPosZ = -920;
    /// <summary>The bands over the unsafe areas, in front of everything.</summary>
    public const float unSafePosZ = -980;
    /// <summary>The edition's frame; set when it is placed.</summary>
    public static float borderFramePosZ;

    /// <summary>How far a pointer's ray reaches from the camera.</summary>
    public const float RayDistance = 1010;

    /// <summary>The scale of an object that lives on unseen.</summary>
    public static readonly Vec3 nearZeroVector = new(0.000001f, 0.000001f, 0.000001f);

    public static readonly Color defaultBlackColor = new(0.1f, 0.1f, 0.1f, 0.95f);

    public static float GetPadding() => padding;
    public static float NaviBarHeight => ScreenHeight * 0.08f;
    public static float GetNaviBarHeight() => NaviBarHeight;
    public static float NaviBarTopYPos => NaviBarHeight - ScreenHeight / 2;

    public static Fit GetFitFromString(string? fitStr) => fitStr switch
    {
        "height" => Fit.Height,
        "width" => Fit.Width,
        "stretch" => Fit.Stretch,
        _ => Fit.Best,
    };
}
