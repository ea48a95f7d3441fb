using System.Numerics;
using Quendrix.Models.Tasks;

namespace Quendrix;

/// <summary>Fills the cells of a task with its answers: a picture, a text, a box to tick.</summary>
public static partial class TaskUtils
{
    const float PictureDepth = -2, RoundedPicture = 0.3f, LargestAnswer = 1.2f;

    /// <summary>The part of its cell that a text may fill beside a picture or a box.</summary>
    const float TextHeight = 0.86f;

    /// <summary>What a text below a picture gets at least.</summary>
    const float LowestText = 30;

    /// <param name="cells">Areas, each with its <see cref="ItemAnim"/>.</param>
    /// <param name="itemIdxs">Which answer stands in which cell; in order when null.</param>
    /// <param name="cellColors">By answer.</param>
    /// <param name="isBgTextures">
    /// The cells show pictures of their own collection: that of the answer, or all the first with
    /// <paramref name="isSharedBackground"/>.
    /// </param>
    /// <param name="isCheckMark">
    /// With a box to tick. With <paramref name="isFillShape"/> it is a mark on the picture, and the text appears with it.
    /// </param>
    /// <param name="textPos">Where the texts stand in their cells, from (0, 0) to (1, 1) at the upper right; negative numbers: in the middle.</param>
    /// <param name="itemType">Squares have their text below the picture, others beside it.</param>
    /// <param name="isFillShape">The picture fills its cell, and is cut to its shape.</param>
    public static void CreateImageTextPlholder(SceneObject[] cells, Picture?[] textures, string[] texts,
        Color[]? cellColors, Color textColor, float padding, int[]? itemIdxs = null, bool isBgTextures = false,
        bool isCheckMark = false, Vec2[]? textPos = null, bool isRounded = false,
        TaskChooseAnswers.ItemType itemType = TaskChooseAnswers.ItemType.Rect, bool isSharedBackground = false, bool isFillShape = false)
    {
        bool hasText = texts.Any(text => text != ""), isOnTop = isCheckMark || itemType == TaskChooseAnswers.ItemType.Square;
        int[] marks = [.. cells.Select(cell => cell.Get<ItemAnim>()!.idMark)];
        var bubbles = new List<(BubbleUI_Script Bubble, int Cell)>();
        var labels = new List<IQenText>();
        var panels = new List<TextPanel>();
        for (int i = 0; i < cells.Length; i++)
        {
            int answer = itemIdxs?[i] ?? i;
            var cell = cells[i];
            var size = GetAreaSize(cell);
            string text = answer < texts.Length ? texts[answer] : "";

            var item = cell.Get<ItemAnim>()!;
            (item.itemId, item.idMark) = (answer, marks[answer]);
            if (hasText) item.text = text;
            if (cell.Get<Sprite>() is { } ground)
            {
                if (isBgTextures && ground.Collection is { } collection) ground.SpriteName = collection.Names[isSharedBackground ? 0 : answer];
                if (cellColors is not null) ground.Color = cellColors[answer];
            }

            var picture = Vec2.Zero;
            if (answer < textures.Length && textures[answer] is { } texture && texture.Size.X > 1 && texture.Size.Y > 1)
            {
                if (isFillShape) texture = TextureUtils.CropTexture(texture, size);
                picture = isFillShape ? size * 0.99f : PictureSize(size, texture.Size.X / texture.Size.Y, isOnTop, hasText, padding);
                AddPicture(cell, texture, picture, isRounded, PicturePlace());
            }
            if (text == "") continue;

            // What the picture leaves.
            bool isBelow = isOnTop && picture.Y > 0;
            var room = isBelow ? new Vec2(size.X - 2 * padding, size.Y - picture.Y - 2 * padding)
                : picture.X > 0 ? new(size.X - picture.X - padding, TextHeight * size.Y) : new(0.95f * size.X, size.Y);
            var middle = isBelow ? new Vec2(0, padding + (room.Y - size.Y) / 2) : new(picture.X > 0 ? (picture.X + padding / 2) / 2 : 0, 0);
            if (isCheckMark && isFillShape) panels.Add(AddHiddenMark(cell, size, text, textColor));
            else if (isCheckMark) labels.Add(AddCheckBox(cell, isBelow ? room.WithX(size.X) : size, middle.Y, text, textColor, padding));
            else bubbles.Add((AddBubble(cell, answer, room, middle, text, textColor, itemType, padding, textPos?[i]), i));

            Vec2 PicturePlace() => isFillShape || !hasText ? Vec2.Zero
                : isOnTop ? new(0, (size.Y - picture.Y) / 2 - padding) : new(padding / 4 + (picture.X - size.X) / 2, 0);
        }

        // One size for all, so that no answer looks more important.
        labels.AddRange(panels.Select(panel => panel.QenText));
        float smallest = bubbles.Select(b => (float)b.Bubble.GetFontSize()).Concat(labels.Select(label => label.fontSize)).DefaultIfEmpty().Min();
        foreach (var label in labels)
            if (label.fontSize > LargestAnswer * smallest) label.FontSize(LargestAnswer * smallest, smallest);
        foreach (var panel in panels) panel.DoFade(0, 0.1f);
        foreach (var (bubble, cell) in bubbles)
        {
            bubble.ForceSetFontSize(smallest);
            bubble.SetTextAligement(textPos?[cell].X switch
            {
                0 => TextAlignment.MiddleLeft,
                null or 0.5f => TextAlignment.MiddleCenter,
                _ => TextAlignment.MiddleRight,
            });
        }
    }

    static Vec2 PictureSize(Vec2 cell, float aspect, bool isOnTop, bool hasText, float padding)
    {
        float textHeight = Math.Clamp(cell.Y / 4 - padding, Math.Min(LowestText, cell.Y / 2), cell.Y);
        var room = !isOnTop ? new Vec2(hasText ? 0.4f * cell.X : cell.X - 2 * padding, cell.Y - padding / 2)
            : new(cell.X - padding / 2, hasText ? cell.Y - textHeight - 2 * padding : 0.9f * cell.Y);
        return Inside(room, new(aspect, 1));
    }

    static void AddPicture(SceneObject cell, Picture picture, Vec2 size, bool isRounded, Vec2 place)
    {
        var image = CreateSpriteQuad(picture, size, new SceneObject("Image", cell), isRounded ? RoundedPicture : 0).Object;
        image.LocalPosition = new(place.X, place.Y, PictureDepth);
        var collider = image.Add<BoxCollider>();
        collider.Size = new(size.X, size.Y, 0.1f);
        collider.Enabled = false;
    }

    static BubbleUI_Script AddBubble(SceneObject cell, int answer, Vec2 room, Vec2 middle, string text, Color color,
        TaskChooseAnswers.ItemType type, float padding, Vec2? place)
    {
        var margins = type == TaskChooseAnswers.ItemType.Square
            ? Vector4.Zero : new Vector4(0.1f * padding, 0.1f * padding, padding / 2, padding / 2);
        var bubble = BubbleUI_Script.Create(text, room, $"BubblePlaceholder_{answer}", cell, padding: margins,
            spriteResurcePath: "Textures/white_bubble", bgColor: Color.White.WithAlpha(0), textColor: color);
        float y = place is { Y: >= 0 } wanted ? (GetAreaSize(cell).Y - bubble.TitleTextMesh!.preferredHeight) * (wanted.Y - 0.5f) : middle.Y;
        bubble.Object.LocalPosition = new(middle.X, y, -0.32f * padding - 2);
        return bubble;
    }

    /// <summary>On the picture's corner; both show when the answer is chosen.</summary>
    static TextPanel AddHiddenMark(SceneObject cell, Vec2 size, string text, Color color)
    {
        float side = 0.3f * size.X;
        var mark = CreateSpriteFromCollection("Checkbox", cell, new(side, side), "ButtonIconCollection", "choice-on");
        mark.Object.LocalPosition = new((size.X - side) / 2, (size.Y - side) / 2, -3);
        mark.Color = Color.White.WithAlpha(0);
        return TextPanel.CreatePanel(cell, size, text, color);
    }

    static IQenText AddCheckBox(SceneObject cell, Vec2 room, float y, string text, Color color, float padding)
    {
        float side = Math.Min(room.Y, 4 * padding), width = 0.95f * (room.X - side - 1.5f * padding);
        var box = CreateSpriteFromCollection("Checkbox", cell, new(side, side), "ButtonIconCollection", "choice-off");
        box.Object.LocalPosition = new((side - room.X) / 2 + padding / 2, y, -1);
        var label = UTextCreate.CreateUiTextGO(cell, "Text");
        label.Init(new(width, TextHeight * room.Y), 15, 40, color, text, TextAlignment.MiddleLeft, new(0.5f, 0.5f));
        label.gameObj.LocalPosition = new(side + padding - (room.X - width) / 2, y, -1);
        return label;
    }
}
