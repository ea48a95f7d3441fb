namespace Quendrix;

/// <summary>Reads large pictures beside the frames, each path once, and frees them together.</summary>
public sealed class OwnedTextures
{
    readonly Dictionary<string, List<Action<Texture?>>> waiting = [];
    readonly Dictionary<string, Texture?> loaded = [];
    bool isFreed;

    /// <summary>The callback gets null for an empty path and for what can't be had.</summary>
    public void Get(string path, Action<Texture?> callback)
    {
        if (path == "" || loaded.ContainsKey(path)) callback(loaded.GetValueOrDefault(path));
        else if (!waiting.TryAdd(path, [callback])) waiting[path].Add(callback);
        else Storage.GetTexture(path, picture => Take(path, picture), diskAsync: true);
    }

    public void GetAll(IReadOnlyList<string> paths, Action<Texture?[]> callback)
    {
        var textures = new Texture?[paths.Count];
        int missing = paths.Count;
        if (missing == 0) callback(textures);
        foreach (var (index, path) in paths.Index())
            Get(path, texture =>
            {
                textures[index] = texture;
                if (--missing == 0) callback(textures);
            });
    }

    /// <summary>What is still on its way is freed when it arrives.</summary>
    public void Free()
    {
        isFreed = true;
        foreach (var (path, texture) in loaded)
            if (!Storage.IsTexturePath(path)) texture?.Free();
    }

    void Take(string path, Picture? picture)
    {
        loaded[path] = picture is Texture { HasFailed: false } texture && texture.Size != Vec2.One ? texture : null;
        if (loaded[path] is { } good)
        {
            good.SmallerCopiesFrom = 2.5f;
            EarlyUploads.Add(good);
        }
        waiting.Remove(path, out var callbacks);
        if (isFreed) Free();
        else callbacks!.ForEach(callback => callback(loaded[path]));
    }
}
