namespace Quendrix.Tests;

public class LoadingTests : GameTest
{
    public LoadingTests()
    {
        Camera.CreateMain();
        QuendrixController.InitBaseObjs();
    }

    static LoadingProgress Loading => LoadingProgress.Instance;

    static string Picture =>
        Scene.Find("Splash")?.GetBelow<PictureVisual>() is null ? "" : Scene.Find("Picture")!.Get<PictureVisual>()!.Picture!.Name;

    [Theory]
    [InlineData("", "splash")]
    [InlineData("partner_OWN", "splashPartner")]
    [InlineData("ABCD", "splashDefault")]
    [InlineData("ABCDEF", "splash")]    // too long for one of theirs
    [InlineData("../x", "splash")]
    public void EachPartnerHasAPicture(string partner, string picture)
    {
        Settings.PartnerSplash = partner;
        Loading.Show(false, 0);
        Assert.Equal((picture, 10, partner == "ABCD"), (Picture, Loading.Progress, Loading.IsPartnerSplashNeedDwn()));
    }

    [Fact]
    public void TheBarGoesOnByItselfAndNeverBack()
    {
        Loading.ShowA(true, 0, true, null, 0, 5);
        Assert.Equal(("", 10), (Picture, Loading.Progress));
        Frames(63);
        Assert.InRange(Loading.Progress, 19, 21);
        Loading.SetProgress(50);
        Frames(120);
        Assert.Equal(50, Loading.Progress);
        Loading.Diactivate();
        Assert.Null(Scene.Find("LoadingProgress"));
    }

    [Fact]
    public void FadedAwayItLeavesNothing()
    {
        Loading.Show(false, 0);
        var screen = Loading.Object;
        Loading.FadeAway();
        Frames(30);
        Assert.Equal((false, 0), (screen.Active, screen.Children.Count));
    }

    [Fact]
    public void APartnersPictureStaysForFourSecondsOnceARun()
    {
        QuendrixController.mainScript = new SceneObject("Main").Add<Main>();
        QuendrixController.mainScript.didMainStartCompletedWithHome = true;
        Storage.WriteBytes(LoadingProgress.GetPartnerSplashPath("ABCD"), Texture.Solid(Color.White, 90, 160).ToPng());
        Loading.DownloadAndShowPartnerSplash("abcd");
        Assert.Equal(("ABCD", "ABCD.jpg"), (Settings.PartnerSplash, Picture));
        Frames(200);
        Loading.Diactivate();
        Assert.NotNull(Scene.Find("LoadingProgress"));
        Frames(60);
        Assert.Null(Scene.Find("LoadingProgress"));
        Loading.DownloadAndShowPartnerSplash("abcd");
        Assert.Null(Scene.Find("LoadingProgress"));
    }

    [Theory]
    [InlineData("../../ABCD", "")]
    [InlineData("a/b", "")]
    [InlineData("", "")]
    [InlineData("partner_OWN", "partner_OWN")]
    public void OnlyNamesOfPartnersAreTaken(string id, string kept)
    {
        Loading.DownloadAndShowPartnerSplash(id);
        Assert.Equal(kept, Settings.PartnerSplash);
    }
}
