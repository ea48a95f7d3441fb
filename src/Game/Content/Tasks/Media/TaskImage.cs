namespace Quendrix.Models.Tasks;

/// <summary>A picture with skeletons on it.</summary>
public sealed class TaskImage : TaskWithResult
{
    public SkelM[] Skels = [];

    protected override bool HasHand => false;

    public override void UpdateFromJson(Json o)
    {
        base.UpdateFromJson(o);
        var data = o["data"];
        imagePath = PicturePath(data["image"]["raster"]);
        Skels = data["skels"].Each(skel => new SkelM(this, skel["skel"]));
    }
}
