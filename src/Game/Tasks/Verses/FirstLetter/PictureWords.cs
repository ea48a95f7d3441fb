namespace Quendrix.TaskScripts;

/// <summary>The rules of spelling words from pictures: a cell for each character, and a cube for each letter.</summary>
public sealed class PictureWords
{
    public const string Hyphen = "-";
    const string Empty = "_";

    /// <summary>A picture in a row, or the cube of a letter. A cell is placed when a cube lies on it.</summary>
    public sealed class Piece(string letter, bool isCube)
    {
        public readonly string letter = letter;
        public readonly bool isCube = isCube;
        public bool isPlaced;
    }

    /// <summary>Only a line break ends a word; a space is left out.</summary>
    public PictureWords(IEnumerable<FlChar> chars)
    {
        string text = string.Concat(chars.Select(c => c.kind switch
        {
            FlChar.Kind.Letter => c.letter,
            FlChar.Kind.Hyphen => Hyphen,
            FlChar.Kind.Newline => "\n",
            _ => "",
        }));
        Rows = [.. text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(word => word.Select(c => new Piece($"{c}", false)).ToArray())];
        string letters = string.Concat(Cells.Select(cell => cell.letter));
        Cubes = letters == "" ? [] : [.. TextUtils.Shuffle(letters).Select(c => new Piece($"{c}", true))];
    }

    public Piece[][] Rows { get; }
    public Piece[] Cubes { get; }

    /// <summary>The cells that take a letter, row after row.</summary>
    public IEnumerable<Piece> Cells => Rows.SelectMany(row => row).Where(cell => cell.letter != Hyphen);

    public int PlacedCount => Cubes.Count(cube => cube.isPlaced);
    public bool IsSolved => PlacedCount == Cubes.Length;

    /// <summary>For each row its placed letters, with "_" for the others.</summary>
    public string[] Words => [.. Rows.Select(row => string.Concat(row.Select(cell => cell.isPlaced ? cell.letter : Empty)))];

    /// <summary>A cell that holds a letter takes another of the same kind.</summary>
    public static bool Fit(Piece a, Piece b) => a.isCube != b.isCube && a.letter == b.letter && !(a.isCube ? a : b).isPlaced;

    public static void Place(Piece cube, Piece cell) => cube.isPlaced = cell.isPlaced = true;

    public Piece? FreeCubeFor(Piece cell) => Array.Find(Cubes, cube => Fit(cube, cell));

    public Piece? EmptyCellFor(Piece cube) => Cells.FirstOrDefault(cell => !cell.isPlaced && Fit(cube, cell));

    /// <summary>The cells that hold their letter in stored words. A word of another length counts as empty.</summary>
    public IEnumerable<Piece> FilledIn(string[] words) =>
        from pair in Rows.Zip(words)
        where pair.First.Length == pair.Second.Length
        from cell in pair.First.Where((cell, i) => cell.letter != Hyphen && cell.letter[0] == pair.Second[i])
        select cell;
}
