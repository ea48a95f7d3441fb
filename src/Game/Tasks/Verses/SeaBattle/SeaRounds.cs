namespace Quendrix.TaskScripts;

/// <summary>Cuts a long verse into several boards that are played in turn, so that the cells stay large enough to touch.</summary>
public sealed class SeaRounds
{
    const int MostCharacters = 120;
    /// <summary>Stands between the boards in a stored text.</summary>
    const char Separator = '\n';

    readonly List<string> parts = [];
    /// <summary>The stored texts of the boards that are cleared.</summary>
    readonly List<string> cleared = [];

    /// <summary>The parts are about equally long, end between words outside brackets, and each asks for a letter.</summary>
    public SeaRounds(string verse)
    {
        int length = verse.Length / Math.Max(1, (verse.Length + MostCharacters - 1) / MostCharacters), start = 0;
        bool isGiven = false;
        for (int i = 0; i < verse.Length; i++)
        {
            if (verse[i] is '[' or ']') isGiven = verse[i] == '[';
            if (isGiven || i - start < length || !TextUtils.IsSpaceMark(verse[i])) continue;
            if (CountAsked(verse[start..i]) == 0 || CountAsked(verse[i..]) == 0) continue;
            parts.Add(verse[start..i]);
            start = i + 1;
        }
        parts.Add(verse[start..]);
    }

    /// <summary>The part of the verse that is being played.</summary>
    public string Current => parts[cleared.Count];
    public bool IsLast => cleared.Count == parts.Count - 1;
    public int AskedBefore => parts.Take(cleared.Count).Sum(CountAsked);
    public int AskedAfter => parts.Skip(cleared.Count + 1).Sum(CountAsked);

    public void GoOn(SeaBoard clearedBoard) => cleared.Add(clearedBoard.Write());

    public string Write(SeaBoard board) => string.Join(Separator, [.. cleared, board.Write()]);

    /// <summary>Goes to the board on which a stored text ends; a solved task shows the last one.</summary>
    /// <returns>The stored text of that board.</returns>
    public string Read(string stored, bool isSolved)
    {
        string[] boards = stored.Split(Separator);
        int count = isSolved ? parts.Count : Math.Min(boards.Length, parts.Count);
        cleared.AddRange(Enumerable.Range(0, count - 1).Select(i => boards.ElementAtOrDefault(i) ?? ""));
        return boards.ElementAtOrDefault(count - 1) ?? "";
    }

    static int CountAsked(string part)
    {
        int count = 0;
        bool isGiven = false;
        foreach (char c in part)
        {
            if (c is '[' or ']') isGiven = c == '[';
            else if (!isGiven && !TextUtils.IsSpaceMark(c) && !TextUtils.IsPunctuationMark(c)) count++;
        }
        return count;
    }
}
