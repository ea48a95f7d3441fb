namespace Quendrix;

/// <summary>
/// Keeps the index of lessons fresh: once an hour, or when code asks for it, and everything that tunes the game with it.
/// There is one refresh at a time for each language.
/// </summary>
public partial class Main
{
    const int MinutesFresh = 60, MinutesFreshForDevelopers = 1, LongestRefresh = 500, LongestRefreshForAuthors = 7777;
    const string AcceptedKey = "L1CacheTsMin";

    /// <summary>The refreshes that are under way, by language.</summary>
    readonly HashSet<string> updatingL1 = [];

    Sequence? refresh;

    /// <summary>The server told the current language's lessons since the game started.</summary>
    public bool isLessonsJsonUpdated;

    /// <summary>The server was asked for the current language's lessons and has not answered yet.</summary>
    public bool IsAskingForLessons => refresh is { IsRunning: true } && DownloadScript.IsServerReachable;

    public bool isUpdatingL1(string language) => updatingL1.Contains(language);

    /// <param name="missingOldJson">There is no index to play with: the family is told when none comes.</param>
    /// <param name="force">Even if it is fresh.</param>
    /// <param name="jumpTs">Of an index that a link asks for; 0 for any.</param>
    /// <param name="callback">Hears whether the server's index was taken.</param>
    public void TryToUpdateLessonsJson(bool missingOldJson = false, bool force = false, ulong jumpTs = 0, Action<bool>? callback = null)
    {
        string language = Settings.Language;
        if (language == "" || refresh is { IsRunning: true }) return;
        if (missingOldJson) CancelUpdateLessonsJson(language);
        refresh = StartSequence(RefreshLessonsJsonIe(missingOldJson, force, language, jumpTs, callback));
    }

    /// <summary>Refreshes the catalogue of any language. The home screen changes only with the one of the child's language.</summary>
    public IEnumerator<Wait> RefreshLessonsJsonIe(bool missingOldJson, bool force, string language, ulong jumpTs, Action<bool>? callback)
    {
        if (!force) yield return Wait.RealSeconds(0.1);
        bool isOver = false;
        RefreshIfNeeded(missingOldJson, force, language, jumpTs, isTaken =>
        {
            isOver = true;
            callback?.Invoke(isTaken);
        });
        yield return Wait.UntilFrames(() => isOver, Settings.LoadAllFromWeb ? LongestRefreshForAuthors : LongestRefresh);
    }

    void RefreshIfNeeded(bool missingOldJson, bool force, string language, ulong jumpTs, Action<bool> callback)
    {
        string path = Storage.GetLessonsJsonPath(language, Settings.Level), current = Storage.ReadString(path) ?? "";
        if (Storage.LeadsNowhere(Storage.GetUrlFromPath(path)))
        {
            callback(false);
            return;
        }
        int age = CurrentMinute() - Settings.IntValueForKey(AcceptedKey, language, -1);
        bool isNeeded = force || missingOldJson || current == "" || !Storage.IsFetchedCatalogue(path) || Settings.DisableCache
            || age is < 0 or > MinutesFresh || Settings.isDeveloperMode && age >= MinutesFreshForDevelopers;
        if (!isNeeded || !updatingL1.Add(language))
        {
            Dbg.Log($"The lessons of {language} are {age} minutes old: " + (isNeeded ? "newer ones are on their way." : "fresh enough."));
            callback(false);
            return;
        }
        ulong ts = jumpTs > 0 ? jumpTs : (ulong)(CurrentMinute() / 60);
        bool noCache = jumpTs == 0 && (force || Settings.isDeveloperMode);
        DwnlAdditionalDataJson(isNew =>
        {
            if (isNew) ABTesting.SetABtestingExperiments();
            TryDwnlLanguagesJson("", _ => Localization.RefreshAppTextsFileMaybe(language, () =>
                DownloadText(path, ts, noCache, TextPriority, json => callback(TakeIndex(json ?? "", path, language, current, missingOldJson)))));
        });
    }

    /// <summary>Stores the index and hands it to the home screen. False when the text is no index, or the refresh was cancelled meanwhile.</summary>
    bool TakeIndex(string json, string path, string language, string current, bool missingOldJson)
    {
        if (!updatingL1.Remove(language)) return false;
        bool isCurrentLanguage = language == Settings.Language;
        if (!Lesson.VerifyLessonsJson(json, out var index))
        {
            Dbg.Log($"The server has no lessons for {language}. It sent <<{TextUtils.Truncate4Log(json, 200)}>>");
            if (missingOldJson && isCurrentLanguage) TellOfMissingLessons(language);
            return false;
        }
        Settings.IntValueForKey(AcceptedKey, language, CurrentMinute());
        bool isNew = json != current;
        if (!isNew || Storage.WriteString(path, json)) Storage.NoteFetchedCatalogue(path);
        if (!isCurrentLanguage) return true;
        isLessonsJsonUpdated = true;
        if (isNew)
        {
            HomeScene.StoreNewLessonsJson(json, language, index);
            HomeScene.MaybeRefreshLessons(isOnlyInHome: true);
        }
        else Lesson.DownloadFirstAvailableLesson();
        HomeScene.TestForAppUpdate("");
        return true;
    }

    static void TellOfMissingLessons(string language)
    {
        StopLoadingProcess();
        HideLoadingIndicatorSimple();
        DownloadScript.DownloadFailedCheckNetworkMessage($"Failed to get new {language}/level1.json", false);
    }

    /// <summary>What is on its way will be ignored. Without a language all are asked for anew next time.</summary>
    public void CancelUpdateLessonsJson(string language = "")
    {
        HomeScene.ClearNewLessonsJson();
        if (language != "") updatingL1.Remove(language);
        else
        {
            updatingL1.Clear();
            Settings.IntValueForKeyClearAll(AcceptedKey);
        }
    }
}
