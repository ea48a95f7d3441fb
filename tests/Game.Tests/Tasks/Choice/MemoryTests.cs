using Quendrix.Models.Results;
using Quendrix.TaskScripts;
using static Quendrix.TaskScripts.MemoryGame;

namespace Quendrix.Tests;

public class MemoryTests : PlayedTask
{
    const int Pictures = 10, Words = 262;

    static ItemAnim[][] Pairs => [.. TaskScreen.Object.GetAllBelow<ItemAnim>().Where(item => item.Object.Tag == "item")
        .GroupBy(card => card.idMark).Select(pair => pair.ToArray())];

    static int OpenCards => Pairs.SelectMany(pair => pair).Count(card => card.Object.Find("CardBack")!.Position.Z > card.Object.Position.Z);

    static void Turn(params ItemAnim[] cards)
    {
        foreach (var card in cards) Tap(card.Object);
        Seconds(0.7);
    }

    [Fact]
    public void Pairs_stay_open_others_close_and_the_score_is_kept_as_the_best()
    {
        UseMainEdition();
        OpenTask(Pictures);
        Assert.Equal(12, OpenCards);
        Seconds(6);
        Turn(Pairs[0][0], Pairs[1][0], Pairs[0][1]);
        Assert.Equal(0, OpenCards);
        Turn(Pairs[0]);
        Assert.Equal(2, OpenCards);
        Assert.True(Sees("X1"));
        AssertNotSolved();

        foreach (var pair in Pairs[1..]) Turn(pair);
        Until(() => TaskScreen.isCorrectAllAnswers);
        Shot("memory-won");
        int reward = TaskModel.additionalPoints;
        Assert.InRange(reward, 5 * 25, 5 * 30);
        AssertSolvedAndPaid(reward);
        Reopen();
        Assert.Equal(reward, LessonResult.currentLessonResult!.GetTaskBestResult(Pictures));
    }

    [Fact]
    public void A_child_who_leaves_while_the_score_is_counted_has_won()
    {
        OpenTask(Words);
        Seconds(6);
        foreach (var card in Pairs.SelectMany(pair => pair)) Tap(card.Object, then: 22);
        LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, (1, 10)), (Stored?.status, Earned));
    }

    [Fact]
    public void When_the_time_is_up_all_cards_open_and_the_task_is_done_without_diamonds()
    {
        UseMainEdition();
        ChangeTask(Pictures, task => task["additional_points"] = 7);
        OpenTask(Pictures);
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, atMost: 45);
        Seconds(1);
        Assert.Equal(12, OpenCards);
        LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, 0), (Stored?.status, Earned.Diamonds));
    }

    [Theory]
    [InlineData(1, false, 12.3f, 2 * 5)]
    [InlineData(2, false, 0, 2 * 13)]
    [InlineData(2, true, 2, 27)]
    [InlineData(0, false, 500, 10)]
    public void The_reward_is_the_run_of_pairs_times_the_seconds_left(int level, bool textMode, float secondsUsed, int reward)
    {
        var game = new MemoryGame([0, 0, 1, 1, 2, 2], level, textMode);
        Assert.False(game.Turn(0));
        game.Pass(5);
        game.Pass(secondsUsed);
        for (int card = 0; card < 6; card += 2) Assert.True(game.Turn(card) && game.Turn(card + 1) && game.Resolve());
        Assert.Equal((Phases.Won, reward), (game.Phase, game.Reward));
    }
}
