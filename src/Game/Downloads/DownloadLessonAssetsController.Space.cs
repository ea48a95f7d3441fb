namespace Quendrix;

/// <summary>What families hear when the device is full.</summary>
public sealed partial class DownloadLessonAssetsController
{
    /// <summary>A lesson needs room for its archives, for what is in them, and some more.</summary>
    const double RoomForEachByte = 2.5;

    /// <summary>The family was told of the full disk during the last download that a child waited for.</summary>
    public static bool IsDeviceFull { get; private set; }

    void WarnOfLittleSpace()
    {
        long free = Storage.FreeSpace;
        if (isSpaceShort || free < 1 || total * RoomForEachByte < free) return;
        isSpaceShort = true;
        if (!isBackground) WarnOfFullDisk();
    }

    public static void WarnOfFullDisk()
    {
        IsDeviceFull = true;
        DialogM.Show("warning", "", $"{Localization.Translate("LowDiskSpace")}\n{Localization.Translate("CleanDiskAndTryAgain")}",
            [Localization.Translate("OK")]);
        DialogM.SubscribeToButtonClick(_ =>
        {
            DialogM.UnSubscribeToButtonClick();
            // Lessons that ship with the game can't be cleared: there the family has to make room elsewhere.
            if (Lesson.ClearableLessons.Any()) ClearAssets.CreateInstance(null).ShowClearCacheDialog();
        });
    }
}
