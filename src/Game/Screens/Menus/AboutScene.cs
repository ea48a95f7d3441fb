namespace Quendrix;

/// <summary>What the game is, what it sends, and which version it has.</summary>
public sealed class AboutScene : TextScene
{
    public static AboutScene Open(string name, string title, List<string> items) => Create<AboutScene>(name, title, items);

    protected override void Fill()
    {
        base.Fill();
        AddButton("PrivacyTitle", ButtonTypes.About, PrivacyScene.ShowToRead);
        AddParagraph($"{Localization.Translate("AppName")} {Settings.APP_VERSION}", 22, TextAlignment.UpperCenter);
    }
}
