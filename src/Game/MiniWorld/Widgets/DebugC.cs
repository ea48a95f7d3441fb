namespace Quendrix.Brivo2d;

/// <summary>Lines for developers over the picture of the topmost camera. It lives until the app ends.</summary>
public class DebugC : Behaviour
{
    const float FontSize = 0.04f * Screen.Height, RowHeight = 1.6f * FontSize, NearCamera = 0.5f;

    static DebugC? instance;

    Label label = null!;
    SceneObject page = null!, tools = null!;
    bool withTools;

    public static DebugC Instance => instance ? instance : new SceneObject("logConsoleObj").Add<DebugC>();
    public static bool IsInstance => instance;

    public string Text => label.Text;
    /// <summary>Hides the log until the next line.</summary>
    public bool Hide { get; set; }
    /// <summary>Hides the log until the app starts again.</summary>
    public bool HideOnSession { get; set; }

    protected override void OnCreate()
    {
        if (instance)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        page = new SceneObject("Page", Object);
        label = AddLabel(page, "", Vec3.Zero);
        (label.Color, label.Shadow, label.ShadowOffset) = (Color.FromBytes(255, 235, 4), Color.Black, new(0.05f, -0.05f));

        tools = new SceneObject("Tools", page);
        var box = Sprite.Create("Box", tools, Assets.Picture("Textures/primitiv_9s_white"));
        (box.Anchor, box.Size, box.Borders, box.Color) =
            (Anchor.UpperLeft, new(2 * Screen.Height, Screen.Height), Borders.All(0.4f), new(0, 0, 0, 0.6f));
        box.Object.LocalPosition = new(0, 0, 0.1f);
        (string Name, Action Act)[] buttons = [("HIDE", () => Hide = true), ("HIDE_Ex", () => HideOnSession = true), ("CLEAR", Clear)];
        foreach (var (i, (name, act)) in buttons.Index())
        {
            var button = AddLabel(tools, name, new(i * 4.5f * FontSize, 0));
            button.Object.Add(new BoxCollider { Size = new(4 * FontSize, RowHeight, 0), Center = new(2 * FontSize, -RowHeight / 2) });
            button.Object.Add<ClickHelper>().SubscribeOnClick(act);
        }
    }

    static Label AddLabel(SceneObject parent, string text, Vec3 place)
    {
        var made = new SceneObject(text == "" ? "Log" : text, parent) { LocalPosition = place }.Add<Label>();
        (made.Text, made.FontSize, made.Alignment, made.Pivot) = (text, FontSize, TextAlignment.UpperLeft, new(0, 1));
        return made;
    }

    /// <summary>Empties the log. Without a colour it keeps its own.</summary>
    public void InitLog(Color color = default)
    {
        label.Text = "";
        if (color != Color.Clear) label.Color = color;
    }

    /// <param name="isBgd">With a dark ground and buttons.</param>
    public void AddLog(string text, bool isBgd = false) => (label.Text, Hide, withTools) = (label.Text + text + "\n", false, isBgd);

    public void Clear()
    {
        Hide = true;
        InitLog();
    }

    protected override void OnLateFrame()
    {
        (page.Active, tools.Active) = (!Hide && !HideOnSession && Camera.All.Count > 0, withTools);
        if (!page.Active) return;
        var camera = Camera.All[^1];
        page.Position = camera.ToWorld(new(0, Screen.Height - QuendrixController.unsafeAreaTopHeight), camera.Object.Position.Z + NearCamera);
        page.LocalScale = new(camera.UnitsPerPixel, camera.UnitsPerPixel, 1);
        label.Container = new(Screen.Width, 0);
        label.Object.LocalPosition = new(0, withTools ? -RowHeight : 0);
    }
}
