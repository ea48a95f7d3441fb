namespace Quendrix;

/// <summary>The files of the game, by their storage paths.</summary>
public static partial class Storage
{
    public const string assetsDnldListFileName = "AssetsDownloadedList.bytes", newlyPublishedListFileName = "NewlyPublishedList.bytes";

    public static string GetLanguagesFlagsPath() => $"/lessons/flags/{Settings.BestResolution}/";

    public static List<string> GetFlagFileNamesList() =>
        [.. Installation.Data.List(GetLanguagesFlagsPath(), "flag-*", deep: false).Select(path => Path.GetFileName(path))];

    public static bool FileExists(string path) => Installation.Data.Exists(path);
    public static string? ReadString(string path) => Installation.Data.ReadText(path);
    public static bool WriteString(string path, string s) => Installation.Data.Write(path, s);
    public static void DeleteFile(string path) => Installation.Data.Delete(path);

    /// <summary>As a plain run of 4-byte integers, which every reader of list files takes.</summary>
    public static bool SerealizeListInResult(string fileName, string language, List<int> numbers) => Installation.Data.Write(
        $"/results/common/{language}/{fileName}", System.Runtime.InteropServices.MemoryMarshal.AsBytes(numbers.ToArray().AsSpan()));
}
