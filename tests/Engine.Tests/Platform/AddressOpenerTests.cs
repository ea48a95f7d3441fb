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
    public void A_missing_helper_is_left_to_the_caller() => Assert.False(AddressOpener.TryStart("no-such-helper", "https://example.org", _ => { }));
}
