/*
 * Lays out a grid with one button for each icon type, then rows that try captions, border widths,
 * states and custom pictures. The grid's places and colours follow from a running count; the lower
 * buttons have fixed places, and their states are set after creation.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Every icon, every colour, and the states of a button.</summary>
public sealed class ButtonsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        const int columns = 9;
        const float step = 58;
        var colors = new[] { ButtonColors.Blue, ButtonColors.Red, ButtonColors.Green, ButtonColors.Yellow };
        var i = 0;
        foreach (var type in Enum.GetValues<ButtonTypes>())
        {
            // These two have no icon of their own to show; skipping them before the count goes up
            // leaves no gap in the grid.
            if (type is ButtonTypes.NoIcon or ButtonTypes.CustomIcon) continue;
            // Columns 0 to 8 spread from x -232 to 232. With i = 12 the column is 3 and the row 1,
            // which gives (-58, 382).
            var place = new Vec3((i % columns - (columns - 1) / 2f) * step, 440 - i / columns * step, 0);
            // The whole number i / columns is the row, so colour changes by row, not by button,
            // and starts over after four rows.
            ButtonS_UI.CreateButtonS(root, place, type, new Vec2(50, 50), colors[i++ / columns % colors.Length]);
        }

        ButtonS_UI.CreateButtonS(root, new(-130, -100, 0), ButtonTypes.Play, new Vec2(240, 64), btnCaption: "Play");
        ButtonS_UI.CreateButtonS(root, new(130, -100, 0), ButtonTypes.NoIcon, new Vec2(240, 64), ButtonColors.Red, "Start");
        ButtonS_UI.CreateButtonS(root, new(-130, -180, 0), ButtonTypes.Settings, new Vec2(240, 64), ButtonColors.Green, "Einstellungen", 4);
        ButtonS_UI.CreateButtonS(root, new(130, -180, 0), ButtonTypes.NoIcon, new Vec2(240, 64), ButtonColors.Yellow, "Zurück zum Anfang", 4);

        var disabled = ButtonS_UI.CreateButtonS(root, new(-130, -260, 0), ButtonTypes.Play, new Vec2(240, 64), btnCaption: "Disabled");
        disabled.EnableButtonUI(false);
        var off = ButtonS_UI.CreateButtonS(root, new(30, -260, 0), ButtonTypes.Music, ButtonColors.Red);
        off.SetButtonOff();
        var widened = ButtonS_UI.CreateButtonS(root, new(160, -260, 0), ButtonTypes.Bible, new Vec2(120, 64), ButtonColors.Blue, "Read", 3);
        // Widened from 120 after creation, so the caption and icon are already there when the
        // width changes.
        widened.ButtonWidth = 170;
        ButtonS_UI.CreateButtonS(root, new(-200, -350, 0), ButtonTypes.Forward, new Vec2(90, 90), ButtonColors.Red, borderWidth: 5).Highlight(true);
        // This button and the next differ, apart from place, only in the custom colour.
        ButtonS_UI.CreateButtonS(root, new(-80, -350, 0), Assets.Picture("Textures/diamond_100"), customBtnColor: Color.White, btnSize: new(90, 90));
        ButtonS_UI.CreateButtonS(root, new(40, -350, 0), Assets.Picture("Textures/diamond_100"), btnSize: new(90, 90));
        // Only the name says "pressed"; no press is made here.
        ButtonS_UI.CreateButtonS(root, new(170, -350, 0), ButtonTypes.Heart, new Vec2(90, 90), ButtonColors.Red).Object.Name = "pressed";
        ButtonS_UI.CreateButtonS(root, new(0, -430, 0), ButtonTypes.NoIcon, new Vec2(480, 50), ButtonColors.Brown,
            "Ein sehr langer Text, der doch noch ganz auf den Knopf passen muss");
    }
}
