namespace Quendrix;

/// <summary>One captured line of the log.</summary>
/// <param name="Seconds">Since the game started.</param>
public readonly record struct LogLine(LogKind Kind, string Message, string StackTrace = "", double Seconds = 0)
{
    public string WithTime => $"{Main.Fixed(Seconds, 3)}: {Message}";

    /// <summary>The stack trace, led by a short form of the message, so that a server can group equal reports.</summary>
    public string NamedStackTrace => StackTrace.IndexOf("at ", StringComparison.Ordinal) is >= 0 and var start
        ? StackTrace.Insert(start + 3, TextUtils.MinifyText(Message))
        : "at " + TextUtils.MinifyText(Message) + StackTrace;
}
