using System.Globalization;

namespace Quendrix;

/// <summary>
/// A lesson's entries as one text: "3+,0,0,0,5,100,40,0,0" is the stars of each level, with "+" where the lesson is done, then
/// the diamonds of its answers, then the progress of each level.
/// </summary>
static class ScoreString
{
    /// <param name="entries">One for each level, and the diamonds last.</param>
    public static string Write(Scores.ScoreAndIsDone[] entries) => string.Join(Scores.separator,
        entries.Select(entry => Text(entry.score) + (entry.isDone ? "+" : "")).Concat(entries[..^1].Select(entry => Text(entry.progress))));

    /// <summary>The number of levels follows from the number of fields. No entries for a text that doesn't fit.</summary>
    public static Scores.ScoreAndIsDone[] Read(string text)
    {
        var fields = text.Split(Scores.separator);
        if (fields.Length < 3 || fields.Length % 2 == 0) return [];
        int levels = fields.Length / 2;
        var entries = new Scores.ScoreAndIsDone[levels + 1];
        for (int i = 0; i <= levels; i++)
        {
            entries[i].isDone = fields[i].EndsWith('+');
            if (!Parse(fields[i].TrimEnd('+'), out entries[i].score)) return [];
            if (i < levels && !Parse(fields[levels + 1 + i], out entries[i].progress)) return [];
        }
        return entries;
    }

    public static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
    public static bool Parse(string text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);
}
