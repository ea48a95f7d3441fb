using System.Numerics;
using Quendrix.Models.Tasks;
using static Quendrix.QuendrixController;

namespace Quendrix.TaskScripts;

/// <summary>One slide: a card with the picture at its top and the text below.</summary>
public sealed class SlideCard
{
    const float TextRoom = 150, WidestCard = 860, CardCorner = 32, PictureCorner = 0.12f, TextDepth = -10, TextSize = 42, SmallestText = 14;

    public SceneObject Object { get; }

    /// <summary>Where the picture is on the card.</summary>
    public Rect PictureBox { get; }

    /// <param name="look">The work area, which names the colours and the alignment.</param>
    public SlideCard(SceneObject parent, Slide slide, Picture? picture, Vec2 room, Task.Area look)
    {
        var size = room.WithX(Math.Min(room.X, WidestCard));
        Object = UiSprites.CreateRounded("Slide", parent, "circleR40", size, look.itemsBgColor.Or(Color.White), CardCorner).Object;
        Object.Add<BoxCollider>().Size = room;

        var largest = new Vec2(size.X - 2 * padding, size.Y - padding - TextRoom);
        var shown = picture ? picture.Size * picture.Size.ScaleToFit(largest) : largest.WithY(0);
        PictureBox = Rect.FromCenter(new(0, (size.Y - shown.Y) / 2 - padding), shown);
        if (picture)
            TaskUtils.CreateSpriteQuad(picture, shown, new("Image", Object) { LocalPosition = ((Vec3)PictureBox.Center).WithZ(-1) }, PictureCorner);
        AddText(slide, Rect.FromEdges(-largest.X / 2, -size.Y / 2, largest.X / 2, PictureBox.Bottom), look);
    }

    void AddText(Slide slide, Rect box, Task.Area look)
    {
        var bubble = BubbleUI_Script.Create("", box.Size, "BubbleTextUI", Object, padding: new Vector4(padding), bgColor: Color.White.WithAlpha(0),
            textColor: look.itemsFontColor.Or(ColorUtils.quendrixColors[QuendrixColors.Black]), textShadowColor: Color.White.WithAlpha(0),
            textAlignment: look.itemsAlignment);
        bubble.linkColorStr = look.itemsFontEffectColor == Color.Clear ? "" : ColorUtils.ColorToHex(look.itemsFontEffectColor);
        (bubble.NotBoxColliderForAllTextOnTextLink, bubble.fitMode) = (true, slide.fitMode);
        bubble.BubbleUpdateFitText(slide.text, box.Size);
        if (bubble.GetFontSize() > TextSize) bubble.ForceSetFontSize(TextSize, SmallestText);
        bubble.Object.LocalPosition = ((Vec3)box.Center).WithZ(TextDepth);
    }
}
