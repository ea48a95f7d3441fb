/*
 * Builds a panel of star rows with three buttons below, hung from its upper edge, with y falling
 * from 0 as parts are added. Its height is known only at the end, so Begin gets a provisional one
 * that is replaced before Enter brings the panel in from above.
 */
namespace Quendrix;

// Rows of stars under their titles, and what to do with them: close (0), write to us (1), send (2).
public partial class DialogM
{
    const float RatingButton = 64;

    /// <summary>Shows a dialog with the given rows of rating stars. A single row needs no title.</summary>
    /// <returns>False when another dialog is up.</returns>
    public static bool CreateRating(SceneObject? parentTrf, Rating[] ratings, string[] ratingTitles, string title = "",
        bool hideFeedbackBtn = false, float customZpos = 0)
    {
        if (isShown()) return false;
        float width = 0.8f * DialogParts.ScreenBreadth;
        var dialog = Begin(Type.Rating, "Ratings", parentTrf, "panelBorder", new(width, 0.65f * ScreenHeight), TaskUtils.Anchor.UpperCenter);
        float y = -3 * padding;
        if (title != "")
            y -= DialogParts.AddText(dialog.Object, "Title", title, new(width - 4 * padding, 0.2f * ScreenHeight), 40, TextAlignment.UpperCenter, y)
                .Height() + 2.5f * padding;
        for (int i = 0; i < ratingTitles.Length; i++)
        {
            // The titles decide the number of rows: a title without a rating stands alone, and
            // ratings beyond the last title are not shown.
            var row = i < ratings.Length ? ratings[i] : null;
            if (ratingTitles.Length > 1)
                y -= DialogParts.AddText(dialog.Object, "RatingTitle_" + i, ratingTitles[i],
                    new(row ? row.size.X : width - 4 * padding, 3 * padding), 25, TextAlignment.UpperLeft, y).Height() + padding / 2;
            if (!row) continue;
            // The row now belongs to the dialog and goes when that is destroyed.
            row.Object.SetParent(dialog.Object, keepWorld: false);
            row.Object.LocalPosition = new(0, y - row.size.Y / 2, -1);
            y -= row.size.Y + 1.5f * padding;
        }
        y -= padding + RatingButton / 2;
        (ButtonTypes Type, ButtonColors Color)[] choices = [(ButtonTypes.Close, ButtonColors.Red),
            (ButtonTypes.Feedback, ButtonColors.Yellow), (ButtonTypes.CheckMark, ButtonColors.Blue)];
        // With the middle button hidden, the outer two move closer together.
        float step = padding + RatingButton + (hideFeedbackBtn ? 0 : 1.8f * padding);
        dialog.buttons =
            [.. choices.Select((choice, i) =>
                AddButton(dialog.Object, new((i - 1) * step, y, -1), choice.Type, new(RatingButton, RatingButton), choice.Color, i))];
        if (hideFeedbackBtn)
        {
            // Hidden but not removed, so that the check mark keeps index 2 in buttons.
            dialog.buttons[1].Enabled = false;
            dialog.buttons[1].Object.LocalScale = nearZeroVector;
        }
        // Here y is the centre of the buttons, so half a button and the lower margin are added to
        // the depth reached.
        float height = RatingButton / 2 + 2.5f * padding - y;
        dialog.panel.Size = new(width, height);
        dialog.Object.Get<BoxCollider>()!.Enabled = false;
        dialog.exit = new(0, 1.5f * ScreenHeight);
        // Half the height above the middle centres a panel that hangs from its upper edge. A
        // customZpos of 0 means the usual depth.
        dialog.Enter(dialog.exit, customZpos == 0 ? dialogPosZ : customZpos, height / 2, 0.3f, OtherShade, OtherShadeSeconds);
        return true;
    }
}
