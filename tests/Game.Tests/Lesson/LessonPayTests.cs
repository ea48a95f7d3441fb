using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>Every reward is paid exactly once, whichever way a child takes.</summary>
public class LessonPayTests : PlayedLesson
{
    [Theory]
    [InlineData("main")]
    [InlineData("partner")]
    public void A_kill_right_after_the_answer_costs_nothing_and_pays_nothing_twice(string edition)
    {
        Begin(edition, [Quiz(1, """ "additional_points": 7, """), Quiz(2, """ "additional_points": 7, """)]);
        Push(Forward);
        Solve();
        int perTask = Totals.Diamonds - additionalScoreOnOpenLesson;
        GoOn();
        Tap("Right", then: 0);
        Until(() => _LessonScene!.GetCurrentTaskScript()!.currStatus == TaskResult.Status.Done, 1);
        Kill();

        Assert.True(perTask > 0);
        Assert.Equal((4, additionalScoreOnOpenLesson + 2 * perTask), Totals);
        OpenAt("");
        Push("scoreStar_1");
        Seconds(8);
        Assert.Equal((4, additionalScoreOnOpenLesson + 2 * perTask), Totals);
    }

    /// <summary>Together they are more than a whole number holds.</summary>
    [Theory, InlineData("points"), InlineData("additional_points")]
    public void Tasks_with_impossible_rewards_can_be_solved_and_left(string reward)
    {
        Begin("main", [.. new[] { 1, 2, 3 }.Select(id => Quiz(id).Replace("\"points\": 2", $"\"points\": 2, \"{reward}\": 2000000000"))]);
        Push(Forward);
        SolveAndGoOn();
        SolveAndGoOn();
        Assert.Equal(3, TaskId);
        Assert.InRange(Totals.Stars, 1, 2 * UserScoreEntry.MostStarsOfLevel);
        Assert.InRange(Totals.Diamonds, 1, 3 * UserScoreEntry.MostStarsOfLevel);
    }

    [Fact]
    public void An_answer_that_is_taken_back_and_given_again_is_saved_again_and_paid_once()
    {
        Begin("main", [Quiz(1).Replace("0.5", "10")]);
        Push(Forward);
        Tap("Right");
        var paid = Totals;
        Tap("Wrong");
        LessonResult.SaveTaskResultToLocal();
        Assert.False(LessonResult.IsDoneOrEmpty(Number));
        Tap("Right");
        Kill();
        Assert.Equal((true, paid), (LessonResult.IsDoneOrEmpty(Number), Totals));
    }

    [Fact]
    public void The_star_counter_grows_when_the_big_star_has_reached_it()
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        int before = Scores.TotalScores;
        float shown = -1;
        Solve();
        Until(() => _LessonScene!.Object.Find("ResultStar"));
        Until(() =>
        {
            if (!_LessonScene!.Object.Find("ResultStar")) return true;
            shown = StarScorePanel.Instance.ScoreShownInScorePanel;
            return false;
        });
        Assert.Equal(before, shown);
        Until(() => StarScorePanel.Instance.ScoreShownInScorePanel == before + 2);
    }

    [Fact]
    public void The_star_of_a_task_that_is_played_again_flies_to_the_progress_of_the_lesson()
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Solve();
        Assert.InRange(LandingOfStar(), 0, 60);
        _LessonNavigation!.GoReplayTask(0);
        WaitForTask(1);
        Solve();
        var bar = ScorePanel.lessonProgressInd!;
        // Half of the lesson is done.
        Assert.Equal(At(bar.Object).X, LandingOfStar(), 5f);

        static float LandingOfStar()
        {
            float x = 0;
            Until(() => _LessonScene!.Object.Find("ResultStar"));
            Until(() => _LessonScene!.Object.Find("ResultStar") is not { } star || (x = At(star).X) < 0);
            Shot("star-landed");
            return x;
        }
    }

    [Fact]
    public void Replays_take_nothing_away_and_pay_no_stars_again()
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Solve();
        var first = Totals;

        Push(Pause);
        Tap(Replay);
        Push("Play again");
        Assert.Equal((1, null), (TaskId, LessonResult.GetTaskResult(TaskOf(1))));
        SolveAndGoOn();
        Assert.Equal(first, Totals);
        SolveAndGoOn();
        var both = Totals;

        Seconds(2);
        Tap(Replay);
        Push("Play again");
        Assert.True(Sees("LessonInfo"));
        Assert.Equal((both, 0), (Totals, Scores.currLangScores.GetScoreByLessonNum(Number)));
        Restart();
        OpenAt("");
        Assert.Equal(both, Totals);

        // A new run of the whole lesson earns the diamonds of its tasks again.
        Push(Forward);
        Solve();
        Assert.Equal((4, both.Diamonds + first.Diamonds - additionalScoreOnOpenLesson), Totals);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_group_walked_twice_pays_the_stars_of_its_head_once()
    {
        Begin("main", [Quiz(1, """ "group_task_id": 1, """), Quiz(2, """ "group_task_id": 1, """), Quiz(3)]);
        for (int round = 0; round < 2; round++)
        {
            OpenAt("/2");
            if (round == 0) Solve();
            GoOn();
            Assert.Equal((3, 2, true), (TaskId, Totals.Stars, LessonResult.GetTaskResult(TaskOf(1))!.IsDone()));
        }
    }

    [Fact]
    public void Three_in_a_row_earn_a_bonus_and_a_mistake_ends_the_row()
    {
        Begin("main", [.. Enumerable.Range(1, 4).Select(id => Quiz(id))], """ "additional_data": { "task_in_row_reward": true } """);
        Push(Forward);
        var earned = new List<int>();
        for (int i = 0; i < 3; i++)
        {
            int before = Totals.Diamonds;
            SolveAndGoOn();
            earned.Add(Totals.Diamonds - before);
        }
        Assert.Equal([earned[0], earned[0], earned[0] + 3], earned);

        Tap("Wrong");
        Tap(Forward);
        Assert.Equal(0, Played.tasksInRow);
    }

    [Fact]
    public void A_link_to_another_level_saves_the_open_lesson_first()
    {
        Begin("main", [Quiz(1), Quiz(2)]);
        Push(Forward);
        Solve();
        var earned = Totals;
        Game.deepLinkCtrl.Goto("#//level3", withoutDialogs: true);
        Until(() => OpenLesson is null);
        Kill();
        Assert.Equal(earned, Totals);
        Assert.True(LessonResult.GetResultFromLocalByLesson(Number)!.GetTaskResult_(1)!.IsDone());
    }
}
