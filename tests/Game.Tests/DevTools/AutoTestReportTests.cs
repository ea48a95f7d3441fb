namespace Quendrix.Tests;

public sealed class AutoTestReportTests : DownloadTest
{
    [Fact]
    public void Reports_are_numbered_and_posted_under_a_session_key_that_the_log_does_not_show()
    {
        Settings.SessionKey = "secret7";
        AutoTest.SendCurrentAutoTestReport(isFinal: false);
        AutoTest.ResetTest();
        foreach (int count in (int[])[1, 2])
        {
            AutoTest.SendCurrentAutoTestReport(isFinal: count == 2);
            UntilReally(() => Lines.Count(line => line.Text.StartsWith("Posted to")) == count);
        }

        Assert.Equal(2, Server.Requests.Count);
        Assert.All(Server.Requests, request => Assert.Matches(@"^/api/sessions/secret7/autotest/\d+_1$", request.Path));
        Assert.Matches("test_event_no=0&.*&final=False", Server.Requests[0].Text);
        Assert.Matches("test_event_no=1&.*&final=True", Server.Requests[1].Text);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("secret7"));
    }
}
