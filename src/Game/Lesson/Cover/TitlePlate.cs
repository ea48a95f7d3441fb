using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The title of a lesson's first or last screen, on a plate that keeps it readable over any picture.</summary>
static class TitlePlate
{
    const float Depth = -300, Margin = 14, WidestPlate = 800;

    /// <summary>Uses the colours that the lesson chose. Returns the lower edge of the plate.</summary>
    public static float Create(SceneObject parent, Lesson lesson, string title, string subtitle)
    {
        // The score bar comes and goes above it.
        float top = ScreenHeight * (0.45f - AppConfig.lessonScreenTitleShiftYpc / 200);
        if (title == "") return top;
        bool isDark = lesson.textStyle == Lesson.InfoStyle.Dark;
        var ink = isDark ? ColorUtils.Ink : Color.White;
        float room = Math.Min(ScreenWidth * AppConfig.lessonScreenTitleWidthPc / 100, ScreenWidth - 7 * padding);
        float width = Math.Min(room, WidestPlate) - 4 * Margin;

        var area = new SceneObject("TitleArea", parent);
        var heading = AddLine(area, "Title", title, new(width, title.Length > 22 ? 110 : 66), 54, ColorOr(lesson.titleColorHex, ink));
        var second = subtitle == "" ? null
            : AddLine(area, "Subtitle", subtitle, new(width, subtitle.Length > 34 ? 64 : 36), 28, ColorOr(lesson.subtitleColorHex, ink));
        float secondHeight = second?.renderedHeight ?? 0;
        heading.gameObj.LocalPosition = new(0, secondHeight / 2, -1);
        second?.gameObj.LocalPosition = new(0, -heading.renderedHeight / 2, -1);

        float textWidth = Math.Min(width, Math.Max(heading.renderedWidth, second?.renderedWidth ?? 0));
        var size = new Vec2(textWidth + 4 * Margin, heading.renderedHeight + secondHeight + 2 * Margin);
        var ground = isDark ? ColorUtils.CreamLight.WithAlpha(0.92f) : ColorUtils.Ink.WithAlpha(0.75f);
        UiSprites.CreateRounded("plate", area, "circleR40", size, ground, corner: 32);
        area.LocalPosition = new(0, top - size.Y / 2, Depth);
        area.LocalScale = new(0.8f, 0.8f, 1);
        area.ScaleTo(Vec2.One, 0.45f).Ease(Ease.OutBack);
        return top - size.Y;
    }

    static Color ColorOr(string hex, Color usual) => hex == "" ? usual : ColorUtils.HexToColor(hex);

    static IQenText AddLine(SceneObject area, string name, string text, Vec2 box, float fontSize, Color color) =>
        UTextCreate.CreateFitted(area, name, text, box, Vec3.Zero, fontSize, color, FontStyle.Bold, 16);
}
