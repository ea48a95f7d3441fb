/*
 * Runs one badge's announcement as a single timed sequence: in, a pause, out, then the panel is
 * destroyed and the caller's callback runs. Show builds the panel and the sequence, while Leave,
 * reached by a tap or from AchievementsHandler, only cuts the pause short. The handler pays the
 * badge's stars in that callback, so they come once the popup has gone.
 */
namespace Quendrix;

/// <summary>Slides down from the upper edge to announce a new badge. A tap sends it away.</summary>
public sealed class AchievementPopup : QuendrixController
{
    const float Height = 132, BadgeSize = 108, InSeconds = 0.3f, ShownSeconds = 3, OutSeconds = 0.25f;

    TweenSequence moves = null!;
    bool isLeaving;

    public static AchievementPopup Show(SceneObject parent, Achievement achievement, Action onGone)
    {
        var size = new Vec2(0.8f * DialogParts.ScreenBreadth, Height);
        var o = TaskUtils.CreateCustomPanel(parent, new(0, ScreenHeightUnSafe / 2 + Height, messagePosZ), size, "panelBorder").Object;
        o.Name = "AchievementPopup";
        ClickProtection2d.Set2DProtection(o, size);
        var popup = o.Add<AchievementPopup>();
        popup.Build(achievement, size.X);
        // The last move reads the panel's height here, while it still waits above the screen, so
        // the way out ends where the way in began.
        popup.moves = new TweenSequence()
            .Append(o.MoveLocallyTo(Axis.Y, ScreenHeight / 2 - Height / 2 - padding, InSeconds).Ease(Ease.OutSine))
            .Wait(ShownSeconds)
            .Call(() => popup.isLeaving = true)
            .Append(o.MoveLocallyTo(Axis.Y, o.LocalPosition.Y, OutSeconds));
        popup.moves.Then(() =>
        {
            o.Destroy();
            onGone();
        });
        soundControl?.PlayNewAudioOnce(soundControl.newRecord);
        return popup;
    }

    void Build(Achievement achievement, float width)
    {
        var badge = AchievementViews.CreateBadge(Object, achievement, BadgeSize, new((BadgeSize - width) / 2 + padding, 2, -1));
        badge.PunchScale(new(0.25f, 0.25f, 0), 0.8f, swingsPerSecond: 3).Delay(InSeconds);
        // The text starts one padding right of the badge and ends two paddings before the panel's
        // right edge.
        float room = width - BadgeSize - 4 * padding, x = BadgeSize / 2;
        UTextCreate.CreateFitted(Object, "Caption", Localization.Translate("achevements_unlocked"), new(room, 32), new(x, 26, -1), 24);
        UTextCreate.CreateFitted(Object, "Title", achievement.Title, new(room, 52), new(x, -14, -1), 36,
            ColorUtils.quendrixColors[QuendrixColors.Red], FontStyle.Bold);
    }

    protected override void OnMouseDownS() => Leave();

    public void Leave()
    {
        // Jumps to 3.3 seconds, where the way out begins. The handler may call this in every
        // frame, and without the flag each call would start the way out again.
        if (!isLeaving) moves.JumpTo(InSeconds + ShownSeconds);
        isLeaving = true;
    }
}
