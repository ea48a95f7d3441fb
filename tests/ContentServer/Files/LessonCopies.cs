/*
 * Maps the path of a numbered copy back to the original lesson's file, then rewrites that file's
 * content to suit the copy. LessonFiles calls OriginalOf to know what to read and Adapt on the
 * bytes it found. The number is taken from the path, either from a ".copy2003" mark or from a
 * media folder.
 */
using System.Text;
using System.Text.RegularExpressions;
using Quendrix.Engine;

namespace Quendrix.Testing;

/// <summary>
/// One lesson under many numbers: the catalogue lists each, and each has addresses, media folders and archives of its
/// own, made from the original's while they are asked for.
/// </summary>
sealed partial class LessonCopies(int lesson, int count)
{
    /// <summary>
    /// Copies take the numbers from here to First + count - 1: 2001 to 2040 for 40 copies.
    /// </summary>
    const int First = 2001;

    /// <summary>
    /// For lesson 1, "lessons/audios/2003/a.mp3" becomes "lessons/audios/1/a.mp3", and
    /// "a.copy2003.json" becomes "a.json". Other paths come back as they are.
    /// </summary>
    public string OriginalOf(string path) => CopyMark().Replace(Renumber(path, NumberIn(path), lesson), "");

    public byte[] Adapt(string path, byte[] content)
    {
        // Comes first, because a catalogue's path names no copy and would be returned unchanged
        // below.
        if (Catalogue().IsMatch(path)) return Encoding.UTF8.GetBytes(WithCopies(Json.Parse(Encoding.UTF8.GetString(content))));
        var number = NumberIn(path);
        if (number == lesson) return content;
        if (path.EndsWith(".json")) return Encoding.UTF8.GetBytes(Renumber(Encoding.UTF8.GetString(content), lesson, number));
        return path.EndsWith(".zip")
            ? Zip.Pack(Zip.Read(content).Where(item => !item.IsFolder).Select(item => (Renumber(item.Path, lesson, number), item.Read())))
            : content;
    }

    string WithCopies(Json catalogue)
    {
        foreach (var (key, lessons) in catalogue.Members)
            if (key.StartsWith("lessons") && lessons.Items.FirstOrDefault(entry => entry["number"].AsInt() == lesson) is { } original)
                for (var number = First; number < First + count; number++) lessons.Add(CopyOf(original, number));
        foreach (var tag in catalogue["tags"].Items)
            if (tag["lesson_ids"].Items.Any(id => id.AsInt() == lesson))
                for (var number = First; number < First + count; number++) tag["lesson_ids"].Add(number);
        return catalogue.ToString();
    }

    static Json CopyOf(Json original, int number)
    {
        // Cloned, since the original entry stays in the catalogue and serves every further copy.
        var copy = original.Clone();
        copy["number"] = number;
        copy["title"] = $"{original["title"].AsText()} {number}";
        copy["url"] = original["url"].AsText().Replace(".json", $".copy{number}.json");
        return copy;
    }

    /// <summary>
    /// Falls back to the original's number when the path has none or one outside the range of
    /// copies.
    /// </summary>
    int NumberIn(string path)
    {
        var match = CopyMark().Match(path) is { Success: true } mark ? mark : MediaFolder().Match(path);
        return match.Success && int.TryParse(match.Groups["number"].Value, out var number) && number >= First && number < First + count
            ? number : lesson;
    }

    /// <summary>
    /// Compares the whole number, so renumbering lesson 1 leaves "lessons/audios/12/" alone.
    /// </summary>
    static string Renumber(string text, int from, int to) =>
        MediaFolder().Replace(text, m => m.Groups["number"].Value == from.ToString() ? $"{m.Groups["folder"].Value}{to}/" : m.Value);

    [GeneratedRegex(@"(?<folder>lessons/(images/raster|images/vector|audios)/)(?<number>\d+)/")]
    private static partial Regex MediaFolder();

    /// <summary>
    /// The lookahead leaves ".json" out of the match, so removing the mark keeps the ending, also
    /// in ".json.zip".
    /// </summary>
    [GeneratedRegex(@"\.copy(?<number>\d+)(?=\.json)")]
    private static partial Regex CopyMark();

    [GeneratedRegex(@"/lessons/[^/]+/level\d+\.json$")]
    private static partial Regex Catalogue();
}
