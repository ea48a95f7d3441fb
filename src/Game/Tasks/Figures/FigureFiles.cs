using Quendrix.TaskScripts.Common;

namespace Quendrix;

/// <summary>Asks the storage for the pages, the atlas and the skeleton of one figure, and collects the answers.</summary>
sealed class FigureFiles
{
    int missing;

    public SkelLoader.cSkeleton Skeleton { get; }
    public bool IsComplete => missing == 0;
    public bool HasFailed { get; private set; }

    /// <param name="loaded">Gets every page, for the owner to free.</param>
    public FigureFiles(prSkel record, List<Texture> loaded)
    {
        missing = record.texturePaths.Length + 2;
        Skeleton = new()
        {
            names = [.. record.texturePaths.Select(path => Path.GetFileNameWithoutExtension(path))],
            atlasTextures = new Texture[record.texturePaths.Length],
            anims_name = record.animationNames,
            AllInOne = record.AllInOne,
        };
        foreach (var (index, path) in record.texturePaths.Index())
            Storage.GetTexture(path, picture =>
            {
                if (picture is Texture page) loaded.Add(Skeleton.atlasTextures[index] = page);
                Note(picture is Texture { HasFailed: false });
            }, diskAsync: true);
        Storage.GetString(record.dataPath, text => Note((Skeleton.AtlasMap = text ?? "") != ""));
        Storage.GetString(record.jsonPath, text => Note((Skeleton.jsonSkel = text ?? "") != ""));
    }

    void Note(bool isGood)
    {
        if (isGood) missing--;
        else HasFailed = true;
    }
}
