using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A word that hides in a grid of letters.</summary>
public sealed class FwWord(Task? t, Json o) : TaskPart(t)
{
    /// <summary>Where the word runs from its first letter.</summary>
    public enum Direction { N, S, W, E, NW, NE, SW, SE }

    static readonly string[] directions = ["n", "s", "w", "e", "nw", "ne", "sw", "se"];

    public int id = o["id"].AsInt();
    public string word = o["word"].AsPrepared();
    public int posRow = o["position"]["row"].AsInt();
    public int posCol = o["position"]["col"].AsInt();
    public Direction direction = (Direction)Math.Max(0, Array.IndexOf(directions, o["direction"].AsText()));

    public FwWord() : this(null, Json.Missing) { }
}
