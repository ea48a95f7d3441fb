namespace Quendrix.TaskScripts;

/// <summary>The look of an answer in the plain quiz: a coloured plate on a white card, with a blue frame when it is picked, and a golden one when it was found right.</summary>
public sealed class AnswerPlate : Behaviour
{
    const string CardSprite = "texture_stroke", PickedCardSprite = "texture_blue_stroke1", RightCardSprite = "texture_ylw_stroke1";
    const float Rim = ItemCard.Rim, Lip = 4, CardDepth = 0.1f;

    /// <summary>The plate's corners are drawn at this scale, so that they follow those of the card.</summary>
    const float FaceCorners = 0.7f;

    Sprite face = null!, card = null!;

    /// <summary>The plate shows a picture of the lesson.</summary>
    bool isPicture;
    (Color Face, Color Text) atRest, picked;

    /// <param name="cell">A cell that holds its text already.</param>
    /// <param name="colors">The answer's own colours: at rest, and picked. A single one gets brighter when it is picked.</param>
    public static AnswerPlate AddTo(SceneObject cell, int place, Color[] colors, Color text, Color pickedText)
    {
        var plate = cell.Add<AnswerPlate>();
        plate.face = cell.Get<Sprite>()!;
        plate.AddCard();
        (plate.atRest, plate.picked) = colors switch
        {
            [] => ((plate.isPicture ? Color.White : ItemCard.Tint(place), text), (Color.White, text)),
            [var only] => ((only, text), (Brighter(only), pickedText)),
            _ => ((colors[0], text), (colors[1], pickedText)),
        };
        return plate;
    }

    public void Show(bool isPicked, bool isRight = false)
    {
        var look = isPicked ? picked : atRest;
        face.Color = look.Face;
        card.SpriteName = !isPicked ? CardSprite : isRight ? RightCardSprite : PickedCardSprite;
        foreach (var text in Object.GetAllBelow<IQenText>())
        {
            text.color = look.Text;
            text.SetShadow(Color.Clear);
            if (isPicture) text.SetOutline(Color.White);
        }
    }

    /// <summary>The card takes the size of the cell; the plate and what is on it move within its rim.</summary>
    void AddCard()
    {
        Vec2 outer = face.Size, inner = outer - new Vec2(2 * Rim, 2 * Rim);
        var shrink = new Vec2((inner.X - Rim) / outer.X, inner.Y / outer.Y);
        foreach (var part in Object.Children.Where(part => part.Get<IQenText>() is null))
        {
            part.LocalPosition *= new Vec3(shrink.X, shrink.Y, 1);
            part.LocalScale *= Math.Min(shrink.X, shrink.Y);
        }

        card = TaskUtils.CreateSpriteFromCollection("Card", Object, outer + new Vec2(0, Lip), "FrameCollection", CardSprite);
        card.Borders = Borders.All(0.4f);
        card.Object.LocalPosition = new(0, -Lip / 2, CardDepth);
        isPicture = !face.TryShow(CardSprite);
        face.Scale = new(FaceCorners, FaceCorners);
        face.Size = inner / FaceCorners;
    }

    static Color Brighter(Color color)
    {
        var (hue, saturation, value) = ColorUtils.ToHsv(color);
        value = Math.Min(1, value + 0.32f);
        return ColorUtils.FromHsv((hue + 0.05f) % 1, value > 0.98f ? Math.Min(1, saturation + 0.01f) : saturation, value);
    }
}
