using System.Globalization;

namespace Quendrix.Models.Tasks;

public partial class Task
{
    public enum AreaType { Unknown = -1, TopBar, Title, Blank, Work, NavigationBar }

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

        public Area(Task t, Json o, float titleWidth)
        {
            (bgShape, itemsFontEffectType) = ("round", "normal");
            // Of the many keys an area has a few: it is quicker to go through those.
            foreach (var (key, value) in o.Members) Read(t, key, value);
            if (areaWidth <= 0) areaWidth = areaType == AreaType.Title ? titleWidth : 0;
            if (selectedItemsFontColor == Color.Clear) selectedItemsFontColor = Brighter(itemsFontColor);
        }

        void Read(Task t, string key, Json value)
        {
            switch (key)
            {
                case "name": (name, areaType) = (value.AsText(), TypeOf(value.AsText())); break;
                case "height": rect = new Rect(0, 0, 0, value.AsFloat()); break;
                case "width": areaWidth = value.AsFloat(); break;
                case "main": isMain = value.AsBool(); break;
                case "type_num": typeNum = value.AsInt(); break;
                case "font_color": fontColor = AsColor(); break;
                case "bg_color": bgColor = AsColor(); break;
                case "bg_shape": bgShape = AsTextOr("round"); break;
                case "bg_image": areaImagePath = t.PicturePath(value); break;
                case "bg_anchor": areaImageAnchor = value.AsText(); break;
                case "bg_fit": areaImageFit = value.AsText(); break;

                case "items_font_color": itemsFontColor = AsColor(); break;
                case "highlighted_items_font_color": selectedItemsFontColor = AsColor(); break;
                case "items_font_effect": itemsFontEffectType = AsTextOr("normal"); break;
                case "items_font_effect_color": itemsFontEffectColor = AsColor(); break;
                case "items_font_size": itemsFontSize = value.AsFloat(); break;
                case "items_bg_color": itemsBgColor = AsColor(); break;
                case "highlighted_items_bg_color": selectedItemsBgColor = AsColor(); break;
                case "items_bg_image": itemsBgImagePath = t.PicturePath(value); break;
                case "items_spacing": itemsSpacing = GetSizeFromStr(value.AsText()); break;
                case "items_padding": itemsPadding = GetSizeFromStr(value.AsText()); break;
                case "items_size": itemsSize = GetSizeFromStr(value.AsText()); break;
                case "items_alignment" when value.AsText() != "": itemsAlignment = GetAlignmentFromStr(value.AsText()); break;
                case "items_fit": itemsFit = value.AsText(); break;
                case "items_grid_rows": itemsGridRows = value.AsInt(); break;
                case "items_grid_cols": itemsGridCols = value.AsInt(); break;
                case "items_grid_bg_color": itemsGridBgColor = AsColor(); break;
                case "items_scrollable": isScrollable = value.AsBool(); break;
            }

            Color AsColor() => ColorUtils.GetColorFromRGBAstr(value.AsText(), t.taskId.ToString());
            string AsTextOr(string fallback) => value.AsText() is not "" and var text ? text : fallback;
        }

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
