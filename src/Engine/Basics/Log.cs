using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>Every line of the program goes through here, to the standard error stream and to one hook.</summary>
public static class Log
{
    /// <summary>Gets the kind, the text and, except for plain lines, the stack; always on the main thread.</summary>
    public static event Action<LogKind, string, string>? Written;

    /// <summary>Off in tests that expect failures.</summary>
    public static bool ToConsole { get; set; } = true;

    static bool telling;

    public static void Info(string text) => Write(LogKind.Log, text, "");
    public static void Warning(string text) => Write(LogKind.Warning, text, Stack());
    public static void Error(string text) => Write(LogKind.Error, text, Stack());

    public static void Exception(Exception e, string where = "") =>
        Write(LogKind.Exception, (where.Length > 0 ? where + ": " : "") + e.GetType().Name + ": " + e.Message, e.StackTrace ?? "");

    public static void Write(LogKind kind, string text, string stack)
    {
        if (ToConsole)
            Console.Error.WriteLine(kind == LogKind.Log ? text : kind == LogKind.Exception ? $"{kind}: {text}\n{stack}" : $"{kind}: {text}");
        if (Written is null) return;
        if (MainThread.IsCurrent) Tell(kind, text, stack);
        else MainThread.Post(() => Tell(kind, text, stack));
    }

    /// <summary>What a hook itself logs goes to the console only, or a failing hook would never end.</summary>
    static void Tell(LogKind kind, string text, string stack)
    {
        if (telling) return;
        telling = true;
        try { Written?.Invoke(kind, text, stack); }
        catch (Exception e) { Console.Error.WriteLine("The log hook failed: " + e); }
        finally { telling = false; }
    }

    static string Stack() => Written is null ? "" : new StackTrace(2, false).ToString();
}
