using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A basket into which things are sorted, with the things that belong there.</summary>
public sealed class itemGroup(Task t, Json o) : TaskPart(t)
{
    public int position = o["position"].AsInt();
    public string title = o["title"].AsPrepared();
    public string imagePath = t.PicturePath(o["image"]["raster"]);
    public string imageBgPath = o["image"]["bg_raster"].AsText();
    public prSkel? storySkel = o["image"]["skel"].IsGiven() ? new prSkel(t, o["image"]["skel"]) : null;
    public Items[] items = o["items"].Each(item => new Items(item));

    public sealed class Items(Json o)
    {
        public string text = o["text"].AsPrepared();
        public string colorBg = o["bg_color"].AsText();
        public string imagePath = o["image"].AsText();
        public string audioPath = "";
    }
}
