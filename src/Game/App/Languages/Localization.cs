using System.Globalization;

namespace Quendrix;

/// <summary>The languages that the game speaks, and every text that it shows.</summary>
public static partial class Localization
{
    /// <summary>Where a text is looked for that the current language lacks.</summary>
    public static string DefaultLanguage = "gb", DefaultLanguageFullCode = "en-gb";

    /// <summary>Formats dates in the current language.</summary>
    public static CultureInfo? currentCultureInfo;

    /// <summary>Shows the languages that are still in the making.</summary>
    public static bool isEnableDevLang;

    static Language[] released = [], all = [];

    public static bool IsLanguagesInit => released.Length > 0;
    public static string[] availableLangShortCodes => [.. released.Select(l => l.shortCode)];

    static Language[] Offered => isEnableDevLang || Settings.isDeveloperMode ? all : released;

    public static string[] GetAvailableLangShortCodes() => [.. Offered.Select(l => l.shortCode)];
    /// <summary>The languages that are still being translated.</summary>
    public static Language[] Coming => [.. all.Except(Offered)];

    public static string[] GetAvailableEnglishNames() => [.. Offered.Select(l => l.fullNameEnglish)];

    /// <summary>What each language calls itself, as its own texts say or else as the list of languages says.</summary>
    public static string[] GetAvailableTranslatedLangNames() => [.. Offered.Select(l =>
        translations?.GetValueOrDefault(l.shortCode)?.GetValueOrDefault("language_name") is { Length: > 0 } name ? name : l.localizedName)];

    public static bool IsLanguageAcceptable(string code) => Offered.Any(l => l.shortCode == code);
    public static string FindClosestMatchingLanguage(string code) => IsLanguageAcceptable(code) ? code : DefaultLanguage;

    /// <summary>What a language calls itself.</summary>
    public static string NameOf(string code) =>
        Array.IndexOf(GetAvailableLangShortCodes(), code) is >= 0 and var at ? GetAvailableTranslatedLangNames()[at] : code;

    /// <summary>What the current language still lacks.</summary>
    public static Language.NeedVolunteers NeedVolunteers =>
        all.FirstOrDefault(l => l.shortCode == Settings.Language)?.needVolunteers ?? Language.NeedVolunteers.None;

    /// <summary>An unknown code gives the first language.</summary>
    public static string ToShortCode(string fullCode) =>
        (all.FirstOrDefault(l => l.fullCode == fullCode) ?? all.FirstOrDefault())?.shortCode ?? DefaultLanguage;

    /// <summary>An unknown code gives the first language.</summary>
    public static string ToFullCode(string shortCode) =>
        (all.FirstOrDefault(l => l.shortCode == shortCode) ?? all.FirstOrDefault())?.fullCode ?? DefaultLanguageFullCode;

    /// <summary>The short code that a full code in the name of a server's file stands for.</summary>
    public static string ToClientShortCode(string fullCode, string shortCode) => fullCode switch
    {
        "en-us" => "en",
        "en-gb" => "gb",
        "de-de" => "de",
        "de-at" => "at",
        "uk-ua" => "ua",
        _ => shortCode != "" ? shortCode : fullCode.Split('-')[0],
    };

    /// <summary>The name that requests to the server carry.</summary>
    public static string GetBackendLanguageName(string shortCode) => shortCode switch
    {
        "gb" => "en",
        "at" => "de",
        "ua" => "uk",
        _ => shortCode,
    };

    /// <summary>Takes the list of languages over. False, and nothing changed, when the text is no such list.</summary>
    /// <param name="isNeedCheckToDwnlFlags">The list was just fetched. If it lacks the language in use, that one stays until the next start.</param>
    public static bool UpdateLangugesJson(string langsJsonStr, bool isNeedCheckToDwnlFlags)
    {
        if (string.IsNullOrEmpty(langsJsonStr))
        {
            Dbg.LogWarning("Language JSON is EMPTY !!!");
            return false;
        }
        if (!Json.TryParse(langsJsonStr, out var json) || !json.IsObject)
        {
            Dbg.LogWarning("UpdateLangugesJson failed !!!");
            return false;
        }
        var languages = ReadLanguages(json);
        if (!languages.Any(l => l.IsAvailableFor(Language.Availability.Normal))) return false;
        if (isNeedCheckToDwnlFlags && all.FirstOrDefault(l => l.shortCode == Settings.Language) is { } current
            && !languages.Any(l => l.shortCode == current.shortCode)) languages = [.. languages, current];
        InstallLanguages(languages, isNeedCheckToDwnlFlags);
        return true;
    }

    public static void InstallLanguages(Language[] languages, bool isNeedCheckToDwnlFlags)
    {
        released = [.. languages.Where(l => l.IsAvailableFor(Language.Availability.Normal))];
        all = [.. released, .. languages.Where(l => l.IsAvailableFor(Language.Availability.Dev))];
        InstallFlags(isNeedCheckToDwnlFlags);
    }

    static Language[] ReadLanguages(Json json) => [..
        from language in json["languages"].Items
        from locale in language["locales"].Items
        select ReadLanguage(language, locale)];

    static Language ReadLanguage(Json language, Json locale)
    {
        var fullCode = FirstText(locale["client_name"], locale["name"]);
        var shortCode = FirstText(locale["client_short_name"], language["name"]);
        var name = TextUtils.PreprocessText(FirstText(locale["flag_name"], language["localized_full_name"]), shortCode);
        var flag = locale["flag"].AsText() is { Length: > 0 } file ? $"{file}?{locale["flag_ts"].AsLong()}" : $"flag-{fullCode}.png?0";
        var availability = locale["dev_only"].AsBool() ? Language.Availability.Dev : Language.Availability.Normal;
        return new(fullCode, shortCode, name, flag, language["full_name"].AsText(), availability)
        {
            needVolunteers = locale["need_volunteers"].AsText() switch
            {
                "voiceover" => Language.NeedVolunteers.Voiceover,
                "translation" => Language.NeedVolunteers.Translation,
                "all" => Language.NeedVolunteers.All,
                _ => Language.NeedVolunteers.None,
            },
        };
    }

    static string FirstText(Json wanted, Json otherwise) => wanted.AsText() is { Length: > 0 } text ? text : otherwise.AsText();
}
