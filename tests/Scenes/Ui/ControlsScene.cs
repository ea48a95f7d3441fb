/*
 * Shows toggles in their states, ticked and plain rows, and a list whose taps are reported in a
 * caption above it.
 */
using static Quendrix.QuendrixController;

namespace Quendrix.Scenes;

/// <summary>Switches, rows to tick and a list.</summary>
public sealed class ControlsScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        // The loop uses -180, -70 and 40 and leaves x at 150, where the toggle with its own
        // colours goes.
        var x = -180;
        foreach (var state in (ToggleS.States[])[ToggleS.States.Off, ToggleS.States.Unknown, ToggleS.States.On])
        {
            ToggleS.Create(root, new(x, 430, 0), new(88, 48), state).Object.Name = state + "Toggle";
            x += 110;
        }
        ToggleS.Create(root, new(x, 430, 0), new(65, 36), ToggleS.States.On).DefineColors(Color.Parse("818987"), Color.Parse("539B31"));

        var place = new Vec3(0, 390, 0);
        // The place goes by reference, so each call can move it on for the next; the order of
        // calls matters.
        CheckBoxWithLabel.AddSomeCheckBox("music", root, ref place, labelText: "Music while playing").Check();
        CheckBoxWithLabel.AddSomeCheckBox("voices", root, ref place, labelText: "Read all texts aloud");
        CheckBoxWithLabel.AddSomeCheckBox("long", root, ref place,
            labelText: "Eine Einstellung, deren Name so lang ist, dass er in zwei Zeilen steht");

        var said = Caption(root, "Nobody yet", new(0, 160));
        var list = ListS_UI.CreateListS(460, id => said.text = "Tapped " + id, id => said.text = "Tapped twice " + id);
        // The parent comes first, so that the local position set next counts from the root.
        list.Object.SetParent(root, keepWorld: false);
        list.Object.LocalPosition = new(0, 130, 0);
        list.AddItem("1", "Maria Magdalena");
        list.AddItem("2", "Noah").Highlight = true;
        list.AddItem("3", "Jerusalem", Assets.Picture("Thumbnails/tn_map"));
        // An overlong name and an empty one try the limits of a row.
        list.AddItem("4", "A room with a name that is much too long for one line of this list");
        list.AddItem("5", "");
    }
}
