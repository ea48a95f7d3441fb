using System.Text.RegularExpressions;

namespace Quendrix;

/// <summary>A text to read, one paragraph for each item. ":star: " before a paragraph is its picture.</summary>
public partial class TextScene : MenuScreen
{
    const int LargestText = 28;

    /// <summary>Any other name is that of a button's icon.</summary>
    static readonly Dictionary<string, string> pictures = new()
    {
        ["path"] = "Textures/path",
        ["star"] = "Textures/Stars/star_yellow_border2",
        ["diamond"] = "Textures/diamond_100",
        ["puppy"] = "Textures/puppy",
        ["lock"] = "Collections/Icon1Collection/padlock",
    };

    List<string> items = [];
    float fontSize, verticalStep;

    /// <summary>Its name on the screen stack.</summary>
    string sceneName = "";

    /// <param name="verticalStep">Further room between two paragraphs.</param>
    /// <param name="isSearch">Opens the search for lessons, which has rows of its own.</param>
    public static MenuScreen CreateTextScene(string name, string title, List<string> items, int fontSize = 36, float verticalStep = 0,
        bool isSearch = false)
    {
        return isSearch ? LessonSearch.Create(name, title) : Create<TextScene>(name, title, items, fontSize, verticalStep);
    }

    protected static T Create<T>(string name, string title, List<string> items, int fontSize = 36, float verticalStep = 0) where T : TextScene, new()
    {
        var screen = new SceneObject(name, objectsTrf).Add<T>();
        (screen.items, screen.fontSize, screen.verticalStep, screen.sceneName) = (items, Math.Min(fontSize, LargestText), verticalStep,
            Main.lastActiveScene);
        screen.Build(title, ButtonTypes.Backward);
        return screen;
    }

    public override void GoBack() => CloseOverlay(sceneName);

    /// <summary>Makes room for a text that takes its place.</summary>
    public void Remove() => Remove(sceneName);

    protected override bool FillsPage => true;

    protected override void Fill()
    {
        // Twice as high letters would take four times the room.
        float size = fontSize * MathF.Sqrt(Grown(1));
        foreach (string item in items)
        {
            if (PictureName().Match(item) is { Success: true } name)
                AddParagraph(item[name.Length..], size, picture: row => AddPicture(row, name.Groups[1].Value));
            else AddParagraph(item, size);
            NextRow(verticalStep);
        }
    }

    static void AddPicture(SceneObject place, string name)
    {
        bool isIcon = !pictures.TryGetValue(name, out string? path);
        if (isIcon) UiSprites.CreateRounded("ground", place, "circleR40", PictureSize, ColorUtils.buttonColors[ButtonColors.Red]);
        var picture = isIcon ? Sprite.Create("picture", place, UiSprites.Icons, name + "Icon") : Sprite.Create("picture", place, Assets.Picture(path!));
        picture.Size *= picture.Size.ScaleToFit(PictureSize);
        picture.Object.LocalPosition = new(0, 0, -0.1f);
    }

    [GeneratedRegex(@"^:(\w+):\s*")]
    private static partial Regex PictureName();
}
