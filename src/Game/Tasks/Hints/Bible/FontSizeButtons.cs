namespace Quendrix;

/// <summary>A button that unfolds into minus and plus, and folds again when they are left alone.</summary>
public sealed class FontSizeButtons : QuendrixController
{
    const double OpenSeconds = 2;

    ButtonS_UI fontInBtn = null!, fontOutBtn = null!;
    Action<int> onChange = null!;

    /// <summary>Null while folded.</summary>
    double? lastUse;

    /// <param name="onChange">Hears 1 for larger and -1 for smaller.</param>
    public static FontSizeButtons Create(SceneObject parent, Vec3 place, Action<int> onChange)
    {
        var o = new SceneObject("FontSizePanel", parent) { LocalPosition = place };
        var buttons = o.Add<FontSizeButtons>();
        buttons.onChange = onChange;
        buttons.fontInBtn = BibleButtons.Create(o, "FontLarger", new(0, 0, -2), ButtonTypes.FontSize, ButtonColors.Brown, () => buttons.OnClick(1));
        buttons.fontOutBtn = BibleButtons.Create(o, "FontSmaller", Vec3.Zero, ButtonTypes.Minus, ButtonColors.Yellow, () => buttons.OnClick(-1));
        BibleButtons.Hide(buttons.fontOutBtn);
        return buttons;
    }

    void OnClick(int direction)
    {
        if (lastUse is null) Unfold(true);
        else onChange(direction);
        lastUse = Clock.Time;
    }

    protected override void OnFrame()
    {
        if (!(Clock.Time - lastUse > OpenSeconds)) return;
        lastUse = null;
        Unfold(false);
    }

    void Unfold(bool isOpen)
    {
        fontInBtn.ButtonType = isOpen ? ButtonTypes.PlusBold : ButtonTypes.FontSize;
        fontInBtn.FadeButtonColor(isOpen ? ButtonColors.Yellow : ButtonColors.Brown, BibleButtons.MoveSeconds);
        fontInBtn.Object.MoveLocallyTo(Axis.X, isOpen ? BibleButtons.Pitch : 0, BibleButtons.MoveSeconds);
        BibleButtons.Show(fontOutBtn, isOpen);
    }
}
