using System.Runtime.InteropServices;

namespace Quendrix.Tests;

/// <summary>
/// The lessons that ship with the game, unpacked once a run by the game itself. Later installations get links to these files
/// and the preferences that tell of them, as if their first start had been closed after unpacking. The game replaces files as a
/// whole, and so must the tests: a file that was written in place fails the run.
/// </summary>
public sealed class UnpackedLessons : IDisposable
{
    static string folder = "";
    static string[] folders = [], files = [];
    static Json preferences = new();
    static DateTime end;

    static string Root => Path.Combine(folder, "files");

    public static bool AreThere => folder != "";

    /// <summary>Leaves no installation open, and changes statics of the game.</summary>
    public static void Unpack(string settingsFile)
    {
        folder = GameTest.CreateFolder();
        GameTest.Begin(folder, settingsFile);
        Assert.True(Storage.UnpackPreloaded());
        Installation.Close();
        preferences = Json.Parse(File.ReadAllText(Path.Combine(folder, "preferences.json")));
        folders = Directory.GetDirectories(Root, "*", SearchOption.AllDirectories);
        files = Directory.GetFiles(Root, "*", SearchOption.AllDirectories);
        end = files.Max(File.GetLastWriteTimeUtc);
    }

    /// <summary>Puts them into the open installation, unless it has content already.</summary>
    public static void Install()
    {
        if (Settings.PreloadedAssetsUnpacked || Installation.Data.FolderExists("/lessons") || Installation.Data.FolderExists("/api")) return;
        string target = Installation.Data.Root;
        foreach (string place in folders) Directory.CreateDirectory(target + place[Root.Length..]);
        foreach (string file in files) Link(file, target + file[Root.Length..]);
        foreach (var (key, value) in preferences.Members)
            if (Installation.Preferences.Exists(key)) continue;
            else if (value.IsText) Installation.Preferences.SetText(key, value.AsText());
            else Installation.Preferences.SetInt(key, value.AsInt());
    }

    public void Dispose()
    {
        if (!AreThere) return;
        string[] changed = [.. files.Where(file => File.GetLastWriteTimeUtc(file) > end)];
        Directory.Delete(folder, recursive: true);
        Assert.Empty(changed);
    }

    static void Link(string from, string to)
    {
        if (OperatingSystem.IsWindows() || CreateLink(from, to) != 0) File.Copy(from, to);
    }

    [DllImport("libc", EntryPoint = "link")]
    static extern int CreateLink([MarshalAs(UnmanagedType.LPUTF8Str)] string from, [MarshalAs(UnmanagedType.LPUTF8Str)] string to);
}
