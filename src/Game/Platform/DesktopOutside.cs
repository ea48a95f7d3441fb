namespace Quendrix;

/// <summary>A desktop has a browser. It has no sheet to share with, but a clipboard that every program can paste from.</summary>
public sealed class DesktopOutside : IOutside
{
    public bool Open(string address) => Host.Current?.OpenAddress(address) == true || Copy(address);

    public void Share(string text, Action<bool, string, string> done) => done(Copy(text), "copied", "clipboard");

    static bool Copy(string text)
    {
        if (Host.Current is not { } host) return false;
        host.Clipboard = text;
        MessageBox.Show(Localization.Translate("CopiedToClipboard"));
        return true;
    }
}
