namespace Quendrix;

/// <summary>What all dialogs share that the game waits for.</summary>
static class Modals
{
    static bool isPaused;

    /// <summary>The lesson waits as long as any of them is up, and goes on after the last.</summary>
    public static void PauseLesson()
    {
        bool wasPaused = isPaused;
        isPaused = DialogM.isShown() || CustomDialog.isInstance;
        if (QuendrixController._LessonScene is { } lesson && lesson && (isPaused || wasPaused)) lesson.SetPauseTaskAndNavi(isPaused);
    }
}
