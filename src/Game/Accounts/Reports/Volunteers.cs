namespace Quendrix.Utils;

/// <summary>Asks for help with a language that lacks texts or voices, and opens an e-mail to the makers.</summary>
public static class Volunteers
{
    const int AdultAge = 18;

    public static bool AreNeeded => Localization.NeedVolunteers != Language.NeedVolunteers.None && Address != "";

    public static string Caption => Localization.Translate(NeedsTexts ? "need_volunteers_text" : "need_volunteers_voice");

    static bool NeedsTexts => Localization.NeedVolunteers == Language.NeedVolunteers.Translation;
    static string Address => Features.GetString("volunteersEmail", Installation.Settings["volunteersEmail"].AsText());

    public static void Explain()
    {
        string mark = ColorUtils.ColorToHex(ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Yellow]);
        var words = Localization.Translate(NeedsTexts ? "volunteers_text_description" : "volunteers_voice_description").Split(' ', '\u00A0')
            .Select(word => word.Contains('@') ? $"<color={mark}>{word}</color>" : word);
        string[] answers = [Localization.Translate("Im_volunteer_subject"), Localization.Translate("Cancel")];
        if (!DialogM.Show("info", Caption, string.Join(' ', words), answers, fromTop: true, verticalAlignment: true)) return;
        DialogM.SubscribeToButtonClick(answer =>
        {
            DialogM.Destroy();
            if (answer != 0) return;
            if (Settings.UserAge < AdultAge || Features.HasFlag("showVolunteersCaptchaAnyway")) Captcha.AskBefore(CreateVolunteerEmail);
            else CreateVolunteerEmail();
        });
    }

    static void CreateVolunteerEmail()
    {
        string body = Localization.Translate("Im_volunteer_text") + "\n\n";
        if (Settings.BackendEmailToken is { Length: > 0 } token) body += $"\n\nQuenDrix\n{token}_{Settings.Language}\n---------\n";
        PlatformAPIs.ShareFile(body, Localization.Translate("Im_volunteer_subject"), "", Address, ShareFileType.Text);
    }
}
