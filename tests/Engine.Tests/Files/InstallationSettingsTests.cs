using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class InstallationSettingsTests : SceneTest
{
    [Fact]
    public void Values_are_found_by_dotted_keys()
    {
        using var temp = new TempFolder();
        File.WriteAllText(temp.File("mine.json"), """{"hosts":{"production":["a.example","b.example"]},"pictureWidth":640}""");
        var settings = InstallationSettings.Load(temp.File("mine.json"));
        Assert.Equal(("b.example", (int?)640, false), (settings["hosts.production"][1].AsText(), settings.PictureWidth, settings["hosts.staging"].Exists));
    }

    [Theory]
    [InlineData(null, 0)]
    [InlineData("none.json", 1)]
    [InlineData("broken.json", 1)]
    public void Without_a_readable_file_there_are_no_hosts(string? name, int warnings)
    {
        using var temp = new TempFolder();
        File.WriteAllText(temp.File("broken.json"), "{\"hosts\":");
        var settings = InstallationSettings.Load(name == null ? null : temp.File(name));
        Assert.Equal((false, (int?)null, warnings), (settings["hosts.production"].Exists, settings.PictureWidth, Lines.Count));
    }

    [Theory]
    [InlineData("Quendrix-linux-x64/Quendrix", "Quendrix-linux-x64/app/", "Quendrix-linux-x64")]
    [InlineData("Applications/Quendrix.app/Contents/MacOS/Quendrix", "Applications/Quendrix.app/Contents/Resources/app/", "Applications")]
    public void The_file_lies_beside_what_a_family_starts_or_among_the_programs_own(string launcher, string program, string first) =>
        Assert.Equal([Path.Combine(first, "quendrix.json"), Path.Combine(program, "quendrix.json")], InstallationSettings.Places(launcher, program));
}
