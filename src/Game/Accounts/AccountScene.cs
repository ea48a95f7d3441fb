using System.Runtime.InteropServices;

namespace Quendrix.Scenes;

/// <summary>
/// The frame of the account page, and the handling of that page's messages. The page needs an embedded browser, which a desktop
/// lacks: there the frame stays empty, and nothing opens this screen. A tap on the frame leads home.
/// </summary>
public sealed class AccountScene : GenericScene
{
    const string ResultsAddressKey = "email-results-to";

    /// <summary>The preferences that the page shows and edits, with their names in its address.</summary>
    static readonly (string Key, string InAddress)[] values =
        [("language", "lang"), ("realname", "realname"), ("email", "email"), ("age", "age"), ("country", "country")];

    protected override void OnFirstFrame()
    {
        WhiteFrame.Create(Object, new(ScreenWidth - 2 * padding, ScreenHeight - 2 * padding), padding);
        if (soundControl) soundControl.StopAudio();
        Dbg.Log($"The account screen has no web view on {RuntimeInformation.RuntimeIdentifier}.");
    }

    protected override void OnFrame()
    {
        if (InputS.GetMouseButtonUp(0) && InputS.ObjectUnderPointer?.Name == "WhiteFrame") GoHome();
    }

    public static string RealName => Read("realname");

    /// <summary>Where the child's results go by e-mail; empty for nowhere.</summary>
    public static string ResultsAddress => Read(ResultsAddressKey);

    static string Read(string key) => Installation.Preferences.GetText(StoredAs(key));

    /// <summary>In a class each pupil has a name and an address of their own, so that no results go to another child's family.</summary>
    static string StoredAs(string key) => key is "realname" or "email" or ResultsAddressKey ? User.OwnKey(key) : key;

    /// <summary>The stored copy of a page, or else the one on the web site, with the stored values as its query.</summary>
    public static string AddressOf(string htmlPage)
    {
        string path = "/" + htmlPage.TrimStart('/');
        string page = Storage.FileExists(path) ? Storage.GetUrlPathFromPath(path)! : Installation.Settings["website"].AsText().TrimEnd('/') + path;
        return page + "?" + string.Concat(
            from value in values
            let text = Read(value.Key)
            where text != ""
            select $"{(value.Key == "language" ? "" : "&")}{value.InAddress}={Uri.EscapeDataString(text)}");
    }

    /// <summary>Handles a message of the page: "CloseWindow", or pairs such as "age=7&amp;country=GB".</summary>
    public static void ParseJavascript(string javascript)
    {
        if (javascript == "") Dbg.Log("Empty response in ParseJavascript()");
        else if (javascript == "CloseWindow") GoHome();
        else
            foreach (string pair in javascript.Split('&'))
                if (pair.Split('=', 2) is [var key, var text]) Store(key, Uri.UnescapeDataString(text));
    }

    static void Store(string key, string text)
    {
        // The language later becomes a part of paths and addresses; its setter refuses unknown ones.
        if (key == "language") Settings.Language = text;
        else if (key == "age" && !byte.TryParse(text, out _)) return;
        else if (values.Any(value => value.Key == key)) Installation.Preferences.SetText(StoredAs(key), text);
        if (key == "email") Installation.Preferences.SetText(StoredAs(ResultsAddressKey), text);
    }

    static void GoHome()
    {
        if (mainScript) LoadHome();
    }
}
