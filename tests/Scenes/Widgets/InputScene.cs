/*
 * Shows four input fields that share one set of rules. Show creates each field with its own flags
 * and hands it to Form, which gives it a number, a look and a rule for selection. Form then
 * updates the fields in each frame. Selecting one field unselects the others, so only one is being
 * written in.
 */
using static Quendrix.QuendrixController;
using Flag = Quendrix.QenInputText.Flag;

namespace Quendrix.Scenes;

/// <summary>Fields to write in: a line, a password, several lines that scroll, and a pencil. Tap one and type.</summary>
public sealed class InputScene : UiScene
{
    protected override void Show(SceneObject root)
    {
        var fields = new SceneObject("form", root).Add<Form>();
        // Keeps two paddings free at each side and stops at 620 on wide screens.
        float width = Math.Min(ScreenWidth - 4 * padding, 620);
        Caption(root, "A line, with a ground that shows who is being written in", new(0, 440));
        fields.Add(QenInputText.CreateNewObj("name", root, new(width, 55), new(0, 415, 0), TextAlignment.MiddleLeft, false, 30, Flag.OutsideTap));
        Caption(root, "A password", new(0, 330));
        fields.Add(QenInputText.CreateNewObj("password", root, new(width, 55), new(0, 305, 0), TextAlignment.MiddleLeft,
            false, 30, Flag.OutsideTap | Flag.Password));
        Caption(root, "Several lines", new(0, 220));
        var lines = QenInputText.CreateNewObj("lines", root, new(width, 170), new(0, 195, -10), TextAlignment.UpperLeft,
            false, 26, Flag.Multiline | Flag.OutsideTap);
        // Adds Insert to the flags given at creation; a plain assignment would drop Multiline and
        // OutsideTap.
        lines.Flags |= Flag.Insert;
        fields.Add(lines);
        Caption(root, "With a pencil", new(0, -10));
        // The only field created with true before its font size, and the only one without
        // OutsideTap, so a tap elsewhere isn't asked for here.
        var pen = QenInputText.CreateNewObj("letter", root, new(width, 240), new(0, -35, -20), TextAlignment.UpperLeft, true, 40, Flag.Multiline);
        pen.SetCursorIdlePos(Vec3.Zero);
        fields.Add(pen);
        ButtonS_UI.CreateButtonS(root, new(0, -380, 0), ButtonTypes.CheckMark, new Vec2(240, 64), ButtonColors.Green, "Done");
    }

    sealed class Form : Behaviour
    {
        readonly List<QenInputText> fields = [];

        public void Add(QenInputText field)
        {
            // Taken before the field is added, so the numbers run 0, 1, 2, 3 and match the places
            // in the list. They must differ, because the selection below tells fields apart by
            // them.
            field.Id = fields.Count;
            field.selectEffect = true;
            field.DummyText = "Write here";
            field.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], Color.White, Color.Parse("FFF3DF"));
            // The handler holds the list and not a copy, so it also reaches fields added later.
            // When field 1 is selected, 0, 2 and 3 are unselected and 1 is passed over.
            field.SubscribeOnSelect(id =>
            {
                foreach (var other in fields)
                    if (other.Id != id) other.UnSelect();
            });
            fields.Add(field);
        }

        protected override void OnFrame()
        {
            foreach (var field in fields) field.UpdateInputText();
        }
    }
}
