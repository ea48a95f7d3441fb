namespace Quendrix;

/// <summary>A page inside a <see cref="WebViewScreen"/>. A desktop has no embedded browser, so its pages are <see cref="NativeForm"/>s.</summary>
public interface IWebPage
{
    /// <summary>Builds the page around the origin of its holder.</summary>
    /// <param name="onLoaded">To call when the page can take scripts.</param>
    /// <param name="onMessage">Takes the page's messages; an empty one means failure.</param>
    void Load(SceneObject holder, Vec2 size, Action onLoaded, Action<string> onMessage);

    /// <summary>Runs a call written by <see cref="PageScript.Call"/>.</summary>
    void Evaluate(string script);
}
