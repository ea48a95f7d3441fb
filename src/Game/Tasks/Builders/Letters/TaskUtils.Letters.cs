using static Quendrix.QuendrixController;

namespace Quendrix;

/// <summary>Letters as things to touch: keys to choose from, and verses of tiles.</summary>
public static partial class TaskUtils
{
    const float LetterSize = 45;

    static readonly Color keyLetter = Color.Parse("853900");

    /// <summary>A pool of keys, row by row, each with one of the letters.</summary>
    /// <param name="name_base">What a key is named by, with its number in three digits.</param>
    /// <param name="isRandom">Mixes the colours.</param>
    /// <param name="isIndexedColor">Gives each key a colour and score of a palette: the one given, or any.</param>
    /// <param name="isAnimTextMesh">The letter is the item, not the key.</param>
    /// <param name="anhorUP">The area hangs from its upper edge.</param>
    /// <param name="replaceDashes">Shows a dash that can be read for any of the many.</param>
    public static SceneObject[] CreateLettersToArea(SceneObject instantObj, string name_base, SceneObject areaParent,
        Vec2 areaSize, string arLetter, int columCount, Vec2 iconPaddings, float iconPosZ = ItemDepth,
        bool isRandom = false, bool isIndexedColor = false, bool isAnimTextMesh = false, float fontScale = 1, bool anhorUP = false,
        int idxColor = -1, ItemAnim.ScoreObjType type = ItemAnim.ScoreObjType.Bubble, bool replaceDashes = false, bool topAlignment = false)
    {
        if (columCount < 1)
        {
            Dbg.LogWarning("columCount = 0! , not create letters!");
            return [];
        }
        if (arLetter == "") return [];
        var size = GetPictureSize(instantObj);
        float scale = CalcScaleIcon.GetObjsScaleToFitArea(size, arLetter.Length, columCount, 0, iconPaddings, iconPaddings, areaSize, out var places,
            anchor: topAlignment ? Anchor.UpperCenter : Anchor.MiddleCenter, isParentAlignUP: anhorUP);
        int fontSize = (int)(60 * Math.Clamp(fontScale, 0.1f, 3));
        var mixed = RandomInt(arLetter.Length);
        return [.. arLetter.Select((letter, i) =>
        {
            var key = instantObj.Clone(areaParent, name_base == "" ? null : NumberedName(name_base, i));
            string shown = replaceDashes && TextUtils.IsDashMark(letter) ? "–" : $"{letter}";
            var text = key.GetBelow<IQenText>(inactiveToo: true) ?? UTextCreate.CreateUiTextGO(key, "letterMesh");
            text.fontStyle = FontStyle.Bold;
            SetLetter(text, shown, size, keyLetter, fontSize, -4);
            var item = (isAnimTextMesh ? text.gameObj : key).GetOrAdd<ItemAnim>();
            item.itemId = i;
            item.text = shown;
            if (isIndexedColor) item.SetColorScore_8(ChooseColor(isRandom ? mixed[i] : i, idxColor, type), type, setColorDef: true);
            if (letter == ' ') Hide(key);
            key.LocalScale = new(scale, scale, scale);
            key.LocalPosition = new(places[i].X, places[i].Y, iconPosZ);
            item.startPosition = item.Object.LocalPosition;
            item.targetPosition = item.Object.ToLocal(Vec3.Zero);
            return key;
        })];
    }

    static int ChooseColor(int i, int wanted, ItemAnim.ScoreObjType type) =>
        wanted >= 0 ? Math.Min(wanted, 7) : type == ItemAnim.ScoreObjType.Bubble ? i % 8 : i == 7 ? Chance.Below(7) : i % 7;

    /// <summary>
    /// A verse of tiles in lines. All tiles of a word have its number as their mark, the first word 0; spaces have -1.
    /// Brackets get no tiles. Accents and vowel signs stand on the tile of their letter: their own tiles are hidden.
    /// </summary>
    /// <param name="letterSpacingPc">In parts of a hundred of a tile.</param>
    /// <param name="scaleFactor">The largest scale; the longest word has to fit into a line.</param>
    /// <param name="markDashAsPunctuation">A dash belongs to no word.</param>
    public static SceneObject[] CreateLettersFitToWidth(SceneObject instantObj, SceneObject parentObj, Vec2 viewSize, string verseString,
        Vec2 letterSpacingPc, Vec2 textPadding, float scaleFactor = 1, bool markDashAsPunctuation = false, float posZ = ItemDepth,
        Anchor anchor = Anchor.MiddleCenter, bool isCenteringY = false)
    {
        string verse = verseString.ToUpperS(), letters = string.Concat(verse.Where(c => !IsBracket(c)));
        if (letters == "") return [];
        var full = GetAreaSize(instantObj);
        var tiles = new SceneObject[letters.Length];
        // The signs of a letter keep their places, with nothing to show.
        string[] shown = [.. TextUtils.SplitLetters(letters).SelectMany(letter => Enumerable.Repeat("", letter.Length - 1).Prepend(letter))];
        for (int i = 0; i < tiles.Length; i++)
        {
            tiles[i] = instantObj.Clone(parentObj, $"letterObj_{i}");
            var item = tiles[i].GetOrAdd<ItemAnim>();
            item.itemId = i;
            item.text = shown[i];
            var text = UTextCreate.CreateUiTextGO(tiles[i], "letterText", isCanvas: false);
            SetLetter(text, item.text, full, defaultBlackColor, LetterSize, -1);
            if (IsSign(item) || TextUtils.IsSpaceMark(letters[i])) Hide(tiles[i]);
            else if (TextUtils.IsPunctuationMark(letters[i]) || TextUtils.IsApostropheMark(letters[i])) Narrow(tiles[i], text, full);
        }
        MarkWords(verse, tiles, markDashAsPunctuation);
        FitLettersToWidth(tiles, full, viewSize, letterSpacingPc, textPadding, scaleFactor, posZ, anchor, isCenteringY);
        return tiles;
    }

    /// <summary>Lays the tiles of a verse out anew.</summary>
    /// <param name="full">The size of a tile.</param>
    public static void FitLettersToWidth(SceneObject[] tiles, Vec2 full, Vec2 viewSize, Vec2 letterSpacingPc, Vec2 textPadding, float scaleFactor,
        float posZ = ItemDepth, Anchor anchor = Anchor.MiddleCenter, bool isCenteringY = false)
    {
        var items = tiles.Select(tile => tile.Get<ItemAnim>()!).ToArray();
        var widths = items.Select(item => WidthOf(item, full)).ToArray();
        float spacing = letterSpacingPc.X * full.X / 100;
        int mostLetters = TextUtils.GetLongestWordFromString(string.Concat(items.Select(item => item.text))).Length;
        float room = viewSize.X - 2 * textPadding.X - spacing * (mostLetters + 1);
        float scale = Math.Clamp(room / LongestWord(items, widths), 0.01f, Math.Max(0.01f, scaleFactor));
        // A hidden sign takes back the space behind its letter.
        Vec2[] sizes = [.. items.Select((item, i) => new Vec2(IsSign(item) ? -spacing : widths[i] * scale, full.Y * scale))];
        var places = CalcScaleIcon.GetObjsPosToFitWidth(sizes, [.. items.Select(MayEndLine)], [.. items.Select(item => item.isNewLine)],
            viewSize, new(spacing, letterSpacingPc.Y * full.Y / 100), textPadding, anchor, isCenteringY) ?? new Vec2[tiles.Length];
        for (int i = 0; i < tiles.Length; i++)
        {
            tiles[i].LocalPosition = new(places[i].X, places[i].Y, posZ);
            tiles[i].LocalScale = new(scale, scale, 1);
            items[i].startPosition = tiles[i].LocalPosition;
        }

        static bool MayEndLine(ItemAnim item) => item.text is [TextUtils.spaceChar or TextUtils.hairSpaceChar];
    }

    /// <summary>True for the brackets that mark up a verse; they are not shown.</summary>
    public static bool IsBracket(char c) => c is '(' or ')' or '[' or ']';

    /// <summary>Part of the letter before it, or a mark between syllables.</summary>
    static bool IsSign(ItemAnim item) => item.text is "" or [TextUtils.spaceZeroWidth];

    static void MarkWords(string verse, SceneObject[] tiles, bool isDashPunctuation)
    {
        int word = -1, tile = 0;
        bool isInWord = false;
        for (int i = 0; i < verse.Length; i++)
        {
            char c = verse[i];
            if (IsBracket(c)) continue;
            var item = tiles[tile++].Get<ItemAnim>()!;
            if (IsSign(item))
            {
                item.idMark = -1;
                continue;
            }
            bool isSpace = TextUtils.IsSpaceMark(c), isLoneDash = isDashPunctuation && TextUtils.IsDashMark(c);
            item.isNewLine = c == '\n';
            item.isPunctuation = isLoneDash
                || TextUtils.IsPunctuationMark(c) && !isSpace && !TextUtils.IsApostropheMark(c) && (i == 0 || verse[i - 1] != '(');
            if (!isSpace && !isLoneDash && !isInWord) word++;
            if (!isLoneDash) isInWord = !isSpace;
            item.idMark = isSpace || isLoneDash ? -1 : word;
        }
    }

    static float LongestWord(ItemAnim[] items, float[] widths)
    {
        float longest = 1, sum = 0;
        for (int i = 0; i < items.Length; i++)
        {
            sum += widths[i];
            longest = Math.Max(longest, sum);
            if (!IsSign(items[i]) && TextUtils.IsSpaceMark(items[i].text[0]) && items[i].text[0] != TextUtils.noBreakSpace) sum = 0;
        }
        return longest;
    }

    static float WidthOf(ItemAnim item, Vec2 full)
    {
        if (IsSign(item) || item.text is [TextUtils.hairSpaceChar or '\n']) return 0;
        return TextUtils.IsSpaceMark(item.text[0]) ? full.X / 2 : GetPictureSize(item.Object).X;
    }

    /// <summary>Most letters take a whole tile. The tile of a comma is as wide as the comma needs.</summary>
    static void Narrow(SceneObject tile, IQenText text, Vec2 full)
    {
        float width = Math.Max(text.preferredWidth * (text.text == $"{TextUtils.ellipsisHorizontal}" ? 1.5f : 1.2f), full.X / 2.5f);
        if (tile.Get<PictureVisual>() is { } picture) SetPictureSize(picture, full.WithX(width));
        if (tile.Get<BoxCollider>() is { } collider) collider.Size = new(width, full.Y, 1);
    }

    /// <summary>Creates a hidden letter tile with a custom look, to be cloned.</summary>
    /// <param name="bgColor">The picture's own colours when clear.</param>
    public static QenSprite CreateCustomLetterTemplate(string textureName, int fontSize, float border = 0,
        Color bgColor = default, Color textColor = default)
    {
        float side = 8.4f * padding;
        var tile = QenSprite.CreateSpriteFromCollection("letterBgSpr", null, new(side, side), "FrameCollection",
            textureName, isCollider3d: true, border: border);
        tile.Object.LocalPosition = new(0, 0, ScreenHeight);
        if (bgColor != colorZero) tile.Color = bgColor;
        SetLetter(UTextCreate.CreateUiTextGO(tile.Object, "letterT"), "", tile.Size, textColor.Or(Color.Parse("CB654D")), fontSize, -1);
        return tile;
    }

    /// <summary>Creates a hidden tile with a second face that shows when it is turned, to be cloned.</summary>
    public static SceneObject CreateRotatingLetterTemplate()
    {
        var tile = Templates.Instantiate("Templates/Tasks/Common/prefLetter1", _LessonScene?.Object)!;
        tile.LocalPosition = new(0, 0, ScreenHeight);
        SceneObject front = tile.Find("letterSprW")!, solved = front.Find("letterSprC")!;
        SetLetter(UTextCreate.CreateUiTextGO(front, "letterMesh"), "", 0.9f * GetPictureSize(front), Color.Parse("6E3000"), LetterSize, -1);
        SetLetter(UTextCreate.CreateUiTextGO(solved, "letterMeshC"), "", 0.9f * GetPictureSize(solved), Color.Parse("381A00"), LetterSize, -1);
        return tile;
    }

    static void SetLetter(IQenText text, string letter, Vec2 size, Color color, float fontSize, float z)
    {
        text.Init(size, fontSize, color, letter, TextAlignment.MiddleCenter, new(0.5f, 0.5f));
        text.gameObj.LocalRotation = Rotation.None;
        text.gameObj.LocalPosition = new(0, 0, z);
    }

    static void Hide(SceneObject tile)
    {
        if (tile.GetBelow<PictureVisual>() is { } picture) picture.Enabled = false;
        if (tile.GetBelow<BoxCollider>() is { } collider) collider.Enabled = false;
    }

    static string NumberedName(string start, int number) => $"{start}_{number:000}";
}
