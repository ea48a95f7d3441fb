/*
 * Builds a draggable picture card or word tile, keeps copies of it at its home and moves it
 * between there and the pointer. Create makes the piece; SettleAtHome must follow once the layout
 * is final, since it stores the home and scale and makes the copies and counter that the other
 * methods use. Show then sets what is visible from the number left, while PickUp and GoHome start
 * and end a drag.
 */
using System.Numerics;

namespace Quendrix.TaskScripts;

/// <summary>
/// A picture or a word to drag into a blank. A copy stays at its home: a spare one while there are more, else a pale
/// silhouette. A counter tells how many there are.
/// </summary>
public sealed class AnswerItem : QuendrixController
{
    const float CardSide = 100, TileHeight = 62, FontSize = 32, PaleAlpha = 0.3f, HomeDepth = 2, CounterDepth = -3, HeldDepth = -60;
    const float ReturnSeconds = 0.3f, FadeInSeconds = 0.5f, BubbleDepth = -100;
    const int MostFormsShown = 3;

    static readonly Color overBlank = new(1, 0.92f, 0.5f);

    /// <summary>The answer's index in the rules.</summary>
    public int idx;

    SceneObject spare = null!, silhouette = null!;
    CircleCounter counter = null!;
    BubbleUI_Script? helpBubble;
    Texture? silhouettePicture;
    Color silhouetteColor;
    Vec3 home, restScale;
    string helpText = "";

    public Vec2 Size => Object.Get<BoxCollider>()!.Size;
    /// <summary>
    /// The scale of X serves both axes, so an item must be scaled evenly. The bounds grow or shrink
    /// with a held item.
    /// </summary>
    public Rect Bounds => Rect.FromCenter(Object.Position, Size * Object.LocalScale.X);
    public Vec3 HomePosition => Object.Parent!.ToWorld(home);

    public bool IsOverBlank { set => Object.Get<Sprite>()!.Color = value ? overBlank : Color.White; }

    public static AnswerItem Create(SceneObject area, int idx, BlankRules.Family answer, Picture? picture)
    {
        // Without a picture, or with one narrower than 5, the answer becomes a word tile.
        bool isPicture = picture is { Size.X: >= 5 };
        float width = TextMeasure.PreferredWidth(answer.Word, new TextFormat { Style = FontStyle.Bold }) * FontSize / TextFormat.NormalSize;
        var size = new Vec2(Math.Clamp(width + 3 * padding, TileHeight, TaskUtils.GetAreaSize(area).X / 1.9f), TileHeight);
        var piece = isPicture ? Tiles.Card("Item", area, CardSide, picture) : Tiles.Wood("Item", area, size, answer.Word, FontSize);
        var item = piece.Object.Add<AnswerItem>();
        item.idx = idx;
        // A card's bubble gives its word, a tile's the first three forms: five forms make three
        // lines, the last ending in "…". No forms leave the text empty, and PickUp then shows no
        // bubble.
        item.helpText = isPicture ? answer.Word
            : string.Join('\n', answer.Forms.Take(MostFormsShown)) + (answer.Forms.Count > MostFormsShown ? "…" : "");
        return item;
    }

    /// <summary>Call it once the item is laid out.</summary>
    public void SettleAtHome(Color silhouetteColor, int counterThreshold)
    {
        (home, restScale) = (Object.LocalPosition, Object.LocalScale);
        (spare, silhouette) = (CopyAtHome("spare"), CopyAtHome("silhouette"));
        Tiles.Fade(silhouette, PaleAlpha, 0);
        this.silhouetteColor = silhouetteColor;

        counter = CircleCounter.Create(0, counterThreshold, config: CircleCounter.Flag.Default | CircleCounter.Flag.WithAnimation);
        counter.Object.Name = $"Counter_{idx}";
        counter.Object.SetParent(Object.Parent);
        // The counter's centre lies a quarter of its size inside the lower right corner. For a
        // side of 100 at scale 1 and a counter of 40 that is (100 - 20) / 2 = 40 from the middle,
        // so it juts out by 10.
        var corner = (Size * restScale.X - counter.Size / 2) / 2;
        counter.Object.LocalPosition = home + new Vec3(corner.X, -corner.Y, CounterDepth);
    }

    SceneObject CopyAtHome(string name)
    {
        var copy = Object.Clone(Object.Parent, $"{name}_{idx}");
        // The clone brings the collider and this script along; without them it is only a picture
        // that cannot be dragged.
        copy.Get<BoxCollider>()!.Destroy();
        copy.Get<AnswerItem>()!.Destroy();
        copy.LocalPosition = home + new Vec3(0, 0, HomeDepth);
        return copy;
    }

    /// <param name="left">How many can still be taken, a held one included.</param>
    public void Show(int left, bool isHeld)
    {
        // This must be tested before Active changes below, as only an item that was hidden fades
        // in.
        if (!Object.Active && left > 0 && !isHeld)
        {
            Tiles.Fade(Object, 0, 0);
            Tiles.Fade(Object, 1, FadeInSeconds);
        }
        Object.Active = left > 0 || isHeld;
        // A held item is still part of left but not of the counter: with left at 3 it reads 2 and
        // the spare shows; with left at 1 it reads 0 over the silhouette.
        counter.Count = isHeld ? Math.Max(0, left - 1) : left;
        spare.Active = left > 1;
        silhouette.Active = left <= 1;
        if (silhouette.Active && (isHeld || left == 0) && silhouettePicture is null) DrawSilhouette();
    }

    /// <summary>The silhouette is made when it is first uncovered: all of them at once would delay the opening.</summary>
    void DrawSilhouette()
    {
        if (silhouette.Find("IconPicture")?.Get<Sprite>() is not { Picture: { } picture } icon) return;
        // The size is put back after the change of picture, so the silhouette fills the same area
        // whatever the new texture measures.
        var size = icon.Size;
        icon.Picture = silhouettePicture = TaskUtils.GenerateSilhouette(picture);
        (icon.Size, icon.Color) = (size, silhouetteColor);
    }

    public void PickUp()
    {
        Object.Active = true;
        // Stops a glide home that would pull against the pointer. A fade-in may be cut short too,
        // so full opacity is set next.
        Object.KillTweens();
        Tiles.Fade(Object, 1, 0);
        Object.LocalPosition = Object.LocalPosition.WithZ(HeldDepth);
        // Small items grow under the finger, wide ones shrink to leave the text visible. On a
        // screen 1000 wide the limit is about 286: a width of 100 becomes 130, one of 300 becomes
        // 240.
        Object.ScaleTo(restScale * (Size.X * restScale.X >= ScreenWidth / 3.5f ? 0.8f : 1.3f), 0.05f);
        if (helpText != "") ShowHelpBubble();
    }

    /// <param name="glides">False puts it there at once.</param>
    public void GoHome(bool glides)
    {
        Object.KillTweens();
        Object.LocalScale = restScale;
        IsOverBlank = false;
        if (glides) Object.MoveLocallyTo(home, ReturnSeconds).Ease(Ease.OutSine);
        else Object.LocalPosition = home;
        if (helpBubble is { } bubble && bubble) bubble.DoFade(0, ReturnSeconds, () => bubble.Object.Destroy());
    }

    void ShowHelpBubble()
    {
        // The bubble of the last pick-up may still be fading out.
        if (helpBubble) helpBubble.Object.Destroy();
        string[] lines = helpText.Split('\n');
        // Allows 22 for each character of the longest line and 40 for each line: "bread" above
        // "loaf" gives 110 by 80 before padding.
        var size = new Vec2(Math.Min(0.4f * ScreenWidth, 22 * lines.Max(line => line.Length) + 2 * padding), 40 * lines.Length + padding);
        helpBubble = BubbleUI_Script.Create(helpText, size, "HelpBubble", Object.Parent, padding: new Vector4(padding / 2),
            spriteResurcePath: "Textures/white_bubble", bgColor: Color.White, textColor: ColorUtils.Ink);
        // Keeps the bubble one padding away from the screen's sides, measured from the middle. At
        // a screen width of 1000, a bubble of 200 and a padding of 10, its centre stays within 390
        // either way.
        float farthest = (ScreenWidth - size.X) / 2 - padding;
        helpBubble.Object.LocalPosition = new(Math.Clamp(home.X, -farthest, farthest), home.Y + (Size.Y * restScale.Y + size.Y) / 2, BubbleDepth);
    }

    protected override void OnDestroy() => silhouettePicture?.Free();
}
