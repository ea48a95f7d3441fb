namespace Quendrix.Models.Tasks;

/// <summary>Has no keys of its own.</summary>
public sealed class TaskDrawImage : Task;
