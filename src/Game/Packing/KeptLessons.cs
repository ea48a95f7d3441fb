using System.Security.Cryptography;

namespace Quendrix.Packing;

/// <summary>
/// A list of the lessons that the last run packed, and of all that they were made from, so that only changed ones are packed
/// again. The packed files themselves are those of the output.
/// </summary>
/// <param name="program">Another version of it may pack otherwise, or find more mistakes.</param>
sealed class KeptLessons(string file, string program, SourceFiles sources, DataFolder output)
{
    readonly Json list = File.Exists(file) && Json.TryParse(File.ReadAllText(file), out var read) && read["program"].AsText() == program
        ? read["lessons"] : Json.Missing;

    /// <summary>Null when it has to be packed.</summary>
    public PackedLesson? Find(Json entry)
    {
        var known = list[$"{entry["number"].AsInt()}"];
        if (!known.Exists || known["entry"].ToString() != entry.ToString()) return null;
        string[] folders = known["folders"].EachText();
        if (known["stamp"].AsText() != sources.StampOf(entry["folder"].AsText(), folders)) return null;
        var files = new Dictionary<string, byte[]>();
        foreach (var (path, hash) in known["files"].Members)
            if (output.ReadBytes(path) is { } content && HashOf(content) == hash.AsText()) files[path] = content;
            else return null;
        return new(entry, known["ts"].AsLong())
        {
            IsKept = true,
            Languages = known["languages"],
            Pages = known["pages"],
            Silent = known["silent"],
            Warnings = known["warnings"],
            Files = files,
            Folders = [.. folders],
        };
    }

    public void Save(IEnumerable<PackedLesson> lessons)
    {
        var packed = new Json();
        foreach (var lesson in lessons)
        {
            var files = new Json();
            foreach (var (path, content) in lesson.Files) files[path] = HashOf(content);
            packed[$"{lesson.Number}"] = new Json
            {
                ["entry"] = lesson.Entry,
                ["folders"] = Json.Array(lesson.Folders.Select(folder => (Json)folder)),
                ["stamp"] = sources.StampOf(lesson.Entry["folder"].AsText(), lesson.Folders),
                ["ts"] = lesson.Ts,
                ["languages"] = lesson.Languages,
                ["pages"] = lesson.Pages,
                ["silent"] = lesson.Silent,
                ["warnings"] = lesson.Warnings,
                ["files"] = files,
            };
        }
        File.WriteAllText(file, new Json { ["program"] = program, ["lessons"] = packed }.ToString());
    }

    static string HashOf(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content)[..8]);
}
