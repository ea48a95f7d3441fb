namespace Quendrix;

/// <summary>Tells the parents that the child's results could not be saved. The game goes on, and the next save makes up for it.</summary>
public static class SaveWarning
{
    public const string Tag = "save_failed";

    /// <summary>Saves follow each other closely; the child should still be able to play in between.</summary>
    const double QuietSeconds = 120;

    static double shownAt = double.NegativeInfinity;

    public static void Show(FileProblem problem)
    {
        if (Clock.RealTime - shownAt < QuietSeconds || MessageBox.instances.Any(box => box.tagN == Tag)) return;
        shownAt = Clock.RealTime;
        MessageBox.Show(Localization.Translate(problem == FileProblem.DiskFull ? "SaveFailedDiskFull" : "SaveFailedOther"),
            Localization.Translate("SaveFailedTitle"), isProtected: true, tag: Tag);
    }
}
