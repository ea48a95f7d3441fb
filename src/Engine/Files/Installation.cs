namespace Quendrix.Engine;

/// <summary>
/// Where this installation keeps its things: downloaded and saved files, preferences, and the settings that came with
/// the program. Tests open one in a folder of their own.
/// </summary>
public static class Installation
{
    static DataFolder? data;
    static Preferences? preferences;
    static InstallationSettings? settings;

    /// <summary>Lessons, results, pictures: everything but the preferences.</summary>
    public static DataFolder Data => data ?? throw NotOpen();

    public static Preferences Preferences => preferences ?? throw NotOpen();

    public static InstallationSettings Settings => settings ?? throw NotOpen();

    public static bool IsOpen => data is not null;

    /// <summary>Without a folder the user's own places are taken; without a file, the settings beside the program.</summary>
    public static void Open(string? folder = null, string? settingsFile = null)
    {
        Close();
        folder ??= UsersFolder;
        Directory.CreateDirectory(folder);
        data = new DataFolder(Path.Combine(folder, "files"));
        preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        settings = InstallationSettings.Load(settingsFile);
    }

    /// <summary>
    /// Keeps other programs off the folder until the result is disposed or this one ends: two of them would overwrite each
    /// other's preferences and results. Null when the folder takes no new file.
    /// </summary>
    /// <exception cref="HostException">Another program has it.</exception>
    public static IDisposable? Claim(string? folder)
    {
        string file = Path.Combine(folder ?? UsersFolder, "running.lock");
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (e is IOException && File.Exists(file)) throw new HostException("The game is already running in another window.");
            return null;
        }
    }

    static string UsersFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "quendrix");

    /// <summary>Saves what waits to be saved.</summary>
    public static void Close()
    {
        preferences?.Dispose();
        WholeFile.WaitUntilSecured();
        data = null;
        preferences = null;
        settings = null;
    }

    static InvalidOperationException NotOpen() => new("The installation was not opened");
}
