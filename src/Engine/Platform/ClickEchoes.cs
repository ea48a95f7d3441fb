using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quendrix.Engine;

/// <summary>
/// The X server tells each click, and each notch of the wheel, twice: for the mouse, and for the pointer that it moves. The second message
/// is left out, since a window manager can hold it back until after the next click, or swallow it.
/// </summary>
static unsafe class ClickEchoes
{
    const int Extended = 35, Press = 4, Release = 5, Emulated = 0x10000;

    public static void LeaveOut()
    {
        if (OperatingSystem.IsLinux()) SDL_SetX11EventHook(&IsWanted, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsWanted(nint data, nint xEvent)
    {
        var e = (ExtendedEvent*)xEvent;
        if (e->Type != Extended || e->Details is null || e->Kind is not (Press or Release)) return true;
        bool isOfMouse = e->Details->Device == e->Details->Source;
        return isOfMouse && !IsTold(e->Details, isPress: e->Kind == Press);
    }

    /// <summary>
    /// SDL leaves out the press of a button that it takes for held, since it was let go over another window, and every press and release of
    /// the mouse while the window lacks the keyboard focus. Those are told here.
    /// </summary>
    static bool IsTold(DeviceEvent* e, bool isPress)
    {
        // The numbers above are notches of the wheel, and buttons that the game doesn't use.
        if (e->Button > (int)SDLButton.SDL_BUTTON_RIGHT || (e->Flags & Emulated) != 0) return false;
        bool isHeld = SDL_GetMouseState(null, null).HasFlag(SDL_BUTTON((SDLButton)e->Button));
        // While another program shows a menu, SDL doesn't see the mouse over the window: the press that closes the menu is no click.
        bool isOver = SDL_GetMouseFocus() is not null, hasFocus = isOver && SDL_GetKeyboardFocus() is not null;
        if (hasFocus ? isHeld != isPress : isPress && !isOver) return false;
        var told = new SDL_Event
        {
            button = new()
            {
                type = isPress ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                button = (byte)e->Button, down = isPress, x = (float)e->X, y = (float)e->Y,
            },
        };
        return SDL_PushEvent(&told);
    }

    // As the X library lays them out.
    [StructLayout(LayoutKind.Sequential)]
    struct ExtendedEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Cookie;
        public DeviceEvent* Details;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct DeviceEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nuint Time;
        public int Device, Source, Button;
        public nuint Root, Window, Child;
        public double RootX, RootY, X, Y;
        public int Flags;
    }
}
