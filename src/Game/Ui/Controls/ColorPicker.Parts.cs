using System.Runtime.CompilerServices;

namespace Quendrix;

public partial class ColorPicker
{
    const float WheelRadius = 150, LineWidth = 320, LineHeight = 36, MarkSize = 44, SampleSize = 60, ButtonSize = 72;

    static readonly Vec2 size = new(440, 660);

    static Texture? wheelPicture;

    Sprite overlay = null!, wheel = null!, wheelMark = null!, line = null!, lineMark = null!;
    ButtonS okButton = null!, closeButton = null!;
    readonly List<(Sprite Sprite, ButtonS? Button)> samples = [];

    void Build(SceneObject parent)
    {
        overlay = Sprite.Create("PickerOverlay", parent, Texture.Solid(Color.White));
        overlay.Size = new(ScreenWidth, ScreenHeightUnSafe);
        overlay.Color = new(0, 0, 0, 0);
        overlay.Object.Position = new(0, 0, zPos + 1);
        overlay.Object.Add<BoxCollider>().Size = new(overlay.Size.X, overlay.Size.Y, 0);

        var ground = UiSprites.CreateRounded("Panel", Object, "panelBorder", size, Color.White, corner: 40);
        ground.Object.Add<BoxCollider>().Size = new(size.X, size.Y, 0);

        wheel = AddPicture("ColorWheel", wheelPicture ??= DrawWheel(), new(0, 120, -1), new(2 * WheelRadius, 2 * WheelRadius));
        wheel.Object.Add<SphereCollider>().Radius = WheelRadius;
        wheelMark = AddMark("WheelPicker", wheel);
        line = AddPicture("GradientLine", Assets.Picture("Textures/gradientLine"), new(0, -80, -1), new(LineWidth, LineHeight));
        line.Object.Add<BoxCollider>().Size = new(LineWidth + MarkSize, MarkSize, 1);
        lineMark = AddMark("GradientPicker", line);

        for (var i = 0; i < 5; i++)
        {
            var sample = UiSprites.CreateRounded("Sample" + (i + 1), Object, "button2", new(SampleSize, SampleSize), Color.White);
            sample.Object.LocalPosition = new((i - 2) * 1.2f * SampleSize, -160, -1);
            // The first shows the colour itself.
            ButtonS? button = null;
            if (i > 0)
            {
                sample.Object.Add<BoxCollider>().Size = new(SampleSize, SampleSize, 1);
                button = sample.Object.Add<ButtonS>();
            }
            samples.Add((sample, button));
        }

        okButton = AddButton("okBtn", ButtonTypes.CheckMark, ButtonColors.Green, new(0, 70 - size.Y / 2, -2), ButtonSize);
        closeButton = AddButton("closeBtn", ButtonTypes.Close, ButtonColors.Red, new(size.X / 2 - 22, size.Y / 2 - 22, -2), 52);
        ShowColor();
    }

    Sprite AddPicture(string name, Picture? picture, Vec3 place, Vec2 size)
    {
        var sprite = Sprite.Create(name, Object, picture);
        sprite.Size = size;
        sprite.Object.LocalPosition = place;
        return sprite;
    }

    /// <summary>A ring around the colour itself.</summary>
    static Sprite AddMark(string name, Sprite on)
    {
        var ring = Sprite.Create(name, on.Object, Assets.Picture("Textures/pickerRing"));
        ring.Size = new(MarkSize, MarkSize);
        var color = Sprite.Create("Color", ring.Object, UiSprites.Icons, "circleR40");
        color.Size = ring.Size * 0.62f;
        color.Object.LocalPosition = new(0, 0, 0.1f);
        return color;
    }

    /// <summary>Adds a button that pops up once the panel is in place.</summary>
    ButtonS_UI AddButton(string name, ButtonTypes type, ButtonColors color, Vec3 place, float size)
    {
        var button = ButtonS_UI.CreateButtonS(Object, place, type, new Vec2(size, size), color);
        button.Object.Name = name;
        button.Object.LocalScale = nearZeroVector;
        return button;
    }

    void ShowColor()
    {
        var color = SelectedColor;
        wheelMark.Color = lineMark.Color = color;
        wheel.Color = ColorUtils.FromHsv(0, 0, value);
        line.Color = ColorUtils.FromHsv(hue, sature, 1);

        var (sin, cos) = MathF.SinCos(hue * MathF.Tau);
        wheelMark.Object.Parent!.LocalPosition = new(WheelRadius * sature * sin, WheelRadius * sature * cos, -1);
        lineMark.Object.Parent!.LocalPosition = new(LineWidth * (0.5f - value), 0, -1);

        // Neighbours to both sides, each pair a step further round the wheel.
        for (var i = 0; i < samples.Count; i++)
        {
            var step = (i + 1) / 2 * (i % 2 == 0 ? -1 : 1);
            samples[i].Sprite.Color = i == 0 ? color : ColorUtils.FromHsv(
                (hue + 0.07f * step + 1) % 1, Math.Clamp(sature - 0.05f * step, 0, 1), Math.Clamp(value - 0.01f * step, 0, 1));
        }
    }

    /// <summary>All colours in full light: red at the top, white in the middle. As a drawing it would take a tenth of a second to read.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Texture DrawWheel()
    {
        const int side = (int)(2 * WheelRadius);
        var argb = new byte[4 * side * side];
        for (int i = 0; i < side * side; i++)
        {
            float x = i % side + 0.5f - WheelRadius, y = i / side + 0.5f - WheelRadius, away = MathF.Sqrt(x * x + y * y);
            float turn = MathF.Atan2(x, y) / MathF.Tau * 6 + 6, strength = Math.Min(away / WheelRadius, 1);
            argb[4 * i] = (byte)(255 * Math.Clamp(WheelRadius - away + 0.5f, 0, 1));
            // Red, green and blue are each a third of the way from the next.
            for (int channel = 0; channel < 3; channel++)
            {
                float from = (5 - 2 * channel + turn) % 6;
                argb[4 * i + 1 + channel] = (byte)(255 * (1 - strength * Math.Clamp(Math.Min(from, 4 - from), 0, 1)) + 0.5f);
            }
        }
        return new(side, side, argb);
    }
}
