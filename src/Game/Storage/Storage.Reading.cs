namespace Quendrix;

/// <summary>
/// Reads what may have to be fetched first. A copy on the device is used whatever its age, and answers within the call.
/// </summary>
public static partial class Storage
{
    public static void GetString(string path, StringCallback callback) => GetStringWithTs(path, 0, callback);

    /// <param name="ts">Of the version that the caller wants if it has to be fetched.</param>
    public static void GetStringWithTs(string path, ulong ts, StringCallback callback)
    {
        if (!Settings.LoadAllFromWebOnly && FileExists(path)) callback(ReadString(path));
        else GetStringFromWeb(path, ts, callback);
    }

    /// <summary>One call with all texts in their order; an empty path gives an empty text.</summary>
    public static void GetStrings(string[] paths, StringsCallback callback)
    {
        string?[] texts = [.. paths.Select(path => path == "" ? "" : null)];
        int missing = paths.Count(path => path != "");
        if (missing == 0) callback(texts);
        for (int i = 0; i < paths.Length; i++)
        {
            int place = i;
            if (paths[place] != "") GetString(paths[place], text =>
            {
                texts[place] = text;
                if (--missing == 0) callback(texts);
            });
        }
    }

    public static void GetBytes(string path, BytesCallback callback)
    {
        if (!Settings.LoadAllFromWeb && FileExists(path)) callback(ReadBytes(path));
        else GetBytesFromWeb(path, callback);
    }

    /// <summary>A sound to play; null when it can't be had.</summary>
    /// <returns>With it the wait for a sound from the server can be ended.</returns>
    public static DownloadScript GetAudioSource(string path, AudioCallback callback)
    {
        var download = DownloadScript.InstantiateDownload(0);
        download.StartDownloadAudio(FileExists(path) ? GetUrlPathFromPath(path)! : GetUrlFromPath(path), callback);
        return download;
    }

    /// <summary>Fetches it in any case, and stores it.</summary>
    public static void GetStringFromWeb(string path, ulong ts, StringCallback callback) =>
        DownloadScript.InstantiateDownload(0)
            .StartDownloadString(ts == 0 ? GetUrlFromPathNoCache(path) : GetUrlFromPathWithFileTimestamp(path, ts), callback);

    static void GetBytesFromWeb(string path, BytesCallback callback) =>
        DownloadScript.InstantiateDownload(0).StartDownloadBytes(GetUrlFromPath(path), callback);

    static void GetTextureFromWeb(string path, ulong ts, int priority, TextureCallback callback) =>
        DownloadScript.InstantiateDownload(priority).StartDownloadTextureDeduped(path, ts, callback);
}
