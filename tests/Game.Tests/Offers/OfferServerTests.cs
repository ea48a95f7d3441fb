using Quendrix.Models;
using Quendrix.Testing;

namespace Quendrix.Tests;

/// <summary>The ends of the offers that need a server.</summary>
public sealed class OfferServerTests : PlayedOffer
{
    readonly ContentServer server = new(Path.Combine(AppContext.BaseDirectory, "assets", "Preloaded"));

    public OfferServerTests() => Start($$""","hosts":{"production":["{{server.Host}}"]}""");

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, false)]
    public void Who_gives_no_review_is_asked_for_feedback_and_the_store_opens_only_behind_the_gate(bool isSent, bool passesGate)
    {
        Features.Init("""{"data":{"flags":["simplifiedRateScene"]}}""");
        Show(QuendrixController.LoadRateScene);
        TapWhenShown("No");
        Shot("rate-3-no");
        Tap("Write to us");
        Type("More lions please");
        Shot("rate-4-feedback");
        Tap(isSent ? "Send" : "Cancel");
        if (isSent)
        {
            Until(() => server.Reports.All(ReportService.Feedback).Count == 1 && MessageBox.isInstances() > 0, 60);
            Seconds(1);
            Assert.False(Captcha.IsInstance);
            Tap(Localization.Translate("OK"));
            Seconds(1);
            Shot("rate-5-gate");
        }
        if (passesGate) PassGate();
        else Tap(isSent ? "buttonBack" : "No");
        Until(() => OpenLesson is null);
        Assert.Equal(passesGate ? 1 : 0, outside.Opened.Count);
        Assert.Equal([isSent ? "rate feedback 17" : "rate no"], Answers);
    }

    [Fact]
    public void The_paper_request_is_confirmed_when_its_e_mail_arrives_late()
    {
        Account.Current.Synchronize(() => { }, delegate { });
        Until(() => Settings.BackendEmailToken is not null, 60);
        GoToPaperQuestion();
        AcceptPaperLessons();
        SwitchWindows(secondsAway: 2);
        Until(() => Lines.Any(line => line.Text.Contains("Email received = False")), 60);

        server.Accounts.MarkEmailed(Settings.BackendEmailToken!);
        Until("has arrived. Thank you", 60);
        Seconds(1);
        Shot("paper-7-received");
        Until(() => OpenLesson is null);
        Assert.Equal(["paperInvite requestReceived paperscene_slide5"], Answers);
    }

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }
}
