using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>
/// The keyboard that whole texts are written with. Here it is the real one: it opens at once and covers nothing of the
/// screen. It keeps the text and the caret while it is open; who opened it asks each frame for what became of them.
/// Games take their letters from <see cref="InputS"/> instead.
/// </summary>
public static class TouchScreenKeyb
{
    /// <summary>Stands for a text that is empty now.</summary>
    public const string Emptied = "\0";

    static string text = "", lastTold = "";
    static long lastFrame;

    /// <summary>Setting it to false closes the keyboard.</summary>
    public static bool Active { get; set; }

    public static bool visible => Active;

    /// <summary>The index at which the next letter is inserted.</summary>
    public static int Caret { get; set; }

    /// <summary>Opens the keyboard and returns "ok", or an empty text when it was already open.</summary>
    public static string Open()
    {
        if (Active) return "";
        lastFrame = Clock.Frame;
        Active = true;
        return "ok";
    }

    public static bool IsClose() => !Active;

    /// <summary>
    /// Tells the system where the text is written, for the keyboard of a touch screen and for input methods. Call it once a frame.
    /// </summary>
    /// <param name="line">In the world.</param>
    /// <param name="caret">How far the caret is from the line's left edge.</param>
    public static void ShowPlace(Rect line, float caret)
    {
        if (!Active) return;
        var corner = Camera.Main.ToScreen(new(line.X, line.Y));
        float unit = Camera.Main.UnitsPerPixel;
        DeviceInput.ExpectText(new(corner.X, corner.Y, line.Width / unit, line.Height / unit), caret / unit);
    }

    /// <summary>The world y of the keyboard's upper edge.</summary>
    public static float getPosY_top() => -ScreenHeight / 2;

    /// <summary>Replaces the text being edited; <see cref="getInputStr"/> doesn't report this change.</summary>
    public static void setText(string text)
    {
        if (!Active) return;
        TouchScreenKeyb.text = lastTold = text;
        Caret = text.Length;
    }

    /// <summary>Writes at the caret, as if typed with the keyboard open.</summary>
    public static void Type(string typed)
    {
        if (Active) Insert(typed);
    }

    /// <summary>Always empty: on a desktop single letters arrive as typed text.</summary>
    public static string getInputChar() => "";

    /// <summary>The whole text if it changed, <see cref="Emptied"/> if nothing is left of it; else nothing.</summary>
    public static string getInputStr()
    {
        if (!Active) return "";
        if (lastFrame != Clock.Frame) Listen();
        if (text == lastTold) return "";
        lastTold = text;
        return text == "" ? Emptied : text;
    }

    static void Listen()
    {
        lastFrame = Clock.Frame;
        Caret = Math.Clamp(Caret, 0, text.Length);
        if (DeviceInput.KeyIsTyped("Home")) Caret = 0;
        if (DeviceInput.KeyIsTyped("End")) Caret = text.Length;
        if (DeviceInput.KeyIsTyped("Left")) Caret -= LetterBefore;
        if (DeviceInput.KeyIsTyped("Right")) Caret += LetterBehind;
        if (DeviceInput.KeyIsTyped("Delete")) text = text.Remove(Caret, LetterBehind);
        if (DeviceInput.KeyIsTyped("Return") || DeviceInput.KeyIsTyped("Keypad Enter")) Insert("\n");
        if (IsPasted) Insert(Host.Current?.Clipboard.Replace("\r", "") ?? "");
        foreach (char c in InputS.inputString)
            if (c == '\b') Erase();
            else Insert(c.ToString());
    }

    static bool IsPasted => DeviceInput.KeyIsTyped("V") &&
        ((string[])["Left Ctrl", "Right Ctrl", "Left GUI", "Right GUI"]).Any(DeviceInput.KeyIsHeld);

    static void Insert(string typed)
    {
        text = text.Insert(Caret, typed);
        Caret += typed.Length;
    }

    static void Erase()
    {
        int length = LetterBefore;
        text = text.Remove(Caret -= length, length);
    }

    // Pictures among the letters take two characters.
    static int LetterBefore => Caret == 0 ? 0 : Caret > 1 && char.IsLowSurrogate(text[Caret - 1]) ? 2 : 1;
    static int LetterBehind => Caret == text.Length ? 0 : Caret < text.Length - 1 && char.IsHighSurrogate(text[Caret]) ? 2 : 1;
}
