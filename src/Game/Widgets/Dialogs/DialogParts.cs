using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>What all dialogs and messages share.</summary>
static class DialogParts
{
    static bool isPaused;

    /// <summary>The adult gate that was opened last.</summary>
    public static Behaviour? Gate;

    /// <summary>The sharing dialog that was opened last.</summary>
    public static Behaviour? Sharing;

    /// <summary>A dialog that builds its own panel, such as the choice of a problem to report.</summary>
    public static Behaviour? Sheet;

    /// <summary>The screen's width, limited to what keeps a dialog's lines readable.</summary>
    public static float ScreenBreadth => Math.Min(ScreenWidth, 0.8f * ScreenHeight);

    /// <summary>Pauses the lesson until the last dialog has closed.</summary>
    public static void PauseLesson()
    {
        bool wasPaused = isPaused;
        isPaused = DialogM.isShown() || CustomDialog.isInstance || Gate || Sharing || Sheet;
        if (_LessonScene is { } lesson && lesson && (isPaused || wasPaused)) lesson.SetPauseTaskAndNavi(isPaused);
    }

    /// <summary>Adds a text with its top at the given height, shrunk if it doesn't fit.</summary>
    public static IQenText AddText(SceneObject parent, string name, string text, Vec2 room, float fontSize, TextAlignment alignment, float y)
    {
        var label = UTextCreate.CreateUiTextGO(parent, name);
        // Even a text that fits at no size must leave the buttons their place.
        label.verticalOverflow = VerticalWrapMode.Truncate;
        label.NotBoxColliderForAllTextOnTextLink = true;
        label.Init(room, 8, fontSize, ColorUtils.quendrixColors[QuendrixColors.TextDefault], text, alignment, new(0.5f, 1));
        if (alignment == TextAlignment.UpperCenter) label.BreakEvenly();
        label.gameObj.LocalPosition = new(0, y, -1);
        return label;
    }

    /// <summary>Adds a description: a short one large and centred, a longer one as running text.</summary>
    public static IQenText AddProse(SceneObject parent, string name, string text, Vec2 room, float y, int longFrom = 100)
    {
        bool isLong = text.Length > longFrom;
        return AddText(parent, name, text, room, isLong ? 25 : 30, isLong ? TextAlignment.UpperLeft : TextAlignment.UpperCenter, y);
    }

    public static float Height(this IQenText text) => Math.Min(text.preferredHeight, text.TextContainerSize.Y);

    /// <summary>Gives all the buttons' captions the same font size.</summary>
    public static void EvenCaptions(params ReadOnlySpan<ButtonS_UI> buttons)
    {
        float smallest = float.MaxValue;
        foreach (var button in buttons) smallest = Math.Min(smallest, button.ButtonTextObj?.fontSize ?? smallest);
        foreach (var button in buttons) button.ButtonTextObj?.FontSize(smallest, 5);
    }
}
