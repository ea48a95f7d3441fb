namespace Quendrix.TaskScripts.Common;

/// <summary>The picture of a tool, in two layers: its body in its own colours, and the part that is dipped in paint.</summary>
sealed class ToolIcon : Behaviour
{
    Sprite body = null!, paint = null!;

    public static void Create(SceneObject button)
    {
        var icon = new SceneObject("icon", button) { LocalPosition = new(0, 0, -0.5f) }.Add<ToolIcon>();
        icon.paint = icon.Object.Add<Sprite>();
        icon.paint.Collection = DrawPanelTemplate.Art;
        icon.body = Sprite.Create("body", icon.Object, DrawPanelTemplate.Art, "dots");
        icon.body.Object.LocalPosition = new(0, 0, 0.1f);
        icon.body.Size = icon.paint.Size = new(62, 62);
    }

    /// <summary>A tool without a part for paint ignores the colour.</summary>
    public void Show(string name, Color color, bool isMagic = false)
    {
        body.Enabled = body.Has(name + "Body");
        if (body.Enabled) body.SpriteName = name + "Body";
        paint.SpriteName = isMagic && body.Enabled ? name + "Magic" : name;
        paint.Color = isMagic || !body.Enabled ? Color.White : color;
    }

    public void Dim() => body.Alpha = paint.Alpha = 0.3f;
}
