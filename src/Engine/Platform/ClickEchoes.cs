using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quendrix.Engine;

/// <summary>
/// Under some window managers the X server tells each click twice: for the mouse, and for the pointer that it moves. The second one is left
/// out. It has the first one's time, to the millisecond, so a quick second click is never taken for it.
/// </summary>
static unsafe class ClickEchoes
{
    const int Extended = 35, Press = 4, Release = 5;

    static nuint pressedAt, releasedAt;

    public static void LeaveOut()
    {
        if (OperatingSystem.IsLinux()) SDL_SetX11EventHook(&IsWanted, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool IsWanted(nint data, nint xEvent)
    {
        var e = (ExtendedEvent*)xEvent;
        return e->Type != Extended || e->Details is null || e->Kind switch
        {
            Press => IsNew(ref pressedAt, e->Details->Time) && !IsTold(e->Details->Button),
            Release => IsNew(ref releasedAt, e->Details->Time),
            _ => true,
        };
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

    static bool IsNew(ref nuint last, nuint time)
    {
        if (time == last) return false;
        last = time;
        return true;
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
