/*
 * Prepares strings for display and for the log, accepting null in both.
 */
namespace Quendrix;

public static partial class TextUtils
{
    public static string PreprocessText(string? text, string language = "") => (text ?? "").Replace("\\n", "\n");

    /// <summary>
    /// Keeps null and empty apart in a log.
    /// </summary>
    public static string Truncate4Log(string? str, int size) => str switch
    {
        null => "NULL",
        "" => "EMPTY",
        _ => str.Truncate(size),
    };
}
