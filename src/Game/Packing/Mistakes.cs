namespace Quendrix.Packing;

/// <summary>What authors have to mend, with the place. A build shows them like the errors of a compiler, and fails.</summary>
sealed class Mistakes
{
    readonly HashSet<(string File, int Line, string Text)> found = [], unspoken = [];

    public int Count => found.Count + unspoken.Count;

    /// <summary>Whether something in this file has to be mended, apart from texts to speak.</summary>
    public bool AreIn(string file) => found.Any(mistake => mistake.File == file);

    /// <summary>Whether something in a folder has to be mended.</summary>
    public bool AreBelow(string folder) => found.Any(mistake => mistake.File.StartsWith(folder + Path.DirectorySeparatorChar));

    public void Add(string file, int line, string text) => found.Add((file, Math.Max(1, line), text.ReplaceLineEndings(" ")));

    /// <summary>A text without its recording.</summary>
    public void AddUnspoken(string file, int line) => unspoken.Add((file, Math.Max(1, line), ""));

    /// <summary>In the order of the files. Texts to speak come last, as one line, since what is mended may change them.</summary>
    public void Print()
    {
        foreach (var (file, line, text) in found.OrderBy(mistake => mistake.File, StringComparer.Ordinal).ThenBy(mistake => mistake.Line))
            Console.WriteLine($"{file}({line}): error LESSON: {text}");
        if (unspoken.Order().ToArray() is not [var first, ..] all) return;
        var folders = all.Select(text => Path.GetFileName(Path.GetDirectoryName(text.File))).Distinct();
        Console.WriteLine($"{first.File}({first.Line}): error LESSON: {(all.Length == 1 ? "A text is" : $"{all.Length} texts are")} not spoken yet. "
            + $"Run: assets/lessons/speak.py {string.Join(' ', folders)}");
    }
}
