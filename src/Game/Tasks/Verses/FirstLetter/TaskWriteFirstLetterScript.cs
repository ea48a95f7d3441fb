namespace Quendrix.TaskScripts;

/// <summary>Tasks of the type "write_first_letter" have a model, but nothing to show: nothing makes this screen.</summary>
public sealed class TaskWriteFirstLetterScript : TaskScript;
