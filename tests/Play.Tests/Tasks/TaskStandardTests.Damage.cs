using static Quendrix.Models.Results.TaskResult;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

// Damaged results and damaged content.
public partial class TaskStandardTests
{
    /// <summary>Each makes something else of every text and number in a result.</summary>
    static readonly Func<Json, Json>[] damages =
    [
        value => value.IsNumber ? 99999 : "9999,-7;(x|;é," + value.AsText(),
        value => value.IsNumber ? -5 : value.AsText()[..(value.AsText().Length / 2)],
    ];

    [Theory, MemberData(nameof(Views))]
    public void A_damaged_result_is_survived_and_that_of_another_version_is_played_anew(int taskId, string view)
    {
        if (view == "video") NeedsFfmpeg();
        OpenTask(taskId);
        bool isOnlyShown = TaskScreen is TaskScripts.TaskPageScript;
        PlayHalfWay();
        LeaveLesson();
        if (isOnlyShown) return;
        Assert.True(Stored is not null, $"{view} stored nothing");
        string file = Storage.ReadString(LessonResult.GetStorageResultPath(Sampler))!;

        foreach (var damage in damages)
        {
            OpenWith(taskId, file, result => result["result"] = Damaged(result["result"], damage));
            var screen = TaskScreen;
            Seconds(1);
            TouchAnywhere(times: 10, seed: taskId);
            Assert.False(screen.isSomethingWrong, $"{view} took the error exit");
            if (_LessonScene) LeaveLesson();
        }

        OpenWith(taskId, file, result => result["task_json_hash"] = "another");
        var asking = TaskScreen;
        Tap("OK");
        Until(() => !asking);
        WaitForTask(taskId);
        Assert.False(DialogM.isShown());
        Assert.NotEqual(Status.Done, TaskScreen.CurrStatus);
        Assert.Empty(Exceptions);
    }

    [Theory, MemberData(nameof(Views))]
    public void Without_its_content_it_counts_as_done_and_the_lesson_goes_on(int taskId, string view)
    {
        ChangeTask(taskId, task => task["data"] = OnlyView(task["data"]));
        OpenTask(taskId);
        var screen = TaskScreen;
        if (Row(taskId).NeedsContent)
        {
            Assert.True(screen.isSomethingWrong, $"{view} runs with nothing to play");
            if (DialogM.isShown()) Tap("OK");
            else TapForward();
            Until(() => !screen);
            Assert.True(_LessonScene);
            // A task that can't be read has no result, and the lesson is done without it.
            if (screen.CurrentTask is not Models.Tasks.TaskError) Assert.Equal(Status.Done, Stored?.status);
        }
        Assert.Empty(Exceptions);

        static Json OnlyView(Json data)
        {
            var kept = new Json();
            foreach (var (key, member) in data.Members.Where(member => member.Key is "view" or "areas" or "layout")) kept[key] = member;
            return kept;
        }
    }

    /// <summary>Lists also get more entries than the task has.</summary>
    static Json Damaged(Json value, Func<Json, Json> damage)
    {
        if (value.IsArray)
            return Json.Array(value.Items.Concat(value.Items).Select(item => Damaged(item, damage)).Append(damage(1)).Append(damage("x")));
        if (!value.IsObject) return damage(value);
        var copy = new Json();
        foreach (var (key, member) in value.Members) copy[key] = Damaged(member, damage);
        return copy;
    }

    void OpenWith(int taskId, string lessonFile, Action<Json> changeResult)
    {
        var json = Json.Parse(lessonFile);
        var result = json["task_results"][0];
        result["status"] = (int)Status.FullyViewed;
        changeResult(result);
        Storage.WriteString(LessonResult.GetStorageResultPath(Sampler), json.ToString());
        OpenTask(taskId);
        Assert.Equal(result.ToString(), TaskScreen.result?.originalJsonString);
    }
}
