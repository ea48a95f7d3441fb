using static Quendrix.QuendrixController;

namespace Quendrix;

public static partial class User
{
    public const float NamePanelHeight = 40;

    public static bool DisplayUserName => IsClassUser && !IsCanceled;

    /// <summary>In class mode, adds a plate with the user's name, so that pupils who share a computer see whose turn it is.</summary>
    /// <param name="middle">In the parent.</param>
    public static void AddNamePanel(SceneObject parent, Vec3 middle, float width = 220)
    {
        if (!DisplayUserName) return;
        var colors = ColorUtils.quendrixColors;
        var size = new Vec2(width, NamePanelHeight);
        var plate = UiSprites.CreateRounded("UserNamePanel", parent, "128x128_circle", size,
            colors[IsTeacher ? QuendrixColors.Yellow : QuendrixColors.Brown]);
        plate.Object.LocalPosition = middle;
        var label = UTextCreate.CreateFitted(plate.Object, "UserName", "", size - new Vec2(2 * padding, 8), new(0, 0, -0.1f), 24,
            IsTeacher ? ColorUtils.Ink : Color.White, FontStyle.Bold);
        (label.richText, label.ForceNotCreateTextLink) = (false, true);
        label.text = _userName;
    }
}
