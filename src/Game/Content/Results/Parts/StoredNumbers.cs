using System.Globalization;

namespace Quendrix;

/// <summary>The entries "a:b;" in which the media screens and the album store their places, alike in every language.</summary>
public static class StoredNumbers
{
    public static string Write(float number) => number.ToString("F2", CultureInfo.InvariantCulture);

    /// <summary>Older results have the device's format: the last point or comma is the decimal sign. What is no number is 0.</summary>
    public static float Read(string text)
    {
        int sign = text.LastIndexOfAny(['.', ',']);
        if (sign >= 0) text = $"{text[..sign].Replace(".", "").Replace(",", "")}.{text[(sign + 1)..]}";
        return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : 0;
    }

    /// <summary>The second half is empty where an entry has no colon.</summary>
    public static IEnumerable<(string First, string Second)> Entries(string? text) =>
        from entry in (text ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries)
        let halves = entry.Split(':')
        select (halves[0], halves.ElementAtOrDefault(1) ?? "");
}
