namespace Quendrix.TaskScripts;

/// <summary>What a screen loads, and the watchdog that ends one which never comes up. Waiting for files doesn't count against it.</summary>
public partial class TaskScript
{
    const float WatchdogSeconds = 12, WatchdogSecondsAfterWelcome = 20;

    readonly List<Picture> loadedPictures = [];
    Sequence? watchdog;
    int pendingLoads;

    /// <summary>Loads pictures that live as long as the screen. Null stands for an empty path and for what can't be had.</summary>
    protected void LoadPictures(IEnumerable<string> paths, Action<Picture?[]> callback)
    {
        string[] all = [.. paths], wanted = [.. all.Where(path => !string.IsNullOrEmpty(path)).Distinct()];
        var deliver = WhenLoaded(callback);
        Storage.GetTextures(wanted, pictures =>
        {
            loadedPictures.AddRange(pictures.Where((_, i) => !Storage.IsTexturePath(wanted[i])).OfType<Picture>());
            if (!this) FreePictures();
            deliver([.. all.Select(path => Array.IndexOf(wanted, path) is >= 0 and var i && IsUsable(pictures[i]) ? pictures[i] : null)]);
        });

        static bool IsUsable(Picture? picture) => picture && picture.Size != Vec2.One;
    }

    protected void LoadPicture(string path, Action<Picture?> callback) => LoadPictures([path], pictures => callback(pictures[0]));

    /// <summary>
    /// Wraps the callback of anything else that is loaded. The watchdog waits for it, and it is dropped when the screen was
    /// left meanwhile.
    /// </summary>
    protected Action<T> WhenLoaded<T>(Action<T> callback)
    {
        pendingLoads++;
        return loaded =>
        {
            pendingLoads--;
            if (this && !isLeavingTask && !isSomethingWrong) callback(loaded);
        };
    }

    void FreePictures()
    {
        foreach (var texture in loadedPictures.OfType<Texture>()) texture.Free();
        loadedPictures.Clear();
    }

    IEnumerator<Wait> CheckForTaskSet()
    {
        float seconds = Main.lastActiveScene == "WelcomeScene" ? WatchdogSecondsAfterWelcome : WatchdogSeconds;
        yield return Wait.For(WaitBesidesLoading(seconds, () => _loaded));
        if (!_loaded) Quit();
    }

    protected void StopCheckForTaskSetCo() => watchdog?.Stop();

    /// <summary>Waits until the condition holds, or for so many seconds in which nothing was being loaded.</summary>
    IEnumerator<Wait> WaitBesidesLoading(float seconds, Func<bool> condition)
    {
        while (seconds > 0 && !condition())
        {
            yield return Wait.Frame;
            if (pendingLoads == 0) seconds -= Clock.Delta;
        }
    }
}
