namespace Quendrix.Engine;

/// <summary>
/// What differs from one installation to the next: hosts, keys, the edition. Comes from "quendrix.json" beside what a
/// family starts, or from the file that "--config" names. Without one the game has no hosts, and plays offline.
/// </summary>
public sealed class InstallationSettings(Json tree)
{
    public const string FileName = "quendrix.json";

    /// <summary>The width of the pictures that lessons ask for. Null leaves the choice to the program.</summary>
    public int? PictureWidth => this["pictureWidth"].AsInt() is > 0 and var width ? width : null;

    /// <summary>A value by its dotted key, such as "hosts.production".</summary>
    public Json this[string key]
    {
        get
        {
            var node = tree;
            foreach (var name in key.Split('.')) node = node[name];
            return node;
        }
    }

    public static InstallationSettings Load(string? file = null)
    {
        file ??= Places(Environment.ProcessPath ?? AppContext.BaseDirectory, AppContext.BaseDirectory).FirstOrDefault(File.Exists);
        try
        {
            if (file is not null) return new(Json.Parse(File.ReadAllText(file)));
        }
        catch (Exception e) when (FileResult.IsExpected(e) || e is JsonParseException)
        {
            Log.Warning($"The settings in \"{file}\" can't be read, so there are no hosts: {e.Message}");
        }
        return new(new Json());
    }

    /// <summary>
    /// Where the file may lie: beside the launcher, then among the program's own files. On macOS the launcher is inside a
    /// bundle, whose signature a new file would break: there the first place is beside the bundle.
    /// </summary>
    public static string[] Places(string launcher, string program)
    {
        string folder = Path.GetDirectoryName(launcher) ?? "", bundle = Path.GetDirectoryName(Path.GetDirectoryName(folder)) ?? "";
        if (bundle.EndsWith(".app", StringComparison.Ordinal)) folder = Path.GetDirectoryName(bundle) ?? "";
        return [Path.Combine(folder, FileName), Path.Combine(program, FileName)];
    }
}
