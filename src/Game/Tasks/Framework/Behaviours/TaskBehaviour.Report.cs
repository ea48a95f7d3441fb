using Quendrix.Models.Tasks;
using static Quendrix.Models.Results.TaskResult;

namespace Quendrix.TaskBehaviours;

/// <summary>The analytics event "taskEnd".</summary>
public partial class TaskBehaviour
{
    /// <summary>Results with more characters are left out, and longer answers are cut.</summary>
    const int LongestResult = 2047, LongestAnswers = 512;

    void SendTaskEnd(Task task, TaskResult? result, bool isReplay)
    {
        var (status, progress) = ProgressOf(task, result);
        var report = new Dictionary<string, object>
        {
            ["taskID"] = $"{task.taskId}",
            ["taskType"] = task.type,
            ["taskSubtype"] = task.TaskTypeView,
            ["lessonID"] = $"{task.lesson.number}",
            ["language"] = task.lesson.language,
            ["taskScore"] = task.points,
            ["taskStatus"] = $"{status}",
            ["taskProgress"] = progress,
            ["result"] = AnswersOf(result),
            ["timeOnTask"] = Main.Fixed(SecondsOnTask, 1),
            ["teamTag"] = task.lesson.CurrentTag,
            ["isReplay"] = isReplay,
            ["historyStr"] = task.historyStr,
        };
        task.historyStr = "";
        task.lesson.AddPartnerTo(report);
        if (hintPanelShowCount > 0)
        {
            report["hintPanelShown"] = hintPanelShowCount;
            report["hintPanelFirstTime"] = Main.Fixed(hintPanelFirstShownTime, 1);
        }
        if (task is TaskAnimatedStory { isAnimatedStory: true } story) AddStory(report, story);
        else AddMusic(report);
        foreach (var (mode, count) in hintsShowCount) report["hint_" + mode] = count;
        Main.SendEvent("taskEnd", report);
    }

    /// <summary>A task with all its answers given but not solved is reported as half done.</summary>
    static (Status?, int) ProgressOf(Task task, TaskResult? result) => result switch
    {
        null => (null, 0),
        _ when result.status == Status.Done || task.belongsToGroupId >= 0 && task.isAllCorrect => (Status.Done, 100),
        { status: Status.FullyViewed } => (Status.FullyViewed, result.taskProgressPc == 100 ? 50 : Math.Max(0, result.taskProgressPc)),
        _ => (Status.Opened, 0),
    };

    static string AnswersOf(TaskResult? result) =>
        result?.ToJson() is { Length: > 0 and <= LongestResult } json ? Json.Parse(json)["result"].ToString().Truncate(LongestAnswers) : "";

    static void AddStory(Dictionary<string, object> report, TaskAnimatedStory story)
    {
        report["ccClicks"] = story.ccBtnPushCount;
        report["ccShown"] = !Settings.HasFlag("hideHeaderText");
        if (story.clickablePoints < 1) return;
        report["cl_anim_time"] = MathF.Round(story.clickAnimTime, 1);
        report["cl_points"] = story.clickablePoints;
        report["cl_clicked_points"] = story.clickedPointsCount;
        report["cl_total_count"] = story.clicksTotalCount;
    }

    static void AddMusic(Dictionary<string, object> report)
    {
        report["isMusicPlaying"] = Settings.MusicOn;
        report["isMusicDefault"] = QuendrixController.backgrdMusicController?.backgrdAudioPath == BackgrdMusicController.DEFAULT_MUSIC_PATH;
    }
}
