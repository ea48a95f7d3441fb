namespace Quendrix;

/// <summary>
/// Shows one page over a part of the screen. Scripts wait until the page has loaded, and its messages go to one subscriber.
/// Scripts and messages hold class codes and postal addresses, so their texts are never logged.
/// </summary>
public sealed class WebViewScreen : QuendrixController
{
    /// <summary>Left and right are fractions of the screen's width, top and bottom of its height.</summary>
    public readonly record struct Margins(float Left, float Top, float Right, float Bottom);

    const float LoadTimeMax = 15, PageZ = -1;

    /// <summary>The pages by their id. Each is added to the object that holds it.</summary>
    public static readonly Dictionary<string, Func<SceneObject, IWebPage>> Pages = new()
    {
        ["AdressCheck"] = holder => holder.Add<AddressForm>(),
        [ClassPasswordForm.PageId] = holder => holder.Add<ClassPasswordForm>(),
    };

    static WebViewScreen? instance;

    readonly List<string> commandListForSend = [];
    SceneObject holder = null!;
    IWebPage? page;
    Action<string>? response;
    Action<bool>? onLoaded;
    double startLoading;
    bool isPageReady, isLoaded;

    public static bool IsInstance => instance;

    /// <summary>The subscribers hear of the page from the next frame on. A page that is not in <see cref="Pages"/> times out.</summary>
    public static WebViewScreen CreateInstance(string webviewID, SceneObject? parentTrf, Margins margins, bool isHidden = false)
    {
        var screen = new SceneObject("WebViewScreen", parentTrf ? parentTrf : objectsTrf) { LocalPosition = new(0, 0, -10 * padding) };
        instance = screen.Add<WebViewScreen>();
        instance.InitScene(webviewID, margins);
        instance.SetVisible(!isHidden);
        return instance;
    }

    public static void DestroyInstance()
    {
        if (instance) instance.Object.Destroy();
        instance = null;
    }

    /// <summary>Gets the page's messages, and an empty one when it fails.</summary>
    public void SubscribeOnResponse(Action<string>? callback) => response = callback ?? response;

    public void SubscribeOnLoaded(Action<bool>? callback) => onLoaded = callback ?? onLoaded;

    /// <summary>Queues a script from <see cref="PageScript.Call"/>, unless the same one is waiting already.</summary>
    public void SendJScommand(string jScriptCommand)
    {
        if (!commandListForSend.Contains(jScriptCommand)) commandListForSend.Add(jScriptCommand);
    }

    public void SetVisible(bool value) => holder.Active = value;

    void InitScene(string webviewID, Margins margins)
    {
        var area = Rect.FromEdges((margins.Left - 0.5f) * ScreenWidth, (margins.Bottom - 0.5f) * ScreenHeight,
            (0.5f - margins.Right) * ScreenWidth, (0.5f - margins.Top) * ScreenHeight);
        var cover = new SceneObject("prot2D", Object) { LocalPosition = new(0, area.Center.Y, 0) };
        cover.Add<BoxCollider>().Size = new(ScreenWidth, area.Height, 0);
        cover.Add<BoxCollider2D>().Size = new(ScreenWidth, area.Height);

        startLoading = Clock.RealTime;
        holder = new(webviewID, Object) { LocalPosition = new(area.Center.X, area.Center.Y, PageZ) };
        page = Pages.GetValueOrDefault(webviewID)?.Invoke(holder);
        page?.Load(holder, area.Size, () => isPageReady = true, OnMessage);
        if (!isPageReady) ShowWaitingIndicator();
    }

    void OnMessage(string message)
    {
        if (!this) return;
        Dbg.Log($"CallFromJS[{message.Length} characters]");
        response?.Invoke(message);
    }

    protected override void OnFrame()
    {
        if (isLoaded) RunScripts();
        else if (isPageReady) EndLoading(true);
        else if (Clock.RealTime - startLoading > LoadTimeMax) GiveUp();
    }

    void RunScripts()
    {
        string[] scripts = [.. commandListForSend];
        commandListForSend.Clear();
        foreach (string script in scripts.TakeWhile(_ => this)) page!.Evaluate(script);
    }

    void EndLoading(bool isSuccess)
    {
        isLoaded = true;
        HideWaitingIndicator(soft: true);
        onLoaded?.Invoke(isSuccess);
    }

    void GiveUp()
    {
        Dbg.Log($"Webview loading longer than {LoadTimeMax} sec, interrupted");
        EndLoading(false);
        DownloadScript.DownloadFailedCheckNetworkMessage("WebView load", false);
        response?.Invoke("");
        Object.Destroy();
    }

    protected override void OnDestroy()
    {
        if (!isLoaded && !isPageReady) HideWaitingIndicator();
    }
}
