namespace Quendrix;

/// <summary>The user of the game. With a class code that is a pupil or the teacher of a class, chosen anew at every start.</summary>
public static partial class User
{
    public const int TeacherId = 77777, Nobody = -1;

    /// <summary>The preference that is 1 once the password of the current class code was confirmed.</summary>
    const string PasswordKey = "user_pass", ClassKey = "user_class_id";

    public static int classId = Nobody;

    static string _userName = "", userClassName = "";

    /// <summary>A pupil of the class, or its teacher; -1 while nobody is chosen.</summary>
    public static int UserID { get; private set; } = Nobody;

    public static int ClassId => classId;
    public static string ActivCode => Settings.UserCode;
    public static bool IsClassUser => ActivCode != "";
    public static bool IsTeacher => UserID == TeacherId;
    public static bool IsCanceled => UserID == Nobody;

    /// <summary>The user is a pupil, whose results are kept on the class's server too.</summary>
    public static bool IsDnldValid => IsClassUser && !IsTeacher && !IsCanceled;

    public static bool IsPasswordConfirmed
    {
        get => Installation.Preferences.GetInt(PasswordKey) != 0;
        set => Installation.Preferences.SetInt(PasswordKey, value ? 1 : 0);
    }

    /// <summary>The class that was chosen last on this computer; -1 for none.</summary>
    public static int StoredClassId => Installation.Preferences.GetInt(ClassKey, Nobody);

    /// <summary>Class codes become parts of paths and addresses, so only letters, digits, "-" and "_" are accepted.</summary>
    public static bool IsValidCode(string code) => code.Length is > 0 and <= 40 && code.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_');

    /// <summary>Names the folder of the user's results: "AB12_5" for pupil 5 of the code AB12.</summary>
    public static string GetIdentifier() => _userName == "" ? "default" : IdentifierOf(UserID);

    public static string IdentifierOf(int userId) => $"{(IsClassUser ? ActivCode + "_" : "")}{ScoreString.Text(userId)}";

    /// <summary>The key of a preference that each user of a class has of their own. Without a class it stays as it is.</summary>
    public static string OwnKey(string key) => IsClassUser && !IsCanceled ? $"{GetIdentifier()}_{key}" : key;

    /// <summary>What the current user has to upload.</summary>
    public static UploadQueue Uploads { get; private set; } = new(Nobody);

    public static Dictionary<int, string> lessonsToUpload => Uploads.Lessons;

    public static string GetUserIdForAnalytic() =>
        _userName == "" ? "" : $"{ActivCode}{(userClassName == "" ? "" : ":" + userClassName)}:{_userName}";

    /// <summary>The difficulty levels that the user may choose; never empty.</summary>
    public static int[] GetLevels() => usersNamesDict.TryGetValue(UserID, out var pupil) && pupil.lvl.Length > 0 ? pupil.lvl
        : [.. Enumerable.Range(0, IsTeacher ? Features.difficultyLevels : Features.difficultyLevelsWithUniversal)];

    /// <param name="userId">-1 for the current user.</param>
    public static ulong GetScoresJsonTsFromUserList(int userId) => usersNamesDict.GetValueOrDefault(userId == Nobody ? UserID : userId).ts;

    /// <summary>Closes a running lesson first, so that it is saved in the folder of the user who played it.</summary>
    public static void SetUserNameAndId(string name, int userId)
    {
        LessonScene.DestroyInstance(cleanFlags: true);
        LessonResult.StopSync();
        (_userName, UserID) = (name, userId);
        Uploads = new UploadQueue(userId).Read();
        if (IsClassUser && !IsCanceled) QuendrixController.IsLessonLockedMode = IsDnldValid;
    }

    public static void SetClassName(string name, int classId)
    {
        (userClassName, User.classId) = (name, classId);
        Installation.Preferences.SetInt(ClassKey, classId);
        foreach (var lesson in Lesson.lessons) lesson.isVisibleForUser = IsLessonEnabled(lesson.number);
    }

    /// <summary>
    /// A new class code clears the user, the class, its list and the confirmed password. Results that pupils still have to upload stay.
    /// </summary>
    public static void SetUserActivCode(string value)
    {
        if (value == ActivCode) return;
        SetUserNameAndId("", Nobody);
        UploadQueue.ChangeCode(ActivCode, value);
        (Settings.UserCode, IsPasswordConfirmed, isUsersListWasUpdated) = (value, false, false);
        (classesData, classVisibleLessons, hasNoClasses) = ([], null, false);
        NoteListTime();
        SetClassName("", Nobody);
    }
}
