namespace Quendrix;

/// <summary>The way from a button to the share: the gate for grown-ups, and their consent before a picture goes to the makers.</summary>
public sealed partial class SharingDialog
{
    /// <summary><see cref="Email"/> is a picture for the makers that still waits for the consent.</summary>
    enum Destination { Unknown, Friends, Email, BackendOnly, SaveToDisk }

    /// <summary>A parent chose to skip the gate until the game is closed.</summary>
    static bool dontShowCaptchaForTask, dontShowCaptchaForShop;

    Destination destination;
    bool shareToFriends, captchaWasDone, didRejectPrivacy;

    ref bool SkipsGate => ref isShareFromShop ? ref dontShowCaptchaForShop : ref dontShowCaptchaForTask;

    void ShareWithFriends()
    {
        shareToFriends = true;
        if (SkipsGate) OnGatePassed();
        else OpenGate();
    }

    void SendOrSave()
    {
        shareToFriends = false;
        if (isShareFromShop) Share(Destination.SaveToDisk);
        else if ((captchaWasDone || SkipsGate) && Settings.isPictureSendUsAllowed) Share(Destination.BackendOnly);
        else OpenGate();
    }

    void OpenGate()
    {
        captchaWasDone = false;
        var gate = Captcha.Show(Localization.Translate("captcha_share_title"), Localization.Translate("captcha_share_note"),
            PosZ - padding);
        gate.callbackBack = () =>
        {
            if (!shareToFriends) Hide();
        };
        gate.callbackOk = isRight =>
        {
            if (!isRight || !this) return;
            captchaWasDone = true;
            if (!Features.HasFlag("showDialogShareDontCaptcha")) OnGatePassed();
            else Ask("dontShowCaptcha", isShareFromShop ? "dontShowCaptchaInShop" : "dontShowCaptchaInTask", "Cancel", skips =>
            {
                SkipsGate = skips;
                OnGatePassed();
            });
        };
    }

    void OnGatePassed()
    {
        if (shareToFriends) Share(Destination.Friends);
        else if (Settings.isPictureSendUsAllowed) Share(Destination.BackendOnly);
        else
        {
            destination = Destination.Email;
            Ask("PicSharePrivacyTitle", "PicSharePrivacyText", "Read", agrees =>
            {
                if (agrees) OnPrivacyAnswer(true);
                else PrivacyScene.Show(OnPrivacyAnswer);
            });
        }
    }

    void OnPrivacyAnswer(bool isAccepted)
    {
        if (!this) return;
        didRejectPrivacy = !isAccepted;
        if (isAccepted)
        {
            Settings.isPictureSendUsAllowed = true;
            Share(Destination.BackendOnly);
        }
        else SendEvent("rejectPrivacy");
    }

    /// <param name="answer">True for "OK", false for the other button.</param>
    void Ask(string titleKey, string textKey, string otherKey, Action<bool> answer)
    {
        DialogM.Show("info", Localization.Translate(titleKey), Localization.Translate(textKey),
            [Localization.Translate(otherKey), Localization.Translate("Ok")]);
        DialogM.SubscribeToButtonClick(button =>
        {
            DialogM.Destroy();
            if (this) answer(button == 1);
        });
    }
}
