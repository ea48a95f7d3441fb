using static Quendrix.ColorUtils;
using static Quendrix.TaskScripts.Common.DrawPanelTemplate;

namespace Quendrix.TaskScripts.Common;

/// <summary>
/// Paints and tools along the bottom of a screen. It paints nothing: it keeps the child's choice for its host to read.
/// </summary>
public sealed partial class DrawPanel : QuendrixController, IPulled
{
    public enum PanelMode { basic, pencilFirst, bucketFirst, drawingOnly, markWords, markWordsStrikeOut, markWordsColorize }

    /// <summary>The height of the panel's middle above the lower edge of the screen.</summary>
    public const float Elevation = 123;

    const float PanelZ = -300, GroundHeight = 100;

    /// <summary>Transparent until a paint was chosen.</summary>
    public Color selectedColor = Color.Clear;

    /// <summary>Each region takes its own colour.</summary>
    public bool isMagicColor;

    /// <summary>The tool was tapped. The host clears the flag when it acts.</summary>
    public bool zoomPressed, undoPressed;

    PaintStrip strip = null!;
    bool isInit, isPaused;

    public DrawMode eDrawMode { get; private set; }
    public int BrushSize { get; private set; } = 32;
    public float PanelHeight => Object.Get<Sprite>()!.Size.Y;
    public List<Color> PaletteColors => [.. strip.Paints.Select(paint => paint.Color)];

    /// <summary>A ready panel named "DrawMenu" below a task screen.</summary>
    public static DrawPanel Create(SceneObject screen, PanelMode mode, string paletteColors = "")
    {
        var panel = Templates.Instantiate("Prefabs/Tasks/Common/DrawPanelNew", screen)!.Get<DrawPanel>()!;
        panel.Object.Name = "DrawMenu";
        panel.Init(mode, paletteColors);
        return panel;
    }

    /// <param name="paletteColors">Hex colours with ";" between them; empty for the usual fourteen.</param>
    public void Init(PanelMode mode, string paletteColors)
    {
        Object.LocalPosition = new(-ScreenWidth / 2, Elevation - ScreenHeight / 2, PanelZ);
        Object.Get<Sprite>()!.Size = new(ScreenWidth, Height);
        var rim = Object.Find("rim")!.Get<Sprite>()!;
        rim.Size = rim.Size.WithX(ScreenWidth);
        var ground = Object.Find("Mask/bottomMask")!;
        ground.Get<Sprite>()!.Size = new(ScreenWidth, GroundHeight);
        // Without it a stroke on an enlarged picture goes on between the paints and the buttons below.
        var cover = ground.Get<BoxCollider>()!;
        (cover.Center, cover.Size) = (new(ScreenWidth / 2, -GroundHeight / 2, 0), new(ScreenWidth, GroundHeight, 1));
        strip = new(Object.Find("Paints")!, paletteColors);
        isMagicColor = true;
        InitTools(mode);
        isInit = true;
    }

    public void SetPauseDraw(bool value) => isPaused = value;

    public static bool IsBrightColor(Color color) => color.R + color.G + color.B > 2.91f;

    protected override void OnFrame()
    {
        if (!isInit || isPaused) return;
        HintAtMenu();
        FollowFinger();
        TakePaintTaps();
        TakeToolTaps();
    }

    void SelectPaint(int index)
    {
        strip.Select(index);
        isMagicColor = index == PaintStrip.Magic;
        if (strip.Selected is { } paint) selectedColor = paint.Color;
        ShowTools();
    }

    void SetPaintColor(Color color)
    {
        if (strip.Selected is not { } paint) return;
        paint.Color = selectedColor = color;
        ShowTools();
    }

    void ShowColorChoose(Sprite paint)
    {
        if (ColorPicker.IsShown) return;
        strip.ShrinkSelected();
        ShowMenu = false;
        ColorPicker.Show(Object, paint.Object.Position, paint.Color);
        ColorPicker.SubscribeToColorSelect(() =>
        {
            if (this) SetPaintColor(ColorPicker.SelectedColor);
        });
    }
}
