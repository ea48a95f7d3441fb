namespace Quendrix;

/// <summary>A level as the child picks it.</summary>
public sealed record DifficultyLevel(int id, string name);
