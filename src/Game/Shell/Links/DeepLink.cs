using System.Globalization;
using System.Text;

namespace Quendrix;

/// <summary>
/// What a link says: "#server/language/level/lessons/task/description?file_ts=N". Whatever is empty or missing stays as it
/// is. A part that can't be read is told in <see cref="Problems"/> and stays as it is, too; the rest holds.
/// </summary>
public sealed record DeepLink
{
    /// <summary>A text as it came, without its "#", and without what follows a "?".</summary>
    public string Text { get; private init; } = "";

    public Settings.ApiServerEnum? Server { get; private set; }
    /// <summary>Only for a server that is named by its host.</summary>
    public string Host { get; private set; } = "";

    /// <summary>The short code; empty for the current one.</summary>
    public string Language { get; private set; } = "";
    /// <summary>From 0.</summary>
    public int? Level { get; private set; }

    public IReadOnlyList<int> Lessons { get; private set; } = [];
    /// <summary>The link tells of new lessons, which the home screen shows.</summary>
    public bool IsRelease { get; private set; }
    public int TaskId { get; private set; }
    /// <summary>In the sender's own words.</summary>
    public string Description { get; private set; } = "";

    /// <summary>How new the index of lessons must be to know what the link tells of; 0 for any.</summary>
    public ulong Timestamp { get; private set; }

    public IReadOnlyList<(string Key, string Text)> Problems => problems;

    /// <summary>The one lesson that it leads to, or -1.</summary>
    public int Lesson => Lessons is [var only] ? only : -1;

    public bool IsEmpty => Text.Trim('/') == "";

    readonly List<(string Key, string Text)> problems = [];

    /// <summary>With the languages and levels that this child can choose from.</summary>
    public static DeepLink Parse(string text, bool isFromOutside) =>
        Parse(text, isFromOutside, [.. Localization.GetAvailableLangShortCodes().Select(code => (code, Localization.ToFullCode(code)))],
            User.GetLevels());

    /// <param name="isFromOutside">Then it can't name a host: everybody can send links.</param>
    /// <param name="levels">From 0.</param>
    internal static DeepLink Parse(string text, bool isFromOutside, (string Short, string Full)[] languages, int[] levels)
    {
        text = text.Replace("#", "").Trim();
        int query = text.IndexOf('?');
        var link = new DeepLink { Text = query < 0 ? text : text[..query] };
        if (query >= 0) link.TakeTimestamp(text[query..]);

        // A description may hold a "/" of its own.
        var parts = link.Text.Split('/', 6);
        if (Part(0) is not "" and var server) link.TakeServer(server, isFromOutside);
        if (Part(1) is not "" and var language) link.TakeLanguage(language, languages);
        if (Part(2) is not ("" or "level") and var level) link.TakeLevel(level, levels);
        if (Part(3) is not "" and var lessons) link.TakeLessons(lessons.Split(',', StringSplitOptions.RemoveEmptyEntries));
        if (parts.Length > 4) link.TakeTask(parts[4]);
        if (Part(5) is not "" and var description) link.TakeDescription(description);
        return link;

        string Part(int i) => i < parts.Length ? parts[i] : "";
    }

    void TakeTimestamp(string query)
    {
        const string name = "file_ts=";
        int at = query.IndexOf(name, StringComparison.Ordinal);
        string value = at < 0 ? "" : query[(at + name.Length)..];
        if (ulong.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out ulong time)) Timestamp = time;
        else problems.Add(("ts", $"Exception while parsing timestamp: `{query}`"));
    }

    void TakeServer(string name, bool isFromOutside)
    {
        switch (name)
        {
            case "prod": Server = Settings.ApiServerEnum.Production; break;
            case "stage": Server = Settings.ApiServerEnum.Staging; break;
            default:
                if (!isFromOutside) (Server, Host) = (Settings.ApiServerEnum.Temp, name);
                break;
        }
    }

    void TakeLanguage(string code, (string Short, string Full)[] languages)
    {
        Language = languages.FirstOrDefault(l => l.Short == code).Short ?? languages.FirstOrDefault(l => l.Full == code).Short ?? "";
        if (Language == "") problems.Add(("language", $"Language `{code}` is not acceptable"));
    }

    void TakeLevel(string text, int[] levels)
    {
        if (!text.StartsWith("level", StringComparison.Ordinal)
            || !int.TryParse(text["level".Length..].Replace("A", "5"), CultureInfo.InvariantCulture, out int number))
            problems.Add(("levelExc", $"Exception while parsing level: `{text}`"));
        else if (!levels.Contains(number - 1)) problems.Add(("level", $"Level is not correct ({(long)number - 1})"));
        else Level = number - 1;
    }

    void TakeLessons(string[] entries)
    {
        IsRelease = entries is ["N", ..];
        // An unreadable number becomes 0, which no lesson has.
        Lessons = [.. entries.Skip(IsRelease ? 1 : 0).Select(NumberOf).Where(number => number >= 0).Distinct()];

        int NumberOf(string entry)
        {
            if (int.TryParse(entry, CultureInfo.InvariantCulture, out int number)) return number;
            problems.Add(("lessonId", $"Exception while parsing lesson number: `{entry}`"));
            return 0;
        }
    }

    void TakeTask(string text)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out int id)) TaskId = id;
        else problems.Add(("taskId", $"Exception while parsing task ID: `{text}`"));
    }

    void TakeDescription(string text)
    {
        try { Description = new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(Convert.FromBase64String(text)); }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            problems.Add(("descripText", $"Exception while parsing descripText: `{e.Message}`"));
        }
    }
}
