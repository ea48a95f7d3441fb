namespace Quendrix.Scenes;

/// <summary>The password page, for the class code and for the teacher.</summary>
public sealed partial class UsersScreen
{
    const float PageTop = 0.2f, PageBottom = 0.68f, RoomForField = 270, PictureHeight = 230;

    WebViewScreen? webViewScreen;
    IQenText? noteText;

    public void SetVisibleWebView(bool value) => webViewScreen?.SetVisible(value);

    void FillPasswordPage()
    {
        NextRow(RoomForField);
        AddPicture("Home/school", PictureHeight);
        AddParagraph(Localization.Translate(page == Page.ClassPassword ? "PassClassHint" : "PassTeacherHint"), 26, TextAlignment.UpperCenter);
    }

    void ShowPasswordScreen()
    {
        buttonOk.EnableButtonUI(false);
        float side = (1 - RowWidth / ScreenWidth) / 2;
        webViewScreen = WebViewScreen.CreateInstance(ClassPasswordForm.PageId, Object, new(side, PageTop, side, PageBottom));
        webViewScreen.Object.LocalPosition = new(0, 0, -3 * padding);
        webViewScreen.SubscribeOnLoaded(isLoaded => buttonOk.EnableButtonUI(isLoaded));
        webViewScreen.SubscribeOnResponse(OnResponseFromWebView);
        webViewScreen.SendJScommand(PageScript.Call("setActCode", User.ActivCode));
        webViewScreen.SendJScommand(PageScript.Call("setPlaceholderText", Localization.Translate("PasswordDummyText")));
    }

    void SendPassword() => webViewScreen?.SendJScommand(PageScript.Call("setBtnPressed", "Ok"));

    void ClosePasswordPage()
    {
        if (webViewScreen) WebViewScreen.DestroyInstance();
        noteText?.gameObj.Destroy();
        (webViewScreen, noteText) = (null, null);
    }

    void OnResponseFromWebView(string response)
    {
        if (response == "wrong") ShowNote(Localization.Translate("wrong_password"));
        else if (response != "correct") ShowNote(Localization.Translate("CheckNetworkHint"));
        else
        {
            ClosePasswordPage();
            User.IsPasswordConfirmed = true;
            if (page == Page.TeacherPassword) SelectUserAndExit(selected!.Value);
            else ShowList();
        }
    }

    void ShowNote(string text)
    {
        noteText ??= UTextCreate.CreateFitted(Object, "noteText", "", new(RowWidth, 100),
            new(0, (PageBottom - 0.5f) * ScreenHeight - 50, -3 * padding), 28, ColorUtils.buttonColors[ButtonColors.Red]);
        noteText.text = text;
    }
}
