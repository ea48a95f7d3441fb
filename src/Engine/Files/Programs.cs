namespace Quendrix.Engine;

/// <summary>
/// Finds the outside programs that are started. The system's own search would take one from the current folder, where a
/// download or somebody else's file may lie.
/// </summary>
static class Programs
{
    const UnixFileMode Executable = UnixFileMode.UserExecute | UnixFileMode.GroupExecute | UnixFileMode.OtherExecute;

    /// <summary>Where package managers put programs. An app that is opened on macOS gets a PATH without them.</summary>
    static readonly string[] macFolders = ["/opt/homebrew/bin", "/usr/local/bin", "/opt/local/bin"];

    /// <summary>The full path of a program beside this one, in PATH, or where a Mac has it; null when there is none.</summary>
    public static string? Find(string name)
    {
        string file = OperatingSystem.IsWindows() ? name + ".exe" : name;
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Where(Path.IsPathFullyQualified)
            .Concat(OperatingSystem.IsMacOS() ? macFolders : []);
        return folders.Prepend(AppContext.BaseDirectory).Select(folder => Path.Combine(folder, file)).FirstOrDefault(CanRun);
    }

    static bool CanRun(string file) =>
        File.Exists(file) && (OperatingSystem.IsWindows() || (File.GetUnixFileMode(file) & Executable) != 0);
}
