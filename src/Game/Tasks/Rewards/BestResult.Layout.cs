namespace Quendrix;

/// <summary>The three layouts of the badge: in one line, stacked, and side by side.</summary>
public partial class BestResult
{
    const float LowestStack = 40, HighestStack = 200;

    static float LineWidth => 0.1f * padding;

    /// <summary>Runs at every change of a text or the flags.</summary>
    public void FitObjects()
    {
        if (Has(Flag.Inline)) counter.FontSize(InlineFontSize);
        Vec2 counterSize = FitBox(counter), captionSize = FitBox(caption);
        float side = !Has(Flag.ShowDiamond) ? 0 : Has(Flag.Inline) ? 0.6f * DiamondSide : DiamondSide, gap = side > 0 ? padding : 0;
        diamond.Object.LocalScale = side > 0 ? Vec3.One * (side / DiamondSide) : nearZeroVector;
        counter.gameObj.LocalPosition = new(-(side + gap) / 2, 0, 0);
        diamond.Object.LocalPosition = new((counterSize.X + gap) / 2, 0, -0.1f);

        bool hasCounter = Has(Flag.ShowCounter), hasCaption = Has(Flag.ShowBestResult);
        counterGroup.LocalScale = hasCounter ? Vec3.One : nearZeroVector;
        captionGroup.LocalScale = hasCaption ? Vec3.One : nearZeroVector;
        line.Object.LocalScale = hasCounter && hasCaption ? Vec3.One : nearZeroVector;
        line.Color = caption.color;

        var group = counterSize.WithX(counterSize.X + side + gap + 1.5f * padding);
        if (Has(Flag.Inline)) FitInline(group, captionSize);
        else if (Has(Flag.BestResultAtSide)) FitSideBySide(hasCounter ? group : group.WithX(0), captionSize);
        else FitStacked(group, captionSize);
    }

    static Vec2 FitBox(IQenText text) => text.TextContainerSize = new(text.preferredWidth, text.preferredHeight);

    void FitInline(Vec2 group, Vec2 text)
    {
        float start = padding, divide = start + text.X + 0.6f * padding;
        captionGroup.LocalPosition = new(start + text.X / 2, 0, -1);
        counterGroup.LocalPosition = new(divide + group.X / 2, 0, -1);
        back.Size = new(divide + group.X + 0.3f * padding, Math.Max(group.Y, text.Y) + padding);
        PlaceLine(new(2 * LineWidth, 0.8f * back.Size.Y), new(divide, 0));
    }

    void FitStacked(Vec2 group, Vec2 text)
    {
        bool hasCounter = Has(Flag.ShowCounter), hasCaption = Has(Flag.ShowBestResult);
        float height = (hasCounter ? group.Y : 0) + (hasCaption ? text.Y : 0) + (hasCounter && hasCaption ? 0.25f * padding : 0);
        back.Size = new(Math.Max(group.X, text.X + 1.5f * padding), Math.Clamp(height, LowestStack, HighestStack));
        float captionY = (text.Y - back.Size.Y + padding) / 2;
        counterGroup.LocalPosition = new(0, (back.Size.Y - group.Y) / 2, -1);
        captionGroup.LocalPosition = new(0, captionY, -1);
        PlaceLine(new(Math.Max(back.Size.X - 4 * padding, padding), LineWidth), new(0, captionY + text.Y / 2 + 0.25f * padding));
    }

    void FitSideBySide(Vec2 group, Vec2 text)
    {
        float width = group.X + text.X + 2 * padding;
        back.Size = new(width, group.Y + padding);
        counterGroup.LocalPosition = new((group.X - width) / 2, 0, -1);
        captionGroup.LocalPosition = new((width - text.X) / 2 - padding, 0, -1);
        PlaceLine(new(2 * LineWidth, back.Size.Y), new(width / 2 - text.X - 1.8f * padding, 0));
    }

    void PlaceLine(Vec2 size, Vec2 place)
    {
        line.Size = size;
        line.Object.LocalPosition = new(place.X, place.Y, -1);
    }
}
