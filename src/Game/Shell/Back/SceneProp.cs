namespace Quendrix;

/// <summary>One screen that the back key may return to.</summary>
/// <param name="lessonId">0 where it doesn't matter which lesson it was.</param>
/// <param name="taskId">-1 for the first and the last screen of a lesson.</param>
public readonly record struct SceneProp(SceneType type, int lessonId = 0, int taskId = 0);
