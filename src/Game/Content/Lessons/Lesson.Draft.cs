namespace Quendrix;

/// <summary>
/// The next version of a lesson, while it is being fetched. It is read from the new JSON and finds its files in a folder of
/// its own too, and the lesson that the child can play stays unchanged.
/// </summary>
public sealed partial class Lesson
{
    string draftFolder = "";

    public bool IsDraft => draftFolder != "";

    /// <summary>The files of the version on the device will do where no others came: only a new major version brings all anew.</summary>
    public bool KeepsOldFiles = true;

    /// <param name="folder">Below it files have their usual paths.</param>
    public Lesson CreateDraft(string folder)
    {
        var draft = (Lesson)MemberwiseClone();
        draft.draftFolder = folder;
        draft.jsonString = "";
        draft.imageY7List = [];
        draft.AreAllFilesPresentReturnedTrue = false;
        draft.assets = new AssetsMeta[assets.Length];
        draft.Asset(AssetType.jsonFile).remoteTs = Asset(AssetType.jsonFile).remoteTs;
        return draft;
    }

    // A draft looks in its own folder first.
    IEnumerable<string> PlacesOf(string path)
    {
        if (IsDraft) yield return draftFolder + path;
        if (KeepsOldFiles) yield return path;
    }
}
