using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The title of a lesson's first or last screen, on a plate that keeps it readable over any picture.</summary>
static class TitlePlate
{
    const float Depth = -300, Margin = 14, WidestPlate = 800;

    /// <summary>The pictures of wide screens have their figures higher up: the plate is one low line there, just below the score bar.</summary>
    static bool IsWide => ScreenWidth > ScreenHeight;

    /// <summary>Uses the colours that the lesson chose. Returns the lower edge of the plate.</summary>
    public static float Create(SceneObject parent, Lesson lesson, string title, string subtitle)
    {
        // The score bar comes and goes above it.
        float top = IsWide ? ScreenHeight / 2 - 3.5f * padding : ScreenHeight * (0.45f - AppConfig.lessonScreenTitleShiftYpc / 200);
        if (title == "") return top;
        bool isDark = lesson.textStyle == Lesson.InfoStyle.Dark;
        var ink = isDark ? ColorUtils.Ink : Color.White;

        var area = new SceneObject("TitleArea", parent);
        var text = AddTexts(area, title, ColorOr(lesson.titleColorHex, ink), subtitle, ColorOr(lesson.subtitleColorHex, ink));
        var size = text + (IsWide ? new Vec2(4 * Margin, Margin) : new(4 * Margin, 2 * Margin));
        var ground = isDark ? ColorUtils.CreamLight.WithAlpha(0.92f) : ColorUtils.Ink.WithAlpha(0.75f);
        UiSprites.CreateRounded("plate", area, "circleR40", size, ground, corner: 32);
        area.LocalPosition = new(0, top - size.Y / 2, Depth);
        area.LocalScale = new(0.8f, 0.8f, 1);
        area.ScaleTo(Vec2.One, 0.45f).Ease(Ease.OutBack);
        return top - size.Y;
    }

    /// <summary>Returns the size of both texts together.</summary>
    static Vec2 AddTexts(SceneObject area, string title, Color titleColor, string subtitle, Color subtitleColor)
    {
        float room = Math.Min(ScreenWidth * AppConfig.lessonScreenTitleWidthPc / 100, ScreenWidth - 7 * padding) - 4 * Margin;
        if (IsWide)
        {
            var left = AddLine(area, "Title", title, new(room / 2, 54), 44, titleColor);
            if (subtitle == "") return new(left.renderedWidth, left.renderedHeight);
            var right = AddLine(area, "Subtitle", subtitle, new(room / 2 - 2 * Margin, 54), 28, subtitleColor);
            float gap = 2 * Margin, whole = left.renderedWidth + gap + right.renderedWidth;
            left.gameObj.LocalPosition = new((left.renderedWidth - whole) / 2, 0, -1);
            right.gameObj.LocalPosition = new((whole - right.renderedWidth) / 2, 0, -1);
            return new(whole, Math.Max(left.renderedHeight, right.renderedHeight));
        }

        float width = Math.Min(room, WidestPlate - 4 * Margin);
        var upper = AddLine(area, "Title", title, new(width, title.Length > 22 ? 110 : 66), 54, titleColor);
        var lower = subtitle == "" ? null : AddLine(area, "Subtitle", subtitle, new(width, subtitle.Length > 34 ? 64 : 36), 28, subtitleColor);
        float lowerHeight = lower?.renderedHeight ?? 0;
        upper.gameObj.LocalPosition = new(0, lowerHeight / 2, -1);
        lower?.gameObj.LocalPosition = new(0, -upper.renderedHeight / 2, -1);
        return new(Math.Min(width, Math.Max(upper.renderedWidth, lower?.renderedWidth ?? 0)), upper.renderedHeight + lowerHeight);
    }

    static Color ColorOr(string hex, Color usual) => hex == "" ? usual : ColorUtils.HexToColor(hex);

    static IQenText AddLine(SceneObject area, string name, string text, Vec2 box, float fontSize, Color color) =>
        UTextCreate.CreateFitted(area, name, text, box, Vec3.Zero, fontSize, color, FontStyle.Bold, 16);
}
