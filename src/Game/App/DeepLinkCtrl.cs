namespace Quendrix;

/// <summary>Follows links, one at a time. So far it follows none.</summary>
public class DeepLinkCtrl : QuendrixController
{
    /// <param name="isSystemScene">The game's own screens open without a question.</param>
    /// <param name="isExDeepLink">It came from outside.</param>
    public void Goto(string link, bool isSystemScene = false, bool isExDeepLink = false, bool withoutDialogs = false)
    {
        Dbg.LogWarning($"Links can't be followed yet: {link}");
        LoadHome(forceNotLoadSysScene: true);
    }
}
