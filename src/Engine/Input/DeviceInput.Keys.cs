using System.Text;

namespace Quendrix.Engine;

// Keys are known by the names that the window gives them: "Escape", "Return", "Left", "Left Shift", "A", "F11".
public static partial class DeviceInput
{
    enum KeyHappening { Press, Release, Text, Composition }

    readonly record struct KeyEvent(KeyHappening What, string Text);

    const string BackspaceKey = "Backspace", BackspaceCharacter = "\b";

    static readonly Queue<KeyEvent> keyEvents = new();
    static readonly HashSet<string> heldKeys = Names(), keysDown = Names(), keysUp = Names(), keysTyped = Names();

    /// <summary>Typed in this frame, "\b" for the backspace key. Of quick typing each frame gets one piece.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>What the system's input method is putting together; it arrives as text when it is done.</summary>
    public static string Composition { get; private set; } = "";

    public static bool KeyWentDown(string key) => keysDown.Contains(key);
    public static bool EnterWentDown => KeyWentDown("Return") || KeyWentDown("Keypad Enter");
    public static bool KeyIsHeld(string key) => heldKeys.Contains(key);
    public static bool KeyWentUp(string key) => keysUp.Contains(key);

    /// <summary>Went down, or repeats because it is held: for keys that move in a text.</summary>
    public static bool KeyIsTyped(string key) => keysTyped.Contains(key);

    /// <summary>Told again while the key is held, it is a repetition.</summary>
    public static void KeyPressed(string key)
    {
        keyEvents.Enqueue(new(KeyHappening.Press, key));
        if (key.Equals(BackspaceKey, StringComparison.OrdinalIgnoreCase)) keyEvents.Enqueue(new(KeyHappening.Text, BackspaceCharacter));
    }

    public static void KeyReleased(string key) => keyEvents.Enqueue(new(KeyHappening.Release, key));

    /// <summary>Control characters are left out: they come as keys. So is all that is typed while no field expects text.</summary>
    public static void TextTyped(string text)
    {
        if (!IsTextExpected) return;
        var plain = new StringBuilder(text.Length);
        foreach (var c in text)
            if (!char.IsControl(c) || c == '\b') plain.Append(c);
        if (plain.Length > 0) keyEvents.Enqueue(new(KeyHappening.Text, plain.ToString()));
    }

    public static void TextComposed(string text) => keyEvents.Enqueue(new(KeyHappening.Composition, text));

    static void BeginKeyFrame()
    {
        keysDown.Clear();
        keysUp.Clear();
        keysTyped.Clear();
        Text = "";
        while (keyEvents.TryPeek(out var e) && !HasToWait(e))
        {
            keyEvents.Dequeue();
            Take(e);
        }
    }

    /// <summary>A frame holds one change of each key and one piece of text.</summary>
    static bool HasToWait(KeyEvent e) => e.What switch
    {
        KeyHappening.Press or KeyHappening.Release => keysTyped.Contains(e.Text) || keysUp.Contains(e.Text),
        KeyHappening.Text => Text.Length > 0,
        _ => false,
    };

    static void Take(KeyEvent e)
    {
        switch (e.What)
        {
            case KeyHappening.Press:
                keysTyped.Add(e.Text);
                if (heldKeys.Add(e.Text)) keysDown.Add(e.Text);
                break;
            case KeyHappening.Release:
                if (heldKeys.Remove(e.Text)) keysUp.Add(e.Text);
                break;
            case KeyHappening.Text:
                Text = e.Text;
                Composition = "";
                break;
            case KeyHappening.Composition:
                Composition = e.Text;
                break;
        }
    }

    static void ResetKeys()
    {
        keyEvents.Clear();
        heldKeys.Clear();
        Composition = "";
        textExpectedIn = lineWrittenIn = -1;
        BeginKeyFrame();
    }

    static HashSet<string> Names() => new(StringComparer.OrdinalIgnoreCase);
}
