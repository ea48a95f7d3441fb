using System.Globalization;

namespace Quendrix;

/// <summary>Small records per lesson or language, each kept in the text of one key.</summary>
public static partial class Settings
{
    const string ViewedKey = "lessons-viewed", VersionsKey = "saved-lesson-versions";

    /// <summary>Reads, or with a value writes, one entry of a packed text "key==value;;key==value;;".</summary>
    public static string? StringValueForKey(string superKey, string key, string? value)
    {
        var packed = Store.GetText(superKey);
        int start = FindEntry(packed, key);
        int valueStart = start + key.Length + 2;
        int end = start < 0 ? -1 : packed.IndexOf(";;", valueStart, StringComparison.Ordinal);
        if (value == null) return start < 0 ? null : end < 0 ? packed[valueStart..] : packed[valueStart..end];

        var others = start < 0 ? packed : packed[..start] + (end < 0 ? "" : packed[(end + 2)..]);
        Store.SetText(superKey, $"{others}{key}=={value};;");
        return null;
    }

    /// <summary>Reads with a negative value; -1 means there is none. Writes any other value, and answers -1.</summary>
    public static int IntValueForKey(string superKey, string key, int value)
    {
        var stored = StringValueForKey(superKey, key, value < 0 ? null : Number(value));
        return string.IsNullOrEmpty(stored) ? -1 : ParseOrZero(stored);
    }

    public static void IntValueForKeyClearAll(string superKey) => Store.SetText(superKey, "");

    // Keys end in one another: only a whole one counts.
    static int FindEntry(string packed, string key)
    {
        var entry = key + "==";
        if (packed.StartsWith(entry, StringComparison.Ordinal)) return 0;
        int before = packed.LastIndexOf(";;" + entry, StringComparison.Ordinal);
        return before < 0 ? -1 : before + 2;
    }

    public static bool IsLessonPreviouslyViewed(int lessonNumber) =>
        Entries(ViewedKey).Any(entry => entry.Split('-') is [_, var code] && code == Language
            && LessonNumber(entry) == lessonNumber);

    /// <summary>Drops entries that can't be read on the way.</summary>
    public static void SetLessonAsPreviouslyViewed(int lessonNumber)
    {
        var viewed = new List<string>();
        foreach (var entry in Entries(ViewedKey))
            if (LessonNumber(entry) is > 0 and var number) viewed.Add($"{Number(number)}-{entry.Split('-')[1]}");
        var added = $"{Number(lessonNumber)}-{Language}";
        if (!viewed.Contains(added)) viewed.Add(added);
        Store.SetText(ViewedKey, string.Join(';', viewed));
    }

    // Of an entry such as "5-en"; 0 with a warning when it is anything else.
    static int LessonNumber(string entry)
    {
        if (entry.Split('-') is [var number, _] && int.TryParse(number, CultureInfo.InvariantCulture, out int parsed)) return parsed;
        Dbg.LogWarning($"Lesson and/or language in incorrect format: “{entry}”.");
        return 0;
    }

    /// <summary>None when no version was saved yet; 1.1.1 when only others have one.</summary>
    public static LessonVersion? SavedVersionForLesson(Lesson lesson)
    {
        var entries = Entries(VersionsKey);
        if (entries.Length == 0) return null;
        var id = $"{Number(lesson.number)}-{Language}";
        var saved = new LessonVersion();
        foreach (var entry in entries)
        {
            if (entry.Split(':') is not [var entryId, var version]) return null;
            if (entryId == id && LessonVersion.IsVersionStringValid(version)) saved.UpdateFromVersionString(version);
        }
        return saved;
    }

    public static void SaveVersionForLesson(int lessonNumber, string language, string version)
    {
        var id = $"{Number(lessonNumber)}-{language}:";
        var entries = Entries(VersionsKey).ToList();
        int old = entries.FindIndex(entry => entry.StartsWith(id, StringComparison.Ordinal));
        if (old < 0) entries.Add(id + version);
        else entries[old] = id + version;
        Store.SetText(VersionsKey, string.Join(';', entries));
    }

    public static void ClearSavedLessonVersions() => Store.SetText(VersionsKey, "");
    public static void ClearIconsDownloadedVersion() => Store.SetText("icons_versions", "");

    static string[] Entries(string key) => Store.GetText(key).Split(';', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Lessons that were seen as published, from the time before there were list files.</summary>
    public static void MigratePublishedLessons() => MigrateLessonList("lessons-published", Storage.newlyPublishedListFileName);

    /// <summary>Lessons whose files were complete, from the time before there were list files.</summary>
    public static void MigrateLessonAssetsDownloaded() => MigrateLessonList("assets-downloaded-for", Storage.assetsDnldListFileName);

    static void MigrateLessonList(string oldKey, string listFile)
    {
        var lessons = from entry in Entries(oldKey)
                      let parts = entry.Split('-')
                      where parts.Length == 2 && Localization.IsLanguageAcceptable(parts[1])
                      group ParseOrZero(parts[0]) by parts[1];
        bool isSaved = true;
        foreach (var ofLanguage in lessons) isSaved &= Storage.SerealizeListInResult(listFile, ofLanguage.Key, ofLanguage.ToList());
        if (isSaved) Store.Delete(oldKey);
    }
}
