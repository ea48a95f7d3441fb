/*
 * Keeps a single magnifier in static fields: a round rim, a disc on it and a bold letter, the last
 * two being children of the rim. CreateGObj has to come first and leaves the lens hidden until
 * Activate; text, colour and Position can be set in between. DestroyInstance clears only the lens
 * field, so members check the lens before they touch the disc or the letter.
 */
namespace Quendrix;

/// <summary>The one lens of the game: shows the letter under the finger, large and above it. Without a lens nothing happens here.</summary>
public static class LetterZoom
{
    const float Rim = 6, CounterScale = 0.5f, LetterSize = 76;

    static SceneObject? lens;
    static Sprite? image;
    static IQenText? letter;

    public static Vec2 size { get; private set; }

    /// <summary>Builds the magnified letter, hidden at first.</summary>
    public static void CreateGObj(SceneObject parentTrf)
    {
        // Removes the previous lens, so that calling this again never leaves two.
        DestroyInstance();
        // A screen 960 high and 600 wide gives a side of 100, a rim 112 across and the position
        // (200, -150, -400).
        var side = QuendrixController.ScreenHeight / 9.6f;
        size = new(side, side);
        var rim = UiSprites.CreateRounded("LetterZoom", parentTrf, "circleR40", size + new Vec2(2 * Rim, 2 * Rim), Color.White);
        rim.OwnCanvas = true;
        lens = rim.Object;
        lens.Position = new(QuendrixController.ScreenWidth / 2 - side, -50 - side, -400);
        image = UiSprites.CreateRounded("image", lens, "circleR40", size, Color.White);
        image.OwnCanvas = true;
        // The smaller depth puts the disc in front of the rim, which shows only as a ring of width
        // Rim.
        image.Object.LocalPosition = new(0, 0, -0.1f);

        letter = UTextCreate.CreateUiTextGO(lens, "letterText");
        letter.color = ColorUtils.quendrixColors[QuendrixController.QuendrixColors.Black];
        letter.TextContainerSize = size;
        letter.fontStyle = FontStyle.Bold;
        letter.FontSize(LetterSize);
        lens.Active = false;
    }

    public static string text
    {
        get => lens && letter is not null ? letter.text : "";
        set
        {
            if (lens && letter is not null) letter.text = value;
        }
    }

    public static SceneObject? qenTextTrfm => lens ? letter?.transf : null;

    public static Vec3 Position
    {
        get => lens ? lens.Position : Vec3.Zero;
        set
        {
            if (lens) lens.Position = value;
        }
    }

    public static void SetAsLastSibling()
    {
        if (lens) lens.SetAsLastSibling();
    }

    public static void Activate() => Show(true);
    public static void Deactivate() => Show(false);

    /// <summary>Puts a small counter under the letter, where it takes no taps.</summary>
    public static void AttachCounter(SceneObject counter)
    {
        if (!lens || letter is null) return;
        // Makes room for the counter by shrinking and raising the letter; this lasts until
        // CreateGObj builds a new lens.
        letter.FontSize(45);
        letter.gameObj.LocalPosition = new(0, 12, -1);
        counter.SetParent(lens, keepWorld: false);
        counter.LocalScale = new(CounterScale, CounterScale, CounterScale);
        counter.LocalPosition = new(0, -16, -1);
        counter.Get<BoxCollider>()?.Destroy();
    }

    /// <summary>Sets the background to a brightened form of the letter's colour.</summary>
    public static void setBgdColor(Color color)
    {
        if (!lens || !image || letter is null) return;
        // Doubles each channel up to 1 and ignores the given alpha: (0.3, 0.6, 0.1) becomes (0.6,
        // 1, 0.2) at 0.9.
        image.Color = new(Math.Min(2 * color.R, 1), Math.Min(2 * color.G, 1), Math.Min(2 * color.B, 1), 0.9f);
        letter.color = Color.Black;
    }

    public static void DestroyInstance()
    {
        if (lens) lens.Destroy();
        lens = null;
    }

    static void Show(bool on)
    {
        if (lens) lens.Active = on;
    }
}
