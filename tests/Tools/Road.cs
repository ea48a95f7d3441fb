using System.Diagnostics;

namespace Quendrix.Tests;

/// <summary>An installation in a folder of its own, played by the real program from a script of "tests/Roads".</summary>
sealed class Road : IDisposable
{
    public readonly string Folder;

    string SettingsFile => Path.Combine(Folder, "quendrix.json");

    /// <param name="settings">The text of "quendrix.json".</param>
    /// <param name="folder">A new one when null.</param>
    public Road(string settings = "{}", string? folder = null)
    {
        Folder = folder ?? GameTest.CreateFolder();
        File.WriteAllText(SettingsFile, settings);
    }

    /// <summary>What the program wrote. Fails the test when a step of the script fails, or the game complains.</summary>
    /// <param name="script">Without one the game has to end by itself.</param>
    public string Play(string? script)
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Quendrix.exe" : "Quendrix");
        List<string> arguments = ["--headless", "--data", Folder, "--config", SettingsFile];
        if (script is not null) arguments.AddRange(["--play", Path.Combine(AppContext.BaseDirectory, "Roads", script + ".play")]);
        using var game = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true,
            RedirectStandardError = true, WorkingDirectory = Folder })!;
        var errors = game.StandardError.ReadToEndAsync();
        string output = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(game.ExitCode == 0, $"{errors.Result}\n{output}");
        Assert.DoesNotContain("Exception", output + errors.Result);
        return output;
    }

    /// <summary>Between two starts.</summary>
    public void Change(Action<Preferences> change)
    {
        using var preferences = new Preferences(Path.Combine(Folder, "preferences.json"));
        change(preferences);
    }

    public string Write(string path, string text)
    {
        var file = Path.Combine(Folder, "files", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
