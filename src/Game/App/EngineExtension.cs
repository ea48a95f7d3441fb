using System.Globalization;

namespace Quendrix;

public static class EngineExtension
{
    /// <summary>A direct child by its exact name.</summary>
    public static SceneObject? GetChildByName(this SceneObject parentObj, string searchString) =>
        parentObj.Children.FirstOrDefault(child => child && child.Name == searchString);

    /// <summary>Capitals as the current language writes them: the Turkish "i" keeps its dot.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(value))]
    public static string? ToUpperS(this string? value) => value?.ToUpper(Settings.Language switch
    {
        "tr" => CultureInfo.GetCultureInfo("tr-TR"),
        "ro" => CultureInfo.GetCultureInfo("ro-RO"),
        _ => CultureInfo.InvariantCulture,
    });
}
