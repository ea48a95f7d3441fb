namespace Quendrix;

public partial class QuendrixController
{
    /// <summary>What all screens share, made once while the loading bar runs.</summary>
    public static void Init(Main _mainScript)
    {
        mainScript = _mainScript;
        InitSound();
        // The partner's lessons come in one language.
        if (AppConfig.IsPartner) Settings.switchToLanguage(Localization.DefaultLanguage, true);
        Settings.IfLangNotAcceptableSwitchToDefault();
        Scores.InitTotalScores();
        ResultFolder.OnSaveFailed = SaveWarning.OnSaveFailed;
        ResultFolder.OnSaved = Painting.PaintingFiles.TryAgain;
        ColorUtils.UpdateColorTheme();
        InitMode();
        Avatars.InitAvartarsList();
        avatarStr = Avatars.Stored;
        TextLinkObjsController.FollowLink = address => Captcha.AskBeforeLink(address);
        CrystalScrt.AddDiamonds = diamonds => DiamondScorePanel.Instance.AddAdditionalScore(diamonds);
        TextByLetters.ShowFlyingScore = (parent, text, pos) => ScoreFly.Show(parent, text, pos);
        ShopScene.UpdateMediaLists(loadFromDisk: true);
    }
}
