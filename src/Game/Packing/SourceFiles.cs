using System.Security.Cryptography;
using System.Text;

namespace Quendrix.Packing;

/// <summary>All files from which lessons are packed, with what tells whether they have changed.</summary>
sealed class SourceFiles
{
    /// <summary>Drawings, figures and levels for all lessons. A new file there may take the place of another one.</summary>
    static readonly string[] shared = ["art/Lessons", "figures", "lessons/levels"];

    readonly string assets;
    readonly Lazy<(string Name, string Folder, byte[] Hash)[]> hashes;

    public SourceFiles(string assets)
    {
        this.assets = assets;
        Files = [.. new[] { "lessons", "texts", "art/Lessons", "figures" }
            .Select(folder => Path.Join(assets, folder)).Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)).Order(StringComparer.Ordinal)];
        hashes = new(() => [.. Files.AsParallel().AsOrdered().Select(file =>
            (NameOf(file), NameOf(Path.GetDirectoryName(file)!), SHA256.HashData(File.ReadAllBytes(file))))]);
    }

    public string[] Files { get; }

    /// <summary>Of all contents.</summary>
    public string Stamp(int width) =>
        Hash(hashes.Value.SelectMany(file => (byte[][])[Encoding.UTF8.GetBytes(file.Name), file.Hash]).Prepend(BitConverter.GetBytes(width)));

    /// <summary>
    /// Of all that one lesson may be made from. Times count, since the newest one goes into the packed lesson.
    /// </summary>
    /// <param name="own">The lesson's folder in "lessons", which is read with all below it.</param>
    /// <param name="used">The folders of the other files that it names.</param>
    public string StampOf(string own, IEnumerable<string> used)
    {
        own = "lessons/" + own.Split('/')[0];
        HashSet<string> folders = ["texts", .. used];
        return Hash(from file in hashes.Value
            let isRead = folders.Contains(file.Folder) || (file.Folder + "/").StartsWith(own + "/", StringComparison.Ordinal)
                || file.Folder == "lessons" && Path.GetFileName(file.Name) is "layouts.json" or "selected.svg"
            where isRead || shared.Any(folder => file.Name.StartsWith(folder, StringComparison.Ordinal))
            from part in isRead ? [Encoding.UTF8.GetBytes(file.Name), file.Hash, BitConverter.GetBytes(Packer.Newest([Path.Join(assets, file.Name)]))]
                : (byte[][])[Encoding.UTF8.GetBytes(file.Name)]
            select part);
    }

    /// <summary>A file's path below "assets".</summary>
    public string NameOf(string file) => Path.GetRelativePath(assets, file).Replace('\\', '/');

    static string Hash(IEnumerable<byte[]> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var part in parts) hash.AppendData(part);
        return Convert.ToHexStringLower(hash.GetHashAndReset()[..8]);
    }
}
