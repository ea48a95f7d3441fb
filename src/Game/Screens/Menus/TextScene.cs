namespace Quendrix;

/// <summary>A text to read, one paragraph for each item.</summary>
public class TextScene : MenuScreen
{
    const int LargestText = 28;

    List<string> items = [];
    float fontSize, verticalStep;

    /// <summary>Its name on the screen stack.</summary>
    string sceneName = "";

    /// <param name="verticalStep">Further room between two paragraphs.</param>
    /// <param name="isSearch">It is the search for lessons, which has its own rows.</param>
    public static MenuScreen CreateTextScene(string name, string title, List<string> items, int fontSize = 36, float verticalStep = 0,
        bool isSearch = false)
    {
        if (isSearch) return LessonSearch.Create(name, title);
        var screen = new SceneObject(name, objectsTrf).Add<TextScene>();
        (screen.items, screen.fontSize, screen.verticalStep, screen.sceneName) = (items, Math.Min(fontSize, LargestText), verticalStep,
            Main.lastActiveScene);
        screen.Build(title, ButtonTypes.Backward);
        return screen;
    }

    public override void GoBack() => CloseOverlay(sceneName);

    /// <summary>Makes room for a text that takes its place.</summary>
    public void Remove() => Remove(sceneName);

    protected override void Fill()
    {
        foreach (string item in items)
        {
            AddParagraph(item, fontSize);
            NextRow(verticalStep);
        }
    }
}
