using static Quendrix.Models.Results.TaskResult;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

// A child who taps on and on leaves no unsolved task, and skips no praise.
public partial class TaskStandardTests
{
    /// <summary>From one tap to the next.</summary>
    const int ImpatientFrames = 49;

    static bool IsUnsolvedWithCheckMark => TaskScreen.CurrStatus != Status.Done
        && _NavigationBar!.FwdButtonScrt is ButtonS_UI { ButtonType: ButtonTypes.CheckMark };

    [Theory, MemberData(nameof(Views))]
    public void An_impatient_finger_leaves_no_unsolved_task_and_skips_no_praise(int taskId, string view)
    {
        if (view == "video") NeedsFfmpeg();
        OpenTask(taskId);
        var screen = TaskScreen;
        var (points, checkMark) = (TaskModel.points, At(_NavigationBar!.FwdButtonScrt.Object));
        double praised = 0;
        EachFrame = () => praised += screen && screen.CurrStatus == Status.Done && DonePanel.IsOpen ? Clock.RealDelta : 0;

        if (GivesWrongAnswer())
        {
            Tap(checkMark, ImpatientFrames);
            Tap(checkMark);
            Until(() => DonePanel.IsAskingAgain, atMost: 10, $"the reply to a wrong answer in {view}");
            TouchAnywhere(times: 2, seed: taskId);
            Tap(checkMark, ImpatientFrames);
            Assert.True(screen, $"{view} was left unsolved");
        }
        // The hand has nothing to write.
        if (!screen.HasDemonstration || view == "input_text") return;

        PlayToTheEnd();
        for (int i = 0; i < 6; i++) Tap(checkMark, ImpatientFrames);
        Seconds(4);
        if (Row(taskId).HasPraise) Assert.True(praised > 2.9, $"The praise of {view} was seen for {praised:F1} s");
        Assert.Equal(Status.Done, Stored?.status);
        Assert.True(Earned.Stars >= points);
        Assert.Empty(Exceptions);
    }

    /// <summary>By touching this and that, or with the hand, which then stops half way. False where no check mark comes before the end.</summary>
    static bool GivesWrongAnswer()
    {
        for (int i = 0; i < 40 && !IsUnsolvedWithCheckMark && TaskScreen.CurrStatus != Status.Done; i++) TouchAnywhere(times: 1, seed: i);
        if (!IsUnsolvedWithCheckMark && TaskScreen.CurrStatus != Status.Done) PlayHalfWay();
        return IsUnsolvedWithCheckMark;
    }
}
