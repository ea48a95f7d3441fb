namespace Quendrix;

/// <summary>The child as a member of a class, whose teacher chooses the lessons.</summary>
public static partial class User
{
    public static int classId;
    /// <summary>For each class the lessons that its teacher enabled.</summary>
    public static Dictionary<int, List<int>>? classVisibleLessons;

    public const int TeacherId = 77777;

    /// <summary>A pupil of the class, or its teacher; -1 while nobody is chosen.</summary>
    public static int UserID { get; internal set; } = -1;

    public static bool IsClassUser => Settings.UserCode != "";
    public static bool IsTeacher => UserID == TeacherId;

    /// <summary>The results are kept on the class's server too.</summary>
    public static bool IsDnldValid => IsClassUser && !IsTeacher;

    public static bool IsLessonEnabled(int lessonNumber) =>
        IsClassUser && classVisibleLessons?.GetValueOrDefault(classId)?.Contains(lessonNumber) == true;
}
