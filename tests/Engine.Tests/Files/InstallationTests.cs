using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class InstallationTests : SceneTest
{
    const UnixFileMode Open = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute
        | UnixFileMode.GroupRead | UnixFileMode.GroupExecute | UnixFileMode.OtherRead | UnixFileMode.OtherExecute;
    const UnixFileMode Private = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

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
