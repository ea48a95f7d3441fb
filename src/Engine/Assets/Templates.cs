namespace Quendrix.Engine;

/// <summary>
/// Small object trees that code builds, registered under the path by which screens ask for them.
/// </summary>
public static class Templates
{
    static readonly Dictionary<string, Func<SceneObject>> builders = new(StringComparer.OrdinalIgnoreCase);

    public static void Register(string path, Func<SceneObject> build) => builders[AssetPath.Normalize(path)] = build;

    public static bool Exists(string path) => builders.ContainsKey(AssetPath.Normalize(path));

    /// <summary>A dormant tree of one's own: it can be measured, changed and instantiated as often as wanted.</summary>
    public static SceneObject? Load(string path)
    {
        if (builders.TryGetValue(AssetPath.Normalize(path), out var build)) return Scene.BuildDormant(build);
        Log.Warning($"There is no template \"{path}\"");
        return null;
    }

    /// <summary>A living tree at its own local place; every OnCreate has run when the call returns.</summary>
    public static SceneObject? Instantiate(string path, SceneObject? parent = null) => Load(path) is { } tree ? Awaken(tree, parent) : null;

    /// <summary>A dormant tree that has no path, such as one that is read from a file. Nothing stays when the function throws.</summary>
    public static SceneObject Build(Func<SceneObject> build) => Scene.BuildDormant(build);

    /// <summary>Brings a dormant tree itself to life, at its own local place.</summary>
    public static SceneObject Awaken(SceneObject tree, SceneObject? parent = null)
    {
        if (parent is not null) tree.SetParent(parent, keepWorld: false);
        tree.Awaken();
        return tree;
    }
}
