/*
 * Holds a table of lesson numbers and sizes in memory, so that a lesson's folders are measured
 * only when its size is unknown. LoadLessonsSizesDict fills the table from the device, a lookup
 * adds what is missing, and SaveLessonsSizesDict writes it back. Whoever changes a lesson's files
 * has to set or remove its entry, since a known size is not measured again.
 */
using System.Buffers.Binary;

namespace Quendrix;

/// <summary>How many bytes each lesson takes on the device, remembered in a small file: lesson (2 bytes), size (4 bytes).</summary>
public sealed partial class Lesson
{
    public const string SizesFile = "/lessons/lessonsSizes.bytes";
    const string OldSizesFile = "/lessonsSizes.byte", TagsMusicFolder = "/lessons/lesson_tags/audios";
    const int SizeRecord = 6;

    static readonly OrderedDictionary<ushort, uint> lessonsSizes = [];

    /// <summary>False when nothing was remembered.</summary>
    public static bool LoadLessonsSizesDict()
    {
        lessonsSizes.Clear();
        var old = Installation.Data.ReadBytes(OldSizesFile);
        // The old file wins while it exists. With neither file the table stays empty, as it was
        // cleared above.
        if ((old ?? Installation.Data.ReadBytes(SizesFile)) is not { } bytes) return false;
        // Leaves out a cut-off record at the end: of 20 bytes 18 are read, as three records. When
        // a lesson is listed twice, TryAdd keeps the first size.
        int whole = bytes.Length / SizeRecord * SizeRecord;
        for (int i = 0; i < whole; i += SizeRecord)
            lessonsSizes.TryAdd(BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(i)),
                BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(i + 2)));
        if (whole < bytes.Length || lessonsSizes.Count * SizeRecord < whole) Dbg.Log($"lessonSizes.byte file has wrong size: {bytes.Length}");
        // The old file has to go once its sizes are stored under the new name, or the next load
        // would prefer it to newer ones.
        if (old != null)
        {
            SaveLessonsSizesDict();
            Storage.DeleteFile(OldSizesFile);
        }
        return true;
    }

    public static void SaveLessonsSizesDict()
    {
        var bytes = new byte[lessonsSizes.Count * SizeRecord];
        int at = 0;
        foreach (var (lesson, size) in lessonsSizes)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(at), lesson);
            BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(at + 2), size);
            at += SizeRecord;
        }
        // No flush to the disk: lost sizes can be measured again.
        Installation.Data.Write(SizesFile, bytes, toDisk: false);
    }

    /// <summary>Measures the lesson when its size is not known yet.</summary>
    public static long GetLessonSizeFromDict(int lessonNumber)
    {
        if (lessonsSizes.TryGetValue((ushort)lessonNumber, out uint known)) return known;
        long size = LessonAssetsSize(lessonNumber);
        // Remembered in memory only, until the table is saved; a size of 0 is remembered too.
        SetLessonSizeToDict(lessonNumber, size);
        return size;
    }

    public static void SetLessonSizeToDict(int lessonNumber, long size) => lessonsSizes[(ushort)lessonNumber] = (uint)size;
    public static bool RemoveLessonSizeFromDict(int lessonNumber) => lessonsSizes.Remove((ushort)lessonNumber);

    /// <summary>The bytes of the lessons that can be cleared.</summary>
    public static long GetAllLessonsSizeFromDict(bool onlyCompleted) =>
        ClearableSizes.Where(entry => !onlyCompleted || IsCompleted(entry.Key)).Sum(entry => (long)entry.Value);

    static bool IsCompleted(int lessonNumber) => LessonResult.GetProgress(lessonNumber) >= 100;

    public static void ClearLessonsSizesInfo()
    {
        Storage.DeleteFile(SizesFile);
        // Without this the next save would write the old sizes back.
        lessonsSizes.Clear();
    }

    static string[] AssetFolders(int lessonNumber) =>
        [$"/lessons/images/raster/{lessonNumber}", $"/lessons/images/vector/{lessonNumber}", $"/lessons/audios/{lessonNumber}"];

    public static long LessonAssetsSize(int lessonNumber) => AssetFolders(lessonNumber).Sum(Installation.Data.Size);
    public static long TagsMusicSize() => Installation.Data.Size(TagsMusicFolder);
}
