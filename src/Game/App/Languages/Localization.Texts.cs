namespace Quendrix;

/// <summary>The app texts: tables by language and key.</summary>
public static partial class Localization
{
    // Keys with one row for each paragraph.
    static readonly string[] listKeys = ["InfoLessonsText", "AboutLessonsText"];

    static Dictionary<string, Dictionary<string, string>>? translations;
    static Dictionary<string, Dictionary<string, List<string>>>? arrayTranslations;
    static Dictionary<string, string> keyTags = [];
    static readonly HashSet<string> missingTranslations = [];

    /// <summary>The keys of the common table: its texts are the default language's and read the same in every other.</summary>
    static HashSet<string> commonKeys = [];

    public static bool IsInitialized => translations != null && arrayTranslations != null;

    public static string Translate(string key) => Translate(key, Settings.Language);

    /// <summary>A key without a text takes the default language's, and then shows itself.</summary>
    public static string Translate(string key, string language)
    {
        var table = GetTable(language, translations, key) ?? translations?.GetValueOrDefault(DefaultLanguage);
        if (table == null) return key;
        return TextUtils.PreprocessText(table.GetValueOrDefault(key) is { Length: > 0 } text ? text : key, language);
    }

    /// <summary>For a text that an author wrote: any other text than a key stays as it is.</summary>
    public static string TranslateIfKey(string text) =>
        translations?.GetValueOrDefault(DefaultLanguage)?.ContainsKey(text) == true ? Translate(text) : text;

    /// <summary>The paragraphs of a list key, as they were written.</summary>
    public static List<string> ArrayTranslate(string key) =>
        GetTable(Settings.Language, arrayTranslations, key)?[key] ?? [key];

    /// <summary>How many texts there are with a prefix and a number, from 0 on without a gap.</summary>
    public static int GetKeyCount(string prefix)
    {
        int count = 0;
        while (translations?.GetValueOrDefault(DefaultLanguage)?.ContainsKey($"{prefix}{count}") == true) count++;
        return count;
    }

    /// <summary>What the row of a key says behind its "%".</summary>
    public static string? GetTagForKey(string key) => keyTags.GetValueOrDefault(key);

    /// <summary>The table of a language, if it has the key; a key that is missing is reported once in a run.</summary>
    static Dictionary<string, T>? GetTable<T>(string language, Dictionary<string, Dictionary<string, T>>? tables, string key)
    {
        if (tables == null)
        {
            Dbg.LogWarning("Localization was not initialized properly.");
            return null;
        }
        if (!tables.TryGetValue(language, out var table))
        {
            Dbg.LogWarning($"Translations for `{language}` language not found.");
            return null;
        }
        if (table.ContainsKey(key)) return table;
        if (!commonKeys.Contains(key) && missingTranslations.Add(key))
            Dbg.LogDevWarning($"The key `{key}` not found for the `{language}` language.", "appTxtNotTranslated", key);
        return null;
    }

    /// <summary>
    /// Adds the rows of a table to what is there; the first text of a key wins. A table with a wrong header or a row
    /// that is too short adds nothing at all.
    /// </summary>
    static bool TryAddTable(string tsv)
    {
        var rows = RowsOf(tsv);
        var languages = rows[0][1..];
        if (rows[0][0] != "language_short_id") return false;
        foreach (var row in rows)
            if (!IsComment(row) && row.Length < rows[0].Length)
            {
                Dbg.LogWarning($"Error while init localization: the row \"{row[0]}\" is too short");
                return false;
            }

        foreach (var language in languages)
        {
            translations!.TryAdd(language, []);
            arrayTranslations!.TryAdd(language, []);
        }
        foreach (var row in rows)
            if (!IsComment(row)) AddRow(languages, row);
        return true;
    }

    /// <summary>Adds the rows of a built-in table whose keys are still unknown: a server's table may be older than the game.</summary>
    static void FillGaps(string tsv)
    {
        var rows = RowsOf(tsv);
        var languages = rows[0][1..];
        if (languages.Length == 0 || !languages.All(translations!.ContainsKey)) return;
        var known = translations[languages[0]].Keys.Concat(arrayTranslations![languages[0]].Keys).ToHashSet();
        foreach (var row in rows)
            if (!IsComment(row) && !known.Contains(KeyOf(row))) AddRow(languages, row);
    }

    static string[][] RowsOf(string tsv) => [.. tsv.Split('\n').Select(line => line.TrimEnd('\r').Split('\t'))];

    static string KeyOf(string[] row) => row[0].Split('%')[0];

    static bool IsComment(string[] row) => KeyOf(row) is "" or "-";

    static void AddRow(string[] languages, string[] row)
    {
        var key = KeyOf(row);
        bool isList = listKeys.Contains(key);
        if (!isList && row[0].Split('%') is [_, var tag, ..]) keyTags.TryAdd(key, tag);
        for (int i = 0; i < languages.Length; i++)
        {
            if (isList)
            {
                var lists = arrayTranslations![languages[i]];
                if (!lists.TryGetValue(key, out var paragraphs)) lists[key] = paragraphs = [];
                paragraphs.Add(row[i + 1]);
            }
            else if (!translations![languages[i]].TryAdd(key, row[i + 1]))
                Dbg.LogDebug($"duplicate key {key} in localization file!");
        }
    }
}
