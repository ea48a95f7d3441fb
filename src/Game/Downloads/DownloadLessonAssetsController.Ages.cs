using AssetType = Quendrix.Lesson.AssetType;

namespace Quendrix;

/// <summary>Some pictures are too much for small children. Where the feature file asks for it, gentler ones take their place.</summary>
public sealed partial class DownloadLessonAssetsController
{
    const string Gentle = "y7";

    IEnumerator<Wait> FetchPicturesForAge()
    {
        if (Draft.imageY7List.Length == 0) yield break;
        string mark = $"l{lesson.number}";
        if (!Features.HasFlag("enableY7"))
        {
            if (Settings.IntValueForKey(Gentle, mark, -1) == 1) Settings.IntValueForKey(Gentle, mark, 0);
            yield break;
        }
        foreach (var name in Draft.imageY7List)
        {
            // An author who names the gentle picture itself has none drawn.
            bool isDrawn = !name.Contains($"_{Gentle}.");
            if (update.PathOfPicture(name.Replace($"_{Gentle}.", ".")) is not { } path) continue;
            if (isDrawn) yield return Wait.For(Get(GentleVersionOf(path), Draft.Asset(AssetType.jsonFile).remoteTs, LargestJson));
            if (isDrawn && request!.Error == null) TakeResult(update.TakeFile(path, request.Bytes), "Can't store " + path);
            else yield return update.ToneDown(path);
        }
        Settings.IntValueForKey(Gentle, mark, 1);
    }

    /// <summary>"raster/12/1024/ark.png" has it in "raster/12/y7/ark_y7.png".</summary>
    static string GentleVersionOf(string path)
    {
        string folder = Path.GetDirectoryName(Path.GetDirectoryName(path))!.Replace('\\', '/');
        return $"{folder}/{Gentle}/{Path.GetFileNameWithoutExtension(path)}_{Gentle}{Path.GetExtension(path)}";
    }
}
