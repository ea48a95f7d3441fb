namespace Quendrix.Tests;

public class ShareScreenTests : PlayedOffer
{
    public ShareScreenTests()
    {
        Start();
        Show(QuendrixController.LoadShareScene);
        Seconds(2);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_invitation_goes_out_after_the_gate_and_pays_once(bool withFigure)
    {
        int diamonds = Scores.TotalAdditionalScores;
        if (!withFigure) Scene.Find("SkelGO")!.Destroy();
        Seconds(5.5);
        if (withFigure) Shot("share-1-wait");
        PullIcon(150);
        Seconds(4);
        Assert.False(Captcha.IsInstance);

        InviteFriends();
        Shot("share-2-gate");
        Assert.Empty(outside.Requests);
        PassGate();
        if (withFigure) Shot("share-3-thanks");
        // A look at another window before the invitation is out must not leave the screen without an end.
        SwitchWindows(secondsAway: 0.1);
        AssertHomeAfter("share go_share");
        Assert.EndsWith("https://game.example/getapp", Assert.Single(outside.Shared));

        Kill();
        Assert.Equal(diamonds + 20, Scores.TotalAdditionalScores);
    }

    [Fact]
    public void The_thanks_wait_for_the_return_from_the_mail_program()
    {
        InviteFriends();
        PassGate();
        Until(() => outside.Requests.Count == 1);
        SwitchWindows(secondsAway: 8);
        Assert.True(Sees("Your friends will be happy"));
        AssertHomeAfter("share go_share");
    }

    [Fact]
    public void Leaving_the_gate_shares_and_reports_nothing()
    {
        PullIcon(260);
        Until(() => Captcha.IsInstance);
        Key("Escape");
        AssertHomeAfter();
        Assert.Empty(outside.Requests);
    }

    [Fact]
    public void The_hand_shows_the_cross_and_never_how_the_gate_is_opened()
    {
        var icon = Scene.Find("Signal_bubble")!;
        var rest = icon.LocalPosition;
        Until(() => HandHelper.isAnimation, 8);
        Seconds(3);
        Shot("share-cross");
        Assert.InRange(Vec2.Distance(At("Close"), At(HandHelper.Instance.Object)), 0, 90);
        Until(() => !HandHelper.isAnimation);
        Assert.Equal(rest, icon.LocalPosition);
        Until(() => HandHelper.isAnimation, 8);
        Tap("Close");
        AssertHomeAfter("share back");
    }
}
