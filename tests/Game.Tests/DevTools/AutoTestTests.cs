using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class AutoTestTests : PlayedGame
{
    static int? RunningTask => Models.Tasks.Task.CurrentTask?.taskId;

    /// <summary>The lines of tests/autotest.sh, and whether it would fail.</summary>
    static (string[] Lines, bool HasFailed) Run(string options)
    {
        Camera.CreateMain();
        Main.Begin();
        var output = new StringWriter();
        using var steps = new AutoTestRun(AutoTestOptions.Parse(options.Split(' ')), output).Play().GetEnumerator();
        var failure = Record.Exception(() => Until(() => !steps.MoveNext(), 400));
        if (failure is not (null or PlayException)) throw failure;
        return (output.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries), failure is not null);
    }

    [Fact]
    public void The_hand_solves_the_tasks_that_are_named()
    {
        var (lines, hasFailed) = Run("--task 4,1");
        Assert.Equal(["1000\t4\tchoose_answers\tquiz\tdone", "1000\t1\tchoose_answers\tdefault\tdone", "2 of 2 tasks done"], lines);
        Assert.False(hasFailed);
    }

    [Theory]
    [InlineData("--task 1", "exception: InvalidOperationException: broken")]
    [InlineData("--task 4", "forced on at the time limit")]
    [InlineData("--lesson 1001 --task 45", "ended by the error exit")]
    [InlineData("--task 999", "no such task at this level")]
    [InlineData("--lesson 77", "the lesson did not open")]
    public void A_task_with_trouble_is_not_done(string options, string reason)
    {
        EachFrame = () =>
        {
            if (RunningTask == 1) Log.Exception(new InvalidOperationException("broken"));
            if (RunningTask == 4) HandHelper.AnimHelperStop();
        };
        var (lines, hasFailed) = Run(options);
        Assert.Contains(reason, lines[0]);
        Assert.Equal(("0 of 1 tasks done", true), (lines[1], hasFailed));
    }

    [Fact]
    public void A_lesson_whose_report_is_not_accepted_gets_one_more_try_and_no_more()
    {
        Settings.SendFailedTasksScreens = true;
        EachFrame = () =>
        {
            if (RunningTask is null || !AutoTest.IsInstance) return;
            HandHelper.AnimHelperStop();
            if (!isLoadingProcess) AutoTest.Instance.timeSinceTaskStarted -= 2;
        };
        Run("--task 1,4");
        Assert.True(AutoTest.Instance.CheckNotDoneLessons());
        Game.deepLinkCtrl.Goto("#///1000/1", withoutDialogs: true);
        Until(() => RunningTask == 1);
        Until(() => RunningTask != 1);
        Assert.False(AutoTest.Instance.CheckNotDoneLessons());

        // English is the only language, so the cycle ends here.
        Assert.False(AutoTest.CheckToChangeLanguage());
        Assert.False(Settings.isAutoTest || AutoTest.IsInstance);
    }
}
