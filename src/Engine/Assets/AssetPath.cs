namespace Quendrix.Engine;

/// <summary>How built-in assets are named: by path, without ending, whatever the case.</summary>
public static class AssetPath
{
    static readonly string[] templateFolders = ["Templates/", "Prefabs/"];

    /// <summary>One form for all spellings: the two words for the folder of templates are one, and may be left out.</summary>
    public static string Normalize(string path)
    {
        path = path.Replace('\\', '/').Trim('/');
        foreach (var folder in templateFolders)
            if (path.StartsWith(folder, StringComparison.OrdinalIgnoreCase)) return path[folder.Length..];
        return path;
    }
}
