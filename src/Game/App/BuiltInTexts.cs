namespace Quendrix;

/// <summary>The texts that ship with the game, for the time before anything else was fetched.</summary>
public static class BuiltInTexts
{
    static readonly string folder = Path.Combine(AppContext.BaseDirectory, "assets", "texts");

    /// <summary>Empty when there is no such file.</summary>
    public static string Read(string name)
    {
        var file = Path.Combine(folder, Path.GetFileName(name));
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }
}
