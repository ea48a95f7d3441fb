namespace Quendrix;

/// <summary>One letter as its language counts it, and where it stood in the word.</summary>
public readonly record struct LangLetterSymbol(string value, int firstIdx, int lastIdx);
