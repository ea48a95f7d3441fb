namespace Quendrix;

public static partial class PlatformAPIs
{
    public static IOutside Outside = new DesktopOutside();

    /// <summary>Nothing but a web address ever opens: others may start any program.</summary>
    public static void OpenAddress(string address)
    {
        if (!IsWebAddress(address) || !Outside.Open(address)) Dbg.LogWarning("This address can't be opened: " + TextUtils.Truncate4Log(address, 200));
    }

    /// <summary>All of it: what merely contains an address may do anything.</summary>
    public static bool IsWebAddress(string text) =>
        !text.Any(char.IsWhiteSpace) && Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
}
