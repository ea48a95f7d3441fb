namespace Quendrix.Models.Tasks;

/// <summary>Somebody in a picture says something.</summary>
public sealed class TaskBubble : TaskWithResult
{
    public string text = "";

    public override string ThumbnailAlias => "tn_bubble";
    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        text = data["bubble"]["text"].AsText();
        tailTop = data["bubble"]["tail"]["top"].AsFloat();
        imagePath = PicturePath(data["image"]["raster"]);
    }
}
