namespace Quendrix.Painting;

/// <summary>A dot of a picture: the number of its path, and its own on that path.</summary>
public readonly record struct Dot(int Path, int Index);

/// <summary>
/// Which dots of a picture are joined. A dot is joined when its line to the next one is drawn; the end of an open path, when it
/// is reached.
/// </summary>
public sealed class DotProgress(DotPath[] paths)
{
    readonly bool[][] joined = [.. paths.Select(path => new bool[path.Points.Length])];

    public IEnumerable<Dot> Dots => paths.SelectMany((path, p) => path.Points.Select((_, i) => new Dot(p, i)));
    public bool IsComplete => joined.All(path => !path.Contains(false));

    /// <summary>The first dot from which a line is still to be drawn.</summary>
    public Dot? NextStart => Dots.Where(CanStart).Cast<Dot?>().FirstOrDefault();

    /// <summary>A 1 or a 0 for each dot, and ";" after each path.</summary>
    public string Text => string.Concat(joined.Select(path => string.Concat(path.Select(dot => dot ? '1' : '0')) + ";"));

    public bool IsJoined(Dot dot) => joined[dot.Path][dot.Index];
    public bool CanStart(Dot dot) => !IsJoined(dot) && After(dot) is not null;

    /// <summary>Null at the end of an open path.</summary>
    public Dot? After(Dot dot) =>
        dot.Index + 1 < joined[dot.Path].Length ? dot with { Index = dot.Index + 1 } : paths[dot.Path].IsClosed ? dot with { Index = 0 } : null;

    /// <summary>Only the line back to the path's first dot is missing from here.</summary>
    public bool Closes(Dot dot) => CanStart(dot) && After(dot) is { Index: 0 } first && IsJoined(first);

    /// <summary>The dots that one stroke can join from <see cref="NextStart"/> on.</summary>
    public IEnumerable<Dot> NextRun()
    {
        if (NextStart is not { } dot) yield break;
        yield return dot;
        do yield return dot = After(dot)!.Value;
        while (CanStart(dot) && dot.Index > 0);
    }

    /// <summary>Draws the line from a dot to the next.</summary>
    /// <returns>The joined dot, when the finger can go on from it; else null.</returns>
    public Dot? Join(Dot from)
    {
        var to = After(from)!.Value;
        joined[from.Path][from.Index] = true;
        if (After(to) is null) joined[to.Path][to.Index] = true;
        return CanStart(to) ? to : null;
    }

    /// <summary>False, and nothing restored, when the text is of another picture.</summary>
    public bool Restore(string text)
    {
        string[] parts = text.Split(';', StringSplitOptions.RemoveEmptyEntries);
        if (!parts.Select(part => part.Length).SequenceEqual(joined.Select(path => path.Length))) return false;
        foreach (var dot in Dots)
            if (parts[dot.Path][dot.Index] == '1' && After(dot) is not null) Join(dot);
        return true;
    }
}
