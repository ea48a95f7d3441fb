using static Quendrix.QuendrixController;
using static Quendrix.TaskScripts.Common.DrawPanelTemplate;

namespace Quendrix.TaskScripts.Common;

/// <summary>The row of paints in the draw panel: which there are, which is marked, and how the row scrolls.</summary>
sealed class PaintStrip
{
    public const int Magic = -1;

    const string DefaultPalette =
        "#1970FF;#19CEFF;#19FFAF;#19FF34;#A0FF19;#FFEA19;#FF9919;#FF3119;#FF195B;#FF28C5;#A328FF;#4528FF;#FFFFFF;161616";
    const float MoveSeconds = 0.2f, BackSeconds = 0.12f;

    readonly SceneObject strip, selector;
    readonly List<Sprite> paints = [];
    readonly int maxPaintsNum = Math.Clamp(Features.GetInt("DrawPanelMaxPaintsNum", 30), 3, 100);
    Tween? returning;

    public PaintStrip(SceneObject strip, string palette)
    {
        this.strip = strip;
        selector = strip.Find("selector")!;
        MagicButton = strip.Find("paint_magic")!.Get<ButtonS>()!;
        var entries = (palette == "" ? DefaultPalette : palette).Split(';');
        paints.Add(strip.Find("paint_1")!.Get<Sprite>()!);
        paints[0].Color = ColorUtils.HexToColor(entries[0]);
        for (int k = 1; k < Math.Min(entries.Length, maxPaintsNum); k++)
        {
            if (entries[k] == "") continue;
            paints.Add(CreatePaint($"paint_{k + 1}", strip, PlaceOf(paints.Count)));
            paints[^1].Color = ColorUtils.HexToColor(entries[k]);
        }
        FitCollider();
        Select(Magic);
    }

    public ButtonS MagicButton { get; }
    public IReadOnlyList<Sprite> Paints => paints;

    /// <summary>An index into <see cref="Paints"/>, or <see cref="Magic"/>.</summary>
    public int SelectedIndex { get; private set; }
    public Sprite? Selected => SelectedIndex == Magic ? null : paints[SelectedIndex];

    public float X
    {
        get => strip.LocalPosition.X;
        set
        {
            strip.KillTweens();
            strip.LocalPosition = strip.LocalPosition.WithX(value);
        }
    }

    float Width => Math.Max(PaintStep * (paints.Count + 1), ScreenWidth - MenuWidth);

    static float PlaceOf(int index) => (index + 1.5f) * PaintStep;

    public void Select(int index)
    {
        SelectedIndex = index;
        selector.SetParent(Selected?.Object ?? MagicButton.Object, keepWorld: false);
        selector.LocalPosition = new(0, 0, 0.5f);
        selector.LocalScale = Vec3.One;
    }

    /// <summary>Puts a white paint before the selected one and selects it. A full strip gives the selected paint instead.</summary>
    public void InsertNewPaint()
    {
        if (paints.Count < maxPaintsNum)
        {
            paints.Insert(SelectedIndex, CreatePaint($"paint_picked_{paints.Count + 1}", strip, PlaceOf(SelectedIndex)));
            for (int i = SelectedIndex + 1; i < paints.Count; i++) paints[i].Object.MoveLocallyTo(Axis.X, PlaceOf(i), MoveSeconds);
            Select(SelectedIndex);
            Selected!.Object.LocalScale = nearZeroVector;
            FitCollider();
        }
        Selected!.Object.ScaleTo(1.2f, MoveSeconds);
    }

    public void ShrinkSelected() => Selected?.Object.ScaleTo(1, MoveSeconds);

    /// <summary>Scrolls until the selected paint is in sight.</summary>
    public void RewindToSelected()
    {
        float at = X + PlaceOf(SelectedIndex), beyond = at - Math.Clamp(at, MenuWidth, ScreenWidth);
        if (beyond == 0) return;
        float to = X - beyond + (beyond < 0 ? PaintStep : -PaintStep / 2);
        strip.MoveLocallyTo(Axis.X, Allowed(to), Math.Abs(beyond) * 0.0004f).Ease(Ease.InOutSine);
    }

    /// <summary>Flings the strip at the speed of the finger that let it go, and brings it back from beyond its ends.</summary>
    public void Glide(float velocity)
    {
        float v = velocity * 0.01f;
        if (Math.Abs(v) > 1) strip.MoveLocallyTo(Axis.X, X + 3.5f * v * Math.Abs(v), 0.1f * Math.Abs(v));
        if (X != Allowed(X) && returning is not { IsRunning: true }) returning = strip.MoveLocallyTo(Axis.X, Allowed(X), BackSeconds);
    }

    public void ScrollBy(float way) => X = Allowed(X + way);

    float Allowed(float x) => Math.Clamp(x, Math.Min(ScreenWidth - Width, MenuWidth), MenuWidth);

    void FitCollider()
    {
        var collider = strip.Get<BoxCollider>()!;
        collider.Size = collider.Size.WithX(Width);
        collider.Center = new(Width / 2, 0, 0);
    }
}
