namespace Quendrix;

/// <summary>The files of the game, by their storage paths.</summary>
public static partial class Storage
{
    public static string GetLanguagesFlagsPath() => $"/lessons/flags/{Settings.BestResolution}/";

    public static List<string> GetFlagFileNamesList() =>
        [.. Installation.Data.List(GetLanguagesFlagsPath(), "flag-*", deep: false).Select(path => Path.GetFileName(path))];

    public static bool FileExists(string path) => Installation.Data.Exists(path);
    public static string? ReadString(string path) => Installation.Data.ReadText(path);
    public static bool WriteString(string path, string s) => Installation.Data.Write(path, s);
    public static void DeleteFile(string path) => Installation.Data.Delete(path);
}
