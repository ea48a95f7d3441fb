namespace Quendrix;

/// <summary>
/// The page that checks the password of a class code with the results server. It answers "correct" or "wrong", and an empty
/// message when the server doesn't answer. The password is neither stored nor logged.
/// </summary>
public sealed class ClassPasswordForm : NativeForm
{
    public const string PageId = "UserCheck";

    const float FieldHeight = 72;
    const int LongestPassword = 100;

    QenInputText password = null!;
    Sequence? check;
    string code = "";

    protected override void Build(Vec2 size)
    {
        password = AddField("PasswordField", new(size.X, FieldHeight), FieldHeight / 2, "", QenInputText.Flag.Password);
        password.CharCountMax = LongestPassword;
        password.Select();
    }

    protected override void Run(string function, string text)
    {
        if (function == "setActCode") code = text;
        else if (function == "setPlaceholderText") password.DummyText = text;
        else if (function == "setBtnPressed") Submit();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (DeviceInput.EnterWentDown && !MessageBox.CloseBox()) Submit();
        if (!password.IsSelected && !MessageBox.IsBoxOpen) password.Select();
    }

    void Submit()
    {
        if (password.Text != "" && check is not { IsRunning: true }) check = StartSequence(Check());
    }

    IEnumerator<Wait> Check()
    {
        ShowWaitingIndicator();
        Json? answer = null;
        string path = $"/api/codes/{Uri.EscapeDataString(code)}/password";
        Backend.SendPostRequest(path, new WebForm().Add("password", password.Text),
            reply => answer = Json.TryParse(reply, out var json) ? json["correct"] : Json.Missing, Storage.GetResultsUrl(path));
        // The page may be closed before the answer comes.
        try { yield return Wait.Until(() => answer is not null, User.LongestWait); }
        finally { HideWaitingIndicator(); }
        if (answer is { IsBool: true }) password.Text = "";
        Send(answer is not { IsBool: true } ? "" : answer.AsBool() ? "correct" : "wrong");
    }
}
