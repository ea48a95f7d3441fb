namespace Quendrix.Scenes;

/// <summary>Asks a teacher for a class code, and opens the class screen when the server knows it. Until then it stays open.</summary>
public static class ClassCodeDialog
{
    public static void Open()
    {
        if (CustomDialog.isInstance) return;
        bool isLookingUp = false;
        var dialog = new SceneObject("ClassCodeDialog").Add<InputDialog>().CreateObj(null, new(0.9f * DialogParts.ScreenBreadth, 290),
            new(0, 120, QuendrixController.inputDialogPosZ), Localization.Translate("ClassCode"), Localization.Translate("OK"),
            Localization.Translate("Cancel"), pen: false, fontSize: 36, QenInputText.Flag.None);
        dialog.SubscribeToOkButtonClick(() =>
        {
            string code = dialog.Text.Trim();
            if (isLookingUp) return;
            if (!User.IsValidCode(code)) MessageBox.Show(Localization.Translate("BadClassCode"));
            else
            {
                isLookingUp = true;
                LookUp(code, Finish, IsOpen);
            }
        });

        bool IsOpen() => dialog && !dialog.IsLeaving;

        void Finish(string code)
        {
            isLookingUp = false;
            // A late answer counts only while the dialog is still open.
            if (!IsOpen() || MenuScreen.Top is not SettingsScene settings || !User.isUsersListExist(code)) return;
            dialog.HideAndDestroy();
            settings.GoBack();
            UsersScreen.Open(code);
        }
    }

    /// <summary>Tries the code as it was typed, then in capitals.</summary>
    static void LookUp(string typed, Action<string> onAnswer, Func<bool> isOpen)
    {
        string capitals = typed.ToUpperInvariant();
        if (typed == capitals)
        {
            Download(typed);
            return;
        }
        bool isAnswered = false;
        QuendrixController.ShowWaitingIndicator();
        User.TryDnldUsersList(typed, () =>
        {
            if (isAnswered) return;
            isAnswered = true;
            Download(User.isUsersListExist(typed) ? typed : capitals);
        });

        void Download(string code) => User.TryDnldUsersList(code, () => onAnswer(code), isOpen);
    }
}
