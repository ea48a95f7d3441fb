using System.Globalization;

namespace Quendrix;

/// <summary>The classes and pupils of the class code: downloaded from the results server, and kept for starts without a network.</summary>
public static partial class User
{
    /// <summary>The longest wait for the results server, in seconds.</summary>
    public const float LongestWait = 7;

    /// <param name="ts">The time of the pupil's scores on the server.</param>
    /// <param name="lvl">The difficulty levels that the pupil may use.</param>
    public record struct UserProp(int id, string name, ulong ts, int[] lvl);

    public record struct ClassesProp(int id, string name, Dictionary<int, UserProp> usersDict);

    public static Dictionary<int, ClassesProp> classesData = [];

    /// <summary>For each class the lessons that its teacher enabled. An empty list enables all, also those published later.</summary>
    public static Dictionary<int, List<int>>? classVisibleLessons;

    /// <summary>When the last list of the current code came, in seconds since 1970.</summary>
    const string ListTimeKey = "user_list_time";
    const long LongestWithoutList = 14 * 24 * 3600;

    /// <summary>The server has said so in this run.</summary>
    static bool hasNoClasses;

    /// <summary>
    /// The class has no server any more, so that nobody can prove to be its teacher. A network that is missing for some days is no sign
    /// of that.
    /// </summary>
    public static bool IsClassGone => !Storage.HasResultsHost || hasNoClasses || TimeUtils.EpochSeconds - ListTime > LongestWithoutList;

    /// <summary>Without a stored time, or with one that a wrong clock has left, the count begins now.</summary>
    static long ListTime
    {
        get
        {
            if (long.TryParse(Installation.Preferences.GetText(ListTimeKey), CultureInfo.InvariantCulture, out long time)
                && time <= TimeUtils.EpochSeconds) return time;
            NoteListTime();
            return TimeUtils.EpochSeconds;
        }
    }

    static void NoteListTime() => Installation.Preferences.SetText(ListTimeKey, ScoreString.Text(TimeUtils.EpochSeconds));

    /// <summary>The list was downloaded in this run.</summary>
    public static bool isUsersListWasUpdated;

    /// <summary>The pupils of the chosen class.</summary>
    public static Dictionary<int, UserProp> usersNamesDict => classesData.GetValueOrDefault(classId).usersDict ?? [];

    public static bool IsLessonEnabled(int lessonNumber) =>
        IsClassUser && classVisibleLessons?.GetValueOrDefault(classId) is { } enabled && (enabled.Count == 0 || enabled.Contains(lessonNumber));

    /// <summary>Takes over a list of the current code. A text that can't be read changes nothing.</summary>
    /// <param name="isLoad">It is the stored copy, and is not written back.</param>
    public static void SetUsersListFromJson(string usersListJson, bool isLoad)
    {
        if (!Json.TryParse(usersListJson, out var list) || !list.IsObject)
        {
            Dbg.LogWarning("The class list is no JSON object.");
            return;
        }
        (classesData, classVisibleLessons) = ([], []);
        foreach (var item in list["classes"].Items)
        {
            int id = item["id"].AsInt();
            if (classVisibleLessons.TryAdd(id, [.. item["lessons"].EachInt()])) classesData[id] = new(id, item["name"].AsText(), StudentsOf(item));
            else Dbg.LogWarning($"Duplicate key for class: {id}");
        }
        if (classesData.TryGetValue(StoredClassId, out var chosen)) SetClassName(chosen.name, chosen.id);
        if (classesData.Count > 0 && !isLoad) Storage.WriteString(Storage.GetUsersNameListPath(ActivCode), usersListJson);
    }

    public static void LoadUsersListLast(string userActCode)
    {
        if (Storage.ReadString(Storage.GetUsersNameListPath(userActCode)) is { Length: > 0 } stored) SetUsersListFromJson(stored, isLoad: true);
    }

    /// <summary>For the current code this also loads the stored list, when none is in memory.</summary>
    public static bool isUsersListExist(string userActCode)
    {
        if (userActCode != ActivCode) return Storage.FileExists(Storage.GetUsersNameListPath(userActCode));
        if (classesData.Count == 0) LoadUsersListLast(userActCode);
        return classesData.Count > 0;
    }

    /// <summary>Downloads and stores the list of a code. The list of another code than the current one is only stored.</summary>
    /// <param name="callback">Called when the answer is there or after 7 s, and again when a late answer arrives.</param>
    /// <param name="isOpen">Whether the screen that asks is still there to hear of a failure. Null: no waiting indicator and no messages.</param>
    public static void TryDnldUsersList(string userActCode, Action callback, Func<bool>? isOpen = null)
    {
        if (isOpen is not null) QuendrixController.ShowWaitingIndicator();
        bool isAnswered = false, isTold = false;
        string url = Storage.GetResultsUrl($"/api/codes/{Uri.EscapeDataString(userActCode)}/students.json");
        DownloadScript.InstantiateDownload(2).StartDownloadStringAsZip(url, Storage.GetUrlSuffixForTimestamp(0, true), false, text =>
        {
            isAnswered = true;
            bool isList = Json.TryParse(text, out var list) && list["classes"].IsArray;
            if (isList && userActCode == ActivCode) hasNoClasses = list["classes"].Count == 0;
            if (isList && list["classes"].Count > 0) TakeList(userActCode, text!);
            else TellOnce(isUnknownCode: isList);
            Finish();
        });
        QuendrixController.mainScript.StartSequence(Watchdog());

        IEnumerator<Wait> Watchdog()
        {
            yield return Wait.Until(() => isAnswered, LongestWait);
            if (isAnswered) yield break;
            TellOnce(isUnknownCode: false);
            Finish();
        }

        void TellOnce(bool isUnknownCode)
        {
            if (!isTold && isOpen?.Invoke() == true) TellOfMissingList(userActCode, isUnknownCode);
            isTold = true;
        }

        void Finish()
        {
            if (isOpen is not null) QuendrixController.HideWaitingIndicator();
            callback();
        }
    }

    static void TakeList(string code, string text)
    {
        if (code != ActivCode) Storage.WriteString(Storage.GetUsersNameListPath(code), text);
        else
        {
            SetUsersListFromJson(text, isLoad: false);
            isUsersListWasUpdated = true;
            NoteListTime();
        }
    }

    static void TellOfMissingList(string code, bool isUnknownCode)
    {
        if (isUnknownCode) MessageBox.Show($"{Localization.Translate("NoClasses")} {code}", Localization.Translate("DownloadFailedTitle"));
        else if (isUsersListExist(code)) MessageBox.Show(Localization.Translate("NoUpdateUsersList"), Localization.Translate("DownloadFailedTitle"));
        else MessageBox.Show(Localization.Translate("NoDnldUsersList"), Localization.Translate("DnldUserListFailed"));
    }

    static Dictionary<int, UserProp> StudentsOf(Json ofClass)
    {
        var students = new Dictionary<int, UserProp>();
        foreach (var student in ofClass["students"].Items)
        {
            var (id, levels) = (student["id"].AsInt(), student["levels"]);
            int[] lvl = levels.IsArray ? [.. levels.EachInt()] : levels.IsNumber ? [levels.AsInt()] : [0, 1, 2, 3];
            // Without a name the pupil's results would go to the default user's folder.
            string name = student["name"].AsText() is { Length: > 0 } given ? given : ScoreString.Text(id);
            if (!students.TryAdd(id, new(id, name, student["ts"].AsULong(), lvl)))
                Dbg.LogWarning($"Duplicate key for user: {id} into class: {ofClass["id"].AsInt()}");
        }
        return students;
    }
}
