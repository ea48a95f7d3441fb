namespace Quendrix;

/// <summary>Makes room on the device. Lessons that ship with the game, results and scores always stay.</summary>
public partial class ClearAssets
{
    const string AutomaticFlag = "clear_cache_auto", AskedKey = "ask_about_clear_assets";
    const float LittleSpace = 500, Gigabyte = 1 << 30;

    /// <summary>In hours: what was not played for so long may go. In the first days there is not much to miss.</summary>
    const int Old = 48, OldAtFirst = 2, FirstDays = 3;

    /// <summary>After something was stored.</summary>
    public static void CheckAfterDownload() =>
        CheckIfNeedClearLessonAssets(LittleSpace, Main.DaysSinceInstall() < FirstDays ? OldAtFirst : Old);

    /// <summary>Clears lessons that nobody plays any more, else songs that nobody hears, if parents allowed it and space is short.</summary>
    /// <param name="freeSpaceTreshold">In megabytes.</param>
    /// <param name="ageTreshold">In hours.</param>
    public static void CheckIfNeedClearLessonAssets(float freeSpaceTreshold, int ageTreshold)
    {
        long free = Storage.FreeSpace;
        if (!Settings.HasFlag(AutomaticFlag) || free == Storage.NO_INFORMATION_AVAILABLE || free >> 20 >= freeSpaceTreshold) return;
        var old = Lesson.GetOldLessons(ageTreshold, Lesson.currentNumber, sort: true);
        foreach (int number in old) Lesson.ClearLessonAssets(number, saveDictionary: false);
        if (old.Length > 0 || Lesson.RemoveOldMediaFiles(ageTreshold, saveDictionary: false) > 0) Lesson.SaveLessonsSizesDict();
    }

    /// <summary>Offers the panel once, when there are many lessons or little space.</summary>
    public static void CheckIfNeedAskClearAssets()
    {
        if (Installation.Preferences.GetInt(AskedKey) != 0) return;
        int clearable = Lesson.ClearableLessons.Count();
        if (!IsWorthAsking(clearable, Storage.FreeSpace, Main.DaysSinceInstall())) return;
        Installation.Preferences.SetInt(AskedKey, 1);
        var text = Localization.Translate("DownloadedMoreThan").Replace("10", $"{clearable}").Replace("~", "\n\n");
        DialogM.Show("info", Localization.Translate("ClearDiskTitle"), text,
            [Localization.Translate("YES"), Localization.Translate("NO")], fromTop: true);
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.UnSubscribeToButtonClick();
            if (answer == 0) CreateInstance(null).ShowClearCacheDialog();
        });
    }

    internal static bool IsWorthAsking(int lessons, long freeBytes, int days)
    {
        if (freeBytes == Storage.NO_INFORMATION_AVAILABLE) return false;
        float free = freeBytes / Gigabyte;
        return lessons >= 21 && free < 1 || lessons >= 11 && free < 0.5f || lessons >= 6 && (free < 0.12f || days >= 15)
            || lessons > Features.GetInt("dwnldedLsnCntForAskClrAssets", 50);
    }
}
