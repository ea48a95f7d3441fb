namespace Quendrix.Scenes;

/// <summary>Asks a teacher for a class code, and opens the class screen when the server knows it.</summary>
public static class ClassCodeDialog
{
    public static void Open()
    {
        if (CustomDialog.isInstance) return;
        var dialog = new SceneObject("ClassCodeDialog").Add<InputDialog>().CreateObj(null, new(0.9f * DialogParts.ScreenBreadth, 290),
            new(0, 120, QuendrixController.inputDialogPosZ), Localization.Translate("ClassCode"), Localization.Translate("OK"),
            Localization.Translate("Cancel"), pen: false, fontSize: 36, QenInputText.Flag.None);
        dialog.SubscribeToOkButtonClick(() =>
        {
            string code = dialog.Text.Trim();
            if (!User.IsValidCode(code)) MessageBox.Show(Localization.Translate("BadClassCode"));
            else
            {
                dialog.HideAndDestroy();
                LookUp(code);
            }
        });
    }

    /// <summary>Tries the code as it was typed, then in capitals.</summary>
    static void LookUp(string typed)
    {
        string capitals = typed.ToUpperInvariant();
        if (typed == capitals)
        {
            OpenWhenKnown(typed);
            return;
        }
        bool isAnswered = false;
        QuendrixController.ShowWaitingIndicator();
        User.TryDnldUsersList(typed, () =>
        {
            if (isAnswered) return;
            isAnswered = true;
            OpenWhenKnown(User.isUsersListExist(typed) ? typed : capitals);
        }, isQuiet: true);
    }

    static void OpenWhenKnown(string code) => User.TryDnldUsersList(code, () =>
    {
        // A late answer counts only while the settings are still open.
        if (MenuScreen.Top is not SettingsScene settings || !User.isUsersListExist(code)) return;
        settings.GoBack();
        UsersScreen.Open(code);
    });
}
