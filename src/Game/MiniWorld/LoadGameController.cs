/*
 * Gets hold of a level object by one of several routes and hands it to the main controller. The
 * bundle routes parse bytes into a LevelBundle and build the level from that, while a template or
 * an object of the scene is used directly. Each route that succeeds ends in LoadGame, which needs
 * mainController to be set already. Loading from a URL runs as a sequence over several frames and
 * answers through its callback; the other routes return their result at once.
 */
namespace Quendrix.Brivo2d;

/// <summary>Fetches a level, from a bundle, a template or the scene, and puts it below the mini-world's root.</summary>
public class LoadGameController : MCtrl
{
    /// <summary>
    /// Counts frames in a row without new bytes, not the whole duration, so a slow download that
    /// keeps moving is not cut off. At 60 frames a second it is about 17 seconds.
    /// </summary>
    const int MostStalledFrames = 1001;

    /// <summary>Tells the progress of a download, from 0 to 1, once a frame.</summary>
    public static event Action<float>? ProgressEvent;

    /// <summary>
    /// Begins the bundle's file name in a local folder. Any other system, Linux included, gets
    /// "win".
    /// </summary>
    public static string PlatformOSPrefix =>
        OperatingSystem.IsMacOS() ? "osx" : OperatingSystem.IsIOS() ? "ios" : OperatingSystem.IsAndroid() ? "and"
        : OperatingSystem.IsBrowser() ? "wgl" : "win";

    public SceneObject? gameLevelObj;

    LevelBundle? bundle;
    WebRequest? download;

    /// <summary>Takes the copy in the data folder; downloads only when that is missing, damaged or older than the lesson.</summary>
    public void LoadFromUrl(string uri, string miniGameName, bool useMainMenu, Action<bool> callback, ulong lessonTs = 0)
    {
        StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            var path = Storage.GetPathFromUrl(uri);
            var data = Installation.Data;
            yield return Aside.Do(() => bundle = Open(data.ReadBytes(path), miniGameName));
            // Compares seconds since 1970: a copy written at 1000 is outdated for a lessonTs of
            // 1001, but not for 1000.
            bool isOutdated = data.LastWrite(path) is { } written && (written - DateTime.UnixEpoch).TotalSeconds < lessonTs;
            // Without a host an outdated copy is still used. A failed download leaves the field as
            // it was, so null here ends in callback(false).
            if ((bundle is null || isOutdated) && Storage.ApiHost != "") yield return Wait.For(Download(uri, path, miniGameName));

            if (bundle is { Texts: null }) Dbg.LogWarning("Not get Translate texts from AssetBundle! name = " + LevelBundle.TextsFile);
            // A bundle without texts is refused here, whereas the local route accepts it and
            // LocalizationM falls back to the built-in table.
            callback(bundle is { Texts: not null } && LoadGameFromBundle(miniGameName, useMainMenu));
        }
    }

    /// <summary>When the download fails, an older bundle stays and can still be played.</summary>
    IEnumerator<Wait> Download(string uri, string path, string name)
    {
        download = WebRequest.GetUpTo(uri, LevelBundle.LargestContent);
        int stalled = 0;
        for (long received = 0; !download.IsDone && stalled < MostStalledFrames; received = download.BytesReceived)
        {
            // The loop ends without another call once the download is done, so listeners may never
            // hear 1.
            ProgressEvent?.Invoke(download.Progress);
            yield return Wait.Frame;
            stalled = download.BytesReceived == received ? stalled + 1 : 0;
        }
        if (!download.IsDone || download.Error is not null)
        {
            Log.Error("Download AssetBundle Error: " + download.Error + (download.IsDone ? "" : " timeout exceeded!"));
            download.Dispose();
            yield break;
        }

        var bytes = download.Bytes;
        LevelBundle? fresh = null;
        yield return Aside.Do(() => fresh = Open(bytes, name));
        if (fresh is null) yield break;
        // Stored only after the bytes have proved readable, so a damaged download replaces neither
        // the file nor the bundle in use.
        Storage.WriteServed(path, bytes);
        bundle?.Free();
        bundle = fresh;
    }

    /// <param name="path">A folder of the disk; without it, the one with the program's assets.</param>
    public bool LoadFromAssetBundleLocaly(string miniGameName, bool useMainMenu, string path)
    {
        if (path == "") path = Path.Join(AppContext.BaseDirectory, "assets");
        // For "Forest" on Windows this gives "win_forest". GetFileName drops any folders in the
        // name, which keeps the file directly inside the path.
        var file = Path.Join(path, Path.GetFileName($"{PlatformOSPrefix}_{miniGameName.ToLowerInvariant()}"));
        if (!File.Exists(file))
        {
            Dbg.LogWarning("AssetBundle not exist by path:" + file);
            return false;
        }
        bundle = Open(new DataFolder(path).ReadBytes("/" + Path.GetFileName(file)), miniGameName);
        if (bundle is null) Dbg.LogWarning("Wrong AssetBundle path:" + file);
        return bundle is not null && LoadGameFromBundle(miniGameName, useMainMenu);
    }

    public bool LoadGameFromTemplate(string miniGameName, bool useMainMenu) =>
        Templates.Instantiate(miniGameName) is { } level && LoadGame(level, miniGameName, useMainMenu, null);

    public bool LoadGameFromHierarchy(string miniGameName, bool useMainMenu)
    {
        if (Scene.Find(miniGameName) is { } level) return LoadGame(level, miniGameName, useMainMenu, null);
        Dbg.LogWarning("Theris no  LevelObjExistInHierarchy!");
        return false;
    }

    static LevelBundle? Open(byte[]? bytes, string name) => bytes is null ? null : Try(() => LevelBundle.Read(bytes), name);

    /// <summary>
    /// Callers check bundle for null first. Awaken runs outside Try, so its exceptions are not
    /// turned into false.
    /// </summary>
    bool LoadGameFromBundle(string name, bool withMenu) =>
        Try(() => LevelBuilder.Build(bundle!, name), name) is { } level && LoadGame(Templates.Awaken(level), name, withMenu, bundle!.Texts);

    /// <summary>
    /// Turns only the errors of bad level data into a logged null; any other exception passes
    /// through to the caller.
    /// </summary>
    static T? Try<T>(Func<T> read, string name) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception e) when (e is LevelException or InvalidDataException or JsonParseException)
        {
            Log.Error($"Error processing downloaded bundle, exception follows... {name}: {e.Message}");
            return null;
        }
    }

    bool LoadGame(SceneObject level, string name, bool withMenu, string? texts)
    {
        gameLevelObj = level;
        // Must precede InitControl, which reads it to choose between showing and hiding the menu.
        useMainMenu = withMenu;
        if (miniGameObj) level.SetParent(miniGameObj);
        LocalizationM.Init(name, texts);
        mainController!.InitControl(level);
        return true;
    }

    protected override void OnDestroy()
    {
        // Also releases a request that succeeded or is still running, since Download disposes only
        // failed ones.
        download?.Dispose();
        bundle?.Free();
    }
}
