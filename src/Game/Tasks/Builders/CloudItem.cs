/*
 * Ties a cloud to the ItemAnim on its object: without one, the text reads as empty and writes to
 * it are dropped.
 */
namespace Quendrix;

/// <summary>A cloud with an answer. Its text and whether it is chosen are those of its <see cref="ItemAnim"/>.</summary>
public class CloudItem : QenItemBase
{
    PictureVisual? picture;

    ItemAnim? Item => Object.Get<ItemAnim>();

    public override string Text
    {
        get => Item?.text ?? "";
        set
        {
            if (Item is { } item) item.text = value;
        }
    }

    public override bool IsSelected
    {
        // Either flag is enough, so the setter writes both: one left true would keep the cloud
        // chosen.
        get => base.IsSelected || Item is { isSelected: true };
        set
        {
            base.IsSelected = value;
            if (Item is { } item) item.isSelected = value;
        }
    }

    public override void EffectOnSelect(bool isSelect)
    {
        IsSelected = isSelect;
        Object.Get<CircleSprite>()?.SelectEffect(isSelect);
    }

    public override void SetColorEffect(Color color)
    {
        // Searched on the cloud itself, then in "image", and kept once found.
        if (!picture) picture = Object.Get<PictureVisual>() ?? Object.Find("image")?.Get<PictureVisual>();
        if (picture) picture.Color = color;
    }
}
