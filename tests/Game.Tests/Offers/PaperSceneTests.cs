namespace Quendrix.Tests;

public class PaperSceneTests : PlayedOffer
{
    static void Swipe(int direction)
    {
        Seconds(1);
        Drag(ScreenMiddle - new Vec2(220 * direction, 0), ScreenMiddle + new Vec2(220 * direction, 0), frames: 20, then: 40);
    }

    [Fact]
    public void The_invitation_is_paged_by_arrows_and_swipes_and_can_be_put_off()
    {
        Start();
        Show(QuendrixController.LoadPaperScene);
        foreach (var (i, words) in new[] { "Look how much", "Good news!", "Post for you!", "Have a go!" }.Index())
        {
            Seconds(2.5);
            Assert.True(Sees(words), words);
            Shot($"paper-{i}");
            if (i == 3) Seconds(2.2);
            if (i == 3) Shot("paper-3-send");
            if (i % 2 == 0) Tap("buttonForward");
            else Swipe(-1);
        }
        Swipe(1);
        Assert.True(Sees("Have a go!"));
        Tap("buttonForward");
        Shot("paper-4");
        Tap("LaterButton");
        AssertHomeAfter("paperInvite later paperscene_slide5");
        Assert.Equal(1, Main.remindLaterPaperInvite);
    }

    [Theory]
    [InlineData("invitation", "buttonForward,buttonForward,buttonBack", "back paperscene_slide3")]
    [InlineData("button", "buttonForward,buttonBackward,buttonBack", "back paperscene_slide3")]
    [InlineData("button", "buttonForward,buttonForward,buttonBack", "accepted paperscene_slide5")]
    [InlineData("section", "buttonForward,AcceptButton", "engagement paperscene_magnet")]
    [InlineData("section,magnet", "AcceptButton", "magnet paperscene_magnet")]
    [InlineData("magnet", "buttonBack", "magnet paperscene_magnet")]
    public void Each_mode_reports_where_it_was_left(string modes, string buttons, string answer)
    {
        Start();
        (PaperScene.ByButtonMode, PaperScene.EngagementMode, PaperScene.ShowMagnet) =
            (modes == "button", modes.Contains("section"), modes.Contains("magnet"));
        Show(QuendrixController.LoadPaperScene);
        foreach (string name in buttons.Split(','))
        {
            Seconds(0.7);
            if (name == "AcceptButton") Shot("paper-magnet");
            if (name == "AcceptButton") Assert.False(Sees("buttonForward"));
            TapWhenShown(name);
        }
        AssertHomeAfter("paperInvite " + answer);
        Assert.False(PaperScene.ByButtonMode || PaperScene.EngagementMode || PaperScene.ShowMagnet);
    }

    [Fact]
    public void A_parent_passes_the_gate_and_the_address_goes_into_an_e_mail()
    {
        Start();
        GoToPaperQuestion();
        Settings.BackendEmailToken = "T0KEN";
        Tap("YesButton");
        Assert.False(WebViewScreen.IsInstance);
        PassGate();
        Type(Address);
        Shot("paper-5-form");
        Tap("AddressSend");
        var mail = Assert.Single(outside.Requests);
        Assert.Equal(Contact, mail.ToEmail);
        Assert.EndsWith($"send them to: {Address}\n\nQuenDrix\nT0KEN\n---------\n", mail.Text);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("Ark Lane"));

        Until(Contact);
        Seconds(0.5);
        Shot("paper-6-note");
        Tap("AcceptButton");
        AssertHomeAfter("paperInvite accepted paperscene_slide5");
    }

    [Fact]
    public void A_lesson_without_a_text_for_the_e_mail_still_sends_the_address()
    {
        const string file = "/lessons/json/en-gb/lesson-903.json";
        Start();
        Storage.WriteString(file, Storage.ReadString(file)!.Replace("MAILBODY", "UNUSED"));
        Restart();
        PlatformAPIs.Outside = outside;
        GoToPaperQuestion();
        AcceptPaperLessons();
        Assert.EndsWith($"\n\n{Address}", Assert.Single(outside.Shared));
    }

    [Fact]
    public void A_form_that_fails_composes_no_e_mail_and_shows_whom_to_write_to()
    {
        Start();
        GoToPaperQuestion();
        Tap("YesButton");
        WebViewScreen.Pages.Remove("AdressCheck", out var form);
        try { PassGate(); }
        finally { WebViewScreen.Pages["AdressCheck"] = form!; }
        Until(Contact, 30);
        Seconds(0.5);
        Shot("paper-form-failed");
        Assert.Empty(outside.Requests);
        Tap("AcceptButton");
        AssertHomeAfter("paperInvite accepted paperscene_slide5");
    }

    [Fact]
    public void Who_leaves_the_form_or_the_gate_sends_nothing_and_learns_the_address()
    {
        Start();
        GoToPaperQuestion();
        Tap("YesButton");
        PassGate();
        Tap("buttonBackward");
        Assert.False(WebViewScreen.IsInstance);
        Tap("buttonForward");
        Tap("YesButton");
        Key("Escape");
        // The panel grows while another slide is shown.
        Seconds(0.6);
        Tap("buttonBackward", then: 120);
        Tap("buttonForward");
        Assert.True(Sees(Contact));
        TapWhenShown("buttonBack");
        AssertHomeAfter("paperInvite accepted paperscene_slide5");
        Assert.Empty(outside.Requests);
    }
}
