namespace Quendrix;

/// <summary>Letters that were selected, and their cells in the order in which they were marked.</summary>
public readonly record struct fwWord(string word, int[] cellIdxs);
