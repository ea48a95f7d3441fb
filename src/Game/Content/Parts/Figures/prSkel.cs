using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A skeletal animation: the skeleton, the pictures it wears, and when it moves.</summary>
public sealed class prSkel : TaskPart
{
    public int id, referenceHeight, idImage = -1;
    public string key = "", dataPath = "", jsonPath = "", fallbackTexturePath = "";
    public string animationOnIdle = "", animationOnTap = "";
    public string[] texturePaths = [], animationNames = [];
    public AnimTS[] animTS = [];
    public Vec2 imageSize;
    /// <summary>Several skeletons share one atlas.</summary>
    public bool AllInOne;

    public prSkel() { }

    public prSkel(Task task, Json o, Json? timestamps = null) : base(task)
    {
        if (!o["data"].IsGiven()) Dbg.LogWarning("dataSkelObj = NULL !!!");
        if (!o["json"].IsGiven()) Dbg.LogWarning("jsonSkelObj = NULL !!!");
        texturePaths = o["textures"].Each(task.PicturePath);
        dataPath = task.PicturePath(o["data"]);
        jsonPath = task.PicturePath(o["json"]);
        fallbackTexturePath = task.PicturePath(o["fallback_texture"]);
        animationNames = o["animation_names"].EachText();
        referenceHeight = o["reference_height"].AsInt();
        animTS = (timestamps ?? Json.Missing).Each(t => new AnimTS(t));
    }
}
