namespace Quendrix.Packing;

/// <summary>What authors have to mend, with the place. A build shows them like the errors of a compiler, and fails.</summary>
sealed class Mistakes
{
    readonly HashSet<string> lines = [];

    public int Count => lines.Count;

    public void Add(string file, int line, string text) => lines.Add($"{file}({Math.Max(1, line)}): error LESSON: {text.ReplaceLineEndings(" ")}");

    public void Print()
    {
        foreach (var line in lines) Console.WriteLine(line);
    }
}
