namespace Quendrix;

/// <summary>Tells parents how to support the makers. The game can't know of a payment, so it names no amount and gives no reward.</summary>
public class DonateScene : MenuScreen
{
    public const string SceneName = "DonateScene";

    /// <summary>Empty when the installation has none: then there is no way to this screen.</summary>
    public static string Address => Installation.Settings["donatePage"].AsText();

    public static void CreateSceneInstance() =>
        new SceneObject(SceneName, objectsTrf).Add<DonateScene>().Build(Localization.Translate("SupportUs"), ButtonTypes.Backward);

    public override void GoBack() => CloseOverlay(SceneName);

    protected override void Fill()
    {
        AddPicture("Home/support", 250);
        NextRow(8);
        AddParagraph(Localization.Translate(AppConfig.IsPartner ? "SupportUsPartnerText" : "SupportUsText"), 28,
            TextAlignment.UpperCenter);
        NextRow(20);
        AddButton("SupportUsButton", ButtonTypes.Donate, () => Captcha.AskBeforeLink(Address));
    }
}
