using System.Globalization;

namespace Quendrix.Models.Tasks;

public partial class Task
{
    public enum AreaType { Unknown = -1, TopBar, Title, Blank, Work, NavigationBar }

    Json areaList = Json.Missing;
    float titleWidth;
    Area[]? readAreas;

    /// <summary>Read when the task's screen is built: most tasks of a lesson are only a picture in its bar for a long while.</summary>
    public Area[] areas
    {
        get => readAreas ??= areaList.Each(area => new Area(this, area, titleWidth));
        protected set => readAreas = value;
    }

    /// <summary>A part of the screen, how it looks, and how the items in it do. Heights and widths are in percent.</summary>
    public sealed class Area
    {
        public string name = "", bgShape = "", areaImagePath = "", areaImageAnchor = "", areaImageFit = "";
        public AreaType areaType;
        public Rect rect;
        public float areaWidth;
        public Color fontColor, bgColor;
        public bool isMain, isScrollable;
        public int typeNum;

        public Color itemsFontColor, selectedItemsFontColor, itemsFontEffectColor, itemsBgColor, selectedItemsBgColor, itemsGridBgColor;
        public string itemsFontEffectType = "", itemsFit = "", itemsBgImagePath = "";
        public TaskUtils.Anchor itemsAlignment;
        public Vec2 itemsSpacing, itemsPadding, itemsSize;
        public int itemsGridRows, itemsGridCols;
        public float itemsFontSize;

        /// <summary>Set by the task's screen.</summary>
        public SceneObject? oArea;
        public Behaviour? areaImage;

        public Area() { }

        public Area Copy() => (Area)MemberwiseClone();

        /// <summary>What each key sets. An area has a few of them, so it goes through its own instead of asking for all.</summary>
        static readonly Dictionary<string, Action<Area, Task, Json>> keys = new()
        {
            ["name"] = (area, _, o) => (area.name, area.areaType) = (o.AsText(), TypeOf(o.AsText())),
            ["height"] = (area, _, o) => area.rect = new Rect(0, 0, 0, o.AsFloat()),
            ["width"] = (area, _, o) => area.areaWidth = o.AsFloat(),
            ["main"] = (area, _, o) => area.isMain = o.AsBool(),
            ["type_num"] = (area, _, o) => area.typeNum = o.AsInt(),
            ["font_color"] = (area, t, o) => area.fontColor = ColorOf(t, o),
            ["bg_color"] = (area, t, o) => area.bgColor = ColorOf(t, o),
            ["bg_shape"] = (area, _, o) => area.bgShape = o.AsText(),
            ["bg_image"] = (area, t, o) => area.areaImagePath = t.PicturePath(o),
            ["bg_anchor"] = (area, _, o) => area.areaImageAnchor = o.AsText(),
            ["bg_fit"] = (area, _, o) => area.areaImageFit = o.AsText(),

            ["items_font_color"] = (area, t, o) => area.itemsFontColor = ColorOf(t, o),
            ["highlighted_items_font_color"] = (area, t, o) => area.selectedItemsFontColor = ColorOf(t, o),
            ["items_font_effect"] = (area, _, o) => area.itemsFontEffectType = o.AsText(),
            ["items_font_effect_color"] = (area, t, o) => area.itemsFontEffectColor = ColorOf(t, o),
            ["items_font_size"] = (area, _, o) => area.itemsFontSize = o.AsFloat(),
            ["items_bg_color"] = (area, t, o) => area.itemsBgColor = ColorOf(t, o),
            ["highlighted_items_bg_color"] = (area, t, o) => area.selectedItemsBgColor = ColorOf(t, o),
            ["items_bg_image"] = (area, t, o) => area.itemsBgImagePath = t.PicturePath(o),
            ["items_spacing"] = (area, _, o) => area.itemsSpacing = GetSizeFromStr(o.AsText()),
            ["items_padding"] = (area, _, o) => area.itemsPadding = GetSizeFromStr(o.AsText()),
            ["items_size"] = (area, _, o) => area.itemsSize = GetSizeFromStr(o.AsText()),
            ["items_alignment"] = (area, _, o) => area.itemsAlignment = o.AsText() == "" ? default : GetAlignmentFromStr(o.AsText()),
            ["items_fit"] = (area, _, o) => area.itemsFit = o.AsText(),
            ["items_grid_rows"] = (area, _, o) => area.itemsGridRows = o.AsInt(),
            ["items_grid_cols"] = (area, _, o) => area.itemsGridCols = o.AsInt(),
            ["items_grid_bg_color"] = (area, t, o) => area.itemsGridBgColor = ColorOf(t, o),
            ["items_scrollable"] = (area, _, o) => area.isScrollable = o.AsBool(),
        };

        public static IEnumerable<string> Keys => keys.Keys;

        public Area(Task t, Json o, float titleWidth)
        {
            foreach (var (key, value) in o.Members)
                if (keys.TryGetValue(key, out var read)) read(this, t, value);
            if (areaWidth <= 0) areaWidth = areaType == AreaType.Title ? titleWidth : 0;
            if (bgShape == "") bgShape = "round";
            if (itemsFontEffectType == "") itemsFontEffectType = "normal";
            if (selectedItemsFontColor == Color.Clear) selectedItemsFontColor = Brighter(itemsFontColor);
        }

        static Color ColorOf(Task t, Json o) => ColorUtils.GetColorFromRGBAstr(o.AsText(), t.taskId.ToString());

        static AreaType TypeOf(string name) => name switch
        {
            "" => AreaType.TopBar,
            "bubble" => AreaType.Title,
            "blank" => AreaType.Blank,
            "work" => AreaType.Work,
            _ => AreaType.Unknown,
        };

        static Color Brighter(Color c) => new(Math.Min(1, c.R * 2), Math.Min(1, c.G * 2), Math.Min(1, c.B * 2), c.A);
    }

    /// <summary>"3" or "3,5", each from 0 to 100.</summary>
    public static Vec2 GetSizeFromStr(string size)
    {
        var parts = size.Split(',', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length is 1 or 2 ? new(Number(parts[0]), Number(parts[^1])) : Vec2.Zero;

        static float Number(string s) =>
            float.TryParse(s, CultureInfo.InvariantCulture, out float number) && number > 0 ? Math.Min(number, 100) : 0;
    }

    static readonly string[] alignments =
    [
        "left,bottom", "center,bottom", "right,bottom",
        "left,middle", "center,middle", "right,middle",
        "left,top", "center,top", "right,top",
    ];

    public static TaskUtils.Anchor GetAlignmentFromStr(string alignment) =>
        Array.IndexOf(alignments, alignment) is >= 0 and var i ? (TaskUtils.Anchor)i : TaskUtils.Anchor.UpperLeft;
}
