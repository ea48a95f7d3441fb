namespace Quendrix.TaskScripts;

/// <summary>A word in its place: its letters, its printed number, and its cells in the order of the letters.</summary>
public sealed record CrosswordWord(string Letters, string Clue, int Number, int[] Cells);
