namespace Quendrix;

/// <summary>Lessons that open without a tap on their picture: one that the game was closed in, or the next one.</summary>
public partial class Main
{
    /// <summary>An offer came between two lessons.</summary>
    public bool startingNextLessonAfterEngagement;

    /// <summary>False, and nothing happens, when the lesson isn't whole on the device.</summary>
    /// <param name="isDirectToTask">Else it begins with its first screen.</param>
    public bool StartSpecificLesson(int lessonId, int taskId, bool isDirectToTask)
    {
        if (Lesson.GetLessonByNumber(lessonId) is not { IsDownloaded: true } lesson) return false;
        CleanScene();
        (jumpToLessonNo, jumpToTaskId) = (isDirectToTask ? lessonId : 0, taskId);
        lesson.SetCurrent();
        LoadLesson();
        Dbg.Log($"Lesson {lessonId} opens again, at task {taskId}.");
        lesson.PredownloadNextLesson();
        return true;
    }

    /// <summary>Opens the lesson that was open when the game was closed.</summary>
    public bool RestartLesson()
    {
        int number = Settings.LastLessonId, task = Settings.LastTaskId;
        if (number < 1 || task < 0 && !startingNextLessonAfterEngagement) return false;
        var lesson = Lesson.GetLessonByNumber(number);
        string obstacle = lesson switch
        {
            null => "it isn't in the catalogue",
            { IsDownloaded: false } => "it isn't on the device",
            { isSystem: true } => "it is a system lesson",
            { IsVisible: false } => "it isn't for this level",
            _ => "",
        };
        if (obstacle == "") return StartSpecificLesson(number, task, isDirectToTask: false);
        Dbg.Log($"Lesson {number} can't be opened again: {obstacle}.");
        return false;
    }

    public void RestartLessonOrGoHome(bool isRestart)
    {
        bool wanted = isRestart || startingNextLessonAfterEngagement;
        bool isOpen = wanted && RestartLesson();
        startingNextLessonAfterEngagement = false;
        if (isOpen) return;
        if (_LessonNavigation) _LessonNavigation!.GoHome();
        else LoadHome();
    }

    public void ResetLastLessonId()
    {
        Settings.LastLessonId = Settings.LastTaskId = 0;
        (jumpToLessonNo, jumpToTaskId) = (0, 0);
    }
}
