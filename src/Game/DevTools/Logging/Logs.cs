using System.Globalization;
using System.Text;

namespace Quendrix;

/// <summary>One log file for each run: writes it, deletes old ones, and uploads the newest on request.</summary>
public static class Logs
{
    public const string Folder = "/logs";

    const int MostFiles = 10, FewFiles = 3, UploadedFiles = 3, MostDays = 7;
    const long LowSpace = 100 << 20, LargeLogs = 2 << 20;

    /// <summary>After this many characters a run writes no more: a flood of lines must not fill the disk that the results need.</summary>
    const long LargestFile = 8 << 20;

    static StreamWriter? writer;
    static long written;
    static bool isFlushed = true;

    public static void InitLogsWriter()
    {
        CloseLogFile();
        RotateLogFiles();
        var now = Clock.UtcNow();
        string name = now.ToString("yy-MM-dd__HH_mm_ss", CultureInfo.InvariantCulture), file = Installation.Data.FileOf($"{Folder}/{name}.log")!;
        written = 0;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var stream = new FileStream(file, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
            // The usual encoding throws at half an emoji, which a shortened text may end with.
            writer = new(stream, new UTF8Encoding(false));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dbg.Log("This run has no log file: " + e.Message);
        }
        WriteToLogFile(FormattableString.Invariant(
            $"Log start {name} (local time {now.ToLocalTime():yyyy-MM-dd  HH:mm:ss}sec) UTC = {TimeUtils.EpochSecondsFromTime(now)}"));
    }

    /// <summary>
    /// In developer mode every line is flushed, otherwise <see cref="Flush"/> does it. When the disk takes no more, the rest of
    /// the run is not written.
    /// </summary>
    public static void WriteToLogFile(string log, bool flush = false)
    {
        if (writer is null || log == "") return;
        try
        {
            writer.WriteLine(log);
            isFlushed = false;
            if (flush || Settings.isDeveloperMode) Flush();
            if ((written += log.Length) > LargestFile) CloseLogFile();
        }
        catch (IOException)
        {
            CloseLogFile();
        }
    }

    /// <summary>Gives the lines that were written to the system, so that they outlive a crash of the game.</summary>
    public static void Flush()
    {
        if (isFlushed) return;
        isFlushed = true;
        try { writer?.Flush(); }
        catch (IOException) { CloseLogFile(); }
    }

    public static void CloseLogFile()
    {
        try { writer?.Dispose(); }
        catch (IOException) { /* The disk is full, and the last lines are lost. */ }
        writer = null;
    }

    /// <summary>The names begin with the time, so their order is that of their age.</summary>
    static List<string> FilesOldestFirst => [.. Installation.Data.List(Folder, deep: false).Order(StringComparer.Ordinal)];

    static void RotateLogFiles()
    {
        var files = FilesOldestFirst;
        if (files.Count < 2) return;
        var facts = files.ConvertAll(file => (Installation.Data.Size(file), Clock.UtcNow() - Storage.GetFileLastWriteTime(file).ToUniversalTime()));
        foreach (var file in files.Take(CountToDelete(facts, Storage.FreeSpace))) Installation.Data.Delete(file);
    }

    /// <summary>How many of the oldest files go: all up to the newest expired one, and all beyond the number that is kept.</summary>
    internal static int CountToDelete(List<(long Size, TimeSpan Age)> files, long freeSpace)
    {
        bool isLowSpace = freeSpace is >= 0 and < LowSpace;
        int first = Math.Max(0, files.Count - (isLowSpace ? FewFiles : MostFiles)), expired = 0;
        long size = 0;
        for (int i = first; i < files.Count; i++)
        {
            if (files[i].Age.TotalDays > MostDays) expired = i + 1;
            else size += files[i].Size;
        }
        return Math.Max(expired, files.Count - (isLowSpace || size > LargeLogs ? FewFiles : MostFiles));
    }

    public static void UploadLogFiles()
    {
        if (QuendrixController.console is not { } console) return;
        WriteToLogFile("Flushing Log file due to Logs Upload", flush: true);
        var files = FilesOldestFirst.TakeLast(UploadedFiles).ToList();
        for (int k = 1; k <= files.Count; k++)
        {
            string label = k == 1 ? "(oldest)" : k == files.Count ? "(latest)" : "", text = Read(files[k - 1]);
            if (text == "" && k == files.Count) text = "From Memory...\n" + console.GetAllLogLines();
            console.LogToQuendrixServer(new(LogKind.Log, $"Log File #{k} of {files.Count}{label} {Path.GetFileName(files[k - 1])}"), text);
        }
    }

    // The file of this run is open for writing, which the usual reader doesn't allow on every system.
    static string Read(string path)
    {
        try
        {
            var file = new FileStream(Installation.Data.FileOf(path)!, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            using var reader = new StreamReader(file);
            return reader.ReadToEnd();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }

    public static void SendExtendedLog(string logType, string logText)
    {
        if (logText != "")
            QuendrixController.console?.LogToQuendrixServer(new(LogKind.Log, logType == "" ? "" : logType + " Log File"), logText, logType);
    }
}
