namespace Quendrix;

/// <summary>What families hear when the device is full.</summary>
public sealed partial class DownloadLessonAssetsController
{
    /// <summary>A lesson needs room for its archives, for what is in them, and some more.</summary>
    const double RoomForEachByte = 2.5;

    /// <summary>In bytes, what downloads that nobody waits for leave to the child and to other programs.</summary>
    const long RoomToLeave = 50 << 20;

    /// <summary>The family was told of the full disk during the last download that a child waited for.</summary>
    public static bool IsDeviceFull { get; private set; }

    static bool WouldFillDisk(long bytes) =>
        Storage.FreeSpace is not Storage.NO_INFORMATION_AVAILABLE and var free && free - bytes * RoomForEachByte < RoomToLeave;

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
