namespace Quendrix;

/// <summary>
/// Everything the game logs goes through here, in colour where that helps to find a line. Developer warnings are
/// reported to analytics too.
/// </summary>
public static class Dbg
{
    /// <summary>At the start of a line: the console shows it on the screen as well.</summary>
    public const string ShowOnScreenTag = "<show_on_screen>";

    /// <summary>At the end of a warning that was already reported.</summary>
    public const string sendedSuffix = " st:|sended|";

    static readonly Color red = new(1, 0, 0), green = new(0, 1, 0);

    public static void Log(string logTxt) => Log(logTxt, Color.Black);

    public static void Log(string logTxt, Color color, bool isWarning = false)
    {
        if (color != Color.Black && color != Color.Clear) logTxt = $"<color=#{color.ToHex()[..6]}>{logTxt}</color>";
        if (isWarning) Engine.Log.Warning(logTxt);
        else Engine.Log.Info(logTxt);
    }

    /// <summary>For good news.</summary>
    public static void LogGreen(string logTxt) => Log(logTxt, green);

    public static void LogDebug(string logTxt) => LogDebug(logTxt, Color.Black);

    /// <summary>Only written while the developer settings ask for it.</summary>
    public static void LogDebug(string logTxt, Color color)
    {
        if (Settings.HasFlag(Settings.EnableDebugLogs)) Log(logTxt, color);
    }

    public static void LogWarning(string logTxt) => LogWarning(logTxt, Color.Black);
    public static void LogWarning(string logTxt, Color color) => Log(logTxt, color, isWarning: true);
    public static void LogShowOnScreen(string logTxt, Color col) => Log(ShowOnScreenTag + logTxt, col);

    /// <summary>Something that a developer or an author should mend: a red line, and the event "warning".</summary>
    public static void LogDevWarning(string logTxt, string errorTxt, string errorKey, bool forceShowOnScreen = false)
    {
        Log(forceShowOnScreen ? ShowOnScreenTag + logTxt : logTxt, red);
        Main.SendEvent("warning", new()
        {
            ["text"] = errorTxt,
            ["key"] = errorKey,
            ["lessonId"] = Main.lastActiveLesson,
            ["taskId"] = Main.lastActiveTask,
            ["addText"] = logTxt,
            ["dev"] = "true",
        });
    }

    /// <summary>The event "warning" with its details. An empty language, lesson 0 and task 0 mean the current ones.</summary>
    public static void SendEventOnWarning(string errorText, string errorKey, string errorType, string language = "",
        int lessonId = 0, int taskId = 0, string addText = "", bool isSendToCrashReports = false)
    {
        if (string.IsNullOrEmpty(language)) language = Settings.Language;
        if (lessonId == 0) lessonId = Main.lastActiveLesson;
        if (taskId == 0) taskId = Main.lastActiveTask;
        Main.SendEvent("warning", new()
        {
            ["text"] = errorText,
            ["key"] = errorKey,
            ["type"] = errorType,
            ["setLanguage"] = language,
            ["lessonId"] = $"{lessonId}",
            ["taskId"] = $"{taskId}",
            ["addText"] = addText,
        });
        if (isSendToCrashReports)
            LogWarning($"WARN: {errorText}: {errorKey}! lssn:{lessonId} tsk:{taskId} lang:{language} addTxt:{addText}{sendedSuffix}");
    }
}
