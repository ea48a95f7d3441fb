namespace Quendrix;

/// <summary>Rows below each other that tell which of them was tapped.</summary>
public class ListS_UI : QuendrixController
{
    [Flags]
    public enum Flag { None = 0, ShowIcons = 1, TextCenterAlign = 16 }

    float width;
    Action<string>? onItemClick, onItemDoubleClick;

    public Flag Flags { get; set; }
    public List<ListItem> List { get; set; } = [];
    public int Count => List.Count;

    /// <summary>The height of all rows including their gaps.</summary>
    public float ContentHeight { get; private set; }

    public static ListS_UI CreateListS(float width, Action<string> onItemClick, Action<string>? onItemDoubleClick = null) =>
        CreateListS(new(width, 0), Flag.ShowIcons, onItemClick, onItemDoubleClick);

    /// <summary>Creates a list, which the caller positions. Its height follows from the rows.</summary>
    public static ListS_UI CreateListS(Vec2 size, Flag config, Action<string> onItemClick, Action<string>? onItemDoubleClick = null)
    {
        var list = new SceneObject("ListS").Add<ListS_UI>();
        list.width = size.X;
        list.Flags = config;
        list.onItemClick = onItemClick;
        list.onItemDoubleClick = onItemDoubleClick;
        return list;
    }

    public ListItem AddItem(string id, string name, Picture? iconTexture = null, DateTime lastUpdate = default)
    {
        var item = new ListItem(id, name, width, Flags, iconTexture, lastUpdate, onItemClick, onItemDoubleClick);
        item.Obj.SetParent(Object, keepWorld: false);
        item.Obj.LocalPosition = new(0, -item.Size.Y / 2 - ContentHeight, -0.1f);
        ContentHeight += item.Size.Y + padding / 2;
        List.Add(item);
        return item;
    }

    public void Clear()
    {
        foreach (var item in List) item.Obj.Destroy();
        List.Clear();
        ContentHeight = 0;
    }
}
