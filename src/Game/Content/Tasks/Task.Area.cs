using System.Globalization;

namespace Quendrix.Models.Tasks;

public partial class Task
{
    public enum AreaType { Unknown = -1, TopBar, Title, Blank, Work, NavigationBar }

    /// <summary>A part of the screen, how it looks, and how the items in it do. Heights and widths are in percent.</summary>
    public sealed class Area
    {
        public string name = "", bgShape = "round", areaImagePath = "", areaImageAnchor = "", areaImageFit = "";
        public AreaType areaType;
        public Rect rect;
        public float areaWidth;
        public Color fontColor, bgColor;
        public bool isMain, isScrollable;
        public int typeNum;

        public Color itemsFontColor, selectedItemsFontColor, itemsFontEffectColor, itemsBgColor, selectedItemsBgColor, itemsGridBgColor;
        public string itemsFontEffectType = "normal", itemsFit = "", itemsBgImagePath = "";
        public TaskUtils.Anchor itemsAlignment;
        public Vec2 itemsSpacing, itemsPadding, itemsSize;
        public int itemsGridRows, itemsGridCols;
        public float itemsFontSize;

        /// <summary>Set by the task's screen.</summary>
        public SceneObject? oArea;
        public Behaviour? areaImage;

        public Area() { }

        public Area(Task t, Json o, float titleWidth)
        {
            name = o["name"].AsText();
            areaType = name switch
            {
                "" => AreaType.TopBar,
                "bubble" => AreaType.Title,
                "blank" => AreaType.Blank,
                "work" => AreaType.Work,
                _ => AreaType.Unknown,
            };
            rect = new Rect(0, 0, 0, o["height"].AsFloat());
            if (areaType == AreaType.Title && titleWidth > 0) areaWidth = titleWidth;
            if (o["width"].AsFloat() > 0) areaWidth = o["width"].AsFloat();
            isMain = o["main"].AsBool();
            typeNum = o["type_num"].AsInt();
            if (o["bg_shape"].AsText() != "") bgShape = o["bg_shape"].AsText();
            areaImagePath = t.PicturePath(o["bg_image"]);
            areaImageAnchor = o["bg_anchor"].AsText();
            areaImageFit = o["bg_fit"].AsText();
            bgColor = ColorOf("bg_color");
            fontColor = ColorOf("font_color");

            itemsBgColor = ColorOf("items_bg_color");
            selectedItemsBgColor = ColorOf("highlighted_items_bg_color");
            itemsFontColor = ColorOf("items_font_color");
            selectedItemsFontColor = o["highlighted_items_font_color"].AsText() == "" ? Brighter(itemsFontColor)
                : ColorOf("highlighted_items_font_color");
            itemsFontEffectColor = ColorOf("items_font_effect_color");
            itemsGridBgColor = ColorOf("items_grid_bg_color");
            if (o["items_font_effect"].AsText() != "") itemsFontEffectType = o["items_font_effect"].AsText();
            itemsFontSize = o["items_font_size"].AsFloat();
            itemsBgImagePath = t.PicturePath(o["items_bg_image"]);
            itemsSpacing = GetSizeFromStr(o["items_spacing"].AsText());
            itemsPadding = GetSizeFromStr(o["items_padding"].AsText());
            itemsSize = GetSizeFromStr(o["items_size"].AsText());
            if (o["items_alignment"].AsText() != "") itemsAlignment = GetAlignmentFromStr(o["items_alignment"].AsText());
            itemsFit = o["items_fit"].AsText();
            itemsGridRows = o["items_grid_rows"].AsInt();
            itemsGridCols = o["items_grid_cols"].AsInt();
            isScrollable = o["items_scrollable"].AsBool();

            Color ColorOf(string key) => ColorUtils.GetColorFromRGBAstr(o[key].AsText(), t.taskId.ToString());
        }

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
