namespace Quendrix.Models.Tasks;

/// <summary>A story in the form of a map.</summary>
public sealed class TaskMap : TaskAnimatedStory;
