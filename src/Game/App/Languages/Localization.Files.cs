using System.Globalization;

namespace Quendrix;

/// <summary>Where the app texts come from: a copy that was fetched, or else the one that ships with the game.</summary>
public static partial class Localization
{
    /// <summary>When the list of languages changed last, as the feature file tells it.</summary>
    public static string languagesTs = "";

    /// <summary>The folder of the tables, on the server and here.</summary>
    public static string pathForFileDirectory = "/media/app_files/";

    /// <summary>The tables that were read last: the common one and the current language's.</summary>
    public static string currentAppTextsAnyString = "", currentAppTextsLangString = "";

    static string appTextsNameKey = "app_texts";

    /// <summary>The server's tables by language, the common one under "". All are kept, since the language can change.</summary>
    static readonly Dictionary<string, (string File, long Ts)> announced = [];

    /// <summary>A language without texts is reported once.</summary>
    static string? languageLast;

    /// <summary>The table's file; without a language the common one.</summary>
    public static string AppTextsFileNameByLang(string language) => $"{appTextsNameKey}.{FileCode(language)}.tsv";

    public static long GetAppTextsFileRemoteTs(string language) => announced.GetValueOrDefault(language).Ts;

    static string FileCode(string language) => language == "" ? "any" : ToFullCode(language);
    static string StoredCopy(string language) => pathForFileDirectory + AppTextsFileNameByLang(language);
    static string StampKey(string language) => $"{appTextsNameKey}.{FileCode(language)}_ts";

    static void SetStamp(string language, long ts) =>
        Installation.Preferences.SetText(StampKey(language), ts.ToString(CultureInfo.InvariantCulture));

    static long GetStamp(string language) =>
        long.TryParse(Installation.Preferences.GetText(StampKey(language)), CultureInfo.InvariantCulture, out var ts) ? ts : 0;

    /// <summary>
    /// Reads the common table, then those of the default, the current and the given language; a link can name another one
    /// than the current. A new text is for the table named.
    /// </summary>
    public static bool Init(string language, string remoteTexts)
    {
        bool isCommon = InitByLg("", language == "" ? remoteTexts : "");
        string own = language == "" ? Settings.Language : language;
        string[] others = [.. new[] { DefaultLanguage, Settings.Language }.Except([own])];
        foreach (var other in others) InitByLg(other, "");
        bool isOwn = InitByLg(own, language == "" ? "" : remoteTexts);
        if (isCommon)
            foreach (var table in (string[])["", .. others, own])
                if (remoteTexts != "" || Storage.FileExists(StoredCopy(table))) FillGaps(BuiltInTexts(table));
        return isCommon && isOwn;
    }

    /// <summary>Adds the texts of another language than the current one to those that are there.</summary>
    public static void AddTexts(string language)
    {
        if (translations?.ContainsKey(language) == false && GetSuitableTexts(language, "") is not "" and var texts) TryAddTable(texts);
    }

    static string BuiltInTexts(string language) =>
        Assets.Exists($"texts/app_texts.{FileCode(language)}") ? Assets.Text($"texts/app_texts.{FileCode(language)}") ?? "" : "";

    /// <summary>
    /// Reads the tables whatever happens. A broken copy is deleted on the way, so that the third attempt finds the texts
    /// that ship with the game; a new text that is good is stored.
    /// </summary>
    public static void SafeInit(string language, string remoteTexts, long remoteTs)
    {
        if (Init(language, remoteTexts))
        {
            if (remoteTexts == "" || !Storage.WriteString(StoredCopy(language), remoteTexts)) return;
            SetStamp(language, remoteTs);
            return;
        }
        if (!Init(language, "")) Init(language, "");
        SetStamp(language, 0);
    }

    /// <summary>The new text, else the stored copy, else the one that ships with the game.</summary>
    public static string GetSuitableTexts(string language, string remoteTexts)
    {
        if (remoteTexts != "") return remoteTexts;
        if (Storage.ReadString(StoredCopy(language)) is { Length: > 0 } stored) return stored;
        var builtIn = BuiltInTexts(language);
        if (builtIn == "") Dbg.LogWarning($"No app_texts.{FileCode(language)} preloaded app texts file !!!");
        return builtIn;
    }

    static bool InitByLg(string language, string remoteTexts)
    {
        var texts = GetSuitableTexts(language, remoteTexts);
        if (texts == "")
        {
            if (language != languageLast) Dbg.LogWarning($"Failed InitByLg !!! language = {(language == "" ? "AnyTexts" : language)}");
            languageLast = language;
            return false;
        }
        if (language == "")
        {
            currentAppTextsAnyString = texts;
            translations = [];
            arrayTranslations = [];
            keyTags = [];
        }
        else currentAppTextsLangString = texts;

        if (!TryAddTable(texts))
        {
            Storage.DeleteFile(StoredCopy(language));
            return false;
        }
        if (language == "") commonKeys = [.. translations!.Values.SelectMany(texts => texts.Keys)];
        currentCultureInfo = GetSpecificCulture(Settings.Language);
        return true;
    }

    /// <summary>Takes over which tables the server has now, from the feature file.</summary>
    public static void ParseAppTextsFileNameFromJson(Json features)
    {
        announced.Clear();
        languagesTs = features["languages_ts"].AsText();
        var folder = features["app_files_path"].AsText();
        if (folder == "") return;

        foreach (var entry in features["app_files"].Items)
        {
            var file = entry["file"].AsText();
            long ts = entry["ts"].AsLong();
            if (ts < 1) continue;
            if (file.Contains(".any."))
            {
                announced[""] = (file, ts);
                appTextsNameKey = file.Split('.')[0];
                pathForFileDirectory = folder;
            }
            else if (file.Split('.') is [_, .. var middle, _] && ToClientShortCode(string.Join('.', middle), "") is not "" and var language)
                announced[language] = (file, ts);
        }
    }

    /// <summary>The server has another table than the one that is stored here.</summary>
    public static bool IsRefreshNeeded(string language) =>
        GetStamp(language) != GetAppTextsFileRemoteTs(language) || !Storage.FileExists(StoredCopy(language));

    /// <summary>The path of a table on the server.</summary>
    public static string RemotePath(string language) =>
        pathForFileDirectory + (announced.TryGetValue(language, out var table) ? table.File : AppTextsFileNameByLang(language));

    /// <summary>Takes over a table that was fetched, or stays with what is there when it is no good or nothing new.</summary>
    public static void TakeFetchedTexts(string language, string? tsv, string url)
    {
        var current = language == "" ? currentAppTextsAnyString : currentAppTextsLangString;
        var name = language == "" ? "any lang" : language;
        if (!VerifyTsvFile(tsv, language != ""))
        {
            Dbg.LogDevWarning($"Failed to update new app texts. Received <<{TextUtils.Truncate4Log(tsv, 144)}>> from URL: {url}",
                "Failed to update new app texts", "FailedGetNewAppTexts");
            tsv = "";
        }
        else if (tsv == current)
        {
            Dbg.LogGreen($"Got app texts for {name}, not need update");
            tsv = "";
        }
        else Dbg.LogGreen($"Got new app texts for {name}");
        SafeInit(language, tsv!, GetAppTextsFileRemoteTs(language));
        if (tsv != "") TextsCame?.Invoke();
    }

    /// <summary>Servers that fail tend to answer something short. Others than the production server hold less.</summary>
    static bool VerifyTsvFile(string? tsv, bool isLang) =>
        !string.IsNullOrEmpty(tsv)
        && tsv.Length > AppConfig.tsvLengthThreshold * (Settings.ProductionServer ? 1 : 0.5f)
        && tsv.Contains("language_short_id")
        && (!isLang || tsv.Contains("InputFeedBack") && tsv.Contains("TaskHasChanged"));

    /// <summary>Forgets all stored tables.</summary>
    public static void ResetTextsFilesLocalTs()
    {
        foreach (var language in (string[])["", .. availableLangShortCodes])
        {
            SetStamp(language, 0);
            Storage.DeleteFile(StoredCopy(language));
        }
        currentAppTextsAnyString = currentAppTextsLangString = "";
    }
}
