using System.Globalization;

namespace Quendrix;

/// <summary>Makes room on the device. What a child achieved lies elsewhere and stays, and so do the lessons that ship with the game.</summary>
public sealed partial class Lesson
{
    /// <summary>So many lessons are deleted or counted in one frame.</summary>
    const int LessonsAFrame = 10;

    static IEnumerable<KeyValuePair<ushort, uint>> ClearableSizes => lessonsSizes.Where(entry => CanBeCleared(entry.Key));

    /// <summary>The lessons that were fetched, and so can be cleared.</summary>
    public static IEnumerable<Lesson> ClearableLessons =>
        lessons.Where(lesson => lesson is { WasDownloaded: true, isSystem: false, isSynthetic: false } && CanBeCleared(lesson.number));

    /// <summary>The disk may be found full while a child plays: its lesson stays.</summary>
    static bool CanBeCleared(int number) => !Storage.IsBuiltInLesson(number) && !(QuendrixController._LessonScene && number == currentNumber);

    public static void ClearTagsMusicAssets() => Installation.Data.Delete(TagsMusicFolder);

    public static void ClearLessonAssets(int lessonNumber, bool saveDictionary)
    {
        foreach (string folder in AssetFolders(lessonNumber)) Installation.Data.Delete(folder);
        if (GetLessonByNumber(lessonNumber) is { WasDownloaded: true } lesson) lesson.WasDownloaded = false;
        RemoveLessonSizeFromDict(lessonNumber);
        if (saveDictionary) SaveLessonsSizesDict();
    }

    /// <param name="onIteration">Gets the share that is done.</param>
    /// <param name="onEnd">Gets the bytes that the lessons took.</param>
    public static IEnumerator<Wait> ClearAllLessonsAssetsIE(Action<float> onIteration, Action<long> onEnd, bool onlyCompleted, bool exceptCurrent)
    {
        long freeBefore = Installation.Data.FreeBytes;
        var chosen = lessonsSizes.Where(entry => !Storage.IsBuiltInLesson(entry.Key) && !(exceptCurrent && entry.Key == currentNumber)
            && (!onlyCompleted || IsCompleted(entry.Key))).ToList();
        long freed = chosen.Sum(entry => (long)entry.Value);
        for (int i = 0; i < chosen.Count; i++)
        {
            if (i % LessonsAFrame == 0)
            {
                yield return Wait.Frame;
                onIteration((float)i / chosen.Count);
            }
            ClearLessonAssets(chosen[i].Key, false);
        }
        if (chosen.Count > 0) SaveLessonsSizesDict();
        LessonUpdate.ClearUnfinished();

        long music = onlyCompleted ? ClearMusicOfQuietTags() : TagsMusicSize();
        if (!onlyCompleted) ClearTagsMusicAssets();
        yield return Wait.EndOfFrame;
        onEnd(freed);
        yield return Wait.Frame;
        Main.SendEvent("assetsCleared", new()
        {
            ["count"] = Text(chosen.Count),
            ["lessonIDs"] = string.Join(',', chosen.Select(entry => Text(entry.Key))) + (music > 0 ? ",TagsMusic" : ""),
            ["erased_MB"] = Megabytes(freed + music),
            ["freeSpaceBefore_MB"] = Megabytes(freeBefore),
            ["freeSpaceAfter_MB"] = Megabytes(Installation.Data.FreeBytes),
        });

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
        static string Megabytes(long bytes) => Main.Fixed(bytes / 1048576.0, 2);
    }

    /// <summary>Deletes the music of groups in which no lesson has been begun and not finished. Gives the bytes.</summary>
    static long ClearMusicOfQuietTags()
    {
        long cleared = 0;
        foreach (var tag in tagsProp)
        {
            // The path comes from the server: nothing outside the music folder may be deleted.
            string path = Storage.GetPathWoTs(tag.bgMusicPath);
            if (!path.StartsWith(TagsMusicFolder + "/", StringComparison.Ordinal) || !Storage.FileExists(path)) continue;
            if (tag.lessonIds.Any(id => LessonResult.GetProgress(id) is > 0 and < 100)) continue;
            cleared += Installation.Data.Size(path);
            Storage.DeleteFile(path);
        }
        return cleared;
    }

    /// <param name="onEnd">Gets the bytes of all lessons with the groups' music, and those of finished lessons.</param>
    public static IEnumerator<Wait> GetLessonsAssetsSizesIE(Action<float> onIteration, Action<long, long> onEnd)
    {
        long total = 0, completed = 0;
        var sizes = ClearableSizes.ToList();
        for (int i = 0; i < sizes.Count; i++)
        {
            if (i % LessonsAFrame == 0) yield return Wait.Frame;
            onIteration((float)i / sizes.Count);
            total += sizes[i].Value;
            if (IsCompleted(sizes[i].Key)) completed += sizes[i].Value;
        }
        total += TagsMusicSize();
        yield return Wait.EndOfFrame;
        onEnd(total, completed);
    }

    /// <summary>Deletes songs from the server that nobody played for so long. They stay bought. Gives their number.</summary>
    public static int RemoveOldMediaFiles(int hoursTreshold, bool saveDictionary)
    {
        if (!systemScene2LessonsMap.TryGetValue(QuendrixController.SystemLesson.MusicScene, out var music)) return 0;
        var old = Installation.Data.List($"/lessons/audios/{music.number}")
            .Where(path => PlayCounts.GetTimeSinceLastPlay(Path.GetFileName(path)).TotalHours > hoursTreshold).ToList();
        if (old.Count > 0) old.RemoveAll(Storage.BuiltInSounds(music).Contains);
        foreach (string path in old) Storage.DeleteFile(path);
        if (old.Count == 0) return 0;
        SetLessonSizeToDict(music.number, LessonAssetsSize(music.number));
        if (saveDictionary) SaveLessonsSizesDict();
        return old.Count;
    }

    /// <summary>The time since the lesson was last played; zero when it never was.</summary>
    public static TimeSpan GetLessonAge(int lessonNumber) =>
        Installation.Data.LastWrite(LessonResult.GetStorageResultPath(lessonNumber)) is { } played ? DateTime.UtcNow - played : TimeSpan.Zero;

    /// <param name="sort">The oldest first; else in the order of the catalogue.</param>
    public static int[] GetOldLessons(int hoursTreshold, int exceptLessonNumber, bool sort)
    {
        var old = ClearableLessons.Where(lesson => lesson.number != exceptLessonNumber)
            .Select(lesson => (lesson.number, Age: GetLessonAge(lesson.number))).Where(lesson => lesson.Age.TotalHours > hoursTreshold);
        return [.. (sort ? old.OrderByDescending(lesson => lesson.Age) : old).Select(lesson => lesson.number)];
    }
}
