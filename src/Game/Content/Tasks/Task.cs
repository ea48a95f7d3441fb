using System.Globalization;

namespace Quendrix.Models.Tasks;

/// <summary>
/// What a child plays: the content of one task of a lesson. The lesson makes one model for each entry, by its type
/// (see <see cref="TaskTypes"/>), and sets its identity; then the model reads its own keys.
/// </summary>
public partial class Task
{
    /// <summary>The lesson whose pictures and sounds the task uses, and the lesson to which it belongs.</summary>
    public Lesson lesson = null!, syLesson = null!;

    // Its identity, set by the lesson.
    public int taskId, gotoTaskId = -1, belongsToGroupId = -1;
    public string type = "";
    public LessonVersion? version;
    public Flow flow;
    public bool isVisible, isOptional, isHiddenByCantRead, needsReading, isResultHidden, noCongrats, isHasThumbnail;
    public bool isAnimatedStory, notShowDonePanelIfDone, hidenBiblePanelIcon, forceDisableBiblePanel;
    public bool shareBackground, AutoForwardWhenDone;
    public bool isShowHandHelper = true;
    /// <summary>The levels at which the task counts: "1;2;3;".</summary>
    public string taskLvls = "";
    /// <summary>The stars and the diamonds that it gives.</summary>
    public int points, additionalPoints;
    /// <summary>The diamonds that the lesson's file names; screens change <see cref="additionalPoints"/> during play.</summary>
    public int authoredAdditionalPoints;
    public BackgroundImage? backgroundImage;

    /// <summary>Changes with the task's content; empty for the app's own screens.</summary>
    public string jsonHash => hashes?[place] ?? "";
    internal TaskHashes? hashes;
    internal int place;

    // Read from the keys that every task may have.
    public string title = "", subtitle = "", thumbnailTitle = "", thumbnailPath = "";

    /// <summary>The face of who speaks in a chat-style task.</summary>
    public string talkerPath = "";
    public string[] tags = [];
    public int fontSizeFromHeight = 3;
    /// <summary>A bonus task.</summary>
    public bool isBouns;
    public bool recordCounter = true;
    public int autoHandHintOffForLevel = -1;
    /// <summary>In seconds.</summary>
    public float donePanelShowDelay, autoForwardDelay;

    // Set by the models of some types.
    public string viewStr = "", imagePath = "", tailOrient = "", shop_tag = "";
    public float tailTop, tailLeft;
    public int minAnswerCount = -1;
    public AnswType answType;
    public bool isAllowBgMusic = true, needsResolve = true, isLongDelayBeforeShowDonePanel = true;
    public bool isAnswersItemAlwaysCorrect, pauseOnHintsPanel, isTextReader;

    // Kept by the screens while the task is played.
    public string bibleHintText = "", historyStr = "";
    public bool isAllCorrect, isScoreAdded;
    public float timeOnInit, initBeginTime;

    /// <summary>The task that is being played.</summary>
    public static Task? CurrentTask { get; set; }

    protected static bool IsChatOn => QuendrixController.enableChat || QuendrixController.taskResultChatMode;

    public virtual string TaskTypeView => type + "_" + viewStr;
    /// <summary>The name of the picture that stands for the task in the lesson's bar.</summary>
    public virtual string ThumbnailAlias => "tn_task";
    public virtual bool HasResult => false;

    /// <summary>The alias of a type that nobody has opened yet.</summary>
    public static string ThumbnailAliasFromType(string type, string viewStr)
    {
        if (TaskTypes.Create(TaskTypes.Current(type)) is not { } task) return "error";
        task.viewStr = viewStr;
        return task.ThumbnailAlias;
    }

    /// <summary>Reads the task's entry. A model reads its own keys after these.</summary>
    public virtual void UpdateFromJson(Json o)
    {
        if (o["auto_hand_off_for_level"].IsText) autoHandHintOffForLevel = LevelOf(o["auto_hand_off_for_level"].AsText());
        if (o["show_panel_delay"].AsFloat() is > 0 and var panelDelay) donePanelShowDelay = panelDelay;
        if (o["auto_forward_delay"].AsFloat() is > 0 and var forwardDelay) autoForwardDelay = forwardDelay;

        Json data = o["data"], additional = o["additional_data"];
        if (!data.IsGiven()) return;
        thumbnailTitle = TextUtils.PreprocessText(data["thumbnail_title"].AsTitle());
        thumbnailPath = PicturePath(data["thumbnail"]["raster"]);
        talkerPath = PicturePath(data["talker"]);
        title = TextUtils.PreprocessText(data["title"].AsTitle());
        subtitle = TextUtils.PreprocessText(data["subtitle"].AsTitle());
        if (subtitle != "") title += $" [{subtitle}]";
        recordCounter = data["record_counter"].AsBool(true);
        tags = o["tags"].EachText();
        isBouns = tags.Any(tag => tag.Contains("bonus"));
        fontSizeFromHeight = additional["font_size_from_height"].AsInt();
        (areaList, titleWidth) = (data["areas"], additional["title_area_width"].AsFloat());
        if (additional["lesson_part"].AsBool() && !lesson.isSystem) lesson.isPart = true;
        ReadHints(data);
    }

    /// <summary>"2+" is 2.</summary>
    static int LevelOf(string level) =>
        !level.TrimEnd('+').Contains('+') && int.TryParse(level.TrimEnd('+'), CultureInfo.InvariantCulture, out int number) ? number : 0;

    // Lessons name their files; the folders are the lesson's.
    public string PicturePath(string name) => name == "" ? "" : lesson.rasterImagesPath + name;
    public string PicturePath(Json name) => PicturePath(name.AsText());
    public string VectorPath(Json name) => name.AsText() == "" ? "" : lesson.vectorImagesPath + name.AsText();
    public string AudioPath(string name) => name == "" ? "" : lesson.audiosPath + name;
    public string AudioPath(Json name) => AudioPath(name.AsText());

    public enum Flow { Normal, Preroll, Postroll }

    /// <summary>When the answers of a quiz are enough.</summary>
    public enum AnswType { Unknown, MultiAnyCorrect, MultiOnlyCorrect, MultyLimitCorrect, Single }
}
