namespace Quendrix;

/// <summary>Tells the parents that the child's results could not be saved. The game goes on, and the next save makes up for it.</summary>
public static class SaveWarning
{
    public const string ObjectName = "SaveWarning";

    /// <summary>Saves follow each other closely; the child should still be able to play in between.</summary>
    const double QuietSeconds = 120;

    static double shownAt = double.NegativeInfinity;

    public static void Show(FileProblem problem)
    {
        if (Clock.RealTime - shownAt < QuietSeconds || MessageBox.instances.Any(box => box.Object.Name == ObjectName)) return;
        shownAt = Clock.RealTime;
        var warning = MessageBox.Show(Localization.Translate(problem == FileProblem.DiskFull ? "SaveFailedDiskFull" : "SaveFailedOther"),
            Localization.Translate("SaveFailedTitle"), isProtected: true);
        warning.Object.Name = ObjectName;
    }
}
