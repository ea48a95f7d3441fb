namespace Quendrix;

/// <summary>
/// What tunes the game, fetched while it starts: the feature file, the list of languages, the app texts. A copy on the
/// device is used at once; the first start waits for the server for a while, and then takes what ships with the game. What
/// comes later still counts.
/// </summary>
public partial class Main
{
    /// <summary>In seconds, at the first start.</summary>
    const double LongestForFeatures = 10, LongestForLanguages = 3;

    const int LongestForTexts = 500;
    const int TextPriority = 2, LanguagesPriority = 3;
    const string LanguagesTsKey = "languages_ts";

    /// <summary>Each was fetched in this run.</summary>
    public bool isGetAddDataJson, isGetLanguagesJson, isGetAppTextsAndInit;

    IEnumerator<Wait> GetAdditionalDataJsonIe()
    {
        string current = Storage.ReadString(Storage.GetAddDataJsonPath()) ?? "";
        Features.Init(current);
        if (Settings.ProductionServer)
            DownloadScript.DetectReachableHost(text =>
            {
                TakeFeatures(current, text);
                isGetAddDataJson = true;
            }, onlyFastest: false);
        else
            DwnlAdditionalDataJson(_ => isGetAddDataJson = DownloadScript.IsInternetReachable = DownloadScript.IsServerReachable = true);
        if (current == "" && oldVersion == "") yield return Wait.Until(() => isGetAddDataJson, LongestForFeatures);
    }

    /// <param name="callback">Hears whether there is something new.</param>
    public void DwnlAdditionalDataJson(Action<bool> callback)
    {
        string path = Storage.GetAddDataJsonPath(), current = Storage.ReadString(path) ?? "";
        DownloadText(path, 0, true, TextPriority, text => callback(TakeFeatures(current, text)));
    }

    /// <summary>True when there is something new, and it is good.</summary>
    static bool TakeFeatures(string current, string? fetched)
    {
        if (string.IsNullOrEmpty(fetched) || fetched == current) return false;
        // Applying a broken one would bring back what ships with the game.
        if (!Json.TryParse(fetched, out var json) || !json.IsObject || !Features.Init(fetched)) return false;
        Storage.WriteString(Storage.GetAddDataJsonPath(), fetched);
        OnFeaturesUpdate();
        return true;
    }

    public IEnumerator<Wait> GetLanguagesJsonIe()
    {
        string current = Storage.ReadString(Storage.GetLanguagesJsonPath()) ?? "";
        if (current == "" && DownloadScript.IsServerReachable)
        {
            bool isNew = false;
            TryDwnlLanguagesJson(current, isAccepted => (isNew, isGetLanguagesJson) = (isAccepted, true));
            yield return Wait.Until(() => isGetLanguagesJson, LongestForLanguages);
            if (isNew) yield break;
        }
        // A list that came from no server shipped with the game, perhaps with an older version that had fewer languages.
        bool isFetched = Installation.Preferences.Exists(LanguagesTsKey);
        if (current != "" && isFetched && Localization.UpdateLangugesJson(current, false)) yield break;
        Storage.UnpackPreloadedLanguagesDataAndFlags();
        // The disk may be full.
        string builtIn = Storage.ReadString(Storage.GetLanguagesJsonPath()) ?? "";
        if (builtIn == "" || !Localization.UpdateLangugesJson(builtIn, false))
            Localization.UpdateLangugesJson(Assets.Text("texts/languages") ?? "", false);
    }

    /// <summary>Asks the server only if the feature file tells of a newer list.</summary>
    public void TryDwnlLanguagesJson(string curLangsJson, Action<bool> callback)
    {
        string stored = Installation.Preferences.GetText(LanguagesTsKey);
        if (Localization.languagesTs != "" && Localization.languagesTs == stored) callback(false);
        else DwnlLanguagesJson(curLangsJson, callback, stored);
    }

    /// <param name="callback">Hears whether there is something new.</param>
    public void DwnlLanguagesJson(string curLangsJson, Action<bool> callback, string curLangTs)
    {
        string path = Storage.GetLanguagesJsonPath();
        if (curLangsJson == "") curLangsJson = Storage.ReadString(path) ?? "";
        DownloadText(path, 0, true, LanguagesPriority, text =>
        {
            bool isNew = !string.IsNullOrEmpty(text) && text != curLangsJson && Localization.UpdateLangugesJson(text, true);
            if (isNew) Storage.WriteString(path, text!);
            if (isNew || curLangTs == "" && !string.IsNullOrEmpty(text)) Installation.Preferences.SetText(LanguagesTsKey, Localization.languagesTs);
            callback(isNew);
        });
    }

    IEnumerator<Wait> GetAppTextsAndInitIe()
    {
        if (DownloadScript.IsServerReachable && !Storage.FileExists(Localization.pathForFileDirectory + Localization.AppTextsFileNameByLang("")))
        {
            Localization.currentAppTextsAnyString = Localization.GetSuitableTexts("", "");
            Localization.DownloadAppTextsAndInit("", () => isGetAppTextsAndInit = true);
            yield return Wait.UntilFrames(() => isGetAppTextsAndInit, LongestForTexts);
            if (isGetAppTextsAndInit) yield break;
        }
        Localization.SafeInit("", "", 0);
    }

    /// <summary>The zipped form first.</summary>
    static void DownloadText(string path, ulong ts, bool noCache, int priority, Storage.StringCallback callback) =>
        DownloadScript.InstantiateDownload(priority).StartDownloadStringAsZip(
            Storage.GetUrlFromPath(path), Storage.GetUrlSuffixForTimestamp(ts, noCache), isWrite: false, callback);
}
