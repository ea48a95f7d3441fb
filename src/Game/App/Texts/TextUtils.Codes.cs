using System.Globalization;
using System.Text;

namespace Quendrix;

/// <summary>Texts for machines: hexadecimal, hashes, and short forms for logs and events.</summary>
public static partial class TextUtils
{
    public static string HexFromInt(int id) => id.ToString("X");

    public static int IntFromHex(string hex)
    {
        hex = hex.Replace("0x", "").Replace("0X", "").Replace("#", "");
        if (hex == "") Dbg.Log("IntFromHex: Error parse " + hex);
        return int.TryParse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int value) ? value : 0;
    }

    public static string CreateHashMD5(string data) => Convert.ToHexString(Md5.Hash(Encoding.UTF8.GetBytes(data)));
    public static string ByteArrayToString(byte[] bytes) => string.Join(',', bytes);
    public static string ToHexString(string s) => Convert.ToHexString(Encoding.Unicode.GetBytes(s));

    public static string FromHexString(string hex) =>
        Encoding.Unicode.GetString(Convert.FromHexString(hex.AsSpan(0, hex.Length / 2 * 2)));

    /// <summary>The text as UTF-8, one character a byte.</summary>
    public static string Utf16ToUtf8(string s) => Encoding.Latin1.GetString(Encoding.UTF8.GetBytes(s));

    public static int IndexOfSurrogate(string s, int startIdx = 0)
    {
        for (int i = startIdx; i < s.Length; i++)
            if (char.IsSurrogate(s[i])) return i;
        return -1;
    }

    public static string ReplaceSurrogate(string s) => new([.. s.Select(c => char.IsSurrogate(c) ? '*' : c)]);

    /// <summary>At most so many characters, and never half of a character pair.</summary>
    public static string Truncate4Log(string? s, int size)
    {
        if (s == null) return "NULL";
        if (s == "") return "EMPTY";
        if (s.Length <= size) return s;
        if (IndexOfSurrogate(s) is >= 0 and var at && at <= size) s = ReplaceSurrogate(s);
        return s[..size];
    }

    /// <summary>The starts of the first seven words: "In.the.begin.".</summary>
    public static string MinifyText(string? s) => string.Concat((s ?? "")
        .Split(['\'', '"', '.', ',', ' ', '\n', '\r', '-', '='], StringSplitOptions.RemoveEmptyEntries)
        .Take(7).Select(word => word[..Math.Min(5, word.Length)] + "."));

    /// <summary>Looks like a JSON object from our servers: starts with "{" and holds no control characters.</summary>
    public static bool IsJsonStringValid(string? s) =>
        s is ['{', _, ..] && !s.Any(c => c is <= '\u0007' or '\u000B' or >= '\u000E' and <= '\u001F' or >= '\u007F' and <= '\u009F');
}
