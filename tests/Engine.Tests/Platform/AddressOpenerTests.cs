using System.Threading;
using Xunit;

namespace Quendrix.Engine.Tests;

public sealed class AddressOpenerTests : SceneTest
{
    [Theory]
    [InlineData("true", true)]
    [InlineData("false", false)]
    public void An_address_counts_as_opened_only_when_the_helper_succeeds(string program, bool expected)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows has no such helper.");
        bool? isOpened = null;
        Assert.True(AddressOpener.TryStart(program, "mailto:post@example.org", answer => isOpened = answer));
        Assert.True(SpinWait.SpinUntil(() => !BackgroundWork.IsPending, TimeSpan.FromSeconds(60)));
        Frames(1);
        Assert.Equal(expected, isOpened);
    }

    [Fact]
    public void A_program_in_the_current_folder_is_not_taken_for_the_systems()
    {
        if (OperatingSystem.IsWindows())
        {
            Assert.Skip("Windows has no such helper.");
            return;
        }
        using var temp = new TempFolder();
        File.WriteAllText(temp.File("no-such-helper"), "#!/bin/sh\n");
        File.SetUnixFileMode(temp.File("no-such-helper"), UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var (folder, path) = (Environment.CurrentDirectory, Environment.GetEnvironmentVariable("PATH"));
        try
        {
            Environment.CurrentDirectory = temp.Path;
            Assert.False(AddressOpener.TryStart("no-such-helper", "https://example.org", _ => { }));
            Environment.SetEnvironmentVariable("PATH", ".:" + path);
            Assert.False(AddressOpener.TryStart("no-such-helper", "https://example.org", _ => { }));
            Environment.SetEnvironmentVariable("PATH", $"{temp.Path}:{path}");
            Assert.True(AddressOpener.TryStart("no-such-helper", "https://example.org", _ => { }));
            Assert.True(SpinWait.SpinUntil(() => !BackgroundWork.IsPending, TimeSpan.FromSeconds(60)));
        }
        finally
        {
            Environment.CurrentDirectory = folder;
            Environment.SetEnvironmentVariable("PATH", path);
        }
    }

    [Fact]
    public void A_missing_helper_is_left_to_the_caller() => Assert.False(AddressOpener.TryStart("no-such-helper", "https://example.org", _ => { }));
}
