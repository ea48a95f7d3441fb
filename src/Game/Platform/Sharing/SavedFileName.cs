namespace Quendrix;

/// <summary>Makes a file's name from a title, which may come from a server.</summary>
public static class SavedFileName
{
    const int Longest = 20;

    /// <summary>Only letters, digits and underscores, so that no title can lead into another folder.</summary>
    public static string Of(string title)
    {
        string kept = string.Concat(title.Trim().Replace(' ', '_').Where(c => c == '_' || char.IsLetterOrDigit(c) || IsAccent(c)).Take(Longest));
        return kept.Trim('_') is "" ? "file" : kept;
    }

    /// <summary>The first path in the folder that no file has yet: "Ark.png", "Ark 2.png", "Ark 3.png".</summary>
    public static string FreePath(string folder, string title, string extension) => Enumerable.Range(1, int.MaxValue)
        .Select(number => Path.Combine(folder, Of(title) + (number > 1 ? $" {number}" : "") + extension))
        .First(path => !Path.Exists(path));

    /// <summary>A file with this content that was saved under the same title, with or without a number; null when there is none.</summary>
    public static string? FindCopy(string folder, string title, string file)
    {
        string name = Of(title), extension = Path.GetExtension(file);
        if (!Directory.Exists(folder) || !File.Exists(file)) return null;
        long size = new FileInfo(file).Length;
        byte[]? content = null;
        return Directory.EnumerateFiles(folder, name + "*" + extension).FirstOrDefault(other =>
            Path.GetFileNameWithoutExtension(other)[name.Length..] is var number && (number == "" || int.TryParse(number, out _))
            && new FileInfo(other).Length == size
            && File.ReadAllBytes(other).AsSpan().SequenceEqual(content ??= File.ReadAllBytes(file)));
    }

    static bool IsAccent(char c) => char.GetUnicodeCategory(c)
        is System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.SpacingCombiningMark;
}
