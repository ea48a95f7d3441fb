/*
 * Places a heart button that opens the rating dialog and, when volunteers are needed, a second
 * button beside it, in one row above the navigation bar. AsksForRating decides for both, and
 * RatingRowHeight turns the same answer into the room that the markers, bonus cards and last page
 * leave free. The markers are placed before AddRatingButton runs, so the answer must not change in
 * between.
 */
using Quendrix.Utils;

namespace Quendrix;

/// <summary>The buttons below the markers: to rate the lesson, and to volunteer for a language that needs help.</summary>
public sealed partial class DisplayLessonScreen
{
    const float RatedFromProgress = 75, RateButtonHeight = 70;

    /// <summary>
    /// Where rating is asked only once, the result screen needs a result with a count of 0.
    /// Otherwise progress must exceed 75, so exactly 75 shows no row.
    /// </summary>
    bool AsksForRating => Backend.HasServer && !Features.HasFlag("disableRateLesson") && (_isResultScreen && AppConfig.askRatingOnlyOnce
        ? LessonResult.currentLessonResult is { ratingAskedCount: 0 }
        : LessonResult.GetProgress(lesson.number) > RatedFromProgress);

    /// <summary>The height that the buttons take from the markers.</summary>
    float RatingRowHeight => AsksForRating ? RateButtonHeight + padding : 0;

    void AddRatingButton()
    {
        if (!AsksForRating) return;
        bool isWide = _isResultScreen && AppConfig.IsPartner;
        var size = new Vec2(isWide ? Volunteers.AreNeeded ? 240 : 310 : RateButtonHeight, RateButtonHeight);
        // The pair is centred with one padding between. At width 600, padding 10 and a 70 wide
        // heart, the volunteers' button is 300 wide and spans -190 to 110, the heart 120 to 190.
        float beside = Volunteers.AreNeeded ? Math.Min(ScreenWidth / 2, ScreenWidth - size.X - 5 * padding) : 0;
        float shift = Volunteers.AreNeeded ? padding / 2 : 0, y = NaviBarTopYPos + padding + size.Y / 2;

        var rateButton = ButtonS_UI.CreateButtonS(Object, new(beside / 2 + shift, y, CardZ), ButtonTypes.Heart, size, ButtonColors.Yellow,
            isWide ? Localization.Translate("RateLessonButton") : "", fontMaxSize: 28).Named("RateButton", () => LessonRatingDialog.Open(lesson));
        PopUp(rateButton, delay: 0.3f);
        if (Features.HasFlag("shakeRateButton") && LessonResult.currentLessonResult is { ratingAskedCount: 0 } && rateButton.IconSprite is { } heart)
        {
            heart.Object.ShakeRotation(new(0, 0, 30), 1.8f, 5, 60).Repeat(Loop.ThereAndBack);
            heart.Object.ScaleTo(0.8f * heart.Object.LocalScale.X, 0.3f).Repeat(Loop.ThereAndBack);
        }
        if (Volunteers.AreNeeded)
            PopUp(ButtonS_UI.CreateButtonS(Object, new(-size.X / 2 - shift, y, CardZ), ButtonTypes.Voiceover, size.WithX(beside), ButtonColors.Red,
                Volunteers.Caption, fontMaxSize: 28).Named("VolunteersButton", Volunteers.Explain), delay: 0.7f);

        static void PopUp(ButtonS_UI button, float delay)
        {
            (button.Enabled, button.Object.LocalScale) = (false, nearZeroVector);
            // Taps count only once the button has its full size.
            button.Object.ScaleTo(1, 0.4f).Delay(delay).Ease(Ease.OutBounce).Then(() => button.Enabled = true);
        }
    }
}
