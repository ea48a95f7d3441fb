using System.Threading;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class InstallationTests : SceneTest
{
    const UnixFileMode Open = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute
        | UnixFileMode.GroupRead | UnixFileMode.GroupExecute | UnixFileMode.OtherRead | UnixFileMode.OtherExecute;
    const UnixFileMode Private = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    [Fact]
    public void Who_reads_the_lock_of_a_killed_game_for_a_moment_is_not_taken_for_a_game()
    {
        using var temp = new TempFolder();
        string file = temp.File("running.lock");
        File.WriteAllText(file, "");
        var reader = HeldFile.Open(file);
        using var end = new Timer(_ => reader.Dispose(), null, 300, Timeout.Infinite);
        using var claim = Installation.Claim(temp.Path);
        Assert.True(Installation.IsWritable);
    }

    /// <summary>That keeps one child's work from the next, whose game may run already.</summary>
    [Fact]
    public void A_folder_that_is_renamed_while_the_game_runs_is_followed_and_one_that_is_removed_is_not_made_anew()
    {
        if (!OperatingSystem.IsLinux()) Assert.Skip("Only Linux tells the new name.");
        using var temp = new TempFolder();
        string folder = temp.File("quendrix"), anna = temp.File("quendrix-anna");
        using var claim = Installation.Claim(folder);
        Installation.Open(folder, claim: claim);
        // A program that keeps folders alike may set the lock aside, alone, and put its own copy in place.
        string file = Path.Combine(folder, "running.lock");
        File.Move(file, temp.File("running.lock"));
        Assert.True(Installation.Data.Write("/stars", "41") && File.Exists(Path.Combine(folder, "files", "stars")));
        File.WriteAllText(file, "");
        Assert.Throws<HostException>(() => Installation.Claim(folder));

        Directory.Move(folder, anna);
        Installation.Preferences.SetInt("level", 2);
        Assert.True(Installation.Data.Write("/diamonds", "7") && Installation.Preferences.Save());
        Assert.Equal("41", Installation.Data.ReadText("/stars"));
        Assert.False(Directory.Exists(folder));
        using (Installation.Claim(folder)) new DataFolder(Path.Combine(folder, "files")).Write("/stars", "2");
        Assert.Equal("41", Installation.Data.ReadText("/stars"));
        Assert.Equal("7", File.ReadAllText(Path.Combine(anna, "files", "diamonds")));
        Assert.True(File.Exists(Path.Combine(anna, "preferences.json")));

        Directory.Delete(anna, recursive: true);
        Installation.Preferences.SetInt("level", 3);
        Assert.Equal((null, true), (Installation.Data.ReadText("/stars", out bool isHeld), isHeld));
        Assert.Equal((FileProblem.ReadOnly, false), (Installation.Data.Write("/stars", "42").Problem, Installation.Preferences.Save()));
        Assert.False(Directory.Exists(anna));
        // The next child's.
        Directory.CreateDirectory(anna);
        Assert.False(Installation.Data.Write("/stars", "42"));
        Installation.Close();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_child_wrote_is_open_to_its_user_only(bool existsAlready)
    {
        if (OperatingSystem.IsWindows())
        {
            Assert.Skip("Windows keeps the user's folders private by itself.");
            return;
        }
        using var temp = new TempFolder();
        string usersFolder = temp.File("quendrix"), named = temp.File("named"), inside = Path.Combine(named, "files");
        if (existsAlready)
            foreach (var folder in (string[])[usersFolder, inside]) Directory.CreateDirectory(folder);
        foreach (var folder in (string[])[usersFolder, named, inside])
            if (Directory.Exists(folder)) File.SetUnixFileMode(folder, Open);

        string? before = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", temp.Path);
        try
        {
            using (Installation.Claim(null)) Assert.Equal(Private, File.GetUnixFileMode(usersFolder));
            Installation.Open(named);
            Assert.Equal((Private, false), (File.GetUnixFileMode(inside), File.GetUnixFileMode(named) == Private));
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", before);
            Installation.Close();
        }
    }
}
