namespace Quendrix;

/// <summary>The child as a member of a class, whose teacher chooses the lessons.</summary>
public static partial class User
{
    public static int classId;
    /// <summary>For each class the lessons that its teacher enabled.</summary>
    public static Dictionary<int, List<int>>? classVisibleLessons;

    public static bool IsClassUser => Settings.UserCode != "";

    public static bool IsLessonEnabled(int lessonNumber) =>
        IsClassUser && classVisibleLessons?.GetValueOrDefault(classId)?.Contains(lessonNumber) == true;
}
