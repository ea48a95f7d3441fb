using Quendrix.Handlers;

namespace Quendrix.Utils;

/// <summary>Rates the running lesson with rows of five stars. The rating is stored and sent; a low one invites a written comment.</summary>
public sealed class LessonRatingDialog
{
    const int FeedbackButton = 1, ConfirmButton = 2;

    readonly Lesson lesson;
    readonly string[] aspects = AppConfig.detailedLessonRating && Features.GetString("lessonRatings", "Graphics,Voiceover,Interesting")
        .Split([',', '|', ' '], StringSplitOptions.RemoveEmptyEntries) is [_, ..] named ? named : ["Overall"];
    readonly Rating[] rows;
    bool feedbackBtnWasPressed;

    LessonRatingDialog(Lesson lesson)
    {
        this.lesson = lesson;
        rows = [.. aspects.Select(aspect =>
        {
            var row = Rating.Create(null, new(270, 49), ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Brown]);
            row.RatingValue = LessonResult.GetRating(LessonResult.GetRatingType(aspect)).value;
            return row;
        })];
    }

    public static void Open(Lesson lesson)
    {
        LessonResult.currentLessonResult?.ratingAskedCount += 1;
        if (DialogM.isShown()) return;
        var dialog = new LessonRatingDialog(lesson);
        DialogM.CreateRating(null, dialog.rows, [.. dialog.aspects.Select(aspect => Localization.Translate(aspect))],
            Localization.Translate("RateLesson"), Features.HasFlag("lessonRatingWithoutFeedbackBtn"),
            QuendrixController.inputDialogPosZ + 2 * QuendrixController.padding);
        DialogM.SubscribeToButtonClick(dialog.OnRateDialogBtn);
    }

    void OnRateDialogBtn(int num)
    {
        if (num == FeedbackButton)
        {
            feedbackBtnWasPressed = true;
            ShowFeedbackDialog(ratingJson: "");
            return;
        }
        if (num == ConfirmButton) Confirm();
        DialogM.Destroy();
    }

    void Confirm()
    {
        var rated = new Dictionary<string, float>();
        foreach (var (aspect, row) in aspects.Zip(rows))
        {
            LessonResult.SetRating(LessonResult.GetRatingType(aspect), row.RatingValue);
            if (row.RatingValue > 0) rated["lessonRating_" + aspect] = row.RatingValue;
        }
        LessonResult.SetRating(LessonResult.Ratings.Overall, rated.Values.DefaultIfEmpty().Average());
        LessonResult.SaveTaskResultToLocal();
        if (rated.Count == 0) return;

        var json = new Json();
        foreach (var (key, value) in rated) json[key] = value;
        int lowBelowPercent = Features.GetInt("lowRatingValue", 80);
        bool asksWhy = !feedbackBtnWasPressed && rows.Any(row => MathF.Round(100 * row.RatingValue) < lowBelowPercent);
        // The thanks would cover the question.
        Feedback.Instance.SendFeedback(LessonResult.Feedback, lesson.number, -1, json.ToString(), doScreenShot: false, thanks: !asksWhy);
        Report(rated);
        if (asksWhy) ShowFeedbackDialog(json.ToString());
    }

    void Report(Dictionary<string, float> rated)
    {
        var result = LessonResult.currentLessonResult;
        var properties = new Dictionary<string, object>
        {
            ["lessonID"] = ScoreString.Text(lesson.number),
            ["language"] = lesson.language,
            ["totalTimeOnLesson"] = Main.Fixed(lesson.timeOnLesson, 1),
            ["progress"] = Main.Fixed(result?.progress ?? 0, 0),
            ["lessonScore"] = result?.score ?? 0,
            ["additionalScore"] = result?.additionalScore ?? 0,
        };
        lesson.AddPartnerTo(properties);
        foreach (var (key, value) in rated) properties[key] = value;
        if (Settings.HasFlag("cant_read")) properties["cantReadMode"] = true;
        Main.SendEvent("lessonRatings", properties);
    }

    void ShowFeedbackDialog(string ratingJson)
    {
        if (ReportDialog.Open(Localization.Translate("LessonFeedback"), $"Lesson #{lesson.number} feedback:") is not { } dialog) return;
        (dialog.Text, dialog.ratingJson) = (LessonResult.Feedback, ratingJson);
        dialog.SubscribeToOkButtonClick(() =>
        {
            LessonResult.Feedback = dialog.Text;
            LessonResult.SaveTaskResultToLocal();
        });
    }
}
