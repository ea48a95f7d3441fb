/*
 * Reads a skeletal animation from the "skel" object of its JSON: the owning task turns file names
 * into paths, while animation names stay as they are.
 */
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>A skeletal animation that a task's events move.</summary>
public sealed class TEventObjectSkel() : TEventObject("skel")
{
    public string[] texturePaths = [], animationNames = [];
    public string dataPath = "", jsonPath = "";
    public int referenceHeight;

    public override void UpdateFromJson(Task owner, Json json)
    {
        base.UpdateFromJson(owner, json);
        var skel = json["skel"];
        // Keeps the order of the list; an empty one gives an empty array.
        texturePaths = skel["textures"].Each(owner.PicturePath);
        animationNames = skel["animation_names"].EachText();
        dataPath = owner.PicturePath(skel["data"]);
        jsonPath = owner.PicturePath(skel["json"]);
        referenceHeight = skel["reference_height"].AsInt();
    }
}
