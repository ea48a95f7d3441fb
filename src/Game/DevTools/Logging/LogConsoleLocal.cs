/*
 * Draws developer text over the game from a few fields. AddLog, SetBoxText, Clear and the
 * properties only change those fields; OnLateFrame compares them with what was last drawn and then
 * does nothing, refreshes the texts, or destroys the view and builds it anew. Problems from the
 * log go to the shared Instance, while the memory panel is a box of its own from
 * CreateNewInstance.
 */
namespace Quendrix;

/// <summary>
/// Text over everything on the screen, for developers. The shared box shows the latest problems on a dark ground with buttons;
/// further boxes show bare text at the top and a line at the bottom.
/// </summary>
public class LogConsoleLocal : QuendrixController
{
    const int MostLines = 8;
    const float FontSize = 16, ButtonHeight = 36;

    static readonly Color yellow = new(1, 235 / 255f, 4 / 255f), ground = new(0, 0, 0, 0.75f);
    static LogConsoleLocal? instance;

    readonly Queue<string> lines = [];
    string boxText = "";
    bool isVisible = true, hasGround;
    /// <summary>
    /// Exists only while something is drawn, and then shown is set too; OnLateFrame relies on this
    /// pairing.
    /// </summary>
    SceneObject? view;
    (string Text, string BoxText, bool HasGround, float Width)? shown;

    /// <summary>
    /// Creates the box on first use, so even a call that only clears or hides brings it into being;
    /// IsInstance asks without creating.
    /// </summary>
    public static LogConsoleLocal Instance => instance ? instance : instance = new SceneObject("logConsoleObj").Add<LogConsoleLocal>();
    public static bool IsInstance => instance;

    public static LogConsoleLocal CreateNewInstance(string name) => new SceneObject("logInst_" + name).Add<LogConsoleLocal>();

    public string Text { get; set; } = "";
    public bool Hide { set => isVisible = !value; }

    /// <summary>Keeps the box hidden whatever is added.</summary>
    public bool HideOnSession { get; set; }

    /// <summary>
    /// Brings the box back after HIDE, but not after HIDE_Ex, since HideOnSession is checked
    /// separately. The ninth line pushes out the first.
    /// </summary>
    public void AddLog(string text, bool isBgd)
    {
        lines.Enqueue(DevUi.Plain(text));
        if (lines.Count > MostLines) lines.Dequeue();
        (Text, isVisible, hasGround) = (string.Join('\n', lines), true, isBgd);
    }

    /// <summary>
    /// Turns the ground off because ShowTexts leaves the bottom line empty on a box with ground.
    /// </summary>
    public void SetBoxText(string text) => (boxText, isVisible, hasGround) = (text, true, false);

    public void Clear()
    {
        lines.Clear();
        (Text, isVisible) = ("", false);
    }

    // Built here and not in AddLog: however many lines come, a frame lays out one text.
    protected override void OnLateFrame()
    {
        (string, string, bool, float)? wanted = isVisible && !HideOnSession && !LogWindow.IsOpen ? (Text, boxText, hasGround, ScreenWidth) : null;
        // The tuples compare by value, so setting an equal text in every frame, as the memory
        // panel may do, costs no new layout.
        if (wanted == shown) return;
        // Ground, buttons and text widths are fixed in Build, so a change of ground or screen
        // width needs a new view; changed texts alone don't.
        if (view && wanted is not null && shown!.Value.HasGround == hasGround && shown.Value.Width == ScreenWidth) ShowTexts();
        else
        {
            view?.Destroy();
            view = null;
            if (wanted is not null) Build();
        }
        shown = wanted;
    }

    void Build()
    {
        view = new SceneObject("LogBox", Object) { LocalPosition = new(0, ScreenHeight / 2 + objectsPosYoffset, DevUi.LogBoxPosZ) };
        // On a box with ground the lines start lower, to leave room for the row of buttons.
        DevUi.Text(view, "Lines", "", ScreenWidth - padding, FontSize, yellow, hasGround ? -ButtonHeight - padding : 0)
            .SetShadow(Color.Black, new(1, -1));
        DevUi.Text(view, "BoxText", "", ScreenWidth - 4 * padding, FontSize, yellow, -0.9f * ScreenHeight)
            .SetShadow(Color.Black, new(1, -1));
        if (hasGround)
        {
            TaskUtils.CreateOverlay(view, new(ScreenWidth, 1), ground, "Ground");
            (string Caption, Action Click)[] buttons = [("HIDE", () => Hide = true), ("HIDE_Ex", () => HideOnSession = true), ("CLEAR", Clear)];
            // The middles lie at -130, 0 and 130, which leaves gaps of 10 between buttons 120
            // wide.
            for (int i = 0; i < buttons.Length; i++)
                DevUi.Button(view, buttons[i].Caption, buttons[i].Caption, new((i - 1) * 130, -(ButtonHeight + padding) / 2, -2),
                    new(120, ButtonHeight), buttons[i].Click, ButtonColors.Gray);
        }
        ShowTexts();
    }

    void ShowTexts()
    {
        IQenText top = view!.Find("Lines")!.Get<IQenText>()!, bottom = view.Find("BoxText")!.Get<IQenText>()!;
        (top.text, bottom.text) = (Text, hasGround ? "" : boxText);
        if (view.Find("Ground")?.Get<QenSprite>() is not { } sheet) return;
        // Must follow the setting of the text, as the height is measured from it. Moving the
        // middle down by half the height keeps the upper edge in place while the sheet grows.
        sheet.Size = new(ScreenWidth, ButtonHeight + 2 * padding + top.preferredHeight);
        sheet.Object.LocalPosition = new(0, -sheet.Size.Y / 2, 0);
    }
}
