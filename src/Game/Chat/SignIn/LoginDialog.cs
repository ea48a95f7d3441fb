namespace Quendrix.Utils;

/// <summary>Asks for what registering, logging in or choosing a name needs, checks it, and hands it to its subscriber.</summary>
public sealed partial class LoginDialog : QuendrixController
{
    public enum Mode { SignIn, LogIn, Name, AnonymName }

    const float HideSeconds = 0.3f;
    const int ShortestPassword = 8;

    static LoginDialog? _instance;

    readonly List<QenInputText> inputs = [];
    Action<string, string>? callbackOk;
    Action<Mode>? callbackOk2;
    Action? callbackCancel;
    bool isHiding;

    /// <summary>Where the cursor goes back to after a refused entry; -1 before the first.</summary>
    int refusedField = -1;

    public static bool IsInstance => _instance;

    public bool IsOpen => this && !isHiding;
    public Mode DialogMode { get; private set; }
    public QenInputText LoginInput => inputs[0];
    public QenInputText? PassInput => inputs.ElementAtOrDefault(1);
    public QenInputText? Pass2Input => inputs.ElementAtOrDefault(2);
    public string TitleText { get => titleObj.text; set => titleObj.text = value; }

    /// <summary>Slides the dialog in, or switches the open one to this mode. It has no subscribers then.</summary>
    public static LoginDialog Show(Mode mode)
    {
        if (_instance && _instance.isHiding) DestroyInstance();
        if (!_instance) _instance = new SceneObject("LoginDialog", objectsTrf).Add<LoginDialog>();
        _instance.SetDialogMode(mode);
        return _instance;
    }

    public static void DestroyInstance()
    {
        if (_instance) _instance.Object.Destroy();
        _instance = null;
    }

    /// <param name="action">Gets the first field, trimmed, and the password. The dialog stays open.</param>
    public void SubscribeToOkButtonClick(Action<string, string> action) => callbackOk = action;
    public void SubscribeToOk2ButtonClick(Action<Mode> action) => callbackOk2 = action;
    public void SubscribeToCancelButtonClick(Action action) => callbackCancel = action;
    public void UnSubscribeToButtonClick() => (callbackOk, callbackOk2, callbackCancel) = (null, null, null);

    /// <summary>The key of the text that names the first thing wrong with the input; null when all is well.</summary>
    public static string? ProblemOf(Mode mode, string first, string pass, string pass2) => mode switch
    {
        Mode.Name or Mode.AnonymName => first.Trim().Length < 2 ? "badName" : null,
        _ when !first.Contains('@') || !first.Contains('.') || first.Trim().Length <= 5 => "badEmail",
        Mode.SignIn when pass != pass2 => "passwordsDontMatch",
        _ => pass.Length < ShortestPassword ? "badPassword" : null,
    };

    public void HideAndDestroy(float dur = HideSeconds)
    {
        if (!IsOpen) return;
        isHiding = true;
        UnSubscribeToButtonClick();
        TaskUtils.OverlayFadeOut(overlay, 0.9f * dur);
        panel!.MoveLocallyTo(Axis.X, HiddenX, dur).Then(Object.Destroy);
    }

    protected override void OnFrame()
    {
        if (isHiding) return;
        int selected = inputs.FindIndex(input => input.IsSelected);
        if (selected < 0)
        {
            if (refusedField >= 0 && !DialogM.isShown()) inputs[Math.Min(refusedField, inputs.Count - 1)].Select();
            return;
        }
        inputs[selected].UpdateInputText();
        bool isReturn = DeviceInput.EnterWentDown;
        if (isReturn && MessageBox.CloseBox()) inputs[selected].Select();
        else if (isReturn && selected == inputs.Count - 1) Confirm();
        else if (isReturn || DeviceInput.KeyWentDown("Tab") && inputs.Count > 1) inputs[(selected + 1) % inputs.Count].Select();
    }

    void Confirm()
    {
        if (isHiding) return;
        string pass = PassInput?.Text ?? "";
        string? problem = ProblemOf(DialogMode, LoginInput.Text, pass, Pass2Input?.Text ?? "");
        refusedField = problem switch { "badPassword" => 1, "passwordsDontMatch" => 2, _ => 0 };
        if (problem is not null) CloudAuthUtils.ShowNotice(Localization.Translate(problem), 1);
        else if (callbackOk is null) HideAndDestroy();
        else callbackOk(LoginInput.Text.Trim(), pass);
    }

    void Close()
    {
        if (callbackCancel is null) HideAndDestroy();
        else callbackCancel();
    }
}
