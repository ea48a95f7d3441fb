namespace Quendrix;

/// <summary>
/// The gate for grown-ups: a sum that small children can't solve yet, before whatever leads out of the game. Who opens it goes on
/// only when it says that the answer was right. There is one at a time.
/// </summary>
public sealed partial class Captcha : QuendrixController
{
    const float RiseSeconds = 0.3f, LeaveSeconds = 0.5f, PopSeconds = 0.3f, Shade = 0.4f, ShadeSeconds = 0.5f;
    const char Backspace = '<';

    /// <summary>The usual keys.</summary>
    public const string Keys = "123456789.0<";

    static Captcha? instance;

    AdultQuestion question;
    string typed = "";
    bool isLeaving;

    /// <summary>Hears at every OK whether the answer was right.</summary>
    public Action<bool>? callbackOk;

    /// <summary>Called when the gate is closed without an answer.</summary>
    public Action? callbackBack;

    public static bool IsInstance => instance && !instance!.isLeaving;

    /// <param name="localPos">Where it comes to rest.</param>
    /// <param name="btnLabels">One key each, three in a row; "&lt;" deletes.</param>
    public static Captcha CreateCaptcha(string name, SceneObject? parentTrf, Vec3 localPos, Vec3 startPos, string header, string note,
        string buttonOkText, string btnLabels = Keys)
    {
        if (instance) TaskUtils.DestroyTrf(instance!.Object);
        var panel = TaskUtils.CreateSpriteFromCollection(name == "" ? "CaptchaPanel" : name, parentTrf, Vec2.One,
            "ButtonIconCollection", "panelBorder", border: 0.5f);
        instance = panel.Object.Add<Captcha>();
        instance.Build(panel, header, note, buttonOkText, btnLabels);
        instance.Enter(localPos, startPos);
        return instance;
    }

    /// <summary>Rises from below the screen.</summary>
    /// <param name="z">In front of everything that is open by then.</param>
    public static Captcha Show(string header, string note, float z) =>
        CreateCaptcha("Captcha", objectsTrf, new(0, 0, z), new(0, -1.1f * ScreenHeight, z), header, note, Localization.Translate("OK"));

    /// <summary>Opens an address outside of the game once a grown-up has agreed. Before all that is open, dialogs too.</summary>
    public static Captcha AskBeforeLink(string address)
    {
        var gate = Show(Localization.Translate("FollowTheLink"), Localization.Translate("captcha_share_note") + "\n" + address,
            loadingProgressPosZ + 5);
        gate.callbackOk = isRight =>
        {
            if (isRight) PlatformAPIs.OpenAddress(address);
        };
        return gate;
    }

    /// <summary>Does something once a grown-up has agreed.</summary>
    /// <param name="onClosed">Called when the gate is closed without an answer.</param>
    public static void AskBefore(Action action, Action? onClosed = null)
    {
        var gate = Show(Localization.Translate("captcha_share_title"), Localization.Translate("captcha_share_note"), dialogPosZ);
        gate.callbackBack = onClosed;
        gate.callbackOk = isRight =>
        {
            if (isRight) action();
        };
    }

    public void SubscribeToOkButtonClick(Action<bool> action) => callbackOk = action;
    public void SubscribeToCancelButtonClick(Action action) => callbackBack = action;
    public void UnSubscribeToButtonClick() => (callbackOk, callbackBack) = (null, null);

    public void GetNewAnswerQuestion()
    {
        question = AdultQuestion.Next();
        typed = "";
    }

    void Type(char key)
    {
        if (isLeaving) return;
        if (key == Backspace) typed = typed == "" ? "" : typed[..^1];
        else if (typed.Length <= LongestAnswer && !(key == '.' && (typed == "" || typed.Contains('.')))) typed += key;
        ShowQuestion();
    }

    void Check()
    {
        if (isLeaving) return;
        bool isRight = typed == question.Answer;
        var callback = callbackOk;
        if (isRight) HideAndDestroy();
        else Refuse();
        callback?.Invoke(isRight);
    }

    /// <summary>By the back key.</summary>
    public static void Close()
    {
        if (IsInstance) instance!.GoBack();
    }

    void GoBack()
    {
        if (isLeaving) return;
        var callback = callbackBack;
        HideAndDestroy();
        callback?.Invoke();
    }

    /// <summary>Takes the answer from a real keyboard too.</summary>
    protected override void OnFrame()
    {
        if (isLeaving) return;
        foreach (char letter in InputS.inputString)
            if (char.IsAsciiDigit(letter) || letter == '.') Type(letter);
        if (DeviceInput.KeyIsTyped("Backspace")) Type(Backspace);
        if (DeviceInput.EnterWentDown && !MessageBox.CloseBox()) Check();
    }
}
