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
    const int Extended = 35, Press = 4, Release = 5;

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
        return isOfMouse && !(e->Kind == Press && IsTold(e->Details->Button));
    }

    /// <summary>
    /// A button that was let go over another window still counts as held for SDL, which then leaves out the next press. That one is told here.
    /// </summary>
    static bool IsTold(int button)
    {
        float x, y;
        if (button != (int)SDLButton.SDL_BUTTON_LEFT || (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) == 0) return false;
        var press = new SDL_Event
        {
            button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)button, down = true, x = x, y = y },
        };
        return SDL_PushEvent(&press);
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
    }
}
