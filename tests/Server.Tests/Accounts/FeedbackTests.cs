using Quendrix.Testing;
using Quendrix.Utils;
using static Quendrix.QuendrixController;

namespace Quendrix.Tests;

public sealed class FeedbackTests : SchoolTest
{
    List<ReportService.Report> Received => Server.Reports.All(ReportService.Feedback);

    static SceneObject Button(ButtonTypes icon) => Scene.All.Last(o => o.Get<ButtonS_UI>()?.ButtonType == icon);

    [Fact]
    public void A_bug_report_arrives_with_its_picture_once_and_can_be_repeated_after_a_failure()
    {
        StartAsAnn("home");
        OpenAt("/2");
        Tap(Pause);
        Shot("pause");
        Tap(Pause);
        Solve();
        Seconds(1);
        Shot("done");
        Server.Fail("/api/feedback", Trouble.GatewayTimeout, times: 1);
        Report("couldn’t be sent");
        Server.Accounts.EndAllSessions();
        Report("has arrived");
        Report("told us already");

        var (fields, picture) = Assert.Single(Received);
        Assert.Equal(("BugReport\nbug_bad_image", 1, 2), (fields["text"].AsText(), fields["lesson_id"].AsInt(), fields["task_id"].AsInt()));
        // It shows the task where the screen has the done panel.
        var underPanel = new Vec2(0.05f, 0.25f);
        Assert.NotEqual(Capture.Screen(keepPixels: true).Sample(underPanel.X, underPanel.Y),
            Texture.Decode(picture!, keepPixels: true).Sample(underPanel.X, underPanel.Y));
        Assert.False(_LessonScene!.IsPaused);

        Tap("ReportProblem");
        Tap("bug_something_else", then: 90);
        Type("the ark is upside down");
        Shot("text");
        Tap("ButtonOk");
        Until("has arrived");
        Assert.Equal("BugReport\nthe ark is upside down", Received[^1].Fields["text"].AsText());
        Assert.DoesNotContain(Lines, line => line.Text.Contains("upside down"));
        Until(() => Server.Reports.All(ReportService.Log).Any(log => log.Fields["message"].AsText().StartsWith("Log File")));

        static void Report(string outcome)
        {
            Tap("ReportProblem");
            Assert.True(_LessonScene!.IsPaused);
            Shot("choice");
            Tap("select_from_list");
            Shot("reasons");
            Tap("bug_bad_image");
            Until(outcome);
            MessageBox.DestroyAll();
            Frames(2);
        }
    }

    [Fact]
    public void A_report_that_could_not_be_sent_is_there_again_until_it_is_sent()
    {
        StartOn("home");
        Server.Fail("/api/feedback", Trouble.GatewayTimeout, times: 1);
        Utils.ReportDialog.OpenBugReport();
        Seconds(1);
        Type("the ark is upside down");
        Tap("ButtonOk");
        Until("couldn’t be sent");
        StartOn("home");
        Utils.ReportDialog.OpenBugReport();
        Seconds(1);
        Shot("again");
        Type(" again");
        Tap("ButtonOk");
        Until("has arrived");
        Assert.Equal("BugReport\nthe ark is upside down again", Received[^1].Fields["text"].AsText());
        Seconds(1);
        Utils.ReportDialog.OpenBugReport();
        Seconds(1);
        Assert.Equal("", Utils.ReportDialog.Instance.Text);
    }

    [Fact]
    public void A_report_that_says_too_little_stays_open_and_tells_what_is_missing()
    {
        StartOn("home");
        ReportDialog.OpenBugReport();
        Seconds(1);
        Type("No sound");
        Tap("ButtonOk");
        Shot("too-short");
        Assert.True(Sees("a few more words"));
        Type(" aaaaaaaaaaaaaaaaaaaaaaaaa");
        Tap("ButtonOk");
        Shot("too-long");
        Assert.True(Sees("spaces between the words"));
        Type(".example@example.org");
        Tap("ButtonOk");
        Until("has arrived");
        Assert.Equal("BugReport\nNo sound aaaaaaaaaaaaaaaaaaaaaaaaa.example@example.org", Received[^1].Fields["text"].AsText());
    }

    [Theory]
    [InlineData("""{"error_message":"odd"}""", true)]
    [InlineData("""{"error_code":-2,"error_message":"odd"}""", true)]
    [InlineData("""{"error_code":-1}""", true)]
    [InlineData("""{"error_code":-1,"error_message":"refused"}""", false)]
    [InlineData("""{"error_code":1}""", false)]
    [InlineData("<html>", false)]
    public void A_reply_with_a_code_below_1_counts_as_sent(string reply, bool isSent)
    {
        StartOn("home");
        Server.Reply("/api/feedback", _ => reply);
        bool? wasSent = null;
        Handlers.Feedback.Send(new("the ark is upside down"), () => wasSent = true, (_, _) => wasSent = false);
        UntilReally(() => wasSent is not null);
        Assert.Equal(isSent, wasSent);
    }

    [Fact]
    public void A_server_that_never_answers_ends_in_a_message()
    {
        StartOn("home");
        Backend.TimeLimit = 0.3;
        Server.Fail("/api/*", Trouble.Silence);
        Handlers.Feedback.Instance.SendFeedback("the ark is upside down", -1, -1, "", doScreenShot: false);
        Until("couldn’t be sent");
    }

    [Fact]
    public void A_storys_settings_come_back_after_a_cancelled_report_and_close_after_a_sent_one()
    {
        Open(SettingsOf("partner"));
        Settings.SetFlag(Settings.UnlockAllLessons, true);
        OpenTask(20, lesson: 2);
        ((IHasTaskSettings)TaskScreen).SettingsDialog();
        Seconds(1);
        Tap(Button(ButtonTypes.FlagSolid), then: 40);
        Shot("story");
        Key("Escape");
        Seconds(1);
        Assert.Equal((null, true, true), (BugSelectDialog.Instance, Sees(Localization.Translate("Subtitles")), _LessonScene!.IsPaused));
        Tap(Button(ButtonTypes.FlagSolid));
        Seconds(0.5);
        Tap("select_from_list");
        Tap("bug_audio_missing");
        Until("has arrived");
        Seconds(1);
        Assert.False(DialogM.isShown() || _LessonScene!.IsPaused);
    }

    [Fact]
    public void A_volunteer_passes_the_gate_and_gets_an_email_with_the_token()
    {
        StartOn("home");
        var outside = new RecordedOutside();
        PlatformAPIs.Outside = outside;
        var languages = Json.Parse(Assets.Text("texts/languages")!);
        languages["languages"][0]["locales"][0]["need_volunteers"] = "voiceover";
        Localization.UpdateLangugesJson(languages.ToString(), false);
        OpenAt("/1");
        for (int i = 0; i < 3; i++) SolveAndGoOn();
        Seconds(3);
        Shot("volunteers");
        Tap("VolunteersButton", then: 90);
        Shot("volunteers-dialog");
        Tap("I can help");
        Assert.Empty(outside.Requests);
        PassGate();
        Assert.Contains($"{Settings.BackendEmailToken}_gb", Assert.Single(outside.Requests).Text);
    }

    [Theory]
    [InlineData("partner", """{"lessonRating_Overall":0.6}""")]
    [InlineData("main", """{"lessonRating_Graphics":0.6}""")]
    [InlineData("main", """{"lessonRating_Overall":0.6}""", "")]
    public void A_low_rating_is_stored_and_sent_and_so_is_the_comment_that_it_invites(string edition, string ratingJson, string? aspects = null)
    {
        StartOn("home", edition);
        if (aspects is not null) Features.strings["lessonRatings"] = aspects;
        OpenAt("/1");
        for (int i = 0; i < 3; i++) SolveAndGoOn();
        Seconds(3);
        Shot(edition + "-result");
        Tap("RateButton", then: 60);
        Tap(Scene.All.Select(o => o.Get<Rating>()).OfType<Rating>().MaxBy(row => row.Object.Position.Y)!.Object);
        Shot(edition + "-rating");
        Tap(Button(ButtonTypes.CheckMark));
        Until(() => Received.Count == 1 && Lines.Any(line => line.Text.Contains("Feedback sent!")));
        Seconds(1.5);
        Shot(edition + "-comment");
        Assert.False(Sees("has arrived"));
        Type("boring");
        Tap("ButtonOk");
        Until(() => Received.Count == 2);

        Assert.All(Received, report => Assert.Equal(ratingJson, report.Fields["ratingJson"].AsText()));
        Assert.Equal("Lesson #1 feedback:\nboring", Received[1].Fields["text"].AsText());
        var stored = LessonResult.ReadStored(Played)!;
        Assert.Equal(("boring", 1), (stored.feedback, stored.ratingAskedCount));
        Assert.Contains(new LessonResult.LessonRating(LessonResult.Ratings.Overall, 0.6f), stored.lessonRating);
    }

    [Theory]
    [InlineData("it is bad", null)]
    [InlineData("too bad", "ReportIsTooShort")]
    [InlineData("   bad     ", "ReportIsTooShort")]
    [InlineData("aaaaaaaaaaaa", "ReportIsTooShort")]
    [InlineData("a aaaaaaaaaaaaaaaaaaaa", "ReportNeedsSpaces")]
    [InlineData("see lessons/noahs-ark/en-gb.json", null)]
    public void Drumming_on_the_keys_is_not_sent(string text, string? missing) => Assert.Equal(missing, ReportDialog.WhatIsMissing(text));
}
