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
        // The child can look at a wrong pair, and the clock waits.
        Assert.Equal(2, OpenCards);
        Seconds(1);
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
    public void A_quick_child_loses_no_tap_after_a_pair()
    {
        OpenTask(Pictures);
        Seconds(6);
        foreach (var card in Pairs.SelectMany(pair => pair)) Tap(card.Object, then: 6);
        Seconds(0.7);
        Assert.Equal(12, OpenCards);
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
        StartGame();
        // No number: the usual time.
        Features.strings["imagePairsPlayTimeScale"] = "1,5";
        ChangeTask(Pictures, task => task["additional_points"] = 7);
        OpenTask(Pictures);
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, atMost: 45);
        Seconds(1);
        Assert.Equal(12, OpenCards);
        Assert.True(Sees("Time is up!") && TaskScript.isAnswerPlaying);
        Until(() => HandHelper.isAnimation, atMost: 5);
        Seconds(2);
        Shot("memory-time-up");
        LeaveLesson();
        Assert.Equal((TaskResult.Status.Done, 0), (Stored?.status, Earned.Diamonds));
    }

    [Fact]
    public void The_clock_rests_while_the_Bible_covers_the_cards_and_a_card_closes_it()
    {
        UseMainEdition();
        OpenTask(Pictures);
        Seconds(6);
        Tap("buttonBibleSpr");
        Seconds(60);
        Turn(Pairs.SelectMany(pair => pair).MinBy(card => card.Object.Position.Y)!);
        Assert.Equal((1, false), (OpenCards, BibleHintPanel.IsOpen));
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, atMost: 45);
    }

    [Fact]
    public void The_clock_rests_under_hints_and_under_the_menu_and_goes_on_after_them()
    {
        const string hints = "btn1", menu = "btn2";
        UseMainEdition();
        OpenTask(8, lesson: 2);
        Until(() => OpenCards == 0);
        Turn(Pairs[0]);
        Push(hints, "How to play", menu);
        Seconds(60);
        Push(menu, hints, menu, menu);
        Seconds(60);
        Assert.True(HintsPanel.Instance.IsPanelShown && !NaviPanel.IsOpen);
        AssertNotSolved();

        // The check mark ends the hints that are open.
        TapForward();
        Until(() => DonePanel.IsOpen);
        Until(() => !DonePanel.IsOpen);
        Push(hints);
        Seconds(60);
        AssertNotSolved();
        Push(hints, menu, menu);
        Until(() => TaskScreen.CurrStatus == TaskResult.Status.Done, atMost: 45);

        static void Push(params ReadOnlySpan<string> buttons)
        {
            foreach (string button in buttons)
            {
                LookAtBar();
                Tap(button);
            }
        }
    }

    [Fact]
    public void The_clock_rests_while_a_bought_hint_shows_a_pair()
    {
        UseMainEdition();
        OpenTask(Pictures);
        Seconds(6);
        for (int hint = 0; hint < 10; hint++)
        {
            TaskScreen.ShowHandHint(default, onGiven: () => { });
            Seconds(3.5);
        }
        Assert.NotEqual(TaskResult.Status.Done, TaskScreen.CurrStatus);
    }

    [Fact]
    public void The_hand_shows_the_hint_button_only_when_the_cards_are_turned()
    {
        OpenTask(Pictures);
        Until(() => HandHelper.isAnimation);
        Assert.Equal(0, OpenCards);
    }

    [Fact]
    public void The_cards_are_counted_down_when_the_voice_has_explained_them()
    {
        UseMainEdition();
        OpenTask(8, lesson: 2);
        Seconds(4);
        Assert.True(Sees("5"));
        Until(() => !QuendrixController.voiceOverAudio.IsPlaying(), atMost: 9.5);
        Seconds(4.5);
        Assert.True(OpenCards > 10);
        Seconds(1.5);
        Assert.Equal(0, OpenCards);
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

    [Fact]
    public void A_very_long_time_pays_no_more_than_the_largest_reward()
    {
        var game = new MemoryGame([0, 0, 1, 1], level: 1, textMode: true, timeScale: 1e12f);
        game.Pass(5);
        for (int card = 0; card < 4; card += 2) Assert.True(game.Turn(card) && game.Turn(card + 1) && game.Resolve());
        Assert.Equal(Features.LargestReward, game.Reward);
    }

    [Fact]
    public void The_clock_stands_still_over_a_wrong_pair()
    {
        var game = new MemoryGame([0, 0, 1, 1], level: 1, textMode: false);
        game.Pass(5);
        float time = game.PlayTime;
        Assert.True(game.Turn(0) && game.Turn(2));
        game.Pass(1);
        Assert.False(game.Resolve());
        Assert.Equal(time, game.PlayTime);
        game.Pass(1);
        Assert.Equal(time - 1, game.PlayTime);
    }
}
