using System.ComponentModel;
using System.Diagnostics;

namespace Quendrix.Engine;

/// <summary>
/// Opens an address with the helper program of a Linux desktop, and watches how that ends. SDL starts the same program, but
/// reports success even where it finds no browser or mail program.
/// </summary>
public static class AddressOpener
{
    /// <summary>A helper that still runs after this has succeeded: some desktops keep it for as long as the browser runs.</summary>
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(30);

    /// <param name="done">Hears on the main thread whether the address was opened.</param>
    /// <returns>False when the program can't be started; nothing is called then.</returns>
    public static bool TryStart(string program, string address, Action<bool> done)
    {
        if (Programs.Find(program) is not { } file) return false;
        Process helper;
        try
        {
            helper = Process.Start(file, [address]);
        }
        catch (Win32Exception)
        {
            return false;
        }
        Aside.Do(() =>
        {
            using (helper)
            {
                bool isOpened = !helper.WaitForExit(longestWait) || helper.ExitCode == 0;
                MainThread.Post(() => done(isOpened));
            }
        });
        return true;
    }
}
