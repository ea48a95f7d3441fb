namespace Quendrix;

/// <summary>A row with a box to tick and a text. All of it can be tapped.</summary>
public class CheckBoxWithLabel : Behaviour
{
    static readonly Color usualGround = new(0, 0, 0, 0.3f);

    Sprite box = null!;
    Action<bool>? toggled;

    public bool IsCkecked { get; private set; }
    public Vec2 Size { get; private set; }
    public SceneObject Transf => Object;

    public static CheckBoxWithLabel CreateObj(string name, SceneObject? parent, Vec2 size, string labelText, Color bgColor = default)
    {
        var row = UiSprites.CreateRounded(name, parent, "128x128_circle", size, bgColor == default ? usualGround : bgColor).Object;
        var checkBox = row.Add<CheckBoxWithLabel>();
        checkBox.Build(size, labelText);
        return checkBox;
    }

    /// <summary>
    /// Adds a row below the given position and moves that position on. The box switches the named setting unless it gets its own
    /// action.
    /// </summary>
    public static CheckBoxWithLabel AddSomeCheckBox(string flag, SceneObject actionsObj, ref Vec3 lpos, Action<bool>? action = null,
        Vec2 cbSize = default, Color bgColor = default, string? labelText = null)
    {
        if (cbSize == Vec2.Zero) cbSize = new(0.75f * QuendrixController.ScreenWidth, 4 * QuendrixController.padding);
        var checkBox = CreateObj(flag + "CheckBox", actionsObj, cbSize, labelText ?? flag, bgColor);
        lpos -= new Vec3(0, 3 * QuendrixController.padding + cbSize.Y / 2, 0);
        checkBox.Object.LocalPosition = lpos;
        if (action is null) checkBox.SubscribeToToggleCheck(OnToggleSomeCheckBox, flag);
        else checkBox.SubscribeToToggleCheck(action);
        if (Settings.HasFlag(flag)) checkBox.Check();
        return checkBox;
    }

    public static void OnToggleSomeCheckBox(bool isCheck, string flag)
    {
        Settings.SetFlag(flag, isCheck);
        if (flag == Settings.NaviDarkTheme) ColorUtils.UpdateColorTheme();
    }

    /// <summary>Sets the only listener.</summary>
    public void SubscribeToToggleCheck(Action<bool> action) => toggled = action;

    public void SubscribeToToggleCheck(Action<bool, string> action, string flag) => toggled = isChecked => action(isChecked, flag);

    public void Check() => Set(true);
    public void Uncheck() => Set(false);
    public void ToggleCheck() => Set(!IsCkecked);

    void Set(bool isChecked)
    {
        IsCkecked = isChecked;
        box.SpriteName = isChecked ? "checkbox-on" : "checkbox-off";
        toggled?.Invoke(isChecked);
    }

    void Build(Vec2 size, string labelText)
    {
        Size = size;
        Object.Add<BoxCollider>().Size = new(size.X, size.Y, 0.1f);
        var button = Object.Add<ButtonS>();
        button.OnClickScaleValue = 1.04f;
        button.SubscribeOnButtonClick((string _) => ToggleCheck());

        var padding = QuendrixController.padding;
        var side = size.Y * (size.Y > 4 * padding ? 0.7f : 0.9f);
        box = Sprite.Create("checkbox", Object, UiSprites.Icons, "checkbox-off");
        box.Size = new(side, side);
        box.Anchor = Anchor.MiddleLeft;
        box.Object.LocalPosition = new(padding - size.X / 2, 0, -1);

        var label = UTextCreate.CreateUiTextGO(Object, "Label");
        label.gameObj.LocalPosition = new(side + 1.5f * padding - size.X / 2, 0, -1);
        label.Init(new(size.X - 2 * padding - side, 0.9f * size.Y), 15, 30, Color.White, labelText, TextAlignment.MiddleLeft, new(0, 0.5f));
    }
}
