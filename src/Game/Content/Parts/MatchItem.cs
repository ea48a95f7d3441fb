using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Two things that belong together.</summary>
public sealed class MatchItem(TaskMatch t, Json o) : TaskPart(t)
{
    public int id = o["id"].AsInt();
    public string part1Type = t.view == "stickers" ? "text" : o["part1"]["type"].AsText();
    public string part1Text = o["part1"]["text"].OnlyPrepared();
    public string part1ImagePath = t.PicturePath(o["part1"]["image"]["raster"]);
    public string part2Type = t.view == "stickers" ? "image" : o["part2"]["type"].AsText();
    public string part2Text = o["part2"]["text"].AsPrepared();
    public string part2ImagePath = t.PicturePath(o["part2"]["image"]["raster"]);
    public int part2Position = o["part2"]["position"].AsInt();
}
