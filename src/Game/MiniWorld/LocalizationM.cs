namespace Quendrix.Brivo2d;

/// <summary>
/// The texts that a level brings along: a table with tabs, a key and then a column a language. A key is its own default
/// text. Russian and Ukrainian players get the column "ru", all others "en".
/// </summary>
public static class LocalizationM
{
    const string HeaderKey = "language_short_id", FallbackLanguage = "en";

    static Dictionary<string, Dictionary<string, string>>? translations;
    static (string Level, string? Table) source;
    static readonly HashSet<string> missingTranslations = [];

    public static bool IsInitialized => translations is not null;

    /// <param name="remoteTextsAsset">Without it, the table that is built in under the level's name.</param>
    public static void Init(string miniGameName, string? remoteTextsAsset)
    {
        if (IsInitialized && source == (miniGameName, remoteTextsAsset))
        {
            Dbg.Log("Localization seems to be initialized already.");
            return;
        }
        source = (miniGameName, remoteTextsAsset);
        translations = Read(remoteTextsAsset ?? Assets.Text($"Preloaded/{miniGameName.ToLowerInvariant()}_texts") ?? "");
    }

    /// <summary>Texts by language and key; empty when the header is wrong.</summary>
    internal static Dictionary<string, Dictionary<string, string>> Read(string table)
    {
        var rows = table.Split(["\r\n", "\n"], StringSplitOptions.None).Select(line => line.Split('\t')).ToList();
        var header = rows[0];
        if (header[0] != HeaderKey) return [];

        var languages = header.Skip(1).Distinct().ToDictionary(language => language, _ => new Dictionary<string, string>());
        foreach (var cells in rows)
        {
            var key = cells[0].Split('%')[0];
            if (key is "" or "-") continue;
            for (int i = 1; i < Math.Min(header.Length, cells.Length); i++)
                if (!languages[header[i]].TryAdd(key, cells[i])) Dbg.LogWarning($"duplicate key {key} in localization file!");
        }
        return languages;
    }

    /// <summary>In the app's language, with a line break for every "/".</summary>
    public static string Translate(string key) => Translate(key, GetSuitableLanguage()).Replace('/', '\n');

    public static string Translate(string key, string language)
    {
        var text = Find(key, language) ?? translations?.GetValueOrDefault(FallbackLanguage)?.GetValueOrDefault(key);
        return string.IsNullOrEmpty(text) ? key : text;
    }

    static string GetSuitableLanguage() => Settings.Language is "ru" or "ua" ? "ru" : FallbackLanguage;

    static string? Find(string key, string language)
    {
        if (translations is null) Dbg.LogWarning("Brivo2d Localization was not initialized properly.");
        else if (!translations.TryGetValue(language, out var texts)) Dbg.Log($"Brivo2d Translations for `{language}` language not found.");
        else if (texts.TryGetValue(key, out var text)) return text;
        else if (missingTranslations.Add(key)) Dbg.LogWarning($"Brivo2d The key `{key}` not found for the `{language}` language.");
        return null;
    }
}
