namespace Quendrix;

/// <summary>This copy of the game on this device: its settings, its files and what it remembers.</summary>
public static class Installation
{
    /// <summary>Hosts, keys and the edition, from "quendrix.json".</summary>
    public static InstallationSettings Settings { get; private set; } = new(new Json());

    /// <summary>Everything that is stored as a file.</summary>
    public static DataFolder Files { get; private set; } = null!;

    /// <summary>Small values by their keys. Most have a property in the class <see cref="Quendrix.Settings"/>.</summary>
    public static Preferences Preferences { get; private set; } = null!;

    /// <summary>Called before anything else. Without a folder the user's own is taken.</summary>
    public static void Open(string? folder = null, string? settingsFile = null) =>
        Open(folder ?? UsersFolder, InstallationSettings.Load(settingsFile));

    public static void Open(string folder, InstallationSettings settings)
    {
        Close();
        Settings = settings;
        Files = new DataFolder(Path.Combine(folder, "files"));
        Preferences = new Preferences(Path.Combine(folder, "preferences.json"));
    }

    /// <summary>Saves what is not saved yet.</summary>
    public static void Close() => Preferences?.Dispose();

    static string UsersFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Quendrix");
}
