namespace Quendrix;

/// <summary>A stroke over letters is one line in any of eight directions, or a path that turns corners.</summary>
public enum SelectionMode { Straight, Angled }
