using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Makes the tasks from the lesson's JSON. One that can't be read becomes an error task; the others are not affected.</summary>
public sealed partial class Lesson
{
    void UpdateTasksFromJson(Json o, TaskParsing taskParsing)
    {
        if (!IsMinAppVersionSuitable) return;
        if (taskParsing == TaskParsing.FullTaskParsing) ReadVerses(o);
        if (!o["tasks"].IsArray) return;

        somePropertiesOfTasks = SummarizeTasks(o["tasks"].Items);
        isOptionalTasks |= somePropertiesOfTasks.Any(summary => summary.taskIsOptional);
        if (taskParsing != TaskParsing.FullTaskParsing) return;
        var systemScreens = new Dictionary<(QuendrixController.SystemLesson, int), TaskChooseAnswers>();
        var hashes = isSystem ? null : new TaskHashes(jsonString);
        tasks = new Task[somePropertiesOfTasks.Length];
        for (int i = 0; i < tasks.Length; i++)
        {
            var entry = o["tasks"][i];
            try
            {
                tasks[i] = CreateTask(entry, somePropertiesOfTasks[i]);
                (tasks[i].hashes, tasks[i].place) = (hashes, i);
                JoinSystemScreen(entry, tasks[i], systemScreens);
            }
            catch (Exception e)
            {
                tasks[i] = CreateErrorTask(entry, somePropertiesOfTasks[i], e);
            }
        }
    }

    /// <summary>The name under which each verse has its text. For two languages the child's settings tell it, and not the lesson.</summary>
    public static string TranslationOf(Json bible) => Settings.Language is not ("en" or "ru") && bible["default_version"].Exists
        ? bible["default_version"].AsText() : Settings.BibleTranslation;

    void ReadVerses(Json o)
    {
        var bible = o["bible"];
        string translation = TranslationOf(bible);
        if (bible["key_verses"].IsArray) keyVerses = Read(bible["key_verses"]);
        var texts = bible[bible["bible_texts"].Exists ? "bible_texts" : "verses_to_read"];
        if (texts.IsArray) bibleTexts = Read(texts);
        if (o["show_bible_verse_id"].IsNumber) ForceShowBibleTextId = o["show_bible_verse_id"].AsInt();

        BibleVerse[] Read(Json verses) => verses.Each(verse =>
        {
            var read = new BibleVerse();
            read.UpdateFromJson(verse, translation);
            return read;
        });
    }

    Task CreateTask(Json o, SomeTaskProperties summary)
    {
        var task = TaskTypes.Create(summary.type) ?? throw new FormatException(
            summary.type == "" ? "The task has no \"type\"" : $"There is no type of task named \"{summary.type}\"");
        task.lesson = task.syLesson = this;
        if (o["original_lesson_id"].Exists)
            task.lesson = GetLessonByNumber(o["original_lesson_id"].AsInt()) ?? throw new FormatException("Its lesson is not in the catalogue");
        task.taskId = summary.taskId;
        task.type = summary.type;
        task.isVisible = summary.isVisible;
        task.isHiddenByCantRead = summary.hiddenByCantRead;
        task.needsReading = summary.needsReading;
        task.isOptional = summary.taskIsOptional;
        task.isResultHidden = summary.isResultHidden;
        task.taskLvls = summary.taskLevels;
        task.gotoTaskId = o["goto_task_id"].AsInt(-1);
        task.belongsToGroupId = summary.belongsToGroupId;
        task.isShowHandHelper = o["show_hand_helper"].AsBool();
        task.noCongrats = o["no_congrats"].IsBool && o["no_congrats"].AsBool();
        task.isAnimatedStory = summary.type == "animated_story" && o["data"]["view"].AsText() == "";
        task.hidenBiblePanelIcon = task.notShowDonePanelIfDone = task.isAnimatedStory || summary.type == "video";
        task.forceDisableBiblePanel = summary.type == "video";

        task.UpdateFromJson(o);
        task.UpdateAudioFromJson(o);
        task.UpdateEventsFromJson(o);

        // Set last, so that they override what the model has set.
        task.points = summary.points;
        task.flow = summary.flow;
        task.additionalPoints = task.authoredAdditionalPoints = RewardOf(o["additional_points"]);
        task.AutoForwardWhenDone = o["flow_immediate"].AsBool();
        task.shareBackground = o["share_background"].AsBool();
        task.isHasThumbnail = summary.points > 0 || summary.flow == Task.Flow.Normal && summary.isSelquinCam;
        if (o["version"].Exists) task.version = new LessonVersion(o["version"].AsText(), " taskId = " + task.taskId);
        if (o["data"].IsGiven()) task.backgroundImage = ReadBackground(task, o["data"]);
        return task;
    }

    BackgroundImage ReadBackground(Task task, Json data)
    {
        var o = data["background_image"];
        var background = new BackgroundImage
        {
            bgPath = task.PicturePath(o["background"]["image"]["raster"]),
            anchor = o["anchor"].AsText(),
            fit = o["fit"].AsText(),
        };
        if (task.shareBackground && background.bgPath != "") sharedBgImagePath = background.bgPath;
        if (task.type == "choose_answers" && data["view"].AsText() == "positioned_buttons" && data["image"]["raster"].AsText() != "")
            background.bgPath = task.PicturePath(data["image"]["raster"]);
        return background;
    }

    TaskError CreateErrorTask(Json o, SomeTaskProperties summary, Exception e)
    {
        Dbg.LogWarning($"Exception while parsing task JSON: “{e.Message}”.\nLesson {number}, task {summary.taskId}\n"
            + $"JSON:\n{TextUtils.Truncate4Log(o.ToString(), 1000)}\n\nStack trace:\n{e.StackTrace}");
        return new()
        {
            lesson = this,
            syLesson = this,
            type = "error",
            taskId = summary.taskId,
            title = $"Lesson.UpdateFromJson(): Task “{TextUtils.ToCamelCase(summary.type)}” cannot be displayed",
            description = $"Unknown error while creating this task: “{e.Message}”. Stack trace:\n\n{e.StackTrace}",
        };
    }
}
