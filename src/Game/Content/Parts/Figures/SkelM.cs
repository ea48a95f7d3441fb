using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A skeleton on the picture of an image task.</summary>
public sealed class SkelM(Task t, Json o) : TaskPart(t)
{
    public string name = o["name"].AsText();
    public string data = o["data"].AsText();
    public string sjson = o["json"].AsText();
    public string[] animation_names = o["animation_names"].EachText();
    public string[] atlasPaths = o["textures"].Each(t.PicturePath);
}
