namespace Quendrix.TaskScripts;

/// <summary>Tasks of the type "write_first_letter" have a model, but nothing to show: no row of <see cref="TaskScreens"/> leads here.</summary>
public sealed class TaskWriteFirstLetterScript : TaskScript;
