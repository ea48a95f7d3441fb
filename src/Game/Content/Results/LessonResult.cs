using Quendrix.Models.Results;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>What the child achieved in a lesson. Nothing is kept yet, so every lesson is new.</summary>
public partial class LessonResult
{
    /// <summary>In percent.</summary>
    public static float GetProgress(int lessonNum) => 0;
    public static bool IsDoneOrEmpty(int lessonNum) => false;
    public static TaskResult? GetTaskResult(Task task) => null;
    public static string GetStorageResultPath(int lessonNum) => $"{Storage.GetResultPathByLanguage(Settings.Language)}/lesson-{lessonNum}.json";
}
