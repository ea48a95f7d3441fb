namespace Quendrix.Engine;

// Text input of the system is on only while something on the screen takes typed text.
public static partial class DeviceInput
{
    static long textExpectedIn = -1, lineWrittenIn = -1, keyboardAskedIn = -1;
    static (Rect Line, float Caret) writtenLine;

    /// <summary>Something took typed text in the last frame.</summary>
    public static bool IsTextExpected => textExpectedIn == Clock.Frame;

    /// <summary>
    /// The line that is being written in a field, and the caret's distance from its left edge, in units of the screen; null without
    /// an open field. The system shows its own keyboard, and what an input method offers, beside it.
    /// </summary>
    internal static (Rect Line, float Caret)? WrittenLine => lineWrittenIn == Clock.Frame ? writtenLine : null;

    /// <summary>Call it in every frame in which typed text is taken.</summary>
    public static void ExpectText() => textExpectedIn = Clock.Frame;

    /// <summary>Brings back the system's keyboard on a touch screen, where it can be hidden while a field is open.</summary>
    public static void AskForKeyboard() => keyboardAskedIn = Clock.Frame;

    internal static bool IsKeyboardAsked => keyboardAskedIn == Clock.Frame;

    /// <summary>Call it in every frame in which a field is open.</summary>
    public static void ExpectText(Rect line, float caret)
    {
        ExpectText();
        writtenLine = (line, caret);
        lineWrittenIn = Clock.Frame;
    }
}
