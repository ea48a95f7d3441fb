namespace Quendrix.Models.Results;

/// <summary>The letters entered for one word, with a blank for an empty cell.</summary>
public sealed class CrosswordWordResultPart(int wordId, string letters)
{
    public int id = wordId;
    public string word = letters;
}
