using System.Security.Cryptography;

namespace Quendrix.Packing;

/// <summary>The list of the recordings that "assets/lessons/speak.py" spoke, by hash and name. All others are people's.</summary>
sealed class SpokenFiles(string list)
{
    readonly Lazy<HashSet<string>> entries = new(() => File.Exists(list) ? [.. File.ReadAllLines(list)] : []);

    public bool Has(string file) =>
        entries.Value.Contains($"{Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file))[..8])} {Path.GetFileName(file)}");
}
