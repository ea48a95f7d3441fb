using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Quendrix.Packing;

/// <summary>
/// Pictures made from drawings, kept from one run to the next. Drawing is nearly all of the packer's work, and from one run
/// to the next few drawings change.
/// </summary>
sealed class DrawnPictures(string folder, Mistakes mistakes)
{
    readonly ConcurrentDictionary<string, bool> used = [], blank = [];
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
        if (TellLeftOut(files)) return picture;
        Directory.CreateDirectory(folder);
        // Another thread may draw the same picture, and a build may be stopped while it writes.
        var temporary = $"{name}.{Guid.NewGuid():N}";
        File.WriteAllBytes(temporary, picture);
        File.Move(temporary, name, overwrite: true);
        return picture;
    }

    /// <summary>Reports all that the game leaves out of these drawings, and those that show nothing. False when there is nothing to tell.</summary>
    public bool TellLeftOut(IEnumerable<string> files)
    {
        bool isFound = false;
        foreach (string file in files.Where(file => Path.GetExtension(file) == ".svg"))
        {
            var leftOut = PlainDrawing.Of(File.ReadAllBytes(file)).LeftOut;
            foreach (var (line, what) in leftOut)
            {
                isFound = true;
                lock (mistakes) mistakes.Add(file, line, $"The game doesn't show {WithAdvice(what)}, and save again");
            }
            if (leftOut.Count > 0 || !blank.GetOrAdd(file, IsBlank)) continue;
            isFound = true;
            // It may be meant so: a place in a story that can be tapped, for example.
            lock (mistakes) mistakes.Warn(file, 1, MediaFiles.Blank);
        }
        return isFound;
    }

    static bool IsBlank(string file)
    {
        const int side = 128;
        if (VectorPicture.Decode(File.ReadAllBytes(file), file) is not VectorPicture drawing) return false;
        var pixels = drawing.Draw(side / Math.Max(drawing.Size.X, drawing.Size.Y), keepPixels: true);
        bool isBlank = !pixels.Argb.ContainsAnyExcept((byte)0);
        pixels.Free();
        drawing.Free();
        return isBlank;
    }

    static string WithAdvice(string element) => element switch
    {
        "text" or "flowRoot" or "foreignObject" =>
            "the text in this drawing. Turn it into a path in your drawing program (in Inkscape: \"Path\", \"Object to Path\")",
        "image" => "the photo in this drawing. Take it out, or make the whole picture a PNG",
        "pattern" => "the pattern in this drawing. Turn it into shapes (in Inkscape: \"Object\", \"Pattern\", \"Pattern to Objects\")",
        "marker" => "the marker on a line of this drawing. Turn the line into a path (in Inkscape: \"Path\", \"Stroke to Path\")",
        "filter" => "this effect: a blur is the only one that it knows. Take it out",
        "style" => "what this style sheet says: it knows only rules for one tag, one class or one id. Write the others as attributes",
        _ => $"a \"{element}\" inside another clip or mask. Take it out",
    };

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
