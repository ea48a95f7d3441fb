using System.Threading;
using Quendrix.Brivo2d;
using Quendrix.Scenes;
using Quendrix.Testing;
using Xunit;

namespace Quendrix.Tests;

public class LevelDownloadTests : DownloadTest
{
    const string BundlePath = "/lessons/binaries/win_" + MiniWorldScene.Level;
    const ulong Old = 1, New = 9_999_999_999;

    public LevelDownloadTests()
    {
        Camera.CreateMain();
        Offer(BundlePath, File.ReadAllBytes(Path.Join(MiniWorldScene.BundleFolder, Path.GetFileName(BundlePath))));
    }

    static bool Load(ulong lessonTs, int pause = 16)
    {
        bool? isBuilt = null;
        MainController.LoadMiniGame(true, false, MiniWorldScene.Level, Storage.GetUrlFromPath(BundlePath), false, 0, ok => isBuilt = ok, lessonTs);
        for (int i = 0; i < 3000 && isBuilt is null; i++, Frames(1)) Thread.Sleep(pause);
        MCtrl.miniGameObj!.DestroyNow();
        Assert.True(Screen.Aspect < 1);
        return isBuilt!.Value;
    }

    [Fact]
    public void A_bundle_is_downloaded_only_when_it_is_missing_or_older_than_the_lesson()
    {
        Assert.True(Load(Old) && Load(Old));
        Assert.Single(Server.Requests);
        Assert.True(Load(New));
        Assert.Equal(2, Server.Requests.Count);

        // The older one is still played when the new one can't be had.
        Server.Fail(BundlePath, Trouble.NotFound);
        Assert.True(Load(New));
    }

    [Theory]
    [InlineData(Trouble.NotFound, "404")]
    [InlineData(Trouble.Damage, "Error processing")]
    [InlineData(Trouble.Stall, "timeout exceeded!")]
    public void A_failed_download_is_reported_and_not_stored(Trouble trouble, string message)
    {
        Server.Fail(BundlePath, trouble);
        Assert.False(Load(Old, pause: 1));
        Assert.Contains(Warnings, line => line.Contains(message));
        Assert.False(Storage.FileExists(BundlePath));
    }
}
