namespace Quendrix;

/// <summary>Fetches what the server has newer: tables of app texts, and flags.</summary>
public static partial class Localization
{
    const int TextsPriority = 2, FlagsPriority = 3;

    // Gone once it has answered or was cancelled.
    static DownloadScript? refresh;

    /// <summary>Flags that were missing have come.</summary>
    public static event Action? FlagsCame;

    /// <summary>A table of texts was fetched that differs from the one before.</summary>
    public static event Action? TextsCame;

    /// <summary>App texts are on their way.</summary>
    public static bool refreshInProgress => refresh;

    /// <summary>Brings the common table and that of a language up to date. Calls back in any case, unless all downloads are cancelled.</summary>
    public static void RefreshAppTextsFileMaybe(string lang, Action callback)
    {
        if (refreshInProgress) callback();
        else if (IsRefreshNeeded("")) DownloadAppTextsAndInit("", RefreshOwn);
        else RefreshOwn();

        void RefreshOwn()
        {
            if (IsRefreshNeeded(lang)) DownloadAppTextsAndInit(lang, callback);
            else callback();
        }
    }

    /// <param name="lang">Empty for the common table.</param>
    public static void DownloadAppTextsAndInit(string lang, Action callback)
    {
        string url = Storage.GetUrlFromPath(RemotePath(lang)), stamp = Storage.GetUrlSuffixForTimestamp((ulong)GetAppTextsFileRemoteTs(lang), false);
        if (Storage.LeadsNowhere(url))
        {
            callback();
            return;
        }
        refresh = DownloadScript.InstantiateDownload(TextsPriority);
        refresh.StartDownloadStringAsZip(url, stamp, isWrite: false, texts =>
        {
            TakeFetchedTexts(lang, texts, url);
            callback();
        });
    }

    /// <param name="flags">Noted when all have come, so that the next start needn't look again.</param>
    static void FetchFlags(string[] flags)
    {
        int missing = flagsToFetch.Length;
        foreach (var flag in flagsToFetch)
        {
            string url = Storage.GetUrlFromPath(Storage.GetLanguagesFlagsPath() + flag);
            if (Storage.LeadsNowhere(url)) return;
            DownloadScript.InstantiateDownload(FlagsPriority).StartDownloadBytes(url, picture =>
            {
                if (picture is null || !Storage.WriteServed(Storage.GetPathFromUrl(url), picture)) return;
                if (--missing == 0) Installation.Preferences.SetText(FlagsKey, string.Concat(flags.Select(name => name + ";")));
                FlagsCame?.Invoke();
            });
        }
    }
}
