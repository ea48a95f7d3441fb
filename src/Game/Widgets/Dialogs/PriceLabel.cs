/*
 * Draws a price tag from a label picture, a number and a diamond, and offers the purchase in a
 * sliding message panel. Init creates the label first, because the size and place of the number
 * and the diamond are derived from it. Later changes of Price only replace the number and move the
 * diamond. BuyDialog compares the price with the player's diamonds and leaves the payment to its
 * callback.
 */
namespace Quendrix;

/// <summary>A price tag: what something costs in diamonds.</summary>
public class PriceLabel : QuendrixController
{
    static readonly Color gold = Color.Parse("EDC73E");

    Sprite label = null!, icon = null!;
    IQenText text = null!;
    int price;

    /// <summary>Creates a price tag of the given width; its height follows from the picture.</summary>
    public static PriceLabel Init(SceneObject? pTrfm, Vec2 size, int price, Color labelColor = default)
    {
        var tag = Sprite.Create("Label", pTrfm, Assets.Picture("Textures/labelPrice"));
        // Keeps the picture's proportions: a width of 110 with a picture of 200 by 80 gives a
        // height of 44. Without a usable picture the given height stays.
        if (tag.Picture is { Size.X: > 0 } picture) size = size.WithY(size.X * picture.Size.Y / picture.Size.X);
        tag.Size = size;
        var label = tag.Object.Add<PriceLabel>();
        label.label = tag;
        // The setter writes to the sprite, so the label must be assigned before this.
        label.LabelColor = labelColor == default ? gold : labelColor;
        label.AddPrice(price);
        return label;
    }

    public int Price
    {
        get => price;
        // A number with more digits is wider, so the diamond has to be placed anew after each
        // change.
        set
        {
            price = value;
            text.text = value.ToString();
            PlaceDiamond();
        }
    }

    public Color LabelColor { set => label.Color = value; }
    public Color PriceTextColor { set => text.color = value; }
    public Vec2 Size => label.ShownSize;

    /// <summary>Offers the purchase at the lower edge, or says that there are too few diamonds. The callback takes the price.</summary>
    public void BuyDialog(string modeStr = "", string description = "", float offsetUp = 0, Action? OnBuyCallback = null)
    {
        var bottom = -ScreenHeight / 2;
        Vec2 from = new(0, bottom - padding), to = new(0, bottom + NaviBarHeight + offsetUp);
        // Having exactly the price is enough: 50 diamonds buy something for 50.
        if (Scores.TotalAdditionalScores < price)
        {
            MessageBox.ShowAsPanel(Localization.Translate("NotEnoughPoints"), from, to);
            return;
        }
        var isUsual = description == "";
        // The last line becomes a price tag in the panel, as MessageBox cuts it off the text.
        var offer = isUsual ? $"{Localization.Translate("OpenReward4Diamonds")}\n{price}#d#" : description;
        MessageBox.ShowAsPanel(offer, from, to, modeStr: modeStr, buttonName: isUsual ? Localization.Translate("Open") : "").OnClickOk = _ =>
        {
            OnBuyCallback?.Invoke();
            soundControl?.PlayNewAudioOnce(soundControl.coin);
        };
    }

    /// <summary>
    /// Called once by Init. Price comes last, since its setter needs both the text and the icon.
    /// </summary>
    void AddPrice(int price)
    {
        var size = Size;
        text = UTextCreate.CreateUiTextGO(Object, "Text");
        text.gameObj.LocalPosition = new(0.14f * size.X, 0.03f * size.Y, -1);
        text.color = ColorUtils.quendrixColors[QuendrixColors.TextDefault];
        text.TextContainerSize = new(0.4f * size.X, 0.8f * size.Y);
        text.FontSize(60, 5);
        icon = Sprite.Create("diamond", Object, Assets.Picture("Textures/diamond_100"));
        icon.Size = new Vec2(size.Y, size.Y) * 0.45f;
        Price = price;
    }

    /// <summary>Just left of the number.</summary>
    void PlaceDiamond()
    {
        var place = text.gameObj.LocalPosition;
        // Half the number's width plus 0.6 of the icon's: with 40 and 20 the diamond's centre is
        // 32 to the left.
        icon.Object.LocalPosition = new(place.X - text.preferredWidth / 2 - 0.6f * icon.Size.X, place.Y, -1.5f);
    }
}
