namespace Quendrix.Scenes;

/// <summary>
/// Shows one feature or widget alone. Its name is that of the class: "SpritesScene" opens with "sprites".
/// </summary>
public abstract class DemoScene
{
    public string Name => GetType().Name.Replace("Scene", "", StringComparison.Ordinal).ToLowerInvariant();

    /// <summary>Builds what is to be seen; the main camera is there already.</summary>
    public abstract void Build();

    /// <summary>All of this program, by name.</summary>
    public static IReadOnlyDictionary<string, DemoScene> All { get; } = typeof(DemoScene).Assembly.GetTypes()
        .Where(t => t.IsSubclassOf(typeof(DemoScene)) && !t.IsAbstract)
        .Select(t => (DemoScene)Activator.CreateInstance(t)!)
        .OrderBy(s => s.Name, StringComparer.Ordinal)
        .ToDictionary(s => s.Name);
}
