using Quendrix.Cloud;
using Quendrix.Utils;

namespace Quendrix;

/// <summary>The start of the cloud service, and the way into the groups in which children talk.</summary>
public partial class Main
{
    public void OpenChatList()
    {
        HomeScene.HideScene(true);
        CleanScene();
        ChatScreens.Open();
    }

    /// <summary>Only a developer's installation has the cloud chat.</summary>
    void InitializeCloud()
    {
        cloudReady = CloudClient.Host != "";
        if (cloudReady && Settings.isDevApp) StartSequence(TryInitChat());
    }

    IEnumerator<Wait> TryInitChat()
    {
        yield return Wait.Until(() => DownloadScript.IsServerReachable || Storage.productionHosts is []);
        if (!enableChat) yield break;
        DBChat.InitDBChat();
        CloudAuthUtils.Init();
        if (CloudAuthUtils.user is not null) DBChat.GetCloudUser(_ => StartSequence(HomeScene.OnChatUserFound()));
    }

    static void CloseCloud()
    {
        CloudAuthUtils.UnsubscribeCloudDbListeners();
        CloudClient.DisposeDefault();
    }
}
