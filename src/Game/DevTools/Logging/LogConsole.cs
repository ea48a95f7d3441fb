namespace Quendrix;

/// <summary>
/// Captures every line of the log: keeps the latest in memory, writes all to the log file, and passes warnings, errors and
/// exceptions on to analytics, to the log server and, for developers, to the screen.
/// </summary>
public partial class LogConsole : Behaviour
{
    public const int MostLines = 2000;
    const double SecondsBetweenMemoryEvents = 60, SecondsBetweenFlushes = 1;

    readonly Queue<LogLine> logs = [];
    LogConsoleLocal? memoryPanel;
    double sinceMemoryEvent, sinceFlush;

    /// <summary>The latest lines, oldest first.</summary>
    public IReadOnlyCollection<LogLine> Lines => logs;

    /// <summary>The number of lines captured in this run, including those that were dropped since.</summary>
    public long CapturedCount { get; private set; }

    static bool IsForDevelopers => Settings.isDeveloperMode || Settings.isDevApp;

    /// <summary>Opens the log window, in developer mode or when forced.</summary>
    public static void ShowConsole(bool showWarningErrorOnly, bool bForce = false)
    {
        if (QuendrixController.console is { } console && (Settings.isDeveloperMode || bForce)) LogWindow.Open(console, showWarningErrorOnly);
    }

    public void Clear() => logs.Clear();

    public string GetAllLogLines() => string.Concat(logs.Select(line => line.WithTime + "\n"));

    protected override void OnEnable()
    {
        Logs.InitLogsWriter();
        Log.Written += HandleLog;
        AppDomain.CurrentDomain.UnhandledException += NoteCrash;
    }

    protected override void OnDisable()
    {
        Log.Written -= HandleLog;
        AppDomain.CurrentDomain.UnhandledException -= NoteCrash;
        Logs.CloseLogFile();
    }

    // The engine doesn't call this for lines that are logged while it runs, so reporting can't cause further reports.
    void HandleLog(LogKind kind, string message, string stackTrace)
    {
        bool isForScreen = message.Contains(Dbg.ShowOnScreenTag), isProblem = kind != LogKind.Log;
        bool isReported = isProblem && message.Contains(Dbg.sendedSuffix);
        var line = new LogLine(kind, message.Replace(Dbg.ShowOnScreenTag, "").Replace(Dbg.sendedSuffix, ""), stackTrace, Clock.RealTime);
        logs.Enqueue(line);
        CapturedCount++;
        if (logs.Count > MostLines) logs.Dequeue();

        Logs.WriteToLogFile(isProblem ? FileTextOf(line) : line.WithTime, flush: kind is LogKind.Error or LogKind.Exception);
        if (isProblem && MayGoToServer(line)) LogToQuendrixServer(line);
        if (isProblem && !isReported) SendWarningEvent(line);
        if ((isProblem || isForScreen) && IsForDevelopers) LogConsoleLocal.Instance.AddLog($"{kind}: {line.Message}", isBgd: true);
    }

    // The program ends after this call.
    static void NoteCrash(object sender, UnhandledExceptionEventArgs e) => Logs.WriteToLogFile($"The game crashed: {e.ExceptionObject}", flush: true);

    // The log file takes the place of a crash report, so a problem is written with where it happened.
    static string FileTextOf(LogLine line) =>
        $"{line.WithTime}\n{line.Kind} in lesson {Main.lastActiveLesson}, task {Main.lastActiveTask} {Main.lastActiveTaskType}"
        + $"\nexception stack trace:\n{line.StackTrace}";

    protected override void OnFrame()
    {
        if (Settings.isDeveloperMode && DeviceInput.KeyWentDown("`"))
        {
            if (LogWindow.IsOpen) LogWindow.Close();
            else ShowConsole(false);
        }
        ShowMemory();
        if ((sinceFlush += Clock.RealDelta) >= SecondsBetweenFlushes)
        {
            sinceFlush = 0;
            Logs.Flush();
        }
        if (!Settings.isAutoTest || (sinceMemoryEvent += Clock.RealDelta) < SecondsBetweenMemoryEvents) return;
        sinceMemoryEvent = 0;
        DevProfiling.SendMemStat();
    }

    void ShowMemory()
    {
        if (QuendrixController.ShowMemPanel)
        {
            if (!memoryPanel) memoryPanel = LogConsoleLocal.CreateNewInstance("Memory");
            memoryPanel!.Text = DevProfiling.GetRamMaxMinShortString() + QuendrixController._LessonScene?.infoStr;
        }
        else if (memoryPanel) memoryPanel!.Object.Destroy();
    }
}
