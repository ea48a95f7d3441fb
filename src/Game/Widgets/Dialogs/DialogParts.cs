using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>What all dialogs and messages share.</summary>
static class DialogParts
{
    static bool isPaused;

    /// <summary>The last gate for grown-ups.</summary>
    public static Behaviour? Gate;

    /// <summary>The screen's width, as far as it is good for them: broader lines are hard to read.</summary>
    public static float ScreenBreadth => Math.Min(ScreenWidth, 0.8f * ScreenHeight);

    /// <summary>The lesson waits as long as any dialog is up, and goes on after the last.</summary>
    public static void PauseLesson()
    {
        bool wasPaused = isPaused;
        isPaused = DialogM.isShown() || CustomDialog.isInstance || Gate;
        if (_LessonScene is { } lesson && lesson && (isPaused || wasPaused)) lesson.SetPauseTaskAndNavi(isPaused);
    }

    /// <summary>A text that hangs down from a place; smaller than wanted when it would need more than its room.</summary>
    public static IQenText AddText(SceneObject parent, string name, string text, Vec2 room, float fontSize, TextAlignment alignment, float y)
    {
        var label = UTextCreate.CreateUiTextGO(parent, name);
        // Even a text that fits at no size must leave the buttons their place.
        label.verticalOverflow = VerticalWrapMode.Truncate;
        label.NotBoxColliderForAllTextOnTextLink = true;
        label.Init(room, 8, fontSize, ColorUtils.quendrixColors[QuendrixColors.TextDefault], text, alignment, new(0.5f, 1));
        label.gameObj.LocalPosition = new(0, y, -1);
        return label;
    }

    /// <summary>Short ones are large and centred, longer ones set like the text of a book.</summary>
    public static IQenText AddProse(SceneObject parent, string name, string text, Vec2 room, float y, int longFrom = 100)
    {
        bool isLong = text.Length > longFrom;
        return AddText(parent, name, text, room, isLong ? 25 : 30, isLong ? TextAlignment.UpperLeft : TextAlignment.UpperCenter, y);
    }

    public static float Height(this IQenText text) => Math.Min(text.preferredHeight, text.TextContainerSize.Y);

    /// <summary>Buttons beside each other speak equally loud.</summary>
    public static void EvenCaptions(params ReadOnlySpan<ButtonS_UI> buttons)
    {
        float smallest = float.MaxValue;
        foreach (var button in buttons) smallest = Math.Min(smallest, button.ButtonTextObj?.fontSize ?? smallest);
        foreach (var button in buttons) button.ButtonTextObj?.FontSize(smallest, 5);
    }
}
