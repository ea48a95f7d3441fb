namespace Quendrix;

/// <summary>Tells the parents that something could not be saved.</summary>
public static class SaveWarning
{
    public const string ObjectName = "SaveWarning";

    /// <summary>Saves follow each other closely; the child should still be able to play in between.</summary>
    const double QuietSeconds = 120;

    /// <summary>Other programs, like virus scanners, hold a new file for a moment.</summary>
    const double BlockedSeconds = 0.5;

    static double shownAt = double.NegativeInfinity;
    static Sequence? retry;

    /// <summary>A full disk is reported at once. Any other problem only when it lasts: until then the save is tried again in later frames.</summary>
    public static void OnSaveFailed(FileProblem problem)
    {
        if (problem == FileProblem.DiskFull) Show(problem);
        else if (retry is not { IsRunning: true }) retry = QuendrixController.mainScript.StartSequence(TryAgain(problem));
    }

    /// <summary>A disk that takes nothing at all is told of at the start, not when the first star is won. Without lessons, home says it.</summary>
    public static void TellAtStart()
    {
        if (!Installation.IsWritable && Lesson.lessons.Any(lesson => lesson.IsDownloaded))
            Show(Storage.FreeSpace == 0 ? FileProblem.DiskFull : FileProblem.ReadOnly);
    }

    static IEnumerator<Wait> TryAgain(FileProblem problem)
    {
        double end = Clock.RealTime + BlockedSeconds;
        while (Clock.RealTime < end)
        {
            yield return Wait.RealSeconds(0.05);
            Painting.PaintingFiles.TryAgain();
            if (ResultFolder.RetryFailedSaves() && !Painting.PaintingFiles.IsAnyUnsaved) yield break;
        }
        Show(problem);
    }

    static void Show(FileProblem problem)
    {
        if (Clock.RealTime - shownAt < QuietSeconds || MessageBox.instances.Any(box => box.Object.Name == ObjectName)) return;
        shownAt = Clock.RealTime;
        var warning = MessageBox.Show(Localization.Translate(problem == FileProblem.DiskFull ? "SaveFailedDiskFull" : "SaveFailedOther"),
            Localization.Translate("SaveFailedTitle"), isProtected: true);
        warning.Object.Name = ObjectName;
    }
}
