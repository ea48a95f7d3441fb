using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Quendrix.Packing;

/// <summary>
/// Pictures made from drawings, kept from one run to the next. Drawing is nearly all of the packer's work, and from one run
/// to the next few drawings change.
/// </summary>
sealed partial class DrawnPictures(string folder, Mistakes mistakes)
{
    readonly ConcurrentDictionary<string, bool> used = [];
    readonly byte[] program = Version();

    /// <param name="files">All drawings that the picture is made from.</param>
    /// <param name="how">Size, part and style: all else that decides how the picture looks.</param>
    public byte[] Get(IEnumerable<string> files, string how, Func<byte[]> draw)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(program);
        hash.AppendData(Encoding.UTF8.GetBytes(how));
        foreach (var file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(file)));
        }
        var name = Path.Join(folder, Convert.ToHexStringLower(hash.GetHashAndReset()));
        used[name] = true;
        if (File.Exists(name)) return File.ReadAllBytes(name);

        var picture = draw();
        // Not kept then, so that the next run tells it again.
        if (TellTexts(files)) return picture;
        Directory.CreateDirectory(folder);
        // Another thread may draw the same picture, and a build may be stopped while it writes.
        var temporary = $"{name}.{Guid.NewGuid():N}";
        File.WriteAllBytes(temporary, picture);
        File.Move(temporary, name, overwrite: true);
        return picture;
    }

    /// <summary>Reports texts in drawings, which would be left out since the game brings no fonts for them. False when there are none.</summary>
    public bool TellTexts(IEnumerable<string> files)
    {
        bool isFound = false;
        foreach (var file in files.Where(file => file.EndsWith(".svg")))
        {
            var svg = File.ReadAllText(file);
            if (TextElement().Match(svg) is not { Success: true } text) continue;
            isFound = true;
            lock (mistakes)
                mistakes.Add(file, 1 + svg.AsSpan(0, text.Index).Count('\n'), "The game doesn't show the text in this drawing. Turn it into a path "
                    + "in your drawing program (in Inkscape: \"Path\", \"Object to Path\"), and save again");
        }
        return isFound;
    }

    [GeneratedRegex(@"<(\w+:)?(text|flowRoot)[\s>]")]
    private static partial Regex TextElement();

    /// <summary>Deletes what the last run needed and this one didn't.</summary>
    public void Clear()
    {
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.GetFiles(folder))
            if (!used.ContainsKey(file)) File.Delete(file);
    }

    /// <summary>
    /// Another version of the engine or of the packer may draw otherwise. The packer is known by its source, so that a
    /// change elsewhere in the game costs nothing; without the source, by the program.
    /// </summary>
    static byte[] Version([CallerFilePath] string thisFile = "")
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(VectorPicture).Module.ModuleVersionId.ToByteArray());
        if (!File.Exists(thisFile)) hash.AppendData(typeof(Packer).Module.ModuleVersionId.ToByteArray());
        else
            foreach (var file in Directory.GetFiles(Path.GetDirectoryName(thisFile)!, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                hash.AppendData(SHA256.HashData(File.ReadAllBytes(file)));
        return hash.GetHashAndReset();
    }
}
