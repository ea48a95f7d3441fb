using View = Quendrix.Models.Tasks.TaskMemorizeKeyVerse.View;

namespace Quendrix;

public partial class TextByLetters
{
    const string TileTemplate = "Templates/Tasks/Common/prefLetterU";
    const float TilePosZ = -1, SmallestScale = 0.1f, ScaleStep = 0.01f;

    bool isLettersAnimated, isBlinkCursor;

    /// <summary>The tiles of a scrollable verse shrink down to this scale before it scrolls; with 0 they stay large.</summary>
    public float scrollsBelowScale;

    /// <summary>
    /// Lays a verse out before there is a widget for it: as large as it fits, and no larger than the font may be. Then the
    /// area becomes as high as the text.
    /// </summary>
    /// <param name="fontSizeMaxPc">Height of a letter in parts of a hundred of the screen; 0 is no limit.</param>
    public static SceneObject[] GetAreaSizeByMaxFontSize(SceneObject parentObj, string text, Vec2 textPadding, ref Vec2 areaSize, float fontSizeMaxPc,
        Vec2 spacingPc, float scaleFactorDef, out string verseFormated, out string missingLetters,
        out string remainingLetters, out List<MissingWord> missingWords)
    {
        verseFormated = PreprossesVerseStr(text, "", "", true, out missingLetters, out remainingLetters, out missingWords);
        var tiles = CreateTiles(parentObj, areaSize, verseFormated, spacingPc, textPadding, scaleFactorDef);
        if (tiles.Length == 0) return tiles;
        float largest = fontSizeMaxPc > 0 ? ScreenHeightUnSafe * fontSizeMaxPc / 100 : float.MaxValue;
        var (height, letterHeight) = FitLetters(tiles, areaSize, spacingPc, textPadding, scaleFactorDef, largest);
        if (fontSizeMaxPc > 0) areaSize = areaSize.WithY(height + 0.1f * padding);
        float free = areaSize.Y - (2 * textPadding.Y + letterHeight + tiles[0].LocalPosition.Y - tiles[^1].LocalPosition.Y);
        foreach (var tile in tiles) tile.LocalPosition -= new Vec3(0, Math.Max(0, free / 2));
        return tiles;
    }

    /// <param name="btnsObjs">The keys that the letters fly to.</param>
    /// <param name="isLettersAnimated">What is asked shows at first, and flies off when the task starts.</param>
    /// <param name="spacingPc">In parts of a hundred of a tile.</param>
    /// <param name="scaleFactorDef">The largest scale.</param>
    /// <param name="lettersObjs">The letters, when they are laid out already.</param>
    public SceneObject[] InitLettersObjs(SceneObject[]? btnsObjs, bool isLettersAnimated, Vec2 spacingPc, float scaleFactorDef, bool isBlinkCursor,
        SceneObject[]? lettersObjs = null)
    {
        (this.isLettersAnimated, this.isBlinkCursor) = (isLettersAnimated, isBlinkCursor);
        if (lettersObjs is null)
        {
            verseLettersObjs = CreateTiles(Object, areaSize, VerseFormattedStr, spacingPc, textPadding, scaleFactorDef, view == View.FollowArrows);
            if (isScrollable && scrollsBelowScale > 0)
                scaleFactorDef = FitLetters(verseLettersObjs, areaSize - new Vec2(0, padding), spacingPc, textPadding, scaleFactorDef,
                    smallestScale: scrollsBelowScale).Letter / TileSize.Y;
            if (isScrollable && Measure(verseLettersObjs).Text < areaSize.Y) isScrollable = false;
            if (!isScrollable) FitLetters(verseLettersObjs, areaSize, spacingPc, textPadding, scaleFactorDef, isCenteringY: true);
        }
        else
        {
            verseLettersObjs = lettersObjs;
            foreach (var tile in lettersObjs)
            {
                tile.SetParent(Object, keepWorld: false);
                tile.LocalPosition = tile.LocalPosition.WithZ(TilePosZ);
            }
        }
        if (isScrollable) AddScrolling();
        foreach (var tile in verseLettersObjs)
        {
            var item = ItemOf(tile);
            item.tag1 = $"{id}";
            if (btnsObjs is not null && IsReal(tile)) item.targetPosition = FindKeyPlace(btnsObjs, item.text[0]);
        }
        return verseLettersObjs;
    }

    static SceneObject[] CreateTiles(SceneObject parent, Vec2 area, string verse, Vec2 spacingPc, Vec2 textPadding,
        float scale, bool isDashPunctuation = false)
    {
        var tiles = TaskUtils.CreateLettersFitToWidth(Templates.Load(TileTemplate)!, parent, area, verse,
            spacingPc, textPadding, scale, isDashPunctuation, TilePosZ);
        foreach (var tile in tiles) SpriteOf(tile).Color = ColorUtils.quendrixColors[QuendrixColors.WhiteTransp];
        return tiles;
    }

    /// <summary>The largest scale at which all lines are in the area, or the smallest that can still be read.</summary>
    static (float Text, float Letter) FitLetters(SceneObject[] tiles, Vec2 area, Vec2 spacingPc, Vec2 textPadding, float largestScale,
        float largestLetter = float.MaxValue, bool isCenteringY = false, float smallestScale = SmallestScale)
    {
        if (tiles.Length == 0) return default;
        for (float scale = largestScale; ; scale -= ScaleStep)
        {
            TaskUtils.FitLettersToWidth(tiles, TileSize, area, spacingPc, textPadding, scale, TilePosZ, isCenteringY: isCenteringY);
            var size = Measure(tiles);
            bool fits = size.Text <= area.Y && size.Letter <= largestLetter;
            if (fits || !(scale - ScaleStep > smallestScale) || !(area.X > 0)) return size;
        }
    }

    static (float Text, float Letter) Measure(SceneObject[] tiles)
    {
        if (tiles.Length == 0) return default;
        float letter = TileSize.Y * tiles[0].LocalScale.Y;
        return (letter + tiles[0].LocalPosition.Y - tiles[^1].LocalPosition.Y + padding, letter);
    }

    static Vec2 TileSize => TaskUtils.GetAreaSize(Templates.Load(TileTemplate)!);

    void AddScrolling()
    {
        scrolling = Object.Add<ScrollingHelper>();
        scrolling.SetScrollController(DirectionMode.Vertical, areaSize, isSetMasks: true, contentAreaExtension: 3 * padding);
        scrolling.DemonstrateScrolling();
    }

    /// <summary>Zero when no key has the letter. Of several keys it is the one that is worth most.</summary>
    static Vec3 FindKeyPlace(SceneObject[] keys, char letter)
    {
        var key = keys.Where(key => key.GetBelow<IQenText>(inactiveToo: true)?.text is [not TextUtils.spaceChar and var c, ..] && IsSame(c, letter))
            .MaxBy(key => ItemOf(key).itemScore);
        return key is null ? Vec3.Zero : key.Position - new Vec3(0, 0, 50);
    }

    /// <summary>Keeps the letter in the middle third of the view, as far as the verse goes.</summary>
    public void ScrollToLetterVerse(SceneObject letter)
    {
        if (scroller is not { } handler) return;
        float view = areaSize.Y, band = view / 3, half = TileSize.Y * letter.LocalScale.Y / 2;
        float most = Math.Max(0, scrolling!.ContentSize.Y - view), now = handler.Position.Y;
        float down = Object.Position.Y - letter.Position.Y;
        float target = down < band ? now - (band - down) - half : down > view - band ? now + down - (view - band) + half : now;
        target = Math.Clamp(target, 0, most);
        if (Math.Abs(target - now) > 1) handler.AnimToPos(target, 0.3f, ease: Ease.OutQuad);
    }

    /// <summary>Neither a space nor a sign that stands on another tile.</summary>
    static bool IsReal(SceneObject tile) => SpriteOf(tile).Enabled;

    static ItemAnim ItemOf(SceneObject tile) => tile.Get<ItemAnim>()!;
    static Sprite SpriteOf(SceneObject tile) => tile.Get<Sprite>()!;
    static IQenText TextOf(SceneObject tile) => tile.GetBelow<IQenText>(inactiveToo: true)!;
}
