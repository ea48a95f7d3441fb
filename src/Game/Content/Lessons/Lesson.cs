using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>
/// One lesson, and through its statics the catalogue of all lessons of the child's language. The lesson index gives the record
/// (Index), its own JSON the rest (Json) and the tasks (Tasks, Visibility).
/// </summary>
public sealed partial class Lesson
{
    public enum DownloadMethod { zips, files, filesStreamAudio, filesStreamImages, filesStreamAll }
    public enum InfoStyle { Default, Dark, Light }

    // From the index.
    public int number;
    /// <summary>The place in the catalogue; -1 while it is not in it.</summary>
    public int index = -1;
    /// <summary>The short code of the language that it was read for.</summary>
    public string language = "";
    public int level;
    public string title = "", iconTitle = "", iconPath = "", jsonPath = "";
    public bool published, isNewBadge, isSystem;
    /// <summary>In diamonds; 0 for a lesson that is open to all.</summary>
    public int price;
    public LessonVersion version = new();
    public string minAppVersionStr = "", maxAppVersionStr = "";
    /// <summary>Above 0, another lesson has taken its place.</summary>
    public int updatedLessonId = -1;
    public int[] groupedLessons = [];
    /// <summary>The tags that begin with "level-". A lesson without any is for all levels.</summary>
    public string[] levelTags = [];
    public int downloadPriority;
    public DownloadMethod downloadMethod;
    public int biblVersesCount;
    public string[] bibleRefs = [];
    public string partnerCourse = "", partnerLesson = "";

    // From the lesson's own JSON.
    /// <summary>The text that was applied last.</summary>
    public string jsonString = "";
    public ulong lessonTs;
    public string subtitle = "", titleColorHex = "", subtitleColorHex = "", overlayStartColorHex = "", overlayEndtColorHex = "";
    public InfoStyle textStyle, starStyle;
    public string rasterImagesPath = "", vectorImagesPath = "", audiosPath = "";
    public string imagePath = "", voiceoverAudioPath = "", backgroundMusicName = "";
    /// <summary>Shared by the tasks that have no background of their own.</summary>
    public string sharedBgImagePath = "";
    /// <summary>Pictures that also exist for another age.</summary>
    public string[] imageY7List = [];
    public Dictionary<string, ulong> musicSceneAudiosTs = [];
    /// <summary>Null when the lesson says nothing of verses.</summary>
    public BibleVerse[]? bibleTexts;
    public BibleVerse[] keyVerses = [];
    public int ForceShowBibleTextId { get; private set; } = -1;
    /// <summary>Seconds for playing against time.</summary>
    public int timerDefault = 120;
    public bool quizMode, allowTaskInRowReward, isPart, isOptionalTasks;

    // The tasks: a summary of each, and once the lesson is opened their models.
    public SomeTaskProperties[] somePropertiesOfTasks = [];
    public Task[]? tasks;

    // Kept while the child plays.
    public float lessonStartTime, timeOnLesson;
    public int mistakesCurrent, mistakesTotal, replays, tasksInRow;
    public bool showCantReadHiddenTasks;

    /// <summary>Generated for developers.</summary>
    public bool isSynthetic;
    /// <summary>The child's teacher chose it.</summary>
    public bool isVisibleForUser;
    /// <summary>The groups under which the home screen shows it, and in which it was found as the next one.</summary>
    public string groupName = "", groupNameWhenLessonFoundAsNext = "";

    /// <summary>The time left in a timed lesson, -1 when there is no limit; and the time spent.</summary>
    public static float timer = -1, timeOnSolveLesson;

    public static Lesson CreateStubLesson(int number, string language) => new() { number = number, language = language };
}
