namespace Quendrix;

/// <summary>
/// How long children look at grey icons: counted here, and reported by <see cref="DownloadLessonAssetsController.SendDnldAnalytics"/>.
/// </summary>
public static class IconStatistics
{
    /// <summary>Lessons whose icons wait for their turn; -1 for other pictures.</summary>
    public static readonly List<int> iconsQueueList = [];

    // Icons that were fetched small or in full size within 0.5, 1.5, 5 seconds, and later.
    public static int icon_low_dn_b0_5, icon_low_dn_b1_5, icon_low_dn_b5, icon_low_dn_b5plus;
    public static int icon_good_dn_b0_5, icon_good_dn_b1_5, icon_good_dn_b5, icon_good_dn_b5plus;
    public static int icons_dn;
    public static bool icons_failed;

    // Icons that got their picture after such a time on the screen, and those that never did.
    public static int totalIcons, gray2tex_b0_5, gray2tex_b1_5, gray2tex_b5, gray2tex_b5plus, stayedGrayOnScroll, stayedGrayOnExit, scroll_in_icons;
    public static float stayedGrayOnScroll_maxVisibleTime, stayedGrayOnExit_maxVisibleTime, dn_stable_period_last;

    public static void CountIcon(bool isSmall, double seconds)
    {
        icons_dn++;
        switch (seconds)
        {
            case <= 0.5: Count(ref icon_low_dn_b0_5, ref icon_good_dn_b0_5); break;
            case <= 1.5: Count(ref icon_low_dn_b1_5, ref icon_good_dn_b1_5); break;
            case <= 5: Count(ref icon_low_dn_b5, ref icon_good_dn_b5); break;
            default: Count(ref icon_low_dn_b5plus, ref icon_good_dn_b5plus); break;
        }

        void Count(ref int small, ref int good)
        {
            if (isSmall) small++;
            else good++;
        }
    }

    /// <summary>An icon got its picture after so many seconds on the screen.</summary>
    public static void CountWait(double seconds)
    {
        if (seconds <= 0.5) gray2tex_b0_5++;
        else if (seconds <= 1.5) gray2tex_b1_5++;
        else if (seconds <= 5) gray2tex_b5++;
        else gray2tex_b5plus++;
    }

    /// <summary>An icon left the screen without its picture.</summary>
    public static void CountStayedGray(float seconds, bool isExit)
    {
        if (isExit) (stayedGrayOnExit, stayedGrayOnExit_maxVisibleTime) = (stayedGrayOnExit + 1, Math.Max(seconds, stayedGrayOnExit_maxVisibleTime));
        else (stayedGrayOnScroll, stayedGrayOnScroll_maxVisibleTime) = (stayedGrayOnScroll + 1, Math.Max(seconds, stayedGrayOnScroll_maxVisibleTime));
    }

    public static void ResetDnldAnalyticsProp()
    {
        iconsQueueList.Clear();
        icons_failed = false;
        icons_dn = icon_low_dn_b0_5 = icon_low_dn_b1_5 = icon_low_dn_b5 = icon_low_dn_b5plus = 0;
        icon_good_dn_b0_5 = icon_good_dn_b1_5 = icon_good_dn_b5 = icon_good_dn_b5plus = 0;
        totalIcons = gray2tex_b0_5 = gray2tex_b1_5 = gray2tex_b5 = gray2tex_b5plus = stayedGrayOnScroll = stayedGrayOnExit = scroll_in_icons = 0;
        stayedGrayOnScroll_maxVisibleTime = stayedGrayOnExit_maxVisibleTime = dn_stable_period_last = 0;
    }
}
