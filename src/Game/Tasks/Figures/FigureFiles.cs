using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>Asks the storage for the pages, the atlas and the skeleton of one figure, and collects the answers.</summary>
sealed class FigureFiles
{
    int missing = 3;

    public SkelLoader.cSkeleton Skeleton { get; }
    public bool IsComplete => missing == 0;
    public bool HasFailed { get; private set; }

    public FigureFiles(prSkel record, OwnedTextures textures)
    {
        Skeleton = new()
        {
            names = [.. record.texturePaths.Select(path => Path.GetFileNameWithoutExtension(path))],
            anims_name = record.animationNames,
            AllInOne = record.AllInOne,
        };
        textures.GetAll(record.texturePaths, pages =>
        {
            Skeleton.atlasTextures = [.. pages.OfType<Texture>()];
            Note(!pages.Contains(null));
        });
        Storage.GetString(record.dataPath, text => Note((Skeleton.AtlasMap = text ?? "") != ""));
        Storage.GetString(record.jsonPath, text => Note((Skeleton.jsonSkel = text ?? "") != ""));
    }

    void Note(bool isGood)
    {
        if (isGood) missing--;
        else HasFailed = true;
    }
}
