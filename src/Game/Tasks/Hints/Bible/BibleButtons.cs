/*
 * Makes the panel's round buttons with a touch area larger than the picture. It hides them by
 * scale, not by switching them off, so Show can grow them back with a tween.
 */
using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>The small round buttons in the corners of the <see cref="BibleHintPanel"/>.</summary>
static class BibleButtons
{
    public const float Size = 46, Pitch = 56, MoveSeconds = 0.3f;

    /// <summary>The distance from the panel's edge to a button's middle.</summary>
    public const float Inset = 14;

    public static ButtonS_UI Create(SceneObject parent, string name, Vec3 place, ButtonTypes type, ButtonColors color, Action onClick)
    {
        var button = ButtonS_UI.CreateButtonS(parent, place, type, new Vec2(Size, Size), color);
        button.Object.Name = name;
        button.ScaleDef = 1;
        // The touch area is one pitch wide, so buttons a pitch apart meet without overlapping: 56
        // wide and 1.4 * 46 = 64.4 high.
        button.Object.Get<BoxCollider>()!.Size = new(Pitch, 1.4f * Size, 0);
        ClickProtection2d.Set2DProtection(button.Object, new(Pitch, Pitch));
        button.SubscribeOnButtonClick((string _) => onClick());
        return button;
    }

    public static void Hide(ButtonS button) => button.Object.LocalScale = nearZeroVector;

    public static void Show(ButtonS button, bool isShown) =>
        button.Object.ScaleTo(isShown ? Vec3.One : nearZeroVector, MoveSeconds).Ease(isShown ? Ease.OutBack : Ease.OutQuad);
}
