namespace Quendrix.Models.Tasks;

/// <summary>Things are put into their order.</summary>
public sealed class TaskSort : TaskWithResult
{
    public string[] answers = [], imagesPath = [];

    public override string ThumbnailAlias => "tn_sort";
    protected override bool WantsCheckMark => AppConfig.forceFinalizingTask;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var items = o["data"]["items"];
        answers = items.Each(item => item["text"].AsPrepared());
        imagesPath = items.Each(item => PicturePath(item["image"]["raster"]));
    }
}
