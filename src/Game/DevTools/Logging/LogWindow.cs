/*
 * Shows the captured lines of a LogConsole in a scrolling list with buttons for font size, filters
 * and clearing. Open replaces any window that is there, hands over the source and builds the
 * controls. From then on OnFrame redraws when new lines have come, and each button or toggle that
 * alters the list redraws at once through Change. Both ways end in ShowLines, which rebuilds the
 * whole text and jumps to the newest line.
 */
namespace Quendrix;

/// <summary>The developers' window with the latest lines of the log, newest at the bottom.</summary>
public sealed class LogWindow : QuendrixController
{
    const int MostShown = 120;
    const float BarHeight = 56, SmallestFont = 8, LargestFont = 40, SecondsBetweenUpdates = 0.5f;

    /// <summary>
    /// Not set back to null on closing: IsOpen and Close count on a destroyed window testing as
    /// false.
    /// </summary>
    static LogWindow? open;

    LogConsole source = null!;
    ScrollingHelper list = null!;
    IQenText text = null!;
    float fontSize = 16;
    bool collapse = true, problemsOnly;
    /// <summary>
    /// CapturedCount is never negative, so -1 makes the first frame draw the list.
    /// </summary>
    long shownCount = -1;
    double nextUpdate;

    public static bool IsOpen => open;

    public static void Open(LogConsole source, bool problemsOnly)
    {
        Close();
        // The filter has to be set before Build, which reads it for the ShowAll toggle, and the
        // source before the first OnFrame.
        open = new SceneObject("LogWindow") { LocalPosition = new(0, objectsPosYoffset, DevUi.LogWindowPosZ) }.Add<LogWindow>();
        (open.source, open.problemsOnly) = (source, problemsOnly);
        open.Build();
    }

    public static void Close()
    {
        if (open) open.Object.Destroy();
    }

    void Build()
    {
        TaskUtils.CreateOverlay(Object, new(ScreenWidth, ScreenHeight), new(0.1f, 0.1f, 0.12f, 0.96f), "Ground", isBoxCollider: true,
            isBoxCollider2D: true)
            .Object.LocalPosition = Vec3.Zero;
        // Four columns share at most 600 units: on a screen 800 wide the step is 150, with middles
        // at -225, -75, 75 and 225.
        float top = (ScreenHeight - BarHeight) / 2, step = Math.Min(ScreenWidth, 600) / 4;
        var size = new Vec2(step - padding / 2, 42);
        UTextCreate.CreateFitted(Object, "Title", "Console", new(200, BarHeight), new(0, top, -30), 28, Color.White);
        DevUi.Button(Object, "Smaller", "A−", new(-1.5f * step, top, -30), size, () => Change(() => fontSize = Math.Max(SmallestFont, fontSize - 2)));
        DevUi.Button(Object, "Larger", "A+", new(1.5f * step, top, -30), size, () => Change(() => fontSize = Math.Min(LargestFont, fontSize + 2)));
        DevUi.Button(Object, "Clear", "Clear", new(-1.5f * step, -top, -30), size, () => Change(source.Clear));
        AddToggle("Collapse", new(-0.5f * step, -top, -30), size, collapse, isOn => collapse = isOn);
        AddToggle("ShowAll", new(0.5f * step, -top, -30), size, !problemsOnly, isOn => problemsOnly = !isOn);
        DevUi.Button(Object, "Close", "Close", new(1.5f * step, -top, -30), size, Close, ButtonColors.Red);

        var content = new SceneObject("Lines");
        text = DevUi.Text(content, "Text", "", ScreenWidth - 2 * padding, fontSize, Color.White);
        text.richText = true;
        list = DevUi.Scroll(Object, content, 0, new(0, ScreenHeight / 2 - BarHeight, -5), new(ScreenWidth, ScreenHeight - 2 * BarHeight));
    }

    /// <summary>
    /// Checks the box before subscribing, so the initial state can't reach ShowLines, whose text
    /// and list Build creates only after the toggles.
    /// </summary>
    void AddToggle(string name, Vec3 place, Vec2 size, bool isOn, Action<bool> set)
    {
        var box = CheckBoxWithLabel.CreateObj(name, Object, size, name, new(1, 1, 1, 0.2f));
        box.Object.LocalPosition = place;
        if (isOn) box.Check();
        box.SubscribeToToggleCheck(isChecked => Change(() => set(isChecked)));
    }

    /// <summary>
    /// Redraws without waiting for OnFrame, which wouldn't notice: neither a filter nor Clear
    /// changes CapturedCount.
    /// </summary>
    void Change(Action change)
    {
        change();
        ShowLines();
    }

    protected override void OnFrame()
    {
        bool isScrolling = list.UpdateScrolling();
        // A redraw jumps to the end, so it waits while the user scrolls. Lines that come within
        // the half second aren't missed, because shownCount still differs afterwards.
        if (!isScrolling && source.CapturedCount != shownCount && Clock.RealTime >= nextUpdate) ShowLines();
    }

    void ShowLines()
    {
        (shownCount, nextUpdate) = (source.CapturedCount, Clock.RealTime + SecondsBetweenUpdates);
        var lines = source.Lines.Where(line => !problemsOnly || line.Kind != LogKind.Log).ToList();
        // Drops a line whose message equals the one before it, so A, A, B, A becomes A, B, A. The
        // filter ran first, so equal problems with only plain lines between them collapse too. The
        // limit comes last and counts the lines that remain.
        var shown = lines.Where((line, i) => !collapse || i == 0 || line.Message != lines[i - 1].Message).TakeLast(MostShown);
        text.FontSize(fontSize);
        // The text is rich text, so a "<" within a message is swapped for a lookalike and can't
        // begin a tag.
        text.text = string.Join('\n', shown.Select(line => $"<color=#{ColorOf(line.Kind)}>{DevUi.Plain(line.Message).Replace('<', '‹')}</color>"));
        // The content is at least one unit taller than the view, so the position below, which
        // shows its end, is never negative.
        float height = Math.Max(text.preferredHeight + padding, list.ViewSize.Y + 1);
        list.UpdateContentSize(new(ScreenWidth, height));
        list.Position = new(0, height - list.ViewSize.Y);
    }

    static string ColorOf(LogKind kind) => kind switch
    {
        LogKind.Warning => "FFEB04FF",
        LogKind.Error or LogKind.Exception => "FF6655FF",
        _ => "FFFFFFFF",
    };
}
