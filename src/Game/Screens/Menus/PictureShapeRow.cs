namespace Quendrix;

/// <summary>
/// The row of the settings that chooses between the tall and the wide picture. The choice is taken at the next start, and the row says
/// so until then.
/// </summary>
public class PictureShapeRow : Behaviour
{
    const float HalfWidth = 135, HalfHeight = 0.74f, SignHeight = 0.32f, LabelSize = 30, HalfSize = 24;

    static readonly Color track = new(0, 0, 0, 0.25f);

    readonly Half[] halves = new Half[2];
    IQenText label = null!;
    Sprite knob = null!;

    sealed record Half(bool IsWide, Vec3 Middle, Sprite Sign, IQenText Text);

    public static PictureShapeRow Create(SceneObject parent, Vec3 middle, Vec2 size, Color ground)
    {
        var o = UiSprites.CreateRounded("PictureShape", parent, "128x128_circle", size, ground).Object;
        o.LocalPosition = middle;
        var row = o.Add<PictureShapeRow>();
        row.Build(size);
        row.Show();
        return row;
    }

    void Build(Vec2 size)
    {
        var half = new Vec2(HalfWidth, HalfHeight * size.Y);
        float rim = (size.Y - half.Y) / 2, left = rim * 2 - size.X / 2, halvesLeft = size.X / 2 - rim - 2 * half.X;
        UiSprites.CreateRounded("Track", Object, "128x128_circle", new(2 * half.X, half.Y), track).Object.LocalPosition = new(halvesLeft + half.X, 0, -1);
        knob = UiSprites.CreateRounded("Knob", Object, "128x128_circle", half, ColorUtils.CreamLight);
        halves[0] = AddHalf(false, "PictureTall", new(halvesLeft + half.X / 2, 0, -1), half);
        halves[1] = AddHalf(true, "PictureWide", new(halvesLeft + 1.5f * half.X, 0, -1), half);
        float font = halves.Min(half => half.Text.fontSize);
        foreach (var each in halves) each.Text.FontSize(font);

        label = UTextCreate.CreateUiTextGO(Object, "Label");
        label.gameObj.LocalPosition = new(left, 0, -1);
        label.Init(new(halvesLeft - left - rim, 0.9f * size.Y), 12, LabelSize, Color.White, "", TextAlignment.MiddleLeft, new(0, 0.5f));
    }

    /// <summary>A small picture of the shape, and its name.</summary>
    Half AddHalf(bool isWide, string key, Vec3 middle, Vec2 size)
    {
        var o = new SceneObject(key, Object) { LocalPosition = middle };
        o.Add<BoxCollider>().Size = new(size.X, size.Y, 0.1f);
        o.Add<ButtonS>().SubscribeOnButtonClick((string _) => Choose(isWide));
        float shortSide = SignHeight * size.Y, longSide = 1.6f * shortSide, inset = 0.3f * size.Y;
        var signSize = isWide ? new Vec2(longSide, shortSide) : new(shortSide, longSide);
        var sign = UiSprites.CreateRounded("Sign", o, "128x128_circle", signSize, Color.White, 3);
        sign.Object.LocalPosition = new(inset + longSide / 2 - size.X / 2, 0, -2);
        var text = UTextCreate.CreateUiTextGO(o, "Name");
        float textLeft = inset + longSide + 6 - size.X / 2;
        text.gameObj.LocalPosition = new(textLeft, 0, -2);
        text.Init(new(size.X / 2 - inset / 2 - textLeft, 0.9f * size.Y), 12, HalfSize, Color.White, Localization.Translate(key),
            TextAlignment.MiddleLeft, new(0, 0.5f));
        return new(isWide, middle, sign, text);
    }

    void Choose(bool isWide)
    {
        DisplayChoice.IsWide = isWide;
        Show();
    }

    void Show()
    {
        foreach (var half in halves)
        {
            bool isChosen = half.IsWide == DisplayChoice.IsWide;
            if (isChosen) knob.Object.LocalPosition = half.Middle + new Vec3(0, 0, -1);
            half.Sign.Color = half.Text.color = isChosen ? ColorUtils.Ink : Color.White;
        }
        bool isTaken = DisplayChoice.IsWide == Screen.Aspect > 1;
        label.text = Localization.Translate("PictureShape") + (isTaken ? "" : $"\n<size=35>{Localization.Translate("PictureNextStart")}</size>");
    }
}
