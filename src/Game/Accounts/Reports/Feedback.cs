using Quendrix.Models;

namespace Quendrix.Handlers;

/// <summary>Sends a text, a rating or a bug report to the makers, and tells the user whether it arrived.</summary>
public sealed class Feedback : Behaviour
{
    /// <summary>A text that holds this word also uploads the log files.</summary>
    public const string BugReport = "BugReport";

    const string feedbackUrl = "/api/feedback", ScreenShotPath = "/BugScreenShot.png";

    /// <param name="LessonId">-1 when it is about no lesson; the same for the task.</param>
    /// <param name="ScreenShot">As PNG.</param>
    public sealed record Request(string Text, int LessonId = -1, int TaskId = -1, string RatingJson = "", byte[]? ScreenShot = null);

    public static Feedback Instance => QuendrixController.mainScript.Object.GetOrAdd<Feedback>();

    /// <param name="onSent">Called only when the server has taken it.</param>
    /// <param name="thanks">False: a message comes only after a failure.</param>
    public void SendFeedback(string feedbackText, int lessonId, int taskId, string ratingJson, bool doScreenShot, Action? onSent = null,
        bool thanks = true) => StartSequence(SendAndTell(new(feedbackText, lessonId, taskId, ratingJson), doScreenShot, onSent, thanks));

    /// <summary>Logs in as needed.</summary>
    public static void Send(Request request, Backend.VoidCallback successCallback, Backend.ErrorCallback errorCallback) => Account.Current.InSession(
        failed => Backend.SendPostRequest(feedbackUrl, FormOf(request), reply =>
        {
            int code = Account.ParseJsonAndReportError(reply, out var json, out string message, "Feedback");
            if (IsTaken(json)) successCallback();
            else failed(code, message);
        }), errorCallback);

    /// <summary>Whatever the server says with a code below 1, it has taken the feedback. Only -1 with a message is a failure.</summary>
    static bool IsTaken(Json reply) => reply.IsObject && reply["error_code"].AsInt() is < 1 and var code
        && (code != -1 || reply["error_message"].AsText() == "");

    static IEnumerator<Wait> SendAndTell(Request request, bool doScreenShot, Action? onSent, bool thanks)
    {
        if (doScreenShot)
        {
            yield return Wait.EndOfFrame;
            // The done panel would cover the lower part of the task.
            var picture = DonePanel.IsOpen ? TransitionScreen.CaptureTask() : Capture.Screen();
            request = request with { ScreenShot = picture.ToFlatPng() };
            picture.Free();
            Storage.WriteBytes(ScreenShotPath, request.ScreenShot);
        }
        QuendrixController.ShowLoadingIndicatorSimple();
        Send(request, () =>
        {
            Dbg.Log("Feedback sent!");
            if (thanks) Tell(Localization.Translate("FeedbackSent"));
            else QuendrixController.HideLoadingIndicatorSimple();
            onSent?.Invoke();
        }, (_, message) =>
        {
            Dbg.LogDevWarning("Some error occurred while sending feeback!", message, "feedback");
            Tell(Localization.Translate("FeedbackNotSent"));
        });
        if (!request.Text.Contains(BugReport)) yield break;
        Dbg.Log("Send logs on BugReport");
        Logs.UploadLogFiles();
    }

    static void Tell(string outcome)
    {
        QuendrixController.HideLoadingIndicatorSimple();
        MessageBox.Show(outcome);
    }

    static WebForm FormOf(Request request)
    {
        var form = Account.Current.SessionForm().Add("feedback_type", request.RatingJson == "" ? "default" : "rating");
        if (request.Text != "") form.Add("text", request.Text);
        if (request.RatingJson != "") form.Add("ratingJson", request.RatingJson);
        if (request.LessonId >= 0) form.Add("lesson_id", ScoreString.Text(request.LessonId));
        if (request.TaskId >= 0) form.Add("task_id", ScoreString.Text(request.TaskId));
        form.Add("userJson", new Json { ["level"] = Settings.LevelOfDifficulty }.ToString())
            .Add("language", Settings.Language).Add("sysLanguage", PlatformAPIs.getLocale())
            // A desktop doesn't tell its volume.
            .Add("outputVolume", "1");
        return request.ScreenShot is { } png ? form.AddFile("screenshot", png, "bug_screenshot", "image/png") : form;
    }
}
