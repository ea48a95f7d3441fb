using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The quizzes with pictures, round cards and carousels, played with a finger.</summary>
public class PictureQuizTests : PlayedTask
{
    const int Squares = 2, Opposites = 6, FlatRing = 7, Stage = 8, Round = 11, Figures = 261;

    static int[] Picked => [.. TaskScreen.Object.GetAllBelow<ItemAnim>().Where(item => item.isSelected).Select(item => item.idMark).Order()];
    static CarouselController Ring => TaskScreen.Object.GetBelow<CarouselController>()!;

    [Fact]
    public void Squares_are_marked_and_unmarked()
    {
        OpenTask(Squares);
        Tap("Camel");
        Tap("Dove");
        Assert.Equal(2, TaskScreen.Object.GetAllBelow<Sprite>().Count(sprite => sprite.SpriteName == "choice-on"));
        AssertNotSolved();
        Tap("Camel");
        Tap("Bird");
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void A_second_tap_on_the_check_mark_does_not_skip_the_praise()
    {
        OpenTask(Squares);
        Tap("Dove");
        Tap("Bird");
        Tap(_NavigationBar!.FwdButtonScrt.Object, then: 10);
        Tap(_NavigationBar.FwdButtonScrt.Object);
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void After_a_wrong_choice_the_hand_shows_the_check_mark()
    {
        const int Ark = 2, WhatToBuild = 1;
        OpenTask(WhatToBuild, Ark);
        Until(() => voiceOverAudio.IsPlaying());
        Tap(((Models.Tasks.TaskChooseAnswers)TaskModel).answers.First(answer => !answer.isCorrect).text);
        Until(() => !voiceOverAudio.IsPlaying() && !voiceOver4Answers.IsPlaying());
        Shot("chosen");
        Seconds(3.5);
        Assert.False(HandHelper.isAnimation);
        Until(() => HandHelper.isAnimation, atMost: 1);
        Seconds(1.6);
        Shot("check-mark");
        Assert.True((At(HandHelper.Instance.GetFingerPointPos()) - At(_NavigationBar!.FwdButtonScrt.Object)).Length < 70);
        AssertNotSolved();
    }

    [Theory]
    [InlineData(Round)]
    [InlineData(Figures)]
    public void A_round_picture_or_a_figure_is_picked_by_a_tap_on_it(int taskId)
    {
        OpenTask(taskId);
        Tap("CellArea_0");
        Assert.Single(Picked);
        Assert.All(TaskScreen.Object.GetAllBelow<SkeletonFigure>(), figure => Assert.NotEqual(0, figure.Tracks.Current(0)!.Time));
        AssertNotSolved();
        Tap("CellArea_2");
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Theory]
    [InlineData(Squares, "rectangle", false)]
    [InlineData(Squares, "rectangle", true)]
    [InlineData(Round, "circle", true)]
    [InlineData(Figures, "rectangle", true)]
    public void Rows_and_lists_of_pictures_are_solved_by_the_hand(int taskId, string shape, bool isList)
    {
        ChangeTask(taskId, task =>
        {
            task["data"]["answer_shape"] = shape;
            task["data"]["areas"].Items[^1]["items_scrollable"] = isList;
            task["additional_data"] = new Json { ["is_skel_mode"] = taskId == Figures };
        });
        OpenTask(taskId);
        PlayToTheEnd();
        Shot($"rows-{taskId}-{isList}");
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_picture_that_fills_its_square_shows_its_text_for_a_while()
    {
        ChangeTask(Squares, task => task["data"]["fill_shape"] = true);
        OpenTask(Squares);
        var caption = TaskScreen.Object.GetAllBelow<TextPanel>().Single(panel => panel.QenText.text == "Fish").QenText;
        Assert.Equal(0, caption.color.A);
        Tap("CellArea_2", then: 15);
        Shot("filled-squares");
        Assert.Equal(1, caption.color.A);
        Seconds(2);
        Assert.Equal(0, caption.color.A);
    }

    [Fact]
    public void A_card_turns_to_its_opposite_and_is_found_turned_after_a_restart()
    {
        OpenTask(Opposites);
        Drag(At("Big"), new(5, 300), then: 60);
        Assert.False(IsTurned("Big"));
        Tap("Big", then: 60);
        Assert.True(IsTurned("Big"));
        AssertNotSolved();

        Reopen();
        Seconds(1);
        Assert.True(IsTurned("Big"));
        Tap(Card("Day"));
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void The_right_cards_end_on_their_opposites_however_often_they_were_turned()
    {
        OpenTask(4, lesson: 8);
        // The third pick drops the first, which stays turned.
        foreach (string word in new[] { "Loud", "Full", "Big", "Loud" }) Tap(Card(word), then: 60);
        AssertNotSolved();
        Tap(Card("Wild"), then: 90);
        Assert.True(IsTurned("Loud") && IsTurned("Wild"));
        AssertSolvedAndPaid(diamonds: 3);
    }

    static SceneObject Card(string word) => TaskScreen.Object.GetAllBelow<CircleSprite>()
        .Single(card => card.Object.GetBelow<IQenText>()!.text == word).Object;

    static bool IsTurned(string word) => Card(word).Find("backBubble")!.Position.Z < Card(word).Position.Z;

    [Fact]
    public void The_card_that_is_tapped_or_swiped_to_the_front_is_the_answer()
    {
        OpenTask(FlatRing);
        Tap("Cloud_1", then: 60);
        Assert.Equal([3], Picked);
        AssertNotSolved();

        Reopen();
        Assert.Equal(1, Ring.Front);
        Drag(At("Cloud_2"), Vec2.Lerp(At("Cloud_2"), At("Cloud_1"), 0.4f));
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void A_check_mark_that_is_pressed_while_the_ring_turns_waits_for_the_answer()
    {
        OpenTask(FlatRing);
        Tap("The camel", then: 18);
        Tap(QuendrixController._NavigationBar!.FwdButtonScrt.Object);
        Until(() => DonePanel.IsAskingAgain, atMost: 4);
        Seconds(1);

        Reopen();
        Tap("The dove", then: 18);
        Tap(QuendrixController._NavigationBar!.FwdButtonScrt.Object, then: 90);
        Shot("ring-checked");
        Assert.False(DonePanel.IsAskingAgain);
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void A_carousel_that_is_left_untouched_counts_as_viewed()
    {
        OpenTask(FlatRing);
        Reopen();
        Assert.Equal(Models.Results.TaskResult.Status.FullyViewed, Stored!.status);
    }

    void AllowTwoPicks(int taskId) => ChangeTask(taskId, task =>
    {
        task["data"]["choice"] = "multiple";
        task["data"]["choice_options"] = new Json { ["min_correct_answers"] = 2, ["max_correct_answers"] = 2 };
    });

    [Fact]
    public void In_multiple_choice_a_tap_picks_a_card_and_turns_nothing_and_one_too_many_drops_the_oldest()
    {
        AllowTwoPicks(FlatRing);
        OpenTask(FlatRing);
        foreach (int cloud in new[] { 1, 3, 1, 2, 0 }) Drag(At($"Cloud_{cloud}"), At($"Cloud_{cloud}") + new Vec2(4, 4), then: 20);
        Assert.Equal([1, 2], Picked);
        Assert.Equal(0, Ring.Front);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void In_multiple_choice_a_wrong_card_solves_nothing_and_the_check_mark_takes_it_back(bool isNumberKnown)
    {
        if (isNumberKnown) AllowTwoPicks(FlatRing);
        else ChangeTask(FlatRing, task => task["data"]["choice"] = "multiple");
        OpenTask(FlatRing);
        Tap("Cloud_0", then: 60);
        Assert.Equal([2], Picked);
        TapForward();
        Seconds(3);
        Assert.DoesNotContain(TaskScreen.Object.GetAllBelow<CloudItem>(), cloud => cloud.IsSelected);
        AssertNotSolved();
    }

    [Fact]
    public void In_multiple_choice_nobody_solves_a_stage_by_turning_it()
    {
        ChangeTask(Stage, task => task["data"]["choice"] = "multiple");
        OpenTask(Stage);
        Swipe();
        AssertNotSolved();
        TapOnStage(2);
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Fact]
    public void On_a_stage_the_text_of_a_wrong_picture_goes_with_it()
    {
        AllowTwoPicks(Stage);
        OpenTask(Stage);
        TapOnStage(1);
        TapOnStage(2);
        Assert.True(Sees("- Sheep\n- Giraffe"));
        TapForward();
        Seconds(3);
        Shot("stage-checked");
        Assert.Equal(["- Giraffe"], TaskScreen.Object.GetAllBelow<Label>().Select(label => label.Text).Where(text => text.Contains("- ")));
    }

    [Fact]
    public void In_multiple_choice_a_hint_taps_one_card_once()
    {
        AllowTwoPicks(FlatRing);
        OpenTask(FlatRing);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation, atMost: 8);
        Assert.Empty(Picked);
    }

    [Fact]
    public void On_a_stage_with_several_choices_a_tap_picks_the_picture_that_it_hits_and_brings_it_to_the_front()
    {
        AllowTwoPicks(Stage);
        OpenTask(Stage);
        foreach (int slot in new[] { 1, 2, 3 })
        {
            TapOnStage(slot);
            Assert.Equal(slot, Ring.Front);
        }
        Assert.Equal([1, 4], Picked);
        Assert.Equal(ColorUtils.Chosen, Spot());
        Shot("stage-chosen");
        Swipe();
        Assert.Equal((0, ColorUtils.CreamLight), (Ring.Front, Spot()));

        static Color Spot() => Ring.Object.Find("Ground")!.Find("Spot")!.Get<Visual>()!.Color;
    }

    [Fact]
    public void The_stage_is_turned_by_swipes_anywhere_on_it()
    {
        OpenTask(Stage);
        Swipe();
        Assert.True(Sees("Sheep"));
        Assert.Equal([3], Picked);
        AssertNotSolved();
        Swipe();
        AssertSolvedAndPaid(diamonds: 3);
    }

    static void Swipe() => Drag(new(360, 300), new(200, 300), frames: 3, then: 70);

    static void TapOnStage(int slot)
    {
        var picture = TaskScreen.Object.GetAllBelow<CarouselItem>().First(item => item.itemId == slot).Object.GetBelow<BoxCollider>()!;
        var middle = At(picture.Object.ToWorld(picture.Center));
        Drag(middle, middle + new Vec2(4, 4), then: 120);
    }

    [Fact]
    public void A_tap_on_a_picture_at_the_back_of_the_stage_brings_it_to_the_front()
    {
        OpenTask(Stage);
        foreach (int slot in new[] { 1, 1, 2 })
        {
            TapOnStage(slot);
            Assert.Equal(slot, Ring.Front);
        }
        AssertSolvedAndPaid(diamonds: 3);
    }

    [Theory]
    [InlineData(Squares)]
    [InlineData(Opposites)]
    [InlineData(FlatRing)]
    [InlineData(Stage)]
    public void The_hand_of_a_hint_picks_nothing(int taskId)
    {
        OpenTask(taskId);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation);
        Seconds(2);
        Assert.Empty(Picked);
    }

    [Theory]
    [InlineData(FlatRing, false)]
    [InlineData(Stage, false)]
    [InlineData(Stage, true)]
    public void The_hand_of_a_hint_turns_a_right_answer_to_the_front_unless_it_is_stopped(int taskId, bool isMultiple)
    {
        if (isMultiple) AllowTwoPicks(taskId);
        OpenTask(taskId);
        TaskScreen.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation);
        Assert.True(((Models.Tasks.TaskChooseAnswers)TaskModel).answers[Ring.Front].isCorrect);
        Assert.Empty(Picked);

        Reopen();
        TaskScreen.ShowHelper(isHint: true);
        Until(() => Ring.Front == 1);
        Frames(5);
        Tap(new Vec2(10, 700));
        Seconds(3);
        Assert.Equal(1, Ring.Front);
    }

    [Fact]
    public void The_hand_solves_a_stage_with_several_choices()
    {
        AllowTwoPicks(Stage);
        ChangeTask(Stage, task => task["data"]["answers"].Items[0]["is_correct"] = true);
        OpenTask(Stage);
        PlayToTheEnd();
        Assert.Equal(2, Picked.Length);
    }

    [Fact]
    public void A_tap_on_the_edge_of_the_picture_in_front_does_not_choose_the_one_behind()
    {
        const int Ark = 2, Dove = 9, Branch = 2;
        OpenTask(Dove, Ark);
        Swipe();
        Swipe();
        Assert.Equal(Branch, Ring.Front);
        Tap(new Vec2(355, 445), then: 90);
        Assert.Equal(Branch, Ring.Front);
        Tap(new Vec2(400, 540), then: 120);
        Assert.NotEqual(Branch, Ring.Front);
    }

    [Theory]
    [InlineData(6, 0, 20, 1, 5)]
    [InlineData(6, 0, 20, -1, 0)]
    [InlineData(6, 2, 120, 1, 0)]
    [InlineData(6, 0, 350, 1, 0)]
    [InlineData(7, 0, 340, -1, 1)]
    [InlineData(7, 1, 160, 1, 4)]
    public void A_swipe_ends_at_the_next_resting_place(int count, int held, int angle, int direction, int front) =>
        Assert.Equal(front, new CarouselSlots(count).FrontAfterSwipe(held, angle, direction));
}
