namespace Quendrix.Scenes;

/// <summary>The colour picker; the disc behind it takes the colour that was accepted.</summary>
public sealed class ColorPickerScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var disc = Sprite.Create("disc", root, Assets.Picture("Collections/ButtonIconCollection/circleR40"));
        disc.Object.LocalPosition = new(0, -420, 0);
        ColorPicker.SubscribeToColorSelect(() => disc.Color = ColorPicker.SelectedColor);
        disc.Object.Add<BoxCollider>().Size = new(80, 80, 1);
        disc.Object.Add<ButtonS>().SubscribeOnButtonClick((string _) => ColorPicker.Show(root, disc.Object.Position));
    }
}
