/*
 * Lays out the dialog and swaps its form when the mode changes. The first SetDialogMode slides in
 * the panel; each call then builds a new form from top to bottom, and the depth reached gives the
 * height of the frame. KeysOf decides the texts and, by its notes, the number of fields. Their
 * order in inputs matters, since LoginInput, PassInput and Pass2Input go by index.
 */
namespace Quendrix.Utils;

public sealed partial class LoginDialog
{
    const float FieldHeight = 55, NoteHeight = 26, TitleHeight = 80, ButtonHeight = 58, SlideSeconds = 0.5f;
    const int LongestInput = 100;

    static readonly Color selectedSand = Color.Parse("FFE98A");

    /// <summary>Hangs down from its place, and holds the form of the current mode.</summary>
    SceneObject? panel, form;
    QenSprite? overlay;
    IQenText titleObj = null!;

    /// <summary>
    /// 85% of the screen, but at most 510: a width of 400 gives 340.
    /// </summary>
    static float Width => 0.85f * Math.Min(ScreenWidth, 600);
    /// <summary>
    /// Puts the right edge three paddings beyond the screen's left edge. At a screen width of 600
    /// it is -555 less the paddings.
    /// </summary>
    static float HiddenX => -(ScreenWidth + Width) / 2 - 3 * padding;

    /// <summary>
    /// These are localization keys. Each note gets a field below it, in this order.
    /// </summary>
    static (string Title, string[] Notes, string Ok, string Second) KeysOf(Mode mode) => mode switch
    {
        Mode.SignIn => ("registerUser", ["yourEmail", "yourPass", "repeatPass"], "signin", "login"),
        Mode.LogIn => ("pleaseLogin", ["yourEmail", "yourPass"], "login", "signin"),
        Mode.Name => ("loggedInAs", ["yourDisplayName"], "OK", "logout"),
        _ => ("loggedInAnonymously", ["yourDisplayName"], "OK", "signin"),
    };

    /// <summary>Builds the form anew. The first field keeps its text.</summary>
    public void SetDialogMode(Mode mode)
    {
        // The old subscribers belong to the previous mode; callers subscribe after this call.
        UnSubscribeToButtonClick();
        if (!panel) SlideIn();
        // Read before the old fields are destroyed; the first build has none.
        string kept = inputs is [] ? "" : LoginInput.Text;
        form?.Destroy();
        inputs.Clear();
        (DialogMode, form) = (mode, new SceneObject("Form", panel));
        var keys = KeysOf(mode);

        titleObj = AddText("Title", keys.Title, TitleHeight, 2 * padding, 36);
        // Distance from the panel's top, growing downwards; positions use its negative.
        float depth = 3 * padding + TitleHeight;
        foreach (string note in keys.Notes)
        {
            AddText("Note", note, NoteHeight, depth, 22);
            AddField(depth + NoteHeight + 2);
            depth += NoteHeight + FieldHeight + 1.5f * padding;
        }
        LoginInput.Text = kept;

        // The += inside the arguments moves depth on to each button's top edge, so the order of
        // these two calls matters.
        AddButton(keys.Ok, ButtonColors.Blue, depth += padding, 1).Named("ButtonOk", Confirm);
        AddButton(keys.Second, ButtonColors.Yellow, depth += ButtonHeight + padding / 2, 0.8f)
            .Named("RegisterButton", () => callbackOk2?.Invoke(DialogMode));
        ButtonS_UI.CreateButtonS(form, new(Width / 2 - padding, -padding, -2), ButtonTypes.Close, 4 * padding * Vec2.One, ButtonColors.Red)
            .Named("ButtonClose", Close);
        // With a padding of 10, LogIn reaches 110 after the title, 302 after two fields, 312 and
        // 375 at the buttons, and a height of 453.
        float height = depth + ButtonHeight + 2 * padding;
        TaskUtils.CreateCustomPanel(form, new(0, -height / 2), new(Width, height), "panelBorder");
    }

    void SlideIn()
    {
        Object.LocalPosition = new(0, 0, inputDialogPosZ);
        overlay = TaskUtils.OverlayFadeIn(Object, 1, 0.45f, 0.4f);
        // Starts at the place to which HideAndDestroy slides it back.
        panel = new SceneObject("panel", Object) { LocalPosition = new(HiddenX, ScreenHeight / 3) };
        panel.MoveLocallyTo(Axis.X, 0, SlideSeconds).Then(() => soundControl?.PlayNewAudioOnce(soundControl.dragSound));
    }

    IQenText AddText(string name, string key, float height, float depth, float fontSize)
    {
        // Created empty, so that rich text is off before the translated text is set.
        var text = UTextCreate.CreateFitted(form!, name, "", new(0.86f * Width, height), new(0, -depth - height / 2, -1), fontSize);
        (text.richText, text.ForceNotCreateTextLink) = (false, true);
        text.text = Localization.Translate(key);
        return text;
    }

    void AddField(float depth)
    {
        // Each mode has its plain field first, so any later one is a password.
        bool isPassword = inputs.Count > 0;
        string name = inputs.Count switch { 0 => "LoginInput", 1 => "PassInput", _ => "Pass2Input" };
        var field = QenInputText.CreateNewObj(name, form, new(Width - 5 * padding, FieldHeight), new(0, -depth, -3), TextAlignment.MiddleLeft,
            fontSize: 24, flags: QenInputText.Flag.OutsideTap | (isPassword ? QenInputText.Flag.Password : QenInputText.Flag.None));
        (field.Id, field.CharCountMax, field.selectEffect) = (inputs.Count, LongestInput, true);
        field.DummyText = isPassword ? "Password" : DialogMode is Mode.SignIn or Mode.LogIn ? "Email" : "Your name";
        field.SetColorScheme(ColorUtils.quendrixColors[QuendrixColors.TextDefault], ColorUtils.Sand, selectedSand);
        // Added last: until here inputs.Count is the new field's own index, used for its name and
        // Id.
        inputs.Add(field);
    }

    /// <summary>
    /// The centre uses the full ButtonHeight, so a smaller button sits in the middle of its row. A
    /// scale of 0.8 gives 200 by 46.4 and a font size of 25.
    /// </summary>
    ButtonS_UI AddButton(string key, ButtonColors color, float depth, float scale) =>
        ButtonS_UI.CreateButtonS(form, new(0, -depth - ButtonHeight / 2, -1), ButtonTypes.NoIcon, scale * new Vec2(250, ButtonHeight), color,
            Localization.Translate(key), fontMaxSize: (int)(32 * scale));
}
