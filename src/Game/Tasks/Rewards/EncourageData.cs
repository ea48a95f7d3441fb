namespace Quendrix;

/// <summary>Sentences that praise and comfort.</summary>
public partial class EncourageData
{
    public static bool newMode = true;

    /// <summary>The type of the task that holds them.</summary>
    public static string TaskTypeName => newMode ? "encourage_data" : "encourage_scene";
}
