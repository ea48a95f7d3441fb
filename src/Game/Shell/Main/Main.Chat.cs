namespace Quendrix;

/// <summary>The groups in which children talk.</summary>
public partial class Main
{
    public void OpenChatList()
    {
        HomeScene.HideScene(true);
        CleanScene();
        PlainScreen.Create("ChatList", Localization.Translate("ChatList"));
    }
}
