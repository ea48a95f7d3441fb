namespace Quendrix.Engine;

/// <summary>A text that is no JSON, with the place where reading stopped. Lines and columns count from 1.</summary>
public sealed class JsonParseException(string problem, int line, int column)
    : FormatException($"{problem} (line {line}, column {column})")
{
    public int Line { get; } = line;
    public int Column { get; } = column;
}
