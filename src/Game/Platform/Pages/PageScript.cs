using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>Writes and reads the calls that the game sends to a page: a function with at most one text, as in <c>setLanguage('en')</c>.</summary>
public static partial class PageScript
{
    /// <summary>The text is escaped, so that no quote in it can end the call.</summary>
    public static string Call(string function, string? text = null) =>
        text is null ? function + "()" : $"{function}('{Unsafe().Replace(text, match => $"\\u{(int)match.Value[0]:x4}")}')";

    /// <summary>The function is empty when the script is not one such call.</summary>
    public static (string Function, string Text) Read(string script)
    {
        var call = OneCall().Match(script);
        return (call.Groups[1].Value, Escaped().Replace(call.Groups[2].Value, code => $"{(char)Convert.ToInt32(code.Groups[1].Value, 16)}"));
    }

    [GeneratedRegex(@"['\\\p{Cc}\u2028\u2029]")]
    private static partial Regex Unsafe();

    [GeneratedRegex(@"\\u([0-9a-f]{4})")]
    private static partial Regex Escaped();

    [GeneratedRegex(@"^(\w+)\((?:'([^']*)')?\);?$")]
    private static partial Regex OneCall();
}
