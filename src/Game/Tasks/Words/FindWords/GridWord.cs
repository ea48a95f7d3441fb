namespace Quendrix.TaskScripts;

/// <summary>A hidden word, and its cells from the first letter on.</summary>
public readonly record struct GridWord(int[] cells, string word);
