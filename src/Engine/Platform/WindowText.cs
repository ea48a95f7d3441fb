using SDL;
using static SDL.SDL3;

namespace Quendrix.Engine;

/// <summary>Switches the window's text input with what the game expects, see <see cref="DeviceInput.ExpectText()"/>.</summary>
sealed unsafe class WindowText(SDL_Window* window)
{
    /// <summary>On Wayland, text input alone brings up the keyboard of a touch screen, whatever SDL is told about it.</summary>
    readonly bool callsKeyboard = SDL_GetCurrentVideoDriver() == "wayland";

    bool isOn, isField;

    /// <summary>Call it after each frame.</summary>
    /// <param name="toWindow">Turns a point of the screen into one of the window.</param>
    public void Follow(Func<Vec2, Vec2> toWindow)
    {
        var written = DeviceInput.WrittenLine;
        bool wanted = DeviceInput.IsTextExpected && (written is not null || !callsKeyboard || SDL_HasKeyboard());
        bool isAsked = isOn && written is not null && DeviceInput.IsKeyboardAsked;
        if (wanted != isOn || written is not null != isField || isAsked) Switch(wanted, written is not null);
        if (written is not var (line, caret)) return;
        Vec2 upperLeft = toWindow(new(line.Left, line.Top)), lowerRight = toWindow(new(line.Right, line.Bottom));
        var size = lowerRight - upperLeft;
        var place = new SDL_Rect { x = (int)upperLeft.X, y = (int)upperLeft.Y, w = (int)size.X, h = (int)size.Y };
        SDL_SetTextInputArea(window, &place, (int)(caret / line.Width * size.X));
    }

    /// <param name="field">Screens that take letters without one have keys of their own, and need no keyboard of the system.</param>
    void Switch(bool on, bool field)
    {
        if (isOn) SDL_StopTextInput(window);
        (isOn, isField) = (on, field);
        if (!on) return;
        if (field) SDL_ResetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD);
        else SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, "0");
        SDL_StartTextInput(window);
    }
}
