using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The group of tasks in "Daniel and the lions": a choice, a story for its wrong answers, and a last question.</summary>
public class TaskGroupTests : PlayedLesson
{
    const int Daniel = 6, Head = 2, Detour = 3, Last = 4, After = 5;

    static bool IsHeadDone => LessonResult.GetTaskResult(_LessonScene!.lesson!.GetTaskById(Head)!)?.IsDone() == true;

    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void A_group_is_left_in_the_middle_solved_and_replayed_and_pays_one_star(string edition)
    {
        Open($$"""{"edition":"{{edition}}"}""");
        Main.SkipWizard(age: 5);
        StartGame();
        OpenHead();
        Choose("He hid", Detour);
        // A touch in the last seconds of the film brings up the bar.
        Until(() => voiceOverAudio.audioSource!.time > 6);
        Tap(new Vec2(270, 480));
        Until(() => TaskId == Head || DonePanel.IsOpen);
        Assert.False(DonePanel.IsOpen);
        Arrive(Head);
        Choose("He ran off", Detour);
        Kill();
        OpenHead();
        Choose("He prayed", Last);
        Push(Back);
        Assert.Equal((Head, false, 0), (TaskId, IsHeadDone, Totals.Stars));
        Assert.DoesNotContain(_LessonScene!.GetCurrentTaskScript()!.Object.GetAllBelow<ItemAnim>(), item => item.isSelected);

        Choose("He prayed", Last);
        Tap("Three times", then: 5);
        Kill();
        OpenHead();
        Assert.Equal((true, true, 1), (IsHeadDone, DonePanel.IsOpen, Totals.Stars));
        Push(Forward);
        Assert.Equal(After, TaskId);

        var earned = Totals;
        _LessonNavigation!.GoReplayTask(_LessonScene!.lesson!.GetTaskIdxByTaskId(Last));
        Arrive(Head);
        Assert.False(IsHeadDone);
        Choose("He prayed", Last);
        Tap("Three times");
        Tap(Forward);
        Arrive(After);
        Assert.Equal((true, earned), (IsHeadDone, Totals));
        Assert.Empty(Exceptions);
    }

    static void OpenHead()
    {
        var before = _LessonScene;
        Game.deepLinkCtrl.Goto($"#///{Daniel}/{Head}", withoutDialogs: true);
        Until(() => _LessonScene && _LessonScene != before);
        Arrive(Head);
    }

    static void Arrive(int taskId)
    {
        Until(() => TaskId == taskId, 30);
        Settle();
    }

    static void Choose(string answer, int leadsTo)
    {
        Tap(answer, then: 1);
        Arrive(leadsTo);
        Until(() => voiceOverAudio.IsPlaying(), 3);
    }
}
