namespace Quendrix.Models.Tasks;

/// <summary>Pictures to colour, or to draw from dot to dot.</summary>
public sealed class TaskColorizeImage : TaskWithResult
{
    public enum View { Default, ByDots }

    /// <summary>The tool that the child has in hand first.</summary>
    public enum MenuMode { Default, PencilFirst, BucketFirst }

    public View view;
    public MenuMode menuMode;
    public ColorableImage[] images = [];
    /// <summary>Lines in these colours can't be painted over.</summary>
    public Color[] nonColorableColors = [Color.Black];
    public string paletteColors = "";
    public bool drawingOnly, newMaskMode = true;

    public override string ThumbnailAlias => view == View.ByDots ? "tn_draw_by_dots" : "tn_colorize";
    protected override bool WantsCheckMark => viewStr == "default";
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        isShowHandHelper = false;
        base.UpdateFromJson(o);
        var data = o["data"];
        images = data["images"].Needed("images").Each(image => new ColorableImage(this, image));
        AnswerStarsCount = images.Length;
        viewStr = data["view"].AsText();
        view = viewStr == "draw_by_dots" ? View.ByDots : View.Default;
        drawingOnly = data[view == View.ByDots ? "dot_by_dot" : "drawing"].AsBool();
        menuMode = data["menu_mode"].AsText() switch
        {
            "pencil_first" => MenuMode.PencilFirst,
            "bucket_first" when !drawingOnly => MenuMode.BucketFirst,
            _ => MenuMode.Default,
        };
        paletteColors = data["palette_colors"].AsText();
        newMaskMode = o["additional_data"]["new_mask_mode"].AsBool(true);
        if (o["non_colorable_colors"].AsText() is not "" and var colors)
            nonColorableColors = [.. ColoursIn(colors).Select(color => ColorUtils.HexToColor(color))];
    }

    /// <summary>The parts of "#000000, #FFFFFF". A semicolon parts them, too, as in other lists of colours.</summary>
    public static string[] ColoursIn(string list) => list.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
