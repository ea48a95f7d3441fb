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

    /// <summary>Without a folder the user's own places are taken; without a file, the "quendrix.json" of the installation.</summary>
    /// <param name="claim">Follows the folder when it gets another name: what a child does never gets into the next one's folder.</param>
    public static void Open(string? folder = null, string? settingsFile = null, FolderClaim? claim = null)
    {
        Close();
        if (folder is null) MakePrivate(folder = UsersFolder);
        data = new DataFolder(Path.Combine(folder, "files"), claim);
        MakePrivate(data.Root);
        preferences = new Preferences(Path.Combine(folder, "preferences.json"), claim);
        settings = InstallationSettings.Load(settingsFile);
    }

    /// <summary>False when the folder took no file at the start of the program: it can be read, but nothing is kept.</summary>
    public static bool IsWritable { get; private set; } = true;

    /// <summary>Null when another program has the folder, and is about to show its window.</summary>
    /// <exception cref="HostException">Another program has the folder.</exception>
    public static FolderClaim? Claim(string? folder)
    {
        if (folder is null) MakePrivate(folder = UsersFolder);
        var claim = FolderClaim.Take(folder);
        IsWritable = claim is { IsHeld: true };
        return claim;
    }

    static string UsersFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "quendrix");

    /// <summary>Brings to the disk what waits to be saved.</summary>
    public static void Save()
    {
        preferences?.Save();
        WholeFile.WaitUntilSecured();
    }

    /// <summary>
    /// Creates a folder where it is missing, and closes it to other users of the computer: a child's answers are in it. Where
    /// that can't be done, as on a USB stick, it stays as it is.
    /// </summary>
    static void MakePrivate(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written at all, the game says so.
        }
    }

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
