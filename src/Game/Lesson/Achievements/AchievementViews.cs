/*
 * Builds the pictures and texts of an achievement from its current state, and keeps nothing
 * itself. CreateBadge serves the popup, the rows and the details alike, so a change there shows in
 * all three. Rows are laid out from their middle, details downwards from the upper edge of the
 * sheet. Whether the badge is unlocked decides the text colour, the star and whether a date
 * appears. A view doesn't follow later progress: it has to be built anew.
 */
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>How an achievement looks: as a badge, as a row of the table, and in its details.</summary>
static class AchievementViews
{
    const float RowBadgeSize = 108, DetailsBadgeSize = 210, StarSize = 26, DateWidth = 130;

    static Color TextColor(Achievement one) => ColorUtils.quendrixColors[one.IsUnlocked ? QuendrixColors.TextDark : QuendrixColors.TextAlternative];

    /// <summary>In colour when it is earned, a ring with the percentage when it is begun, else pale.</summary>
    public static SceneObject CreateBadge(SceneObject parent, Achievement one, float size, Vec3 place)
    {
        // Progress of exactly 0 doesn't count as begun, so such a badge shows its own picture,
        // only pale, while a begun one shows the shared "progress" picture.
        bool isBegun = one is { IsUnlocked: false, Progress: > 0 };
        var icon = TaskUtils.CreateSpriteFromCollection("icon", parent, new(size, size), "AchievementsIcon", isBegun ? "progress" : one.Id);
        icon.Object.LocalPosition = place;
        if (isBegun) AddProgress(icon.Object, one.Progress, size);
        else if (!one.IsUnlocked) (icon.Grey, icon.Alpha) = (0.85f, 0.45f);
        return icon.Object;
    }

    static void AddProgress(SceneObject icon, float progress, float size)
    {
        // The measures of the track in progress.svg, which is 128 wide.
        float unit = size / 128;
        // The fill is a share of the whole ring: progress 25 gives 0.25.
        var ring = MeshVisual.Create("ProgressCircle", icon, Mesh.Ring(54 * unit, 40 * unit));
        ring.Object.LocalPosition = new(0, 0, -0.2f);
        (ring.Color, ring.FillStart, ring.Fill) = (ColorUtils.quendrixColors[QuendrixColors.Blue], 90, progress / 100);
        // The cast cuts the fraction off, so 99.6 reads 99% and a locked badge never claims 100%.
        UTextCreate.CreateFitted(icon, "Progress", $"{(int)progress}%", new(70 * unit, 50 * unit), new(0, 0, -0.3f), 30 * unit,
            style: FontStyle.Bold);
    }

    public static SceneObject CreateRow(SceneObject parent, Achievement one, Vec2 size)
    {
        var ground = Color.Parse(one.IsUnlocked ? "FFE98A" : "FBEFDA");
        var row = UiSprites.CreateRounded("Achievement_" + one.Id, parent, "circleR40", size, ground, corner: 24).Object;
        CreateBadge(row, one, RowBadgeSize, new((RowBadgeSize - size.X) / 2 + padding, 0, -1));
        // With a row 800 wide and a padding of 10, left is 108 + 20 - 400 = -272 and width is 400
        // + 272 - 20 = 652, which leaves two paddings free at the right edge.
        float left = RowBadgeSize + 2 * padding - size.X / 2, width = size.X / 2 - left - 2 * padding;
        AddLeft("AchievementTitle", one.Title, left, 34, width, 30, FontStyle.Bold);
        AddLeft("AchievementDesc", one.Description, left, 0, width, 22);
        AddStar(row, one, new(left + StarSize / 2, -34, -1), StarSize);
        AddLeft("RewardText", $"{one.Reward}", left + StarSize + 6, -35, 80, 24, FontStyle.Bold);
        // The box ends where the title's box ends, and the alignment set here replaces the left
        // one from AddLeft.
        if (one.IsUnlocked) AddLeft("date", DateOf(one), left + width - DateWidth, -35, DateWidth, 18).alignment = TextAlignment.MiddleRight;
        return row;

        IQenText AddLeft(string name, string words, float x, float y, float room, float fontSize, FontStyle style = FontStyle.Normal)
        {
            // A text is placed by its middle, so half the room is added to make x its left edge.
            var text = UTextCreate.CreateFitted(row, name, words, new(room, 1.35f * fontSize + 8), new(x + room / 2, y, -1),
                fontSize, TextColor(one), style);
            text.alignment = TextAlignment.MiddleLeft;
            return text;
        }
    }

    /// <param name="sheet">The middle of the upper edge.</param>
    public static void FillDetails(SceneObject sheet, Achievement one, float width)
    {
        CreateBadge(sheet, one, DetailsBadgeSize, new(0, -145, -1));
        Add("AchievementTitle", one.Title, -285, 42, FontStyle.Bold);
        Add("AchievementDesc", one.Description, -340, 28);
        var reward = Add("RewardText", $"{one.Reward}", -395, 34, FontStyle.Bold);
        reward.gameObj.LocalPosition = reward.gameObj.LocalPosition.WithX(22);
        // The star's place depends on the measured width of the number, which therefore has to
        // exist first. For a number 40 wide, centred at 22, the text spans 2 to 42 and the star
        // -43 to -5, so the pair looks centred on the sheet.
        AddStar(sheet, one, new(-reward.preferredWidth / 2 - 4, -394, -1), 38);
        if (one.IsUnlocked) Add("date", $"{Localization.Translate("achievements_received")} {DateOf(one)}", -450, 24);

        IQenText Add(string name, string words, float y, float fontSize, FontStyle style = FontStyle.Normal) =>
            UTextCreate.CreateFitted(sheet, name, words, new(0.85f * width, 56), new(0, y, -1), fontSize, TextColor(one), style);
    }

    static void AddStar(SceneObject parent, Achievement one, Vec3 place, float size) =>
        TaskUtils.CreateSpriteFromCollection("reward_icon", parent, new(size, size), spriteName: one.IsUnlocked ? "icon-star-gold" : "icon-star-gray")
            .Object.LocalPosition = place;

    /// <summary>This year's dates go without the year.</summary>
    static string DateOf(Achievement one) =>
        one.UnlockDate.ToString(one.UnlockDate.Year == DateTime.Now.Year ? "M" : "d", Localization.currentCultureInfo);
}
