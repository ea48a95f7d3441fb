namespace Quendrix;

/// <summary>Builds rounded cards that carry a picture, a text or both.</summary>
public static class ItemCard
{
    /// <summary>The width of the white border of a plate.</summary>
    public const float Rim = 7;

    const float Margin = 8, LargestFont = 44, SmallestCommonFont = 22, FullCornerHeight = 70;

    /// <summary>A card that is so much wider than high has its picture beside the text instead of above it.</summary>
    const float WideShape = 1.5f;

    /// <summary>The part of a wide screen that a row of text may take.</summary>
    const float WideShare = 0.68f;

    /// <summary>Red and green would look like a verdict.</summary>
    static readonly Color[] tints = [.. new[] { "A9E1F5", "FFE98A", "CDBEF2", "8ADAD6", "FFC98F", "F9C6DC" }.Select(Color.Parse)];

    public static Color Ink { get; } = Color.Parse("4A2F22");

    /// <summary>A light colour that differs from those of its neighbours.</summary>
    public static Color Tint(int place) => tints[place % tints.Length];

    public static Sprite CreateEmpty(string name, SceneObject parent, Vec2 size, Color color, Vec3 place = default)
    {
        var card = TaskUtils.CreateSpriteFromCollection(name, parent, size, "FrameCollection", "texture_stroke", border: 0.4f,
            sprScale: Math.Clamp(Math.Min(size.X, size.Y) / FullCornerHeight, 0.1f, 1));
        card.Color = color;
        card.Object.LocalPosition = place;
        return card;
    }

    /// <summary>A coloured plate on a white card, like an answer of a quiz. The size is that of the card; the sprite is the plate.</summary>
    public static Sprite CreatePlate(string name, SceneObject parent, Vec2 size, Color color, Vec3 place)
    {
        var plate = TaskUtils.CreateSpriteFromCollection(name, parent, size - new Vec2(2 * Rim, 2 * Rim), "FrameCollection", "texture_stroke",
            border: 0.4f, sprScale: 0.7f);
        (plate.Color, plate.Object.LocalPosition) = (color, place);
        CreateEmpty("Card", plate.Object, size + new Vec2(0, 4), Color.White, new(0, -2, 0.1f));
        return plate;
    }

    public static SceneObject Create(string name, SceneObject parent, Vec2 size, Color color, Picture? picture, string text = "",
        Color ink = default)
    {
        var card = CreateEmpty(name, parent, size, color).Object;
        Fill(card, Rect.FromCenter(new(0, 2), size).Inflated(-Math.Min(Margin, size.Y / 8)), picture, text, ink);
        return card;
    }

    public static void Fill(SceneObject card, Rect room, Picture? picture, string text, Color ink = default, bool mayStandBeside = true)
    {
        var (pictureRoom, textRoom) = !picture || text == "" ? (room, room)
            : mayStandBeside && room.Width > WideShape * room.Height
                ? (room with { Width = room.Height }, room with { X = room.X + room.Height, Width = room.Width - room.Height })
                : (room with { Y = room.Y + room.Height / 4, Height = room.Height * 3 / 4 }, room with { Height = room.Height / 4 });
        if (picture) AddPicture(card, picture, pictureRoom);
        if (text != "") UTextCreate.CreateFitted(card, "Text", text, textRoom.Size, ((Vec3)textRoom.Center).WithZ(-0.3f), LargestFont, ink.Or(Ink));
    }

    /// <summary>Shows the whole picture in its own proportions.</summary>
    public static MeshVisual AddPicture(SceneObject parent, Picture picture, Rect room)
    {
        var size = picture.Size * picture.Size.ScaleToFit(room.Size);
        var quad = MeshVisual.Create("picture", parent, Mesh.Quad(size, 0.15f), picture);
        quad.Object.LocalPosition = ((Vec3)room.Center).WithZ(-0.2f);
        return quad;
    }

    /// <summary>
    /// How wide rows have to be for each text to stand on one line, beside a square: more than usual only as far as a wide screen has
    /// the room.
    /// </summary>
    public static float RowWidth(float usual, float square, IEnumerable<string> texts, FontStyle style = FontStyle.Normal)
    {
        var format = new TextFormat { Style = style };
        float longest = texts.Select(text => TextMeasure.PreferredWidth(text, format)).DefaultIfEmpty().Max() * LargestFont / format.Size;
        return Math.Max(usual, Math.Min(WideShare * QuendrixController.ScreenWidth, longest + square + 5 * QuendrixController.padding));
    }

    /// <summary>Gives all texts on these objects the smallest size that one of them needs, as long as that is easy to read.</summary>
    public static void EvenOutFonts(IEnumerable<SceneObject> cards)
    {
        var texts = cards.SelectMany(card => card.GetAllBelow<IQenText>(inactiveToo: true)).ToList();
        float smallest = texts.Select(text => text.fontSizeUsedForBestFit).DefaultIfEmpty().Min();
        texts.ForEach(text => text.FontSize(Math.Min(text.fontSizeUsedForBestFit, Math.Max(smallest, SmallestCommonFont))));
    }
}
