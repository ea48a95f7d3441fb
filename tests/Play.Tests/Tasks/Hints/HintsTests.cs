using Quendrix.TaskScripts;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

/// <summary>The hints panel and the Bible panel on the sampler's first task, whose Bible hint costs 5 diamonds.</summary>
public sealed class HintsTests : PlayedGame
{
    static TaskScripts.TaskScript Running => _LessonScene!.GetCurrentTaskScript()!;
    static int Diamonds => Scores.TotalAdditionalScores + Running.TaskAdditionalScoreForGlobal;
    static BibleHintPanel Bible => BibleHintPanel.Instance;
    static AudioControlBase Reading => voiceOverAudio4BibleHint;

    IEnumerable<string> BibleEvents =>
        from e in Events where e.Name == "biblePanel" select $"{e.Properties.GetValueOrDefault("openReason")} {e.Properties["exitReason"]}";

    void Start(int diamonds, string link = "#///1000/1")
    {
        Open("""{"edition":"main"}""");
        Main.SkipWizard(7);
        StartGame();
        Scores.currLangScores.CurrentLangTotalAdditionalScore = diamonds;
        Game.deepLinkCtrl.Goto(link, withoutDialogs: true);
        Until(() => BibleHintPanel.IsInstance && !isLoadingProcess);
        // The hand and the hint that a task starts with are over by then.
        Seconds(5.5);
    }

    static void OpenHints() => Tap(_NavigationBar!.HintButtonScrt.Object, then: 40);

    [Fact]
    public void A_free_hint_opens_at_once_and_a_priced_one_is_paid_when_it_is_accepted()
    {
        Start(diamonds: 7);
        OpenHints();
        Tap("Tell me more");
        Assert.True(Sees("His name has four letters."));
        Assert.True(achievementHandler![AchievementsIds.FirstHintUsed].IsUnlocked);
        Tap("His name has four letters.");
        Assert.True(HintsPanel.Instance.IsPanelHidden);

        OpenHints();
        Tap("Look in the Bible");
        Assert.Equal(7, Diamonds);
        Tap("ButtonHintOk");
        Assert.Equal((2, true), (Diamonds, Bible.IsPanelShown));
        Key("Escape");
        Seconds(1);
        Assert.True(Bible.IsPanelHidden);

        OpenHints();
        Tap("Show me one");
        Assert.True(Sees("You need a few more diamonds") && !Sees("ButtonHintOk"));
        _LessonNavigation!.GoHome();
        Restart();
        Assert.Equal(2, Scores.TotalAdditionalScores);
    }

    [Fact]
    public void The_back_key_closes_the_hints_before_it_leaves_the_task()
    {
        Start(diamonds: 7);
        OpenHints();
        Tap("Look in the Bible");
        Assert.True(Sees("ButtonHintOk"));
        Key("Escape");
        Seconds(1);
        Assert.True(!Sees("ButtonHintOk") && HintsPanel.Instance.IsPanelShown);
        Key("Escape");
        Seconds(1);
        Assert.True(HintsPanel.Instance.IsPanelHidden && Running.CurrentTask!.taskId == 1);

        OpenHints();
        Tap("Tell me more");
        Key("Escape");
        Seconds(1);
        Assert.True(!Sees("His name has four letters.") && Running.CurrentTask!.taskId == 1);
        Key("Escape");
        Until(() => !_LessonScene);
    }

    [Fact]
    public void After_a_check_mark_over_open_hints_the_task_hears_the_finger_and_helps_again()
    {
        Start(diamonds: 0, "#///6/9");
        Assert.True(Rub());
        OpenHints();
        Seconds(1.6);
        Tap(_NavigationBar!.FwdButtonScrt.Object);
        Until(() => DonePanel.IsOpen);
        Until(() => !DonePanel.IsOpen);
        Assert.True(Rub());
        Until(() => HandHelper.isAnimation, atMost: 60);

        static bool Rub()
        {
            Drag(ScreenMiddle + new Vec2(-250, 0), ScreenMiddle + new Vec2(250, 0), frames: 30, then: 10);
            return _NavigationBar!.FwdButtonScrt is ButtonS_UI { ButtonType: ButtonTypes.CheckMark };
        }
    }

    [Fact]
    public void A_tap_on_another_hint_asks_about_that_one()
    {
        Start(diamonds: 30);
        OpenHints();
        Tap("Look in the Bible");
        // The first question slides down over the cards while the finger is on one of them.
        var card = At("Show me one");
        Drag(card, card, frames: 5, then: 40);
        Tap("ButtonHintOk");
        Assert.Equal(30, Diamonds);
        Until(() => Diamonds == 30 - Running.currentTask!.hintsProp.First(hint => hint.name == HintsPanel.HintButtonName.HelpHand).score);
    }

    static void BuyHand()
    {
        OpenHints();
        Tap("Show me one");
        Tap("ButtonHintOk", then: 0);
    }

    [Theory]
    [InlineData("#///4/2", 0.65)]       // a second tap on "Open"
    [InlineData("#///1/1", 1.8)]        // the finger rests on the answer
    [InlineData("#///1/9", 2.8)]        // the hand carries a card
    [InlineData("#///1/5", 1)]          // it is on its way to a key
    public void Who_has_bought_the_hand_sees_its_first_step(string link, double after)
    {
        Start(diamonds: 30, link);
        BuyHand();
        var open = DeviceInput.Position;
        Seconds(after);
        TapAtOnce(open, then: 12);
        Type("x");
        Assert.Equal((true, 0), (HandHelper.isAnimation, Running.SelectedAnswCount));
        Until(() => Diamonds < 30, atMost: 5);
        Seconds(2);
        TapAtOnce(open);
        Assert.False(HandHelper.isAnimation);
    }

    [Fact]
    public void A_bought_hand_waits_until_a_resting_finger_is_lifted()
    {
        Start(diamonds: 30, "#///1/1");
        OpenHints();
        Tap("Show me one");
        var open = At("ButtonHintOk");
        DeviceInput.TouchBegan(1, open);
        DeviceInput.TouchBegan(2, ScreenMiddle);
        DeviceInput.TouchEnded(1, open);
        Seconds(1);
        DeviceInput.TouchEnded(2, ScreenMiddle);
        Until(() => Diamonds < 30, atMost: 5);
    }

    [Theory]
    [InlineData("btn0")]
    [InlineData("btn1")]
    [InlineData("Escape")]
    [InlineData("")]        // the window is minimised
    public void Who_leaves_before_the_hand_has_shown_something_pays_nothing(string way)
    {
        Start(diamonds: 30, "#///1/9");
        BuyHand();
        Seconds(2);
        if (way == "") GameLoop.TellPause(true);
        else if (way == "Escape") Key(way);
        else TapAtOnce(At(way));
        Seconds(4);
        if (way == "") GameLoop.TellPause(false);
        Assert.False(HandHelper.isAnimation);
        if (_LessonScene) _LessonNavigation!.GoHome();
        Until(() => !_LessonScene);
        Assert.Equal(30, Scores.TotalAdditionalScores);
    }

    [Fact]
    public void A_hand_that_breaks_off_by_a_fault_holds_up_nobody()
    {
        Start(diamonds: 30, "#///1/9");
        BuyHand();
        Seconds(1);
        HandHelper.Instance.StopSequences();
        Frames(2);
        TapAtOnce(ScreenMiddle);
        Assert.Equal((false, 30), (HandHelper.isAnimation, Diamonds));
    }

    [Theory]
    [InlineData("#///1/3", 0, false)]       // letters
    [InlineData("#///7/2", 0, false)]       // pictures in order
    [InlineData("#///7/7", 0, false)]       // the only right answer, ticked for a moment
    [InlineData("#///5/7", 1, true)]        // a switch, which stays
    public void What_the_hand_only_shows_is_no_answer(string link, int answers, bool hasCheckMark)
    {
        Start(diamonds: 30, link);
        Running.ShowHelper(isHint: true);
        Until(() => HandHelper.isAnimation);
        Until(() => !HandHelper.isAnimation);
        Seconds(2);
        Assert.Equal((answers, 30, hasCheckMark), (Running.SelectedAnswCount, Diamonds,
            ((ButtonS_UI)_NavigationBar!.FwdButtonScrt).ButtonType == ButtonTypes.CheckMark));
    }

    [Theory]
    [InlineData("#///5/4", false)]      // the child's old answer is still chosen
    [InlineData("#///5/7", true)]       // a switch stays as the hand has set it
    public void After_a_hint_the_hand_shows_the_check_mark_only_where_it_has_answered(string link, bool isShown)
    {
        Start(diamonds: 30, link);
        foreach (var place in isShown ? Running.Object.GetAllBelow<ToggleS>().Select(toggle => At(toggle.Object)) : [At("He had a big sword.")])
            Tap(place, then: 30);
        Running.ShowHelper(isHint: true);
        Seconds(1);
        Until(() => !HandHelper.isAnimation);
        Assert.Equal(isShown, IsCheckMarkShown());
        if (!isShown) Tap("The soldiers helped him.");
        Assert.True(IsCheckMarkShown());

        static bool IsCheckMarkShown()
        {
            bool isThere = false;
            EachFrame = () => isThere |= HandHelper.isAnimation
                && (At(HandHelper.Instance.GetFingerPointPos()) - At(_NavigationBar!.FwdButtonScrt.Object)).Length < 70;
            Seconds(12);
            EachFrame = null;
            return isThere;
        }
    }

    [Fact]
    public void A_map_has_no_hand_to_sell()
    {
        Start(diamonds: 30, "#///8/3");
        OpenHints();
        Assert.True(Sees("Look in the Bible") && !Sees("Show me one"));
    }

    [Fact]
    public void First_letters_are_not_sold_twice_for_the_same_words()
    {
        Start(diamonds: 30, "#///2/4");
        OpenHints();
        Tap("First letters");
        Tap("ButtonHintOk");
        int left = Diamonds;
        Seconds(6);
        OpenHints();
        Tap("First letters");
        Assert.True(Sees("Done!") && !Sees("ButtonHintOk"));
        Assert.True(left < 30 && left == Diamonds);
    }

    [Fact]
    public void The_Bible_icon_and_the_marked_passage_return_to_their_places_after_the_extended_panel_is_closed()
    {
        // The passage is the last one of its lesson.
        Start(diamonds: 0, "#///1/3");
        var icon = Bible.BibleIconPos;
        Tap("buttonBibleSpr", then: 60);
        var passage = At("mark");
        Tap("ResizeButton");
        Assert.True(Bible.Extended);
        Tap("BibleClose", then: 60);
        Assert.Equal(icon.Y, Bible.BibleIconPos.Y, tolerance: 0.5f);
        Tap("buttonBibleSpr", then: 60);
        Assert.Equal(passage.Y, At("mark").Y, tolerance: 0.5f);
    }

    [Fact]
    public void A_Bible_hint_that_cannot_open_costs_nothing()
    {
        Start(diamonds: 7);
        BibleHintPanel.DestroyInstance();
        OpenHints();
        Tap("Look in the Bible");
        Tap("ButtonHintOk");
        Assert.Equal(7, Diamonds);
    }

    [Fact]
    public void Hints_and_the_open_Bible_make_room_for_each_other()
    {
        Start(diamonds: 30, "#///7/9");
        Tap("buttonBibleSpr", then: 60);
        Tap("ResizeButton");
        OpenHints();
        Assert.True(Bible.IsPanelHidden && HintsPanel.Instance.IsPanelShown);
        Tap("buttonBibleSpr", then: 60);
        Assert.True(Bible.IsPanelShown && HintsPanel.Instance.IsPanelHidden);

        // The partner edition's button. Where it has no text to show, the Bible stays.
        _LessonNavigation!.ShowTextHint();
        Seconds(1);
        Assert.True(Bible.IsPanelHidden && MessageBox.IsPanelOpen);
        Tap("buttonBibleSpr", then: 60);
        Running.hintText = "";
        _LessonNavigation!.ShowTextHint();
        Seconds(1);
        Assert.True(Bible.IsPanelShown);
    }

    [Fact]
    public void Quick_taps_while_the_Bible_leaves_do_not_take_its_icon_away()
    {
        Start(diamonds: 30, "#///7/9");
        Tap("buttonBibleSpr", then: 60);
        var text = new Vec2(Screen.Width - 30, 700);
        TapAtOnce(text, 5);
        TapAtOnce(At(_NavigationBar!.HintButtonScrt.Object), 5);
        TapAtOnce(text, 90);
        Assert.True(Bible.IsPanelHidden && Sees("buttonBibleSpr"));
    }

    [Fact]
    public void First_letters_can_be_bought_again_after_their_cooldown()
    {
        Start(diamonds: 20);
        Running.currentTask!.hintsProp = [new() { name = HintsPanel.HintButtonName.FirstLetter, score = 5, timer = 4 }];
        OpenHints();
        Tap("First letters");
        Tap("ButtonHintOk");
        OpenHints();
        Tap("First letters");
        Assert.True(Sees("One moment") && !Sees("ButtonHintOk"));
        Seconds(3);
        Tap("First letters");
        Tap("ButtonHintOk");
        Assert.Equal(10, Diamonds);
    }

    [Fact]
    public void The_Bible_panel_plays_the_excerpt_of_a_hint_and_reports_each_showing_once()
    {
        Start(diamonds: 0);
        Tap("buttonBibleSpr", then: 60);
        Tap("BiblePlay");
        Assert.True(Reading.IsPlaying());
        Seconds(2);
        Assert.Equal((false, 0), (Reading.IsPlaying(), Reading.audioSource!.time));

        Tap("ResizeButton");
        Assert.True(Bible.Extended);
        Tap("BibleClose");
        Assert.False(Bible.Extended);
        Drag(At("buttonBibleSpr"), At("buttonBibleSpr") - new Vec2(300, 0), then: 40);
        Drag(At(Bible.Object), At(Bible.Object) + new Vec2(200, 0), then: 40);
        TextLinkObjsController.ShowInBible!("", "Genesis 6:22");
        Seconds(1);
        Tap("BiblePlay");
        Tap(_NavigationBar!.HintButtonScrt.Object);
        Assert.Equal(["pullTab panelClose", " panelSwipeOut", "link navigation:Question"], BibleEvents);

        _LessonNavigation!.GoHome();
        Frames(2);
        Assert.Null(Reading.audioSource);
    }

    [Fact]
    public void A_reading_gives_way_to_an_answer_and_the_pause_menu_until_its_button_is_pressed()
    {
        Start(diamonds: 0, "#///5/4");
        Tap("buttonBibleSpr", then: 60);
        Tap("BiblePlay");
        Tap("He had a big sword.");
        Assert.True(!Reading.IsPlaying() && TaskScripts.TaskScript.isAnswerPlaying);
        Seconds(4);
        Assert.False(Reading.IsPlaying());

        Tap("BiblePlay");
        Tap("BibleClose");
        Assert.True(Reading.IsPlaying());
        _NavigationBar!.OpenPauseMenu();
        Seconds(0.5);
        Assert.False(Reading.IsPlaying());
    }

    [Fact]
    public void The_first_page_reads_all_verses_in_turn_and_keeps_the_text_size_within_limits()
    {
        Start(diamonds: 0, "#///1000");
        Tap("buttonBibleSpr", then: 60);
        string first = Reading.audioSource!.Url!;
        Tap("BiblePlay");
        Until(() => Reading.IsPlaying() && Reading.audioSource!.Url != first);
        Until(() => Reading.audioSource?.Url == first);
        Seconds(1);
        Assert.False(Reading.IsPlaying());

        for (int i = 0; i < 15; i++) Tap("FontLarger");
        Assert.Equal(1.5f, Installation.Preferences.GetFloat("bibleFontSizeMul"));
    }
}
