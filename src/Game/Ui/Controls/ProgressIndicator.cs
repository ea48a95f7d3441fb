namespace Quendrix;

/// <summary>A bar that fills from left to right.</summary>
public class ProgressIndicator : Behaviour
{
    const float Seconds = 0.3f, Edge = 0.15f, FillHeight = 0.8f;

    Sprite frame = null!, fill = null!;
    Sprite? highlight;
    Vec2 size;
    bool isSimple;
    float shown;
    Tween? change;

    public int SetPartsCount { get; set; } = 1;

    public float Width
    {
        get => size.X;
        set
        {
            size = size.WithX(value);
            Show(shown);
        }
    }

    /// <summary>Creates a progress bar. The simple form shines and has no frame around its filling.</summary>
    public static ProgressIndicator CreateNewObj(SceneObject? parentTrf, Vec2 size, Vec3 lPos, Color indColor,
        Color brdColor, bool simpleMode = false)
    {
        var bar = new SceneObject("ProgressIndicator", parentTrf)
            { LocalPosition = lPos == Vec3.Zero ? new(0, -2, -2) : lPos }.Add<ProgressIndicator>();
        bar.size = size;
        bar.isSimple = simpleMode;
        bar.frame = bar.AddPart("Frame", "progressFrame", size.Y, brdColor, 0);
        bar.fill = bar.AddPart("Indicator", "progressFill", size.Y * (simpleMode ? 1 : FillHeight), indColor, -1);
        if (simpleMode) bar.highlight = bar.AddPart("IndicatorHighlight", "progressHighlight", size.Y, Color.White, -2);
        bar.Show(0);
        return bar;
    }

    /// <summary>Sets the progress in percent.</summary>
    public void SetProgress(float iPercent, bool withAnim = true)
    {
        change?.Kill();
        var percent = Math.Clamp(iPercent, 0, 100);
        if (withAnim) change = Tween.Value(() => shown, Show, percent, Seconds).Ease(Ease.Linear).For(this);
        else Show(percent);
    }

    /// <summary>Sets the progress as the number of finished parts.</summary>
    public void SetProgressInPart(int part, bool withAnim = true) => SetProgress(100 * part / Math.Max(SetPartsCount, 1), withAnim);

    Sprite AddPart(string name, string picture, float height, Color color, float z)
    {
        var part = Sprite.Create(name, Object, Assets.Picture("Textures/" + picture));
        part.Object.LocalPosition = new(0, 0, z);
        part.Borders = new(Edge, 0.5f, Edge, 0.5f);
        part.Color = color;
        var scale = part.Picture is { Size.Y: > 0 } drawn ? height / drawn.Size.Y : 1;
        part.Scale = new(scale, scale);
        return part;
    }

    void Show(float percent)
    {
        shown = percent;
        frame.Stretch(size);

        // Round at both ends from its first bit on.
        var height = size.Y * (isSimple ? 1 : FillHeight);
        var room = size.X - (size.Y - height);
        var width = height + (room - height) * percent / 100;
        foreach (var part in (Sprite?[])[fill, highlight])
        {
            if (part is null) continue;
            part.Enabled = percent > 0;
            part.Stretch(new(width, height));
            part.Object.LocalPosition = part.Object.LocalPosition.WithX((width - room) / 2);
        }
    }
}
