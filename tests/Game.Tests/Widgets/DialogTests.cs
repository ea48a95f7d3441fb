/*
 * Checks the dialogs that lie over a running lesson: questions, ticks, popups, ratings and custom
 * dialogs. The constructor opens a task, because an open dialog pauses the lesson and lays an
 * overlay over it, and both must be gone once it has closed. Ask and OpenCustom open a dialog,
 * taps and keys answer it, and the callbacks write into heard, which shows who was told what, and
 * how often. DialogM is static and holds one question at a time, so a new one takes the place of
 * the last. Runs of frames let dialogs come and go.
 */
namespace Quendrix.Tests;

public class DialogTests : PlayedTask
{
    readonly List<string> heard = [];

    public DialogTests()
    {
        OpenTask(1);
    }

    /// <summary>
    /// The listener ends its question through UnSubscribeToButtonClick. With closes false it leaves
    /// that out and would go on listening.
    /// </summary>
    void Ask(string name, bool closes = true)
    {
        DialogM.Show("info", name, "Really?", ["Yes", "No"]);
        DialogM.SubscribeToButtonClick(answer =>
        {
            heard.Add($"{name} {answer}");
            if (closes) DialogM.UnSubscribeToButtonClick();
        });
    }

    static int Overlays => Scene.All.Count(o => o.Name == "Overlay");

    static bool IsLessonPaused => QuendrixController._LessonScene!.IsPaused;

    [Fact]
    public void AnAnswerIsHeardOnceAndNothingIsLeft()
    {
        Ask("Clear");
        Frames(60);
        Assert.Equal((true, 1, true), (DialogM.isShown(), Overlays, IsLessonPaused));

        // The place is noted while the button exists, since the taps after the first come when the
        // dialog is already leaving.
        var yes = Scene.Find("Button_0")!.Position;
        for (int i = 0; i < 5; i++) Tap(At(yes), then: 0);
        // The dialog counts as closed and the lesson goes on at once, while overlay and objects
        // take some frames more to go.
        Assert.Equal((false, false), (DialogM.isShown(), IsLessonPaused));
        Frames(60);
        Assert.Equal(["Clear 0"], heard);
        Assert.Equal((0, null), (Overlays, Scene.Find("DialogM")));
    }

    [Fact]
    public void AQuestionThatTookTheOthersPlaceGetsNoneOfItsAnswers()
    {
        Ask("First", closes: false);
        Frames(60);
        // Its own code asks on, or somebody else does; who doesn't listen gets the usual: the first press closes.
        DialogM.Show("warning", "Second", "", ["OK"]);
        Frames(30);
        Tap(Scene.Find("Button_0")!, then: 0);
        Assert.Empty(heard);
        // Reading the answer uses it up: the first call gives button 0, the second -1 for none.
        Assert.Equal((0, -1), (DialogM.ButtonsUpdate(), DialogM.ButtonsUpdate()));

        // And while that leaves, a third.
        Ask("Third");
        Frames(60);
        Assert.Equal((true, 1), (DialogM.isShown(), Overlays));
        Tap(Scene.Find("Button_1")!, then: 0);
        Assert.Equal(["Third 1"], heard);
    }

    [Fact]
    public void TheBackKeyGivesNoAnswerThatAnEarlierQuestionNamed()
    {
        Ask("First");
        // This answer belongs to First and goes with it, so Escape closes Second without telling
        // anything. For Third it is named after the question is shown, and Escape tells 1.
        DialogM.SetAnswerOfBackKey(1);
        Ask("Second");
        Key("Escape");
        Assert.Equal((false, 0), (DialogM.isShown(), heard.Count));
        Ask("Third");
        DialogM.SetAnswerOfBackKey(1);
        Key("Escape");
        Assert.Equal(["Third 1"], heard);
    }

    [Fact]
    public void AQuestionReplacesEveryOtherKind()
    {
        DialogM.CreateCheckBoxDialog(null, [new("a", "A", false)], (on, id) => heard.Add($"{id} {on}"), _ => heard.Add("ticked"));
        Frames(60);
        // The popup comes while the ticks are open, and the question right behind it with no frame
        // between. Neither ticks nor popup may tell anything, and a single answer is heard.
        DialogM.CreatePopup(null, new(300, 100), "Not now", 1, _ => heard.Add("popup"));
        Ask("Really");
        Frames(60);
        Assert.Null(Scene.Find("CheckboxDialog"));
        Tap(Scene.Find("Button_0")!, then: 0);
        Frames(60);
        Assert.Equal(["Really 0"], heard);
        Assert.Equal(0, Overlays);
    }

    [Fact]
    public void TicksAreToldAndOkClosesOnce()
    {
        DialogM.CreateCheckBoxDialog(null, [new("a", "A", true), new("b", "B", false)], (on, id) => heard.Add($"{id} {on}"), _ => heard.Add("OK"));
        Frames(60);
        // The first box starts ticked, so its tap tells False; the second starts empty and tells
        // True. Of the two taps on OK further down, the second finds the dialog leaving and must
        // not count.
        Tap(Scene.Find("aCheckbox")!, then: 0);
        Tap(Scene.Find("bCheckbox")!, then: 0);
        var ok = Scene.Find("Button_0")!.Position;
        Tap(At(ok), then: 0);
        Tap(At(ok), then: 0);
        Frames(60);
        Assert.Equal(["a False", "b True", "OK"], heard);
        Assert.Equal((false, 0, false), (DialogM.isShown(), Overlays, IsLessonPaused));
    }

    [Theory]
    [InlineData("time", true)]
    [InlineData("tap", false)]
    [InlineData("back key", false)]
    [InlineData("question", false)]
    public void APopupTellsOnceHowItEnded(string end, bool ranOut)
    {
        // The callback gets True if the time ran out and False if something else ended the popup.
        // It comes once either way, even though the frames below run on long after a tap.
        DialogM.CreatePopup(null, new(300, 100), "The picture is saved", 2, all => heard.Add($"{all}"));
        Frames(60);
        if (end == "tap") Tap(Scene.Find("Popup")!, then: 0);
        if (end == "back key") DialogM.Destroy();
        if (end == "question") DialogM.Show("", "Next", "", ["OK"]);
        Frames(180);
        Assert.Equal([$"{ranOut}"], heard);
        // The question that ended the popup is still open and keeps its own overlay and pause.
        if (end == "question") return;
        Assert.Equal((0, false), (Overlays, IsLessonPaused));
    }

    [Fact]
    public void ADialogThatWentWithItsScreenLeavesNothing()
    {
        var screen = new SceneObject("screen");
        Assert.True(DialogM.CreateRating(screen, [], ["Overall"]));
        // A second rating is refused while the first is open.
        Assert.False(DialogM.CreateRating(screen, [], ["Overall"]));
        Frames(10);
        // The dialog goes with its parent and DialogM isn't called, yet two frames later its
        // state, the overlay and the pause must be cleared, so that the next question can be
        // shown.
        screen.Destroy();
        Frames(2);
        Assert.Equal((false, 0, false), (DialogM.isShown(), Overlays, IsLessonPaused));
        Ask("Next");
        Assert.True(DialogM.isShown());
    }

    [Fact]
    public void ADialogKeptThroughTheStartCannotBeClosed()
    {
        Ask("Update");
        // While this is set, Destroy leaves the dialog standing. It is cleared again before the
        // question is answered.
        DialogM.isPreventDestroy = true;
        DialogM.Destroy();
        Frames(60);
        Assert.True(DialogM.isShown());
        DialogM.isPreventDestroy = false;
        Tap(Scene.Find("Button_0")!, then: 0);
        Assert.Equal(["Update 0"], heard);
    }

    /// <summary>
    /// Two buttons share a row as long as no caption is too long: "Twelve signs" has 12 characters
    /// and still fits, "Thirteen sign" has 13 and doesn't. A third button or verticalAlignment puts
    /// them below each other.
    /// </summary>
    [Theory]
    [InlineData(new[] { "Yes", "No" }, false, true)]
    [InlineData(new[] { "Twelve signs", "No" }, false, true)]
    [InlineData(new[] { "Yes", "No" }, true, false)]
    [InlineData(new[] { "Thirteen sign", "No" }, false, false)]
    [InlineData(new[] { "Yes", "No", "Later" }, false, false)]
    public void ShortCaptionsStandSideBySide(string[] captions, bool isStacked, bool isRow)
    {
        DialogM.Show("", "", "Really?", captions, verticalAlignment: isStacked);
        Assert.Equal(isRow, Scene.Find("Button_0")!.Position.Y == Scene.Find("Button_1")!.Position.Y);
    }

    [Fact]
    public void NoWordOfAQuestionStandsAloneOnTheLastLine()
    {
        DialogM.Show("warning", "¿Jugar la lección otra vez?", "", ["Yes", "No"]);
        // The break moves forward by a word, so that "vez?" has company on the last line.
        Assert.Equal("otra vez?", Scene.Find("Title")!.Get<UiText>()!.SetHyphenedText().Split('\n')[^1]);
    }

    [Fact]
    public void ButtonsStayOnTheScreenUnderAnyText()
    {
        // 600 words, used as title, as text and as both. The dialog must stay between 150 and 900
        // high, with its last button no lower than -420.
        var words = string.Join(" ", Enumerable.Repeat("Many words", 300));
        var size = Vec2.Zero;
        foreach (var (title, text) in new[] { ("", ""), (words, ""), ("", words), (words, words) })
        {
            DialogM.Show("info", title, text, ["Yes", "No", "Maybe tomorrow"]);
            Frames(60);
            size = DialogM.Size;
            Assert.InRange(size.Y, 150, 900);
            Assert.InRange(Scene.Find("Button_2")!.Position.Y, -420, 0);
        }
    }

    [Fact]
    public void OneOfSeveralThingsIsChosen()
    {
        var things = Enumerable.Range(0, 4)
            .Select(i => QenSprite.CreateSpriteFromTexture("thing" + i, null, new(300, 300), (Picture?)null, isCollider3d: true).Object).ToList();
        DialogM.Show(things, "Which one?", "", ["This"]);
        DialogM.SubscribeToButtonClick((answer, thing) => heard.Add($"{answer} {thing}"));
        Frames(90);
        // Of four things, numbered from 0 to 3, number 2 is chosen at first. The listener gets the
        // button and the thing, so choosing 1 before the tap makes "0 1".
        Assert.Equal(2, DialogM.SelectedItemNum);
        DialogM.SelectedItemNum = 1;
        Frames(60);
        Tap(Scene.Find("Button_0")!, then: 0);
        Assert.Equal(["0 1"], heard);
    }

    CustomDialog OpenCustom(string cancel = "Cancel") =>
        new SceneObject("custom").Add<CustomDialog>()
            .CreateObj(null, new(400, 300), new(0, 0, QuendrixController.inputDialogPosZ), "Your name?", "OK", cancel);

    [Fact]
    public void ASecondCustomDialogLeavesTheFirstAlone()
    {
        OpenCustom().SubscribeToOkButtonClick(() => heard.Add("first"));
        Frames(90);
        // With the first dialog still open, this one adds no overlay, and the tap on OK reaches
        // the first listener alone.
        OpenCustom().SubscribeToOkButtonClick(() => heard.Add("second"));
        Frames(10);
        Assert.Equal((true, 1, true), (CustomDialog.isInstance, Overlays, IsLessonPaused));
        Tap(Scene.Find("ButtonOk")!, then: 0);
        Assert.Equal(["first"], heard);

        // A question before it: the lesson waits for both.
        Ask("Sure");
        Frames(60);
        Tap(Scene.Find("Button_0")!, then: 0);
        Frames(60);
        Assert.True(IsLessonPaused);

        // OK has left the first dialog open; Cancel closes it, and the next is opened in the same
        // frame, while the old one is leaving. ButtonCancel is there to close the new one too,
        // although its caption is empty.
        Tap(Scene.Find("ButtonCancel")!, then: 0);
        OpenCustom("");
        Frames(90);
        Assert.Equal((true, 1, true), (CustomDialog.isInstance, Overlays, IsLessonPaused));
        Tap(Scene.Find("ButtonCancel")!, then: 0);
        Frames(60);
        Assert.Equal((false, 0, false), (CustomDialog.isInstance, Overlays, IsLessonPaused));
    }

    [Fact]
    public void WhatIsTypedIsThereWithOk()
    {
        Settings.DeveloperMode = true;
        var dialog = new SceneObject("input").Add<InputDialog>();
        dialog.CreateObj(null, new(480, 500), new(0, 0, QuendrixController.inputDialogPosZ), "What went wrong?", "Send", "");
        dialog.SubscribeToOkButtonClick(() => heard.Add(dialog.Text));
        Frames(90);
        DeviceInput.TextTyped("The dove");
        Frames(2);
        Assert.Equal("The dove", dialog.Text);

        // A keyboard that reaches up to 50: the dialog takes what is left, all of it on the screen.
        var ok = Scene.Find("ButtonOk")!;
        // F5 opens the keyboard in the first round and closes it in the second. The OK button has
        // to rise above 50 and then come down again, but stay above -250.
        foreach (var (isOpen, lowest) in new[] { (true, 42), (false, -250) })
        {
            DeviceInput.KeyPressed("F5");
            DeviceInput.KeyReleased("F5");
            Frames(30);
            Assert.Equal((isOpen, true), (ok.Position.Y > 50, ok.Position.Y > lowest));
        }
        Tap(Scene.Find("ButtonOk")!, then: 0);
        // What was typed must have outlived both changes of the dialog.
        Assert.Equal(["The dove"], heard);
    }
}
