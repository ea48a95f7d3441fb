using System.Runtime.InteropServices;

namespace Quendrix.Engine;

/// <summary>The notification calls of SDL, which its binding lacks.</summary>
static partial class SdlNotifications
{
    [LibraryImport("SDL3", EntryPoint = "SDL_RequestNotificationPermission")]
    [return: MarshalAs(UnmanagedType.U1)]
    public static partial bool RequestPermission();

    [LibraryImport("SDL3", EntryPoint = "SDL_ShowNotification", StringMarshalling = StringMarshalling.Utf8)]
    public static partial uint Show(string title, string message, nint image, nint actions, int actionCount);

    [LibraryImport("SDL3", EntryPoint = "SDL_RemoveNotification")]
    [return: MarshalAs(UnmanagedType.U1)]
    public static partial bool Remove(uint number);
}
