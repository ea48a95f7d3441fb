/*
 * Offers answers as cards to tap. AddChoose builds a card for each item, takes the entry field
 * away and passes the cards to the base view, which lays them into the bottom panel and opens it.
 * A tapped card hands its item to the callback, provided that the tap fell inside the panel.
 */
namespace Quendrix.Handlers;

/// <summary>Answers to tap, in place of the entry field.</summary>
public sealed partial class ChatRoom
{
    const float CardFontSize = 30, CaptionFontSize = 22, CardCorner = 32;

    static readonly Vec2 smallestCard = new(150, 72), cardInset = new(22, 16), largestCardPicture = new(180, 120);

    /// <summary>Answers have been offered; messages can't be edited or deleted from then on.</summary>
    bool chooseMode;

    /// <summary>The cards, in the order of their items.</summary>
    public Sprite[] ChooseItems { get; private set; } = [];

    /// <param name="callback">Gets the tapped item. The cards stay.</param>
    public void AddChoose(ChooseItem[] items, Action<ChooseItem> callback)
    {
        chooseMode = true;
        ChooseItems = [.. items.Select(item => CreateCard(item, callback))];
        // Hiding comes first: where there is a sticker button it also closes the bottom panel, and
        // would close the one opened on the next line.
        HideBottomArea(true);
        EnableChoosePanel(ChooseItems);
    }

    Sprite CreateCard(ChooseItem item, Action<ChooseItem> callback)
    {
        var color = item.Color.Or(ColorUtils.buttonColors[ButtonColors.Blue]);
        var card = UiSprites.CreateRounded($"ChooseItem_{item.Id}", Object, "button2", smallestCard, color, CardCorner);
        // A weighted brightness picks the text colour: yellow (1, 1, 0) gives 0.9 and gets ink,
        // pure green gives 0.6 and gets white.
        bool isLight = 0.3f * color.R + 0.6f * color.G + 0.1f * color.B > 0.7f;
        var label = ChatLook.CreateLiteral(card.Object, "Text", item.Picture ? CaptionFontSize : CardFontSize, isLight ? ChatLook.Ink : Color.White,
            TextAlignment.MiddleCenter, Vec2.One / 2);
        label.richText = true;
        var text = item.Text == "" ? Vec2.Zero : label.Wrap(item.Text, item.Picture ? largestCardPicture.X : 0.8f * ChatSize.X);
        var image = item.Picture ? ChatLook.SizeWithin(item.Picture, largestCardPicture) : Vec2.Zero;
        // Text and picture are stacked, so the wider one counts and the heights add up. A text of
        // 200 by 30 alone gives 244 by 72, as 30 + 32 is below the smallest height.
        var size = new Vec2(Math.Max(smallestCard.X, Math.Max(text.X, image.X) + 2 * cardInset.X),
            Math.Max(smallestCard.Y, text.Y + image.Y + 2 * cardInset.Y));
        card.Stretch(size);
        // The card's face ends above its lip.
        label.gameObj.LocalPosition = new(0, 2 - image.Y / 2, -0.1f);
        // Label and picture each move by half the other's height, which centres the pair.
        if (item.Picture)
        {
            var picture = Sprite.Create("Image", card.Object, item.Picture);
            (picture.Size, picture.Object.LocalPosition) = (image, new(0, 4 + text.Y / 2, -0.1f));
        }

        card.Object.Add<BoxCollider>().Size = new(size.X, size.Y, 0.1f);
        var button = card.Object.Add<ButtonS>();
        (button.Id, button.OnClickScaleValue) = (item.Id, 1.06f);
        button.SubscribeOnButtonClick((int _) =>
        {
            if (IsTapInPanel) callback(item);
        });
        return card;
    }
}
