using Quendrix.Testing;

namespace Quendrix.Tests;

public sealed class SendToUsTests : SchoolTest
{
    List<ReportService.Report> Received => Server.Reports.All(ReportService.Attachment);

    static void PressSend()
    {
        if (!SharingDialog.IsOpen) TaskScreen.ShowShareDialogForPicture(default, isAfterGoFwd: false);
        Seconds(1);
        Tap("SendToUs");
        PassGate();
    }

    [Fact]
    public void A_picture_goes_to_the_makers_only_with_a_parents_consent_and_is_paid_when_it_has_arrived()
    {
        StartOn("home");
        foreach (int _ in Main.FollowLink(["#///1/1"])) Frames(1);
        WaitForTask(1);
        int before = Totals.Diamonds;
        PressSend();
        Shot("send-question");
        Tap("Read more");
        Shot("send-privacy");
        Tap("Reject");
        Assert.Equal("rejectPrivacy", Events.Last(e => e.Name == "shareShown").Properties["response"]);
        Assert.False(Settings.isPictureSendUsAllowed);

        Server.Fail("/api/result/attachment/save", Trouble.GatewayTimeout, times: 1);
        PressSend();
        Tap("Read more");
        Tap("Accept");
        Until("could not be sent");
        Assert.Equal((0, before), (Received.Count, Totals.Diamonds));
        MessageBox.DestroyAll();

        // The gate of this dialog was passed, and the consent is stored.
        Tap("SendToUs");
        Until(() => !Scene.Find("SharingDialog"));
        Assert.False(Texture.Decode(Assert.Single(Received).File!).HasFailed);
        Assert.Equal(before + 50, Totals.Diamonds);

        PressSend();
        Until(() => Received.Count == 2);
    }
}
