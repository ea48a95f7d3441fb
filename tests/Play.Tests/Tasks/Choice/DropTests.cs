using Quendrix.TaskScripts;
using Quendrix.TaskScripts.ChooseAnswerDrop;

namespace Quendrix.Tests;

public class DropTests : PlayedTask
{
    const int IntoTheArk = 12;

    static DropScript[] Table => [.. TaskScreen.Object.GetAllBelow<DropScript>()];

    static void DropOne(bool isCorrect) =>
        Drag(At(Table.First(bubble => bubble.isMarked == isCorrect).Object), At("imagePlaceholder"), frames: 2, then: 60);

    [Theory]
    [InlineData(false, 0, 15)]
    [InlineData(true, 0, 14)]
    [InlineData(true, 20, 34)]
    public void Each_right_drop_earns_five_diamonds_and_a_wrong_one_costs_one_in_the_main_edition(bool isMainEdition, int own, int diamonds)
    {
        if (isMainEdition) UseMainEdition();
        ChangeTask(IntoTheArk, task => task["additional_points"] = own);
        OpenTask(IntoTheArk);
        int before = Totals.Diamonds;
        DropOne(isCorrect: true);
        Reopen();
        Assert.Equal(1, TaskScreen.SelectedAnswCount);

        DropOne(isCorrect: false);
        Assert.Equal(3, Table.Count(bubble => bubble.Object.LocalPosition == bubble.startPosition));
        AssertNotSolved();
        int paidEarlier = Totals.Diamonds - Earned.Diamonds - before;
        DropOne(isCorrect: true);
        DropOne(isCorrect: true);
        AssertSolvedAndPaid(diamonds - paidEarlier);
    }

    [Fact]
    public void An_answer_that_the_system_takes_from_the_finger_goes_home()
    {
        OpenTask(IntoTheArk);
        var bubble = Table.First(bubble => bubble.isMarked);
        DeviceInput.TouchBegan(1, At(bubble.Object));
        Frames(2);
        DeviceInput.TouchMoved(1, At("imagePlaceholder"));
        Frames(2);
        DeviceInput.TouchCancelled(1, At("imagePlaceholder"));
        Seconds(1);
        Assert.Equal((bubble.startPosition, 0), (bubble.Object.LocalPosition, TaskScreen.SelectedAnswCount));
    }

    [Fact]
    public void The_hand_of_a_hint_brings_its_answer_back()
    {
        OpenTask(IntoTheArk);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => Table.Any(bubble => Vec2.Distance(At(bubble.Object), At("imagePlaceholder")) < 20));
        Tap(new Vec2(5, 300), then: 60);
        Assert.All(Table, bubble => Assert.Equal(bubble.startPosition, bubble.Object.LocalPosition));
        Assert.Equal(0, TaskScreen.SelectedAnswCount);
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 1)]
    [InlineData(4, 4)]
    [InlineData(9, 6)]
    public void A_table_always_holds_a_correct_answer(int answersToShow, int dealt)
    {
        var deck = new DropDeck([false, false, false, true, false, false], answersToShow, isEasy: false);
        for (int i = 0; i < 30; i++)
        {
            int[] table = deck.Deal();
            Assert.Contains(3, table);
            Assert.Equal(dealt, table.Distinct().Count());
        }
    }

    [Fact]
    public void The_easy_game_deals_the_correct_answers_first_and_counts_only_their_drops()
    {
        var deck = new DropDeck([false, true, true, true], 2, isEasy: true);
        Assert.Equal([1, 2], deck.Deal().Order());
        Assert.Equal([3, 0, null], [deck.Next(), deck.Next(), deck.Next()]);
        Assert.Equal([false, true, false], [deck.Drop(0), deck.Drop(1), deck.Drop(1)]);
        Assert.Equal((true, false), (deck.IsEnough(1, false), deck.IsEnough(2, false)));
    }
}
