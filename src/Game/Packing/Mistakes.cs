namespace Quendrix.Packing;

/// <summary>
/// What authors have to mend, with the place. A build shows it like the messages of a compiler. It fails when something certainly goes wrong
/// in the game; what the packer only guesses is a warning.
/// </summary>
sealed class Mistakes
{
    public sealed record Message(string File, int Line, string Text);

    readonly HashSet<Message> found = [], unspoken = [];
    readonly List<Message> warnings = [];

    /// <summary>Without the warnings.</summary>
    public int Count => found.Count + unspoken.Count;

    /// <summary>In the order in which they were found.</summary>
    public IReadOnlyList<Message> Warnings => warnings;

    /// <summary>Whether something in this file has to be mended, apart from texts to speak.</summary>
    public bool AreIn(string file) => found.Any(mistake => mistake.File == file);

    /// <summary>Whether something in a folder has to be mended.</summary>
    public bool AreBelow(string folder) =>
        found.Any(mistake => mistake.File.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal));

    public void Add(string file, int line, string text) => found.Add(At(file, line, text));

    /// <summary>For what may be meant as it is.</summary>
    public void Warn(string file, int line, string text) => warnings.Add(At(file, line, text));

    /// <summary>A text without its recording.</summary>
    public void AddUnspoken(string file, int line) => unspoken.Add(At(file, line, ""));

    /// <summary>What a failure says to an author. Some were thrown for them, others come from a library.</summary>
    public static string Unforeseen(Exception e) => e is InvalidDataException or SkeletonFormatException ? e.Message
        : $"Something here can't be packed: {e.Message}";

    static Message At(string file, int line, string text) => new(file, Math.Max(1, line), text.ReplaceLineEndings(" "));

    /// <summary>In the order of the files. Texts to speak come last, as one line, since what is mended may change them.</summary>
    public void Print()
    {
        foreach (var (kind, (file, line, text)) in found.Select(mistake => ("error", mistake)).Concat(warnings.Distinct().Select(warning => ("warning", warning)))
            .OrderBy(message => message.Item2.File, StringComparer.Ordinal).ThenBy(message => message.Item2.Line))
            Console.WriteLine($"{file}({line}): {kind} LESSON: {text}");
        if (unspoken.OrderBy(text => text.File, StringComparer.Ordinal).ThenBy(text => text.Line).ToArray() is not [var first, ..] all) return;
        var folders = all.Select(text => Path.GetFileName(Path.GetDirectoryName(text.File))).Distinct();
        Console.WriteLine($"{first.File}({first.Line}): error LESSON: {(all.Length == 1 ? "A text is" : $"{all.Length} texts are")} not spoken yet. "
            + $"Run: assets/lessons/speak.py {string.Join(' ', folders)}");
    }
}
